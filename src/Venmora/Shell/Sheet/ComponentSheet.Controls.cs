/*
 * Builds the sections of a sheet that shows controls in their various states side by side. Each
 * method here makes its samples, mostly with the same Ui helpers that build real screens, and
 * returns them wrapped by Section; the methods share no state. Hover, press and focus are forced
 * through Pose, so they can be seen without a pointer, while Interactable, Active, Busy and the
 * like give the rest. Several loops number the states and cast some of the numbers to ControlPose,
 * so the order of their arrays and the values of that enum belong together.
 */
using Engine;

namespace Venmora.Shell;

static partial class ComponentSheet
{
    /// <summary>
    /// One row for a kind of button and one column for a state. The columns line up because the
    /// first is 62 wide in the head and in the rows, and the six others share what is left equally.
    /// </summary>
    static SceneObject Buttons()
    {
        var rows = Ui.Column("Rows", 6);
        var head = Ui.Row("States", 6, Ui.Space().Sized(width: 62));
        // Keeps the corner above the kinds at its 62. If it grew with the others, the headings
        // would no longer stand over their columns.
        head.Children[0].Rect.Grow = 0;
        // The position of a heading is the number of the state in the loop below: 0 is normal, 4
        // disabled and 5 busy.
        foreach (var text in new[] { "normal", "hover", "pressed", "focus", "disabled", "busy" })
            head.Children.Add(Note(text, TextAlign.Centre).Sized(width: 1, grow: 1));
        rows.Children.Add(head);
        foreach (
            var (kind, text) in new[]
            {
                (ButtonKind.Primary, "Kaydet"),
                (ButtonKind.Secondary, "Teklif"),
                (ButtonKind.Soft, "Devam et"),
                (ButtonKind.Quiet, "Vazgeç"),
                (ButtonKind.Danger, "Sil"),
                (ButtonKind.Icon, ""),
            }
        )
        {
            var row = Ui.Row(kind.ToString(), 6, Note(kind.ToString().ToLowerInvariant()).Sized(width: 62));
            for (var state = 0; state < 6; state++)
            {
                var icon = kind == ButtonKind.Icon;
                // An icon button shows its active state in the last column where the others show
                // busy. It gets another icon there, and further down a note that says so, since
                // the heading does not fit it.
                var item = icon
                    ? Ui.IconButton("Copy", state == 5 ? "snap" : "copy", "Kopyala", shortcut: "Ctrl+D")
                    : Ui.Button("Button", text, kind);
                var button = item.Need<Button>();
                // States 1 to 3 become the pose of the same number, so hover, pressed and focus
                // must keep these places in the headings and in ControlPose. For 0, 4 and 5 the
                // pose stays free and other properties make the difference.
                button.Pose = state is > 0 and < 4 ? (ControlPose)state : ControlPose.Free;
                button.Interactable = state != 4;
                (button.Active, button.Busy) = (icon && state == 5, !icon && state == 5);
                // Six buttons share the row's width, so padding of their own would take the room
                // that their texts need.
                item.Need<Row>().Padding = 0;
                // A text button is stretched over its cell. An icon button keeps its size, so a
                // cell around it takes the share of the width and centres it.
                row.Children.Add(
                    !icon
                        ? item.Sized(width: 1, grow: 1)
                        : new SceneObject("Cell", new Row { Justify = Align.Centre, Spacing = 4 })
                        {
                            Rect = { Width = 1, Grow = 1 },
                            Children = { item },
                        }.With(state == 5 ? [Note("active")] : [])
                );
            }
            rows.Children.Add(row);
        }
        return Section("Buttons", rows);
    }

    static SceneObject IconTable()
    {
        var table = new SceneObject("Table", new Grid { SmallestCell = 32, CellHeight = 29 });
        // Goes by the list of icons itself, so an icon added there turns up here without a change.
        // Its name can be read in the tooltip.
        foreach (var name in Icons.Names)
            table.Children.Add(new SceneObject(name, new Icon(name) { Catches = true }, new Tooltip { Text = name }));
        return Section("Icons, 20 px, stroke 1.5", table);
    }

    static SceneObject Rows()
    {
        var list = Ui.Column("Rows", 0);
        // The number picks the note at the right: 0 normal, 1 hover, 2 selected, 3 focus, 4
        // disabled. Unlike in the table of buttons, 2 is not a pose here.
        foreach (var (text, state) in new[] { ("Alt dolap", 0), ("Üst dolap", 1), ("Boy dolap", 2), ("Ada", 3), ("Köşe", 4) })
        {
            // Selected is the Active property, so just 1 and 3 are cast. With 2 cast as well, the
            // selected row would also look pressed.
            var button = new Button
            {
                Kind = ButtonKind.Row,
                Active = state == 2,
                Pose = state is 1 or 3 ? (ControlPose)state : ControlPose.Free,
                Interactable = state != 4,
            };
            // Put together by hand, as a row holds an icon, a name and a note. The name takes the
            // spare width and so pushes the note to the right edge.
            list.Children.Add(
                new SceneObject(text, button, new Row { Padding = (10, 0), Spacing = 10 })
                {
                    Rect = { Height = 40 },
                    Children =
                    {
                        Ui.Icon(state == 4 ? "lock" : "cabinet", 18),
                        Ui.Label("Text", text, TextStyle.Body.Medium).Sized(grow: 1),
                        Note(new[] { "normal", "hover", "selected", "focus", "disabled" }[state]),
                    },
                }
            );
        }
        return Section("List rows", list);
    }

    static SceneObject Choices()
    {
        var chips = new SceneObject("Chips", new Flow { Spacing = 8 });
        // The texts also choose the states below: "Parlak" is hovered, "Meşe" is on and has a
        // cross, "Taş" is disabled. Whoever changes a word here must change it there too.
        foreach (var text in new[] { "Mat", "Parlak", "Meşe", "Taş" })
        {
            var chip = Ui.Toggle(text, ToggleKind.Chip, text, on: text == "Meşe");
            chip.Need<Toggle>().Pose = text == "Parlak" ? ControlPose.Hovered : ControlPose.Free;
            chip.Need<Toggle>().Interactable = text != "Taş";
            if (text == "Meşe")
                chip.Children.Add(Ui.Icon("close", 16));
            chips.Children.Add(chip);
        }
        var off = Ui.Segments("Off", _ => { }, 0, "%", "TRY");
        // The segments are separate toggles under one parent, so they are disabled one by one.
        foreach (var part in off.All<Toggle>())
            part.Interactable = false;
        return Section(
            "Tabs, segments, chips",
            Ui.Tabs("Tabs", _ => { }, 0, "Objeler", "Dokular", "Renkler"),
            new SceneObject("Segments", new Flow { Spacing = 10 }) { Children = { Ui.Segments("View", _ => { }, 0, "Plan", "3B"), off } },
            chips,
            new SceneObject("Badges", new Flow { Spacing = 6 })
            {
                Children =
                {
                    Ui.Badge("New", "Yeni", Colour.White, Palette.Accent),
                    Ui.Badge("Done", "Tamamlandı", Palette.Accent, Palette.AccentTint),
                    Ui.Badge("Waiting", "Bekliyor", Palette.Warn, Palette.WarnTint),
                    Ui.Badge("Error", "Hata", Palette.Danger, Palette.DangerTint),
                },
            }
        );
    }

    static SceneObject Marks()
    {
        // Makes a toggle without a text. The action runs once it exists and sets what the call to
        // Ui.Toggle leaves out, such as the pose or the group.
        static SceneObject Mark(ToggleKind kind, bool on = false, Action<Toggle>? with = null)
        {
            var item = Ui.Toggle(kind.ToString(), kind, "", on: on);
            with?.Invoke(item.Need<Toggle>());
            return item;
        }
        // The fixed width keeps the slider beside it from changing its length when the number goes
        // from "9" to "100".
        var value = Ui.Amount("Value", "56", TextStyle.Body.Medium).Sized(width: 28);
        var slider = new Slider { Most = 100, WholeNumbers = true };
        // The label above starts with the same 56, written by hand, so the two must be changed
        // together. From then on the handler below keeps them equal.
        slider.SetQuietly(56);
        slider.Changed += now => value.Need<Text>().Content = now.ToString("0");
        // Both radio buttons get this one group, which makes them alternatives to each other.
        var radios = new ToggleGroup();
        var marks = Ui.Row(
            "Marks",
            10,
            Mark(ToggleKind.Switch),
            Mark(ToggleKind.Switch, true),
            Mark(ToggleKind.Switch, true, toggle => toggle.Pose = ControlPose.Focused),
            Mark(ToggleKind.Switch, with: toggle => toggle.Interactable = false),
            Ui.Divider(),
            Mark(ToggleKind.Checkbox),
            Mark(ToggleKind.Checkbox, true),
            Mark(ToggleKind.Checkbox, with: toggle => toggle.Partly = true),
            Mark(ToggleKind.Checkbox, with: toggle => toggle.Wrong = true),
            Mark(ToggleKind.Checkbox, with: toggle => toggle.Interactable = false),
            Ui.Divider(),
            Mark(ToggleKind.Radio, with: toggle => toggle.Group = radios),
            Mark(ToggleKind.Radio, true, toggle => toggle.Group = radios),
            Ui.Divider(),
            new SceneObject("Slider", slider).Sized(width: 60, grow: 1),
            value
        );
        // Draws the look of a scroll bar and scrolls nothing. Half the height as radius makes the
        // ends round: 3 for the bar of 6, 5 for that of 10.
        static SceneObject Bar(float height, float strength) =>
            new("Bar", new Image { Colour = Palette.Edge.WithOpacity(strength), Radius = height / 2 })
            {
                Rect = { Width = 96, Height = height },
            };
        return Section(
            "Toggle, checkbox, radio, slider, scroll bar",
            marks,
            Ui.Row("Bars", 12, Note("scroll bar: rest 6 px"), Bar(6, 0.5f), Note("hover, drag 10 px"), Bar(10, 0.85f))
        );
    }

    static SceneObject Inputs()
    {
        // Sets up the input and hands the same object back, so that it can be done inside the call
        // that puts a label around it.
        static SceneObject With(SceneObject item, Action<TextInput> set)
        {
            set(item.Need<TextInput>());
            return item;
        }
        var mail = Ui.Field("E-posta", With(Ui.Input("Mail"), input => input.Text = "ayse@demirtas"));
        // The message is set by hand and no check runs here. The address above lacks its ending so
        // that it fits the message.
        mail.Need<Field>().Error = "Adresin sonu eksik.";
        var number = Ui.Field("Müşteri no", With(Ui.Input("Number"), input => (input.Text, input.Interactable) = ("10482", false)));
        // The input alone is disabled. The label stands beside it in the field, so it is given its
        // pale colour separately.
        number.Child("Label")!.Need<Text>().Colour = Palette.InkOff;
        return Section(
            "Inputs",
            new SceneObject(
                "Fields",
                new Grid
                {
                    Columns = 2,
                    Spacing = 12,
                    RowSpacing = 10,
                }
            )
            {
                Children =
                {
                    Ui.Field("Proje adı", Ui.Input("Name", "Örn. Demirtaş Evi")),
                    Ui.Field("Odaklı", With(Ui.Input("Focused"), input => (input.Text, input.Pose) = ("Mutfak", ControlPose.Focused))),
                    mail,
                    Ui.Field("Genişlik", With(Ui.Input("Width"), input => (input.Text, input.Unit) = ("80", "cm")), "40 ile 120 cm arası."),
                    number,
                    Ui.Field("Adet", Ui.Row("Count", 0, Ui.Number("Amount", 3, 0, 99))),
                },
            }
        );
    }

    static SceneObject Menu()
    {
        var menu = new Dropdown { Options = ["Mutfak", "Salon", "Yatak odası", "Giyinme odası"], Placeholder = "Oda türü" };
        // Index 0 is "Mutfak", the same option that the list below marks as chosen by its text.
        menu.SetQuietly(0);
        menu.Pose = ControlPose.Focused;
        // An open list is built next to the closed menu from the same options, so both can be seen
        // without a click. Choosing in it does nothing.
        var list = Menus.ListOf(menu.Options.Select(text => new MenuItem(text, () => { }) { Chosen = text == "Mutfak" }).ToList());
        // Finds an entry by its position, so this depends on how Menus.ListOf nests what it
        // builds.
        list.Children[0].Children[1].Need<Control>().Pose = ControlPose.Hovered;
        return Section("Drop-down", new SceneObject("Rooms", menu), list);
    }
}
