/*
 * Builds the scrolling start page: a headline with up to two buttons, a room picture that can be
 * clicked, and the trends and news below. Make puts the parts together and hands them to Arrange,
 * which runs through AdjustScreen and sets picture and words above or beside each other.
 * RoomPictures supplies the picture and also names the room that a click opens.
 */
using System.Numerics;
using Engine;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>What visitors see first: a line, a room of the house, and the main ways on.</summary>
static class HomePage
{
    public static SceneObject Make()
    {
        var line = Ui.Label("Headline", "", TextStyle.Display, lines: 0).Says("Malzemeyi odanızda görün", "See the material in your room");
        var words = new SceneObject("Words", new Column { Spacing = 16, Justify = Align.Centre })
        {
            Children =
            {
                line,
                Ui.Label("Line", "", TextStyle.Large with { Size = 17, Line = 27 }, Palette.Ink2, lines: 0)
                    .Says(
                        "Duvarı, zemini ve dolapları seçin; odanız gözünüzün önünde değişsin.",
                        "Choose walls, floors and cabinets, and watch your room change."
                    ),
                Ui.Gap(4),
                Ways(),
            },
        };
        var way = new Card { Framed = false };
        // The current room is read at the click, so it need not be the one from when the page was
        // made.
        way.Clicked += () => MainScript.mainScriptInstance!.OpenShowroom(RoomPictures.Current);
        // Beside what is clipped, so that one sees when the keyboard is here.
        var room = new SceneObject("Room")
        {
            Children =
            {
                new SceneObject(
                    "Frame",
                    new Image
                    {
                        Colour = Palette.Sunken,
                        Radius = 18,
                        Clips = true,
                    }
                )
                {
                    Children = { Picture() },
                }.Filling(),
                new SceneObject("Way", way).Filling(),
            },
        };
        // The room comes first, so that a tall window's column has the picture above the words.
        var opening = new SceneObject("Opening", new Column()) { Rect = { Grow = 1 }, Children = { room, words } };
        var content = new SceneObject("Content", new Column { Spacing = 32 }) { Children = { opening, TrendsAndNews.Make() } };
        content.Add(new AdjustScreen { BySize = true, Arrange = shape => Arrange(shape, content, opening, words, room) });
        return new SceneObject("Home", new ScrollView()) { Children = { content } };
    }

    /// <summary>In a low window the first button is still seen above the bar.</summary>
    const float AroundOpening = 176,
        LeastOpening = 312,
        MostOpening = 400;

    /// <summary>What the longest word of the headline needs.</summary>
    const float LeastWords = 300;

    /// <summary>
    /// Tall windows stack picture and words in the column. In the others the picture is free of the
    /// column and covers the right part, while the words keep clear of it by their padding.
    /// </summary>
    static void Arrange(WindowShape shape, SceneObject content, SceneObject opening, SceneObject words, SceneObject room)
    {
        var (tall, window) = (shape == WindowShape.Tall, World.Current.Interface.Size);
        content.Need<Column>().Padding = shape == WindowShape.Wide ? new Insets(32, 24) : new Insets(24, 20);
        // A small window 500 high gives 500 - 176 = 324; one 400 high would give 224 and is raised
        // to 312; one 700 high is held at 400.
        opening.Rect.MinHeight =
            tall ? 720
            : shape == WindowShape.Small ? Math.Clamp(window.Y - AroundOpening, LeastOpening, MostOpening)
            : 440;
        // In tall windows the words stand below the picture, which takes the room that they leave. Beside it they may need more height.
        (room.Rect.Free, room.Rect.Grow, words.Rect.Grow) = (!tall, 1, tall ? 0 : 1);
        // The part of the width left to the words. A small window 600 wide gives 300 / 600 = 0.5;
        // at 900 the quotient is 0.33 and the least share of 0.4 holds.
        var share = shape == WindowShape.Small ? Math.Max(0.4f, LeastWords / window.X) : 0.34f;
        room.Rect.Fill().AnchorMin = new Vector2(share, 0);
        (words.Need<Column>().Justify, words.Need<Column>().Spacing) = (
            tall ? Align.Start : Align.Centre,
            shape == WindowShape.Small && opening.Rect.MinHeight < MostOpening ? 8 : 16
        );
        // The picture's width, kept free at the right of the words with a gap of 32. Of 1000
        // between the paddings, a share of 0.34 gives the picture 660 and leaves the words 308.
        var beside = (1 - share) * (window.X - content.Need<Column>().Padding.Across);
        words.Need<Column>().Padding = tall ? new Insets(0, 32, 0, 0) : new Insets(0, 0, 32 + beside, 0);
    }

    /// <summary>Only what exists is offered, and the first of it is the main one.</summary>
    static SceneObject Ways()
    {
        // Add takes a way if its scene exists and fewer than two have been taken, so the order of
        // the calls below is their precedence. With all three scenes the design room is left out;
        // without the showrooms, the products become the primary button.
        var ways = new SceneObject("Ways", new Flow { Spacing = 12 });
        void Add(string name, string scene, string turkish, string english, Action<MainScript> open)
        {
            if (ways.Children.Count < 2 && World.Current.HasScene(scene))
                ways.Children.Add(
                    Ui.Button(
                            name,
                            "",
                            ways.Children.Count == 0 ? ButtonKind.Primary : ButtonKind.Secondary,
                            clicked: () => open(MainScript.mainScriptInstance!),
                            height: Ui.Large
                        )
                        .Says(turkish, english)
                );
        }
        Add("VisitShowrooms", SceneNames.Loading, "Showroom'u gez", "Visit the showrooms", main => main.OpenImgMapSceneList());
        Add("BrowseProducts", SceneNames.Products, "Ürünlere göz at", "Browse the products", main => main.OpenProductInfoScene());
        Add("DesignRoom", SceneNames.Workspace, "Odanızı tasarlayın", "Design your room", main => main.OpenDesignerScene());
        return ways;
    }

    static SceneObject Picture()
    {
        // Starts hidden and without a name; both the caption and its text go to RoomPictures
        // below.
        var caption = new SceneObject(
            "Caption",
            new Image { Colour = Palette.Surface.WithOpacity(0.95f), Radius = 10 },
            new Row { Padding = (16, 0), Spacing = 10 }
        )
        {
            Rect = { Height = 40 },
            Children = { Ui.Icon("pin", 18), Ui.Label("Name", "", TextStyle.Body.Medium).Keep(out Text name) },
        }.Hidden();
        // Pinned to the lower left corner, 16 from both edges.
        caption.Rect.Pin(0, 0, 16, 16);
        return new SceneObject("Picture", new RoomPictures { Caption = caption, NameText = name }) { Children = { caption } }.Filling();
    }
}
