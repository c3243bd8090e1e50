/*
 * Lets the user place one product against another by clicking on a plan from above or a view from
 * the side. The buttons of the plan pass a place as seen by the user, which ObjectFunctionalities
 * turns into a number of its own; those of the side view pass a height from 1 to 9. Show reads the
 * present position back from there, marks the buttons and redraws both pictures. The plan also
 * calls Show by itself when the side from which the room is seen changes.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// The places that one product can have against another one: along the two edges of a small plan, which lies as the user sees the room, and
/// on a view from the side.
/// </summary>
sealed class AlignmentMap
{
    /// <summary>
    /// In the plan a button takes a whole cell, so seven of them are as long as the picture, 7 × 26
    /// = 182. On the side view buttons keep the size of Dot.
    /// </summary>
    const float Cell = 26,
        Dot = 24;

    readonly ObjectFunctionalities placing;
    readonly Func<bool> ready;
    /// <summary>
    /// The index of aside and ahead is the place as seen, 0 to 6 with 3 in the middle. In heights
    /// it is the number less one.
    /// </summary>
    readonly Button[] aside = new Button[7],
        ahead = new Button[7],
        heights = new Button[9];
    readonly SceneObject deep;
    readonly PlanView plan;
    readonly SideView side;

    /// <param name="ready">Reads what was typed; false when that is no number.</param>
    public AlignmentMap(ObjectFunctionalities placing, Func<bool> ready)
    {
        (this.placing, this.ready) = (placing, ready);
        for (var i = 0; i < 7; i++)
        {
            // A for loop has one variable for all its rounds. Without this copy each click would
            // pass 7, the value after the last round.
            var place = i;
            Make("XAxis" + i, () => Choose(place, upright: false)).Says(AsideTexts[i].Turkish, AsideTexts[i].English).Keep(out aside[i]);
            Make("ZAxis" + i, () => Choose(place, upright: true)).Says(AheadTexts[i].Turkish, AheadTexts[i].English).Keep(out ahead[i]);
        }
        // Has to follow the loop, which creates the buttons that it takes.
        deep = Ui.Column("Ahead", 0, [.. ahead.Select(button => button.Object)]);
        plan = new PlanView(this);
        side = new SideView(this);
        var view = new SceneObject("SideView", side)
        {
            Rect =
            {
                Width = SideView.Width,
                Height = SideView.Height,
                FixedDirection = true,
            },
        };
        for (var i = 0; i < 9; i++)
        {
            // Heights count from 1, because 0 or less stands for no height in Show and in the side
            // view.
            var number = i + 1;
            var button = Make("YAxis" + number, () =>
                {
                    // What was typed is read first, and a text that is no number stops the
                    // placing.
                    if (ready())
                        placing.InstantiateObjectYAxis(number);
                })
                .Says(HeightTexts[i].Turkish, HeightTexts[i].English)
                .Keep(out heights[i]);
            var middle = SideView.MiddleOf(number);
            // Pinned to the upper left corner, where up is positive, while MiddleOf counts
            // downwards; hence the turned sign. Height 1 has its middle at (32, 51), which gives
            // 20 and -39 for a button of 24.
            button.Rect.Pin(0, 1, middle.X - Dot / 2, Dot / 2 - middle.Y);
            view.Children.Add(button);
        }
        SceneObject View(string name, string turkish, string english, SceneObject content) =>
            new(name, new Column { Spacing = 8 })
            {
                Children = { Ui.Label("Title", "", TextStyle.Compact, Palette.Ink2).Says(turkish, english), content },
            };
        Object = new SceneObject("DetailedPanel", new Flow { Spacing = 24 })
        {
            Children =
            {
                View(
                    "FromAbove",
                    "Üstten",
                    "From above",
                    new SceneObject("Plan", new Row { Spacing = 4, Align = Align.Start })
                    {
                        // The room is not mirrored either.
                        Rect = { FixedDirection = true },
                        Children =
                        {
                            deep,
                            Ui.Column(
                                "Columns",
                                4,
                                new SceneObject("Picture", plan) { Rect = { Width = 7 * Cell, Height = 7 * Cell } },
                                Ui.Row("Aside", 0, [.. aside.Select(button => button.Object)])
                            ),
                        },
                    }
                ),
                View("FromAside", "Yandan", "From the side", view),
            },
        };
        // Widens the buttons from Dot to Cell, so that each lies beside its own cell of the
        // picture. The rows have no spacing for the same reason.
        foreach (var button in aside.Concat(ahead))
            button.Object.Sized(width: Cell, height: Cell);
    }

    public SceneObject Object { get; }

    /// <summary>From left to right, and from behind to the front.</summary>
    public IReadOnlyList<SceneObject> XAxisButtons => [.. aside.Select(button => button.Object)];
    public IReadOnlyList<SceneObject> ZAxisButtons => [.. ahead.Select(button => button.Object)];
    public IReadOnlyList<SceneObject> YAxisButtons => [.. heights.Select(button => button.Object)];

    /// <summary>
    /// The order is that of the places as seen, so the index has to match the button's.
    /// </summary>
    static readonly (string Turkish, string English)[] AsideTexts =
    [
        ("Solunda", "On the left"),
        ("Sol kenarın üzerinde", "Across the left edge"),
        ("Sol kenarla aynı hizada", "In line with the left edge"),
        ("Ortada", "In the middle"),
        ("Sağ kenarla aynı hizada", "In line with the right edge"),
        ("Sağ kenarın üzerinde", "Across the right edge"),
        ("Sağında", "On the right"),
    ];

    /// <summary>
    /// From the back to the front, as the plan is drawn from top to bottom.
    /// </summary>
    static readonly (string Turkish, string English)[] AheadTexts =
    [
        ("Arkasında", "Behind it"),
        ("Arka kenarın üzerinde", "Across the back edge"),
        ("Arka kenarla aynı hizada", "In line with the back edge"),
        ("Ortada", "In the middle"),
        ("Ön kenarla aynı hizada", "In line with the front edge"),
        ("Ön kenarın üzerinde", "Across the front edge"),
        ("Önünde", "In front of it"),
    ];

    /// <summary>
    /// Ordered by the height's number less one. The order has to agree with the branches in
    /// MiddleOf, or the words would not fit the picture.
    /// </summary>
    static readonly (string Turkish, string English)[] HeightTexts =
    [
        ("Üst kenarlar aynı hizada", "Upper edges in line"),
        ("Altında", "Below it"),
        ("Ortaları aynı hizada", "Middles in line"),
        ("Üst kenarın üzerinde", "Across the upper edge"),
        ("Alt kenarın üzerinde", "Across the lower edge"),
        ("Ortanın biraz yukarısında", "A little above the middle"),
        ("Üstünde", "On top of it"),
        ("Alt kenarlar aynı hizada", "Lower edges in line"),
        ("Ortadan yukarıya", "From the middle upwards"),
    ];

    /// <summary>
    /// The dot has to stay the first child, since Mark colours Children[0].
    /// </summary>
    static SceneObject Make(string name, Action clicked)
    {
        var button = new Button { Kind = ButtonKind.Icon, Radius = 6 };
        button.Clicked += clicked;
        return new SceneObject(name, button, new Column { Align = Align.Centre, Justify = Align.Centre }, new Tooltip())
        {
            Rect = { Width = Dot, Height = Dot },
            Children = { new SceneObject("Dot", new Image { Colour = Palette.Edge, Radius = 3 }) { Rect = { Width = 6, Height = 6 } } },
        };
    }

    /// <summary>
    /// Does nothing when the typed text is no number or when PlaceSeen knows no number for the
    /// place.
    /// </summary>
    void Choose(int place, bool upright)
    {
        if (ready() && placing.PlaceSeen(place, upright) is { } number)
            placing.InstantiatedObject(number);
    }

    /// <summary>Marks the places that are chosen. Where none is, the middles are in line.</summary>
    public void Show()
    {
        // On a wall there is no choice between behind and in front, so that column is hidden.
        // Without a product it is shown.
        deep.Shown = placing.InstantiatedObj?.Get<OnWall>() is null;
        // The assignment inside the index does two things: the plan gets the place to draw, and
        // the same place picks the button to mark.
        Mark(XAxisButtons, aside[plan.Aside = Seen(upright: false)].Object);
        Mark(ZAxisButtons, ahead[plan.Ahead = Seen(upright: true)].Object);
        var height = placing.HeightNow;
        Mark(YAxisButtons, height > 0 ? heights[height - 1].Object : null);
        // Comes after Aside and Ahead are set, because it redraws the plan with them.
        plan.Follow();
        side.Number = height;
    }

    /// <summary>
    /// Goes through the six places outside the middle and returns the first at which the product
    /// stands. The middle is not asked for but is the answer when no other fits.
    /// </summary>
    int Seen(bool upright)
    {
        for (var i = 0; i < 7; i++)
            if (i != 3 && placing.PlaceSeen(i, upright) is { } number && placing.IsAt(number))
                return i;
        return 3;
    }

    /// <summary>Marks one of the buttons of an axis.</summary>
    public static void Mark(IEnumerable<SceneObject> buttons, SceneObject? chosen)
    {
        // Goes through all buttons and not just the chosen one, so that the earlier mark goes out.
        // With null none stays marked.
        foreach (var item in buttons)
        {
            var active = item == chosen;
            item.Need<Button>().Active = active;
            item.Children[0].Need<Image>().Colour = active ? Palette.Accent : Palette.Edge;
        }
    }

    static void Block(Painter painter, Vector2 middle, Vector2 size, bool own)
    {
        // The painter wants a corner. In the plan the other product has its middle at 91 and is
        // 104 wide, so it begins at 39.
        var corner = middle - size / 2;
        painter.Rectangle(corner.X, corner.Y, size.X, size.Y, 4, own ? Palette.AccentTint2.WithOpacity(0.8f) : Palette.Track);
        painter.Outline(corner.X, corner.Y, size.X, size.Y, 4, own ? Palette.Accent : Palette.Edge, own ? 1.5f : 1);
    }

    /// <summary>The other product, and the one that is put against it, two cells large.</summary>
    sealed class PlanView(AlignmentMap map) : Graphic, ILateUpdate
    {
        /// <summary>
        /// The side that was seen as the right one when the plan was last brought up to date;
        /// LateUpdate compares with it.
        /// </summary>
        Side right;

        public int Aside { get; set; }
        public int Ahead { get; set; }

        public void Follow()
        {
            // Remembering the new side is what ends the difference that LateUpdate looks for.
            // Otherwise Show would run again at each update.
            if (map.placing.ColidedObject is { } other)
                right = ObjectFunctionalities.SideSeen(1, other);
            Redraw();
        }

        // Whoever looks from elsewhere has another left and right.
        void ILateUpdate.LateUpdate()
        {
            if (map.placing.ColidedObject is { } other && ObjectFunctionalities.SideSeen(1, other) != right)
                map.Show();
        }

        protected override void Draw(Painter painter, Vector2 size)
        {
            // The other product covers 39 to 143. The own one is 52 wide around the middle of its
            // cell: place 0 ends at 39, where the other begins, place 1 has its middle on that
            // edge, and place 2 begins there.
            painter.Rectangle(0, 0, size.X, size.Y, 8, Palette.Page);
            Block(painter, size / 2, new Vector2(4 * Cell), own: false);
            if (map.placing.InstantiatedObj is { Shown: true })
                Block(painter, (new Vector2(Aside, Ahead) + new Vector2(0.5f)) * Cell, new Vector2(2 * Cell), own: true);
        }
    }

    /// <summary>The same seen from the side: the other product is three times as high.</summary>
    sealed class SideView(AlignmentMap map) : Graphic
    {
        /// <summary>
        /// Heights are counted in units: the other product has six, the own one two, and two are
        /// left free above and below. Each column takes three of the nine numbers.
        /// </summary>
        const float Unit = 17,
            Column = 64;

        public const float Width = 3 * Column,
            Height = 10 * Unit;

        /// <summary>
        /// Starts at -1, so nothing of the own product is drawn until Show has set a height.
        /// </summary>
        public int Number
        {
            get;
            set
            {
                field = value;
                Redraw();
            }
        } = -1;

        /// <summary>Where the product's middle is at one of the heights, from the upper left.</summary>
        public static Vector2 MiddleOf(int number)
        {
            // How many units the own product is moved down from the outermost place: 2 for numbers
            // 1 to 3, 1 for 4 to 6, 0 for 7 to 9.
            var below = ((number - 1) / 3) switch
            {
                0 => 2f,
                1 => 1,
                _ => 0,
            };
            // The lower edge of the own product, counted from that of the other one. The remainder
            // picks the reference: upper edge for 1, 4 and 7, lower edge for 2, 5 and 8, middle
            // for 3, 6 and 9. Number 1 gives 4, so with two units of height the upper edges meet
            // at 6.
            var low = (number % 3) switch
            {
                1 => 6 - below,
                2 => -below,
                _ => (6 - below) / 2,
            };
            // The 3 is made of the two free units below and half the own height. Number 5 has a
            // low of -1, so its middle is at 96 across and 170 - 2 × 17 = 136 down, on the other's
            // lower edge.
            return new Vector2(((number - 1) / 3 + 0.5f) * Column, Height - (low + 3) * Unit);
        }

        protected override void Draw(Painter painter, Vector2 size)
        {
            painter.Rectangle(0, 0, size.X, size.Y, 8, Palette.Page);
            // Its middle lies five units above the bottom, so it reaches from 34 to 136, which
            // MiddleOf relies on.
            Block(painter, new Vector2(size.X / 2, size.Y - 5 * Unit), new Vector2(size.X - 16, 6 * Unit), own: false);
            if (Number > 0 && map.placing.InstantiatedObj is { Shown: true })
                Block(painter, MiddleOf(Number), new Vector2(44, 2 * Unit), own: true);
        }
    }
}
