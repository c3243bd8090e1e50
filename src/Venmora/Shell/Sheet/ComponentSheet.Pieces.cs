/*
 * Builds the larger samples of the sheet, from progress and cards to dialogs, toasts, colours and
 * type. Each sheet method here returns one finished section and shares no state with the others.
 * The dialog and the toasts lie in the page as pictures made by Messages, and pressing them opens
 * the real thing through the current world's interface. The nested Picture draws in place of
 * photographs for Progress, Cards and Marking, and its Kind says which of three drawings it makes.
 */
using System.Numerics;
using Engine;

namespace Venmora.Shell;

static partial class ComponentSheet
{
    /// <summary>
    /// The text "%42" and the bar's 0.42 are separate values that have to agree. The loading cover
    /// sits on the same object as the drawing of the room and has its radius of 8, so the corners
    /// of both coincide.
    /// </summary>
    static SceneObject Progress() =>
        Section(
            "Progress, loading",
            Ui.Column(
                "Progress",
                6,
                Ui.Row(
                    "Text",
                    8,
                    Ui.Label("What", "Sahne indiriliyor", TextStyle.Compact).Sized(grow: 1),
                    Ui.Amount("Share", "%42", TextStyle.Compact, Palette.Ink2)
                ),
                new SceneObject("Bar", new ProgressBar { Value = 0.42f })
            ),
            new SceneObject(
                "Room",
                new Picture { Kind = 1 },
                new Loading
                {
                    Busy = true,
                    Text = "Oda hazırlanıyor",
                    Radius = 8,
                }
            )
            {
                Rect = { Height = 132 },
            }
        );

    static SceneObject Cards()
    {
        var grid = new SceneObject("Cards", new Grid { Columns = 4, Spacing = 10 });
        // The states follow the section's title: 0 normal, 1 hover, 2 selected, 3 loading. With
        // four columns they fill one row.
        for (var state = 0; state < 4; state++)
        {
            var loading = state == 3;
            // Gives a line of text, or while loading a bar 8 high in its place. The width counts
            // for the bar alone, and text, style and ink for the label alone. The widths 56 and 36
            // suggest a longer name over a shorter size.
            SceneObject Line(string text, TextStyle style, Colour ink, float width) =>
                loading
                    ? new SceneObject("Block", new Placeholder()) { Rect = { Height = 8, MaxWidth = width } }
                    : Ui.Label("Line", text, style, ink);
            var card = Ui.CardButton(
                "Card",
                () => { },
                new SceneObject("Picture", loading ? new Image { Colour = Palette.Sunken } : new Picture { Drawers = state == 0 })
                {
                    Rect = { Height = 66 },
                },
                new SceneObject(
                    "Words",
                    new Column { Padding = loading ? new Insets(8, 10, 8, 14) : new Insets(8, 6), Spacing = loading ? 10 : 0 }
                )
                {
                    // There are names for states 0 to 2 only, so loading is tested before the
                    // array is read; index 3 would be out of range.
                    Children =
                    {
                        Line(loading ? "" : new[] { "Çekmeceli", "Kapaklı", "Evye" }[state], TextStyle.Compact.Medium, Palette.Ink, 56),
                        Line("80 cm", TextStyle.Small, Palette.Ink2, 36),
                    },
                }
            );
            card.Need<Card>().Pose = state == 1 ? ControlPose.Hovered : ControlPose.Free;
            card.Need<Card>().Selected = state == 2;
            grid.Children.Add(card);
        }
        return Section("Cards: normal, hover, selected, loading", grid);
    }

    static SceneObject Bars()
    {
        var bar = Ui.Bar(
            "Bar",
            Ui.IconButton("Left", "rotate-left", "Sola döndür"),
            Ui.IconButton("Mirror", "mirror", "Aynala", shortcut: "M"),
            Ui.IconButton("Snap", "snap", "Yapıştır"),
            Ui.IconButton("Group", "group", "Grupla"),
            Ui.Divider(),
            Ui.IconButton("Delete", "trash", "Sil")
        );
        // These look the buttons up by the names given above and take them as found, so a button
        // renamed there must be renamed here too.
        bar.Child("Mirror")!.Need<Button>().Pose = ControlPose.Hovered;
        bar.Child("Snap")!.Need<Button>().Active = true;
        bar.Child("Group")!.Need<Button>().Interactable = false;
        // The path leads from the button to the icon inside it, so the icon turns red while the
        // button keeps its kind.
        bar.Child("Delete/Icon")!.Need<Icon>().Colour = Palette.Danger;
        var more = Ui.IconButton("More", "more", "Diğer işlemler");
        // Opens a real menu at the button. The handler needs the button as the menu's anchor, so
        // it is attached after the button has been made.
        more.Need<Button>().Clicked += () =>
            World.Current.Interface.OpenMenu(
                more,
                new MenuItem("Kopyala", () => { }) { Icon = "copy", Shortcut = "Ctrl+D" },
                new MenuItem("Hizala", () => { }) { Icon = "align", Interactable = false },
                new MenuItem("Sil", () => { }) { Icon = "trash", Danger = true }
            );
        return Section(
            "Tooltip, menu button, floating tool bar",
            new SceneObject("Row", new Flow { Spacing = 12 })
            {
                // Picture turns the tooltip into an ordinary piece of the layout, so it is seen
                // without hovering.
                Children =
                {
                    Ui.Row("Tip", 12, new Tooltip { Text = "Kopyala", Shortcut = "Ctrl+D" }.Picture(), more).Sized(height: 44),
                    bar,
                },
            }
        );
    }

    /// <summary>
    /// The marks are drawn at fixed places and do not shrink with the view, so the height must
    /// leave room for them: the ticks of the dimension line end at 82.
    /// </summary>
    static SceneObject Marking() =>
        Section("Selection and dimension on 3D", new SceneObject("View", new Picture { Kind = 2 }) { Rect = { Height = 92 } });

    static SceneObject Dialog()
    {
        // Opens the real question. Both buttons of the picture below call it, so either shows how
        // the dialog behaves. Its texts are written out again there and have to be kept the same.
        static void Ask() =>
            World.Current.Interface.Ask(
                "Tasarım silinsin mi?",
                "“Meşe Sade” ve 9 ürünü kalıcı olarak silinir. Bu işlem geri alınamaz.",
                "Vazgeç",
                "Sil",
                () => { },
                danger: true
            );
        // Imitates the frame of a dialog, while its content comes from Messages.QuestionOf.
        var panel = new SceneObject(
            "Panel",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 16,
                Elevation = 3,
            },
            new Column { Padding = 20, Spacing = 6 }
        ).With(
            Messages.QuestionOf(
                "Tasarım silinsin mi?",
                "“Meşe Sade” ve 9 ürünü kalıcı olarak silinir. Bu işlem geri alınamaz.",
                "Vazgeç",
                "Sil",
                Ask,
                Ask,
                danger: true
            )
        );
        return Section(
            "Dialog",
            new SceneObject(
                "Scrim",
                new Image
                {
                    Colour = Palette.Scrim,
                    Radius = 12,
                    Clips = true,
                },
                new Column { Padding = 16 }
            )
            {
                Children = { panel },
            }
        );
    }

    static SceneObject Toasts()
    {
        // Makes a picture of a toast that shows the real one when clicked. Both are given the same
        // text, icon, error and action, so they cannot drift apart.
        static SceneObject Toast(string text, string icon, bool error = false, string action = "")
        {
            void Show() => World.Current.Interface.Toast(text, icon, error, action);
            var toast = Messages.ToastOf(text, icon, error, action);
            // The picture lies flat in the page, so it loses the shadow of a toast that floats.
            toast.Need<Image>().Elevation = 0;
            toast.Add(new PointerHandlers { Entries = { (PointerKind.Click, _ => Show()) } });
            return toast;
        }
        return Section(
            "Toasts",
            Ui.Column(
                "Toasts",
                8,
                Toast("Tasarım kaydedildi", "check"),
                Toast("2 ürün silindi", "trash", action: "Geri al"),
                Toast("Bağlantı yok. Bu cihaza kaydedildi.", "cloud-off", error: true)
            )
        );
    }

    /// <summary>
    /// The button is given no action, as the section is about the layout.
    /// </summary>
    static SceneObject EmptyState() =>
        Section(
            "Empty state",
            Ui.Card(
                "Card",
                Ui.Empty(
                    "Empty",
                    "plan",
                    "Henüz oda yok",
                    "İlk odayı çizin ya da hazır bir şekil seçin.",
                    Ui.Button("Add", "Oda ekle", ButtonKind.Primary, "plus", height: Ui.Small)
                )
            )
        );

    static SceneObject Colours()
    {
        var table = new SceneObject(
            "Table",
            new Grid
            {
                Columns = 8,
                Spacing = 6,
                RowSpacing = 8,
            }
        );
        // The list is kept by hand, so a colour added to the palette does not appear by itself.
        // Its sixteen entries fill two rows of eight.
        foreach (
            var (name, colour) in new[]
            {
                ("ground", Palette.Ground),
                ("surface", Palette.Surface),
                ("sunken", Palette.Sunken),
                ("line", Palette.Line),
                ("edge", Palette.Edge),
                ("ink", Palette.Ink),
                ("ink-2", Palette.Ink2),
                ("ink-3", Palette.Ink3),
                ("accent", Palette.Accent),
                ("hover", Palette.AccentHover),
                ("press", Palette.AccentPressed),
                ("tint", Palette.AccentTint),
                ("3D line", Palette.AccentLine),
                ("danger", Palette.Danger),
                ("warn", Palette.Warn),
                ("warn-t", Palette.WarnTint),
            }
        )
            table.Children.Add(
                Ui.Column(
                    name,
                    2,
                    new SceneObject(
                        "Colour",
                        new Image
                        {
                            Colour = colour,
                            Radius = 8,
                            Outline = Palette.Line2,
                        }
                    )
                    {
                        // The outline around the patch keeps the lightest colours apart from the
                        // background.
                        Rect = { Height = 30 },
                    },
                    Note(name)
                )
            );
        return Section("Colours", table);
    }

    static SceneObject Type()
    {
        var sizes = new SceneObject("Sizes", new Flow { Spacing = 12 });
        foreach (
            var (text, style) in new[]
            {
                ("Başlık", TextStyle.Headline),
                ("Alt başlık", TextStyle.Title),
                ("Grup", TextStyle.Heading),
                ("Gövde", TextStyle.Body),
                ("Yoğun", TextStyle.Compact),
                ("Not", TextStyle.Small),
            }
        )
        {
            // On a common line.
            var word = Ui.Label(text, text, style).Sized(height: TextStyle.Headline.Line);
            // The labels are all as high as a line of the headline. With the text at the bottom
            // end, small and large sizes stand on about the same level and not at the top of the
            // row.
            word.Need<Text>().Vertical = Align.End;
            sizes.Children.Add(word);
        }
        // The last label brings together Turkish letters, digits with both separators, a currency
        // and a raised sign, to show whether the font has them and how they sit.
        return Section(
            "Type",
            sizes,
            Ui.Label("Letters", "ğ ş ı İ ç ö ü â   1.234.567,90 TRY   16,02 m²", TextStyle.Body with { Size = 15 })
        );
    }

    /// <summary>
    /// Arabic and Hebrew run from right to left among words that run from left to right, so this
    /// one line shows both the order of mixed text and whether letters outside the Latin script are
    /// found.
    /// </summary>
    static SceneObject Scripts() =>
        Section("Other scripts, either direction", Ui.Label("Mixed", "مرحبا Venmora 3B · שלום · Привет · Γειά σου · 你好"));

    /// <summary>Small drawings in the place of photographs: a cabinet, a room, and what is drawn over the 3D view.</summary>
    sealed class Picture : Graphic
    {
        static readonly Colour wood = Colour.Hex(0xD9CBB4),
            shade = Colour.Hex(0xBDB09B),
            wall = Colour.Hex(0xE3DDD1),
            floor = Colour.Hex(0xCDBFA4);

        /// <summary>
        /// 0 is a single cabinet before a wall, 1 a room with a row of cabinets, and any other
        /// value the selection marks. 0 is what a Picture has when nothing is set.
        /// </summary>
        public int Kind { get; init; }
        /// <summary>
        /// Chooses drawers over doors for the cabinets, so it makes no difference to the marks.
        /// </summary>
        public bool Drawers { get; init; }

        protected override void Draw(Painter painter, Vector2 size)
        {
            // The wall fills the whole area. Its corners are square for a single cabinet and
            // otherwise rounded by 8, like the clipping below.
            painter.Rectangle(0, 0, size.X, size.Y, Kind == 0 ? 0 : 8, wall);
            // Half of 36 by 40 is taken from the middle, which centres the front. In an area of
            // 100 by 66 it reaches from (32, 13) to (68, 53), and the side sticks out 7 further to
            // the right.
            if (Kind == 0)
                DrawCabinet(painter, size / 2 - new Vector2(18, 20), new Vector2(36, 40));
            else
                using (painter.Clipped(0, 0, size.X, size.Y, 8))
                {
                    // The floor begins at 62% of the height and is as tall as the whole area, so
                    // it runs out at the bottom. In a height of 132 it goes from about 82 to 214,
                    // and the clipping cuts it off and rounds its corners.
                    painter.Rectangle(0, size.Y * 0.62f, size.X, size.Y, 0, floor);
                    // Cabinets stand at 12, 58, 104 and so on until the width is used up, and the
                    // clipping cuts the last. Front and side take 47 of a step of 46, so each next
                    // front covers the edge of the side before it.
                    if (Kind == 1)
                        for (var x = 12f; x < size.X; x += 46)
                            DrawCabinet(painter, new Vector2(x, size.Y * 0.4f), new Vector2(40, 44));
                    else
                        DrawMarks(painter, size);
                }
        }

        /// <summary>
        /// Takes the top left corner and the size of the front. The side is drawn beyond that size,
        /// so the cabinet is 7 wider than what is passed.
        /// </summary>
        void DrawCabinet(Painter painter, Vector2 at, Vector2 size)
        {
            // The side seen at an angle: its far edge starts 5 lower and ends 3 higher than the
            // near one, which gives the depth.
            painter.Polygon(
                [at + new Vector2(size.X, 0), at + new Vector2(size.X + 7, 5), at + new Vector2(size.X + 7, size.Y - 3), at + size],
                shade
            );
            painter.Rectangle(at.X, at.Y, size.X, size.Y, 0, wood);
            // Drawers take two rounds, with lines at one and two thirds of the height, about 13
            // and 27 of 40. Doors take one round, with a line down the middle.
            for (var i = 1; i < (Drawers ? 3 : 2); i++)
                if (Drawers)
                    painter.Line(at + new Vector2(0, i * size.Y / 3), at + new Vector2(size.X, i * size.Y / 3), shade);
                else
                    painter.Line(at + new Vector2(size.X / 2, 0), at + new Vector2(size.X / 2, size.Y), shade);
        }

        /// <summary>
        /// Draws two boxes, the right one selected, with its width marked below. The places are
        /// fixed and count from the top left corner; the size is used just to decide about the
        /// handle. Later shapes cover earlier ones, so the order matters.
        /// </summary>
        static void DrawMarks(Painter painter, Vector2 size)
        {
            painter.Rectangle(40, 17, 64, 48, 0, shade);
            painter.Rectangle(108, 17, 64, 48, 0, shade);
            // The same box once more as a thin veil of colour, which marks it as selected.
            painter.Rectangle(108, 17, 64, 48, 0, Palette.AccentLine.WithOpacity(0.13f));
            // White goes first and a step further out, 2 from the box against 1 for the coloured
            // outline, so a light rim sets the selection off from what lies behind.
            painter.Outline(106, 15, 68, 52, 0, Colour.White, 1);
            painter.Outline(107, 16, 66, 50, 0, Palette.AccentLine, 2.5f);
            // The wide white line leaves a light edge on both sides of the thin one drawn over it.
            // Both span 108 to 172, the width of the selected box.
            painter.Line(new(108, 77), new(172, 77), Colour.White.WithOpacity(0.75f), 5);
            painter.Line(new(108, 77), new(172, 77), Palette.Accent, 1.5f);
            // The ticks close the dimension line at both ends and reach 5 above and below its
            // height of 77.
            foreach (var x in new[] { 108, 172 })
                painter.Line(new(x, 72), new(x, 82), Palette.Accent, 1.5f);
            // 140 is the middle between 108 and 172, so the label sits on the line and, drawn
            // after it, covers that part.
            Measure(painter, new Vector2(140, 77), "80 cm", Colour.White, Palette.Accent);
            Measure(painter, new Vector2(228, 46), "120 cm", Palette.Ink, Palette.Surface);
            // The handle's solid circle ends at 316 + 14 = 330, so in a narrower view the handle
            // is left out. Its faint ring reaches 338 and may still be cut by the clipping.
            if (size.X < 330)
                return;
            painter.Circle(new(316, 46), 22, Palette.Surface.WithOpacity(0.4f));
            painter.Circle(new(316, 46), 14, Palette.Surface);
            painter.Circle(new(316, 46), 5, Palette.Accent);
        }

        /// <summary>
        /// Draws a label around its centre, on a ground that grows with the text: 7 are added left
        /// and right, 2 above and below. A text of 30 by 16 gets a ground of 44 by 20; around x =
        /// 140 that starts at 118 and the text at 125.
        /// </summary>
        static void Measure(Painter painter, Vector2 centre, string text, Colour ink, Colour ground)
        {
            var style = TextStyle.Small.Strong.Amount;
            var size = painter.SizeOf(text, style) + new Vector2(14, 4);
            painter.Rectangle(centre.X - size.X / 2, centre.Y - size.Y / 2, size.X, size.Y, 6, ground);
            painter.Text(text, centre.X - size.X / 2 + 7, centre.Y - size.Y / 2 + 2, style, ink);
        }
    }
}
