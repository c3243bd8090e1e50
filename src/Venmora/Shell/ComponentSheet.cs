/*
 * Builds a page of sample widgets, each frozen in a state that is set by hand, so that all can be
 * compared side by side. Make puts the sections into three columns inside a scroll view on one
 * canvas; the sections do not depend on each other and share only the helper that gives them a
 * heading. Most loops use a plain number as the state, and its meaning differs from section to
 * section. Nothing is kept between calls, and only the dialog and toast samples reach out to the
 * running world, when they are clicked.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Every widget in every state on one page: how people who work on the program see the interface.</summary>
static class ComponentSheet
{
    public const string SceneName = "ComponentSheet";

    /// <summary>
    /// An iterator: nothing is built until the result is enumerated, and each enumeration builds a
    /// new page. It yields a single canvas.
    /// </summary>
    public static IEnumerable<SceneObject> Make()
    {
        var columns = new SceneObject("Columns", new Row { Padding = 24, Spacing = 24, Align = Align.Start })
        {
            Children =
            {
                Ui.Column("Left", 20, Buttons(), IconTable(), Ui.Row("Lists", 16, Rows().Sized(grow: 1), Choices().Sized(grow: 1)), Marks()).Sized(grow: 3),
                Ui.Column("Middle", 20, Inputs(), Ui.Row("Menus", 16, Menu().Sized(grow: 1), Loading().Sized(grow: 1)), Cards(), Bars()).Sized(grow: 2),
                Ui.Column("Right", 20, Dialog(), Toasts(), EmptyState(), Colours(), Type()).Sized(grow: 2)
            }
        };
        // All columns start from the same small width, so that the shares 3, 2 and 2 decide how
        // wide they get and not what they contain.
        foreach (var column in columns.Children) column.Rect.Width = 10;
        columns.Need<Row>().Align = Align.Start;
        yield return new SceneObject("Sheet", new Canvas(), new Image { Colour = Palette.Page })
        {
            Children = { new SceneObject("View", new ScrollView()) { Children = { columns } } }
        }.Filled();
    }

    /// <summary>
    /// Stretches the first child over the canvas and hands the same canvas back, so that it can end
    /// the expression in Make. The canvas must have a child already.
    /// </summary>
    static SceneObject Filled(this SceneObject canvas)
    {
        canvas.Children[0].Rect.Fill();
        return canvas;
    }

    /// <summary>
    /// Puts a title with a line beside it above the content, which keeps the order of the
    /// arguments. The title also names the section's object.
    /// </summary>
    static SceneObject Section(string title, params ReadOnlySpan<SceneObject> content)
    {
        var head = Ui.Row("Head", 12, Ui.Label("Title", title, TextStyle.Compact.Strong), Ui.Line().Sized(grow: 1));
        var section = Ui.Column(title, 10, head);
        foreach (var item in content) section.Children.Add(item);
        return section;
    }

    /// <summary>
    /// A table with a row for each kind of button and a column for each state. The state numbers 0
    /// to 5 follow the order of the words in the heading row, so both have to change together.
    /// </summary>
    static SceneObject Buttons()
    {
        var rows = Ui.Column("Rows", 8);
        // The empty space is as wide as the label that begins each row below, 60, and the headings
        // are as wide as the cells, 82. Otherwise the words would not stand above their buttons.
        var head = Ui.Row("States", 8, Ui.Space().Sized(width: 60));
        foreach (var text in new[] { "normal", "hover", "pressed", "focus", "disabled", "busy" })
            head.Children.Add(Ui.Label("State", text, TextStyle.Micro, Palette.Ink3, TextAlign.Centre).Sized(width: 82));
        rows.Children.Add(head);
        foreach (var (kind, text) in new[]
                 {
                     (ButtonKind.Primary, "Kaydet"), (ButtonKind.Secondary, "Teklif"), (ButtonKind.Soft, "Devam et"), (ButtonKind.Quiet, "Vazgeç"),
                     (ButtonKind.Danger, "Sil"), (ButtonKind.Icon, "")
                 })
        {
            var row = Ui.Row(kind.ToString(), 8, Ui.Label("Kind", kind.ToString().ToLowerInvariant(), TextStyle.Small, Palette.Ink2).Sized(width: 60));
            for (var state = 0; state < 6; state++)
            {
                var item = kind == ButtonKind.Icon ? Ui.IconButton("Copy", "copy", "Kopyala", shortcut: "Ctrl+D") : Ui.Button("Button", text, kind);
                var button = item.Need<Button>();
                // States 1 to 3 are cast straight to the pose, so the values 1, 2 and 3 of
                // ControlPose must be hover, pressed and focus in this order. States 0, 4 and 5
                // leave the pose free: disabled and busy are set by properties of their own.
                button.Pose = state is > 0 and < 4 ? (ControlPose)state : ControlPose.Free;
                button.Interactable = state != 4;
                // In the last column an icon button shows that it is active, although the heading
                // says busy; the other kinds show busy there.
                if (kind == ButtonKind.Icon) button.Active = state == 5;
                else button.Busy = state == 5;
                // Without its padding the content has the whole 82 of the cell to itself.
                item.Need<Row>().Padding = 0;
                // An icon button goes into a cell of its own, which takes the width of 82 and
                // centres it; sized directly, the button itself would be given that width. The
                // others are meant to fill the column.
                row.Children.Add((kind == ButtonKind.Icon ? new SceneObject("Cell", new Row { Justify = Align.Centre }) { Children = { item } } : item).Sized(width: 82));
            }
            rows.Children.Add(row);
        }
        return Section("Buttons", rows);
    }

    /// <summary>
    /// Goes through the names that Icons lists, so a new icon appears here without a change. The
    /// tooltip tells the name by which code asks for it.
    /// </summary>
    static SceneObject IconTable()
    {
        var table = new SceneObject("Table", new Grid { SmallestCell = 30, CellHeight = 28 });
        foreach (var name in Icons.Names)
            table.Children.Add(new SceneObject(name, new Icon(name) { Catches = true }, new Tooltip { Text = name }));
        return Section("Icons", table);
    }

    /// <summary>
    /// Here the states are 0 normal, 1 hover, 2 selected, 3 focus and 4 disabled; the array of
    /// words further down is indexed by the same number.
    /// </summary>
    static SceneObject Rows()
    {
        var list = Ui.Column("Rows", 0);
        foreach (var (text, state) in new[] { ("Alt dolap", 0), ("Üst dolap", 1), ("Boy dolap", 2), ("Ada", 3), ("Köşe", 4) })
        {
            // Only 1 and 3 are cast to a pose. State 2 means selected here, which is Active and
            // not a pose, so casting it would show a pressed row.
            var button = new Button { Kind = ButtonKind.Row, Active = state == 2, Pose = state is 1 or 3 ? (ControlPose)state : ControlPose.Free, Interactable = state != 4 };
            list.Children.Add(new SceneObject(text, button, new Row { Padding = (10, 0), Spacing = 10 })
            {
                Rect = { Height = 40 },
                Children =
                {
                    Ui.Icon(state == 4 ? "lock" : "cabinet", 18), Ui.Label("Text", text).Sized(grow: 1),
                    Ui.Label("State", new[] { "normal", "hover", "selected", "focus", "disabled" }[state], TextStyle.Micro, Palette.Ink3)
                }
            });
        }
        return Section("List rows", list);
    }

    /// <summary>
    /// The tabs share one group, while the chips have none and are switched independently of each
    /// other. One chip starts switched on and one is disabled.
    /// </summary>
    static SceneObject Choices()
    {
        var tabs = new ToggleGroup();
        var tabRow = Ui.Row("Tabs", 8);
        foreach (var text in new[] { "Objeler", "Dokular", "Renkler" })
        {
            var tab = Ui.Toggle(text, ToggleKind.Tab, text, on: text == "Objeler");
            tab.Need<Toggle>().Group = tabs;
            tabRow.Children.Add(tab);
        }
        var chips = new SceneObject("Chips", new Flow { Spacing = 8 });
        foreach (var text in new[] { "Mat", "Parlak", "Meşe", "Taş" })
        {
            var chip = Ui.Toggle(text, ToggleKind.Chip, text, on: text == "Meşe");
            chip.Need<Toggle>().Interactable = text != "Taş";
            chips.Children.Add(chip);
        }
        // The segments start at index 0, "Plan", and their callback does nothing, as there is no
        // view to change.
        return Section("Tabs, segments, chips", tabRow, Ui.Row("Segments", 0, Ui.Segments("View", _ => { }, 0, "Plan", "3B")), chips, Ui.Row("Badges", 6,
            Ui.Badge("New", "Yeni", Colour.White, Palette.Accent), Ui.Badge("Done", "Tamamlandı", Palette.Accent, Palette.AccentTint),
            Ui.Badge("Waiting", "Bekliyor", Palette.Warn, Palette.WarnTint), Ui.Badge("Error", "Hata", Palette.Danger, Palette.DangerTint)));
    }

    /// <summary>
    /// Four marks of each kind: state 0 is off, 1 on, 2 on with focus, and 3 off and disabled.
    /// </summary>
    static SceneObject Marks()
    {
        var row = Ui.Row("Marks", 12);
        foreach (var kind in new[] { ToggleKind.Switch, ToggleKind.Checkbox, ToggleKind.Radio })
            for (var state = 0; state < 4; state++)
            {
                var item = Ui.Toggle(kind.ToString(), kind, "", on: state is 1 or 2);
                var toggle = item.Need<Toggle>();
                toggle.Pose = state == 2 ? ControlPose.Focused : ControlPose.Free;
                toggle.Interactable = state != 3;
                row.Children.Add(item);
            }
        // The label begins with the slider's value written out by hand, because the handler is
        // attached only after the value is set. Whoever changes the 56 has to change it in both
        // places.
        var value = Ui.Label("Value", "56");
        var slider = new Slider { Most = 100, WholeNumbers = true };
        slider.SetQuietly(56);
        slider.Changed += now => value.Need<Text>().Content = now.ToString("0");
        row.Children.Add(new SceneObject("Slider", slider) { Rect = { Grow = 1, Width = 100 } });
        row.Children.Add(value.Sized(width: 28));
        return Section("Toggle, checkbox, radio, slider", row);
    }

    /// <summary>
    /// The fields are made first and put into their states afterwards, found by the names they were
    /// given here.
    /// </summary>
    static SceneObject Inputs()
    {
        var grid = new SceneObject("Fields", new Grid { Columns = 2, Spacing = 12 })
        {
            Children =
            {
                Ui.Field("Proje adı", Ui.Input("Name", "Örn. Demirtaş Evi")),
                Ui.Field("Odaklı", Ui.Input("Focused")),
                Ui.Field("E-posta", Ui.Input("Mail")),
                Ui.Field("Genişlik", Ui.Input("Width"), "40 ile 120 cm arası."),
                Ui.Field("Müşteri no", Ui.Input("Number")),
                Ui.Field("Şifre", Ui.Input("Password", password: true)),
                Ui.Field("Not", new SceneObject("Note", new TextInput { Lines = true, Placeholder = "Birden çok satır" })),
                Ui.Field("Ara", Ui.Input("Search", "Proje, müşteri veya e-posta ara", "search"))
            }
        };
        // Takes the first input whose object has this name and throws when there is none, so
        // renaming a field above means renaming it below as well.
        TextInput In(string name) => grid.All<TextInput>().First(input => input.Object.Name == name);
        In("Focused").Text = "Mutfak";
        In("Focused").Pose = ControlPose.Focused;
        In("Mail").Text = "ayse@demirtas";
        // The mark is set by hand; no check of the address runs here.
        In("Mail").Wrong = true;
        In("Width").Text = "80";
        In("Width").Unit = "cm";
        In("Number").Text = "10482";
        In("Number").Interactable = false;
        In("Password").Text = "gizli123";
        return Section("Inputs", grid);
    }

    /// <summary>
    /// Three menus: one with its first option chosen, one that has only a placeholder and no
    /// options, and one that is disabled.
    /// </summary>
    static SceneObject Menu()
    {
        var menu = new Dropdown { Options = ["Mutfak", "Salon", "Yatak odası", "Giyinme odası"], Placeholder = "Oda türü" };
        menu.SetQuietly(0);
        return Section("Drop-down", new SceneObject("Rooms", menu), new SceneObject("Empty", new Dropdown { Placeholder = "Seçin" }),
            new SceneObject("Off", new Dropdown { Placeholder = "Kapalı", Interactable = false }));
    }

    /// <summary>
    /// The "%42" and the bar's 0.42 are separate constants that have to agree. Nothing loads, so
    /// the bar stays where it is.
    /// </summary>
    static SceneObject Loading() => Section("Progress, loading",
        Ui.Row("Text", 8, Ui.Label("What", "Sahne indiriliyor", TextStyle.Compact).Sized(grow: 1), Ui.Label("Share", "%42", TextStyle.Compact, Palette.Ink2)),
        new SceneObject("Bar", new ProgressBar { Value = 0.42f }),
        new SceneObject("Overlay", new Image { Colour = Palette.Ground, Radius = 8 }, new Column { Align = Align.Centre, Justify = Align.Centre, Spacing = 10 })
        {
            Rect = { Height = 92 },
            Children = { new SceneObject("Ring", new Spinner()), Ui.Label("Line", "Oda hazırlanıyor") }
        });

    /// <summary>
    /// States 0 to 3 are normal, hover, selected and loading. Hover and selection are drawn by hand
    /// through elevation and outline, so these cards do not need the pointer to show them.
    /// </summary>
    static SceneObject Cards()
    {
        var grid = new SceneObject("Cards", new Grid { Columns = 4, Spacing = 10 });
        for (var state = 0; state < 4; state++)
        {
            var card = Ui.Card("Card");
            var image = card.Need<Image>();
            if (state == 1) image.Elevation = 2;
            if (state == 2) (image.Outline, image.OutlineWidth) = (Palette.Accent, 2);
            // Guards the array of names below, which has three entries: for state 3 the
            // placeholder is chosen and the index is never evaluated.
            var loading = state == 3;
            card.Children.Add(new SceneObject("Picture", new Image { Colour = Palette.Sunken }) { Rect = { Height = 64 } });
            card.Children.Add(new SceneObject("Words", new Column { Padding = 10, Spacing = loading ? 6 : 0 })
            {
                Children =
                {
                    loading ? new SceneObject("Block", new Placeholder()) { Rect = { Height = 10 } } : Ui.Label("Name", new[] { "Çekmeceli", "Kapaklı", "Evye" }[state], TextStyle.Compact.Medium),
                    loading ? new SceneObject("Block", new Placeholder()) { Rect = { Height = 10, MaxWidth = 40 } } : Ui.Label("Size", "80 cm", TextStyle.Small, Palette.Ink2)
                }
            });
            grid.Children.Add(card);
        }
        return Section("Cards: normal, hover, selected, loading", grid);
    }

    static SceneObject Bars()
    {
        var bar = new SceneObject("Bar", new Image { Colour = Palette.Surface, Radius = 12, Elevation = 2 }, new Row { Padding = 4, Spacing = 4 })
        {
            Children =
            {
                Ui.IconButton("Left", "rotate-left", "Sola döndür"), Ui.IconButton("Mirror", "mirror", "Aynala", shortcut: "M"),
                Ui.IconButton("Snap", "snap", "Yapıştır"), Ui.IconButton("Group", "group", "Grupla"), Ui.Line(upright: true).Sized(height: 20), Ui.IconButton("Delete", "trash", "Sil")
            }
        };
        // Children are found by name, and a path such as "Delete/Icon" goes one level deeper, to
        // the icon inside the button. A renamed button would give null here and break the whole
        // page.
        bar.Child("Snap")!.Need<Button>().Active = true;
        bar.Child("Group")!.Need<Button>().Interactable = false;
        bar.Child("Delete/Icon")!.Need<Icon>().Colour = Palette.Danger;
        return Section("Floating tool bar", Ui.Row("Row", 0, bar));
    }

    /// <summary>
    /// Shows only the button; the dialog itself opens on a click, in the world that is current
    /// then. Its confirming action is empty, so nothing is deleted.
    /// </summary>
    static SceneObject Dialog() => Section("Dialog", Ui.Row("Row", 8,
        Ui.Button("Ask", "Tasarımı sil", ButtonKind.Secondary, "trash", () => World.Current.Interface.Ask("Tasarım silinsin mi?",
            "“Meşe Sade” ve 9 ürünü kalıcı olarak silinir. Bu işlem geri alınamaz.", "Vazgeç", "Sil", () => { }, danger: true))));

    static SceneObject Toasts()
    {
        // Returns an action instead of showing the toast, so that building the page shows none and
        // each click shows one.
        static Action Say(string text, string icon, bool error = false, string action = "") => () => World.Current.Interface.Toast(text, icon, error, action);
        return Section("Toasts", Ui.Row("Row", 8,
            Ui.Button("Saved", "Kaydedildi", clicked: Say("Tasarım kaydedildi", "check")),
            Ui.Button("Deleted", "Silindi", clicked: Say("2 ürün silindi", "trash", action: "Geri al")),
            Ui.Button("Offline", "Bağlantı yok", clicked: Say("Bağlantı yok. Bu cihaza kaydedildi.", "cloud-off", error: true))));
    }

    /// <summary>
    /// The button inside has no click handler: it is there for its looks.
    /// </summary>
    static SceneObject EmptyState() => Section("Empty state", Ui.Card("Card",
        Ui.Empty("Empty", "plan", "Henüz oda yok", "İlk odayı çizin ya da hazır bir şekil seçin.", Ui.Button("Add", "Oda ekle", ButtonKind.Primary, "plus"))));

    /// <summary>
    /// Sixteen colours in eight columns make two rows. The names are typed by hand, so a new colour
    /// of the palette has to be added here. The outline keeps colours visible that are close to the
    /// ground behind them.
    /// </summary>
    static SceneObject Colours()
    {
        var table = new SceneObject("Table", new Grid { Columns = 8, Spacing = 8 });
        foreach (var (name, colour) in new[]
                 {
                     ("ground", Palette.Ground), ("surface", Palette.Surface), ("sunken", Palette.Sunken), ("line", Palette.Line), ("edge", Palette.Edge),
                     ("ink", Palette.Ink), ("ink-2", Palette.Ink2), ("ink-3", Palette.Ink3), ("accent", Palette.Accent), ("hover", Palette.AccentHover),
                     ("press", Palette.AccentPressed), ("tint", Palette.AccentTint), ("3D line", Palette.AccentLine), ("danger", Palette.Danger),
                     ("warn", Palette.Warn), ("warn-t", Palette.WarnTint)
                 })
            table.Children.Add(Ui.Column(name, 4,
                new SceneObject("Colour", new Image { Colour = colour, Radius = 6, Outline = Palette.Line }) { Rect = { Height = 28 } },
                Ui.Label("Name", name, TextStyle.Micro with { Weight = 400 }, Palette.Ink2)));
        return Section("Colours", table);
    }

    /// <summary>
    /// Below the sizes stand two lines that test the font: Turkish and accented letters with
    /// separators in numbers and a raised 2, then Arabic, which runs from right to left, mixed with
    /// Latin text and a digit.
    /// </summary>
    static SceneObject Type() => Section("Type", Ui.Row("Sizes", 12,
            Ui.Label("Headline", "Başlık", TextStyle.Headline), Ui.Label("Title", "Alt başlık", TextStyle.Title), Ui.Label("Heading", "Grup", TextStyle.Heading),
            Ui.Label("Body", "Gövde"), Ui.Label("Compact", "Yoğun", TextStyle.Compact), Ui.Label("Small", "Not", TextStyle.Small)),
        Ui.Label("Letters", "ğ ş ı İ ç ö ü â   1.234.567,90 TRY   16,02 m²", TextStyle.Large),
        Ui.Label("Mixed", "مرحبا Venmora 3B", TextStyle.Large));
}
