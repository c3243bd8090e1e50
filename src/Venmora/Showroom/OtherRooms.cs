using System.Collections;
using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>"ImgMapSceneListPanel": the other rooms, so that nobody has to go back for them.</summary>
public sealed class OtherRooms : Component
{
    const float Width = 520,
        Height = 290;

    readonly ShowroomCards cards;

    public OtherRooms(Action open, Action close)
    {
        // Made with the program, before anybody has been to the catalogue.
        cards = new ShowroomCards(
            () => MainScript.mainScriptInstance!.Showrooms.List,
            room => room.SceneURL == Here ? null : new ScenePropertiesScene(room.Scene) { NeedsAccount = room.NeedsAccount }
        );
        var list = new SceneObject("ImgMapSceneContent", new ScrollView()) { Rect = { Grow = 1 }, Children = { cards.Make(200) } };
        new SceneObject(
            "ImgMapSceneListPanel",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = 18,
                Elevation = 3,
                Catches = true,
            },
            new Column { Padding = new Insets(20, 12, 20, 8), Spacing = 8 },
            new ClosesOnEscape { Close = close }
        )
        {
            Children =
            {
                new SceneObject("Head", new Row())
                {
                    Children =
                    {
                        Ui.Label("Title", "", TextStyle.Title).Says("Diğer odalar", "Other rooms").Sized(grow: 1),
                        Ui.IconButton("Close", "close", "", close, Ui.Large).Says("Kapat", "Close"),
                    },
                },
                list,
            },
        }.Hidden();
        Button = Ui.Button("ImgMapSceneListButton", "", ButtonKind.Quiet, "sofa", () => (Object.Shown ? close : open)(), Ui.Large);
        Button.Children.Add(Ui.Icon("chevron-down", 16));
    }

    static string Here => ProjectManagement.projectInstance!.SceneToLoad;

    /// <summary>Says in which room the visitor is, and opens the others.</summary>
    public SceneObject Button { get; }

    /// <param name="room">The width that there is.</param>
    public void Arrange(float room)
    {
        Object.Rect.Pin(1, 1, -16, -76);
        (Object.Rect.Width, Object.Rect.Height) = (Math.Min(Width, room), Height);
    }

    /// <summary>Who has come by a code has seen no list yet.</summary>
    public IEnumerator SayWhere()
    {
        Texts.Place(Button, Texts.Of("Odalar", "Rooms"));
        if (MainScript.mainScriptInstance?.Showrooms.List is not { } list)
            yield break;
        if (list.Find(Here) is null)
            yield return list.Fetch();
        if (list.Find(Here) is { } room)
            Texts.Place(Button, room.Name);
    }
}
