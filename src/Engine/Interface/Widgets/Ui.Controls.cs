/*
 * Builds the controls of the interface as small trees of scene objects: a component for the
 * behaviour, mostly a layout beside it, and children for icon and text. Each method returns a tree
 * that the caller still has to put somewhere. Starting values are set before the caller's handler
 * is attached, so building a control does not call it. Segments and Tabs build on Toggle and tie
 * the parts together with a ToggleGroup. Many methods share their name with a component: Row(...)
 * calls the method, new Row makes the component.
 */
namespace Engine;

public static partial class Ui
{
    /// <summary>
    /// The height decides the proportions. From 44 up the radius is 10, the side padding 20 and the
    /// text large; at 32 or less the padding is 12 and the icon 16; between them, as with the
    /// default 36, it is radius 8, padding 14 and icon 18.
    /// </summary>
    public static SceneObject Button(
        string name,
        string text,
        ButtonKind kind = ButtonKind.Secondary,
        string icon = "",
        Action? clicked = null,
        float height = Control
    )
    {
        var button = new Button { Kind = kind, Radius = height >= Large ? 10 : 8 };
        if (clicked is not null)
            button.Clicked += clicked;
        var large = height >= Large;
        var made = new SceneObject(
            name,
            button,
            new Row
            {
                Padding = (
                    large ? 20
                    : height <= Small ? 12
                    : 14,
                    0
                ),
                Spacing = 8,
                Justify = Align.Centre,
            }
        )
        {
            Rect = { Height = height },
        };
        // Without an icon no child is made, so the row's spacing does not push the text off
        // centre.
        if (icon.Length > 0)
            made.Children.Add(Icon(icon, height <= Small ? 16 : 18));
        made.Children.Add(Label("Text", text, large ? TextStyle.Large.Medium : TextStyle.Body.Medium));
        return made;
    }

    /// <summary>A button that is only an icon always explains itself.</summary>
    public static SceneObject IconButton(
        string name,
        string icon,
        string tip,
        Action? clicked = null,
        float size = Control,
        string shortcut = ""
    )
    {
        var button = new Button { Kind = ButtonKind.Icon };
        if (clicked is not null)
            button.Clicked += clicked;
        return new SceneObject(name, button, new Row { Justify = Align.Centre }, new Tooltip { Text = tip, Shortcut = shortcut })
        {
            // Width and height are the same, as there is no text to make room for; the words are
            // in the tooltip.
            Rect = { Width = size, Height = size },
            Children = { Icon(icon, size <= Small ? 18 : 20) },
        };
    }

    public static SceneObject Input(
        string name,
        string placeholder = "",
        string icon = "",
        float height = Control,
        bool password = false
    ) =>
        new(
            name,
            new TextInput
            {
                Placeholder = placeholder,
                Icon = icon,
                Password = password,
                Style = height >= Large ? TextStyle.Large : TextStyle.Body,
            }
        )
        {
            Rect = { Height = height },
        };

    /// <summary>A number to type or to count up and down.</summary>
    public static SceneObject Number(
        string name,
        double value,
        double least,
        double most,
        Action<double>? changed = null,
        double step = 1,
        int decimals = 0
    )
    {
        // A height of 30 and the padding of 3 above and below make up the 36 of the whole field.
        // No click handler is attached to these buttons here.
        static SceneObject Step(string name, string icon) =>
            new(
                name,
                new Button
                {
                    Kind = ButtonKind.Icon,
                    Radius = 6,
                    TakesFocus = false,
                },
                new Row { Justify = Align.Centre }
            )
            {
                Rect = { Width = 30, Height = 30 },
                Children = { Icon(icon, 16) },
            };
        var number = new NumberField
        {
            Decimals = decimals,
            Step = step,
            Least = least,
            Most = most,
        };
        // Comes after the limits and decimals have been set and before the handler is attached, so
        // the caller is not told of the starting value.
        number.SetQuietly(value);
        if (changed is not null)
            number.Changed += changed;
        return new SceneObject(name, number, new Row { Padding = 3 })
        {
            Rect = { Width = 104, Height = Control },
            Children =
            {
                Step("Minus", "minus"),
                new SceneObject(
                    "Value",
                    new TextInput
                    {
                        Framed = false,
                        Inset = 0,
                        Align = TextAlign.Centre,
                        Style = TextStyle.Body.Amount,
                        MostCharacters = 12,
                        Whole = true,
                    }
                )
                {
                    // The text takes what the buttons leave: 104 less 6 of padding and two buttons
                    // of 30 is 38, so it grows from 10 to that.
                    Rect =
                    {
                        Width = 10,
                        Height = 30,
                        Grow = 1,
                    },
                },
                Step("Plus", "plus"),
            },
        };
    }

    /// <summary>A field with its name above and room for a remark or an error below, which its <see cref="Engine.Field"/> shows.</summary>
    public static SceneObject Field(string label, SceneObject input, string remark = "")
    {
        var text = Label("Label", label, TextStyle.Compact.Medium);
        // The text has to catch the pointer, and LabelFor names the control that it stands for; a
        // label needs both to act for its input.
        text.Need<Text>().Catches = true;
        text.Add(new LabelFor { Control = input });
        // The column is named after the input: "Email" gives "EmailField". The input itself keeps
        // its name and becomes a child.
        var field = Column(input.Name + "Field", 6, text, input);
        field.Add(new Field()).Remark = remark;
        return field;
    }

    /// <summary>
    /// What comes back depends on the kind and the text. A switch, checkbox or radio with text
    /// returns a row called name + "Row", and the toggle sits on its first child; otherwise the
    /// toggle is on the returned object itself. The three marks do not use the icon.
    /// </summary>
    public static SceneObject Toggle(
        string name,
        ToggleKind kind,
        string text,
        Action<bool>? changed = null,
        bool on = false,
        string icon = ""
    )
    {
        var toggle = new Toggle { Kind = kind };
        // No handler and no group are there yet, so this sets this one toggle and nobody hears of
        // it.
        toggle.SetQuietly(on);
        if (changed is not null)
            toggle.Changed += changed;
        if (kind is ToggleKind.Switch or ToggleKind.Checkbox or ToggleKind.Radio)
        {
            // The text belongs to the mark: a click on it counts.
            var mark = new SceneObject(name, toggle);
            if (text.Length == 0)
                return mark;
            var label = Label("Text", text);
            label.Need<Text>().Catches = true;
            label.Add(new LabelFor { Control = mark });
            return Row(name + "Row", kind == ToggleKind.Switch ? 12 : 8, mark, label);
        }
        if (kind == ToggleKind.LibraryTab)
            return new SceneObject(
                name,
                toggle,
                new Column
                {
                    Align = Align.Centre,
                    Justify = Align.Centre,
                    Spacing = 4,
                    Padding = (3, 0),
                }
            )
            {
                // Grow lets several of these share the width of a bar. Unlike the kinds below,
                // this one makes icon and label even when their strings are empty.
                Rect = { Height = 56, Grow = 1 },
                Children = { Icon(icon), Label("Text", text, TextStyle.Micro) },
            };
        // A tab has no padding at its sides, so the line that Draw puts under the open one is just
        // as wide as its contents; the distance between tabs comes from the row in Tabs.
        var sides = kind switch
        {
            ToggleKind.Chip => 12,
            ToggleKind.Segment => 14,
            ToggleKind.Row => 10,
            ToggleKind.Tab => 0,
            _ => 8,
        };
        var made = new SceneObject(
            name,
            toggle,
            new Row
            {
                Padding = (sides, 0),
                Spacing = 8,
                Justify = kind == ToggleKind.Row ? Align.Start : Align.Centre,
            }
        )
        {
            // Some heights hang together with their surroundings: a segment's 30 is the track's 36
            // less 3 of padding above and below, and a tab's 40 is the height of the row in Tabs.
            Rect =
            {
                Height = kind switch
                {
                    ToggleKind.Chip => 32,
                    ToggleKind.Segment => 30,
                    ToggleKind.Tool => Control,
                    _ => 40,
                },
            },
        };
        if (icon.Length > 0)
            made.Children.Add(
                Icon(
                    icon,
                    kind == ToggleKind.Chip ? 16
                        : kind == ToggleKind.Tool ? 20
                        : 18
                )
            );
        // An empty text makes no label, so a tool with only an icon stays centred.
        if (text.Length > 0)
            made.Children.Add(Label("Text", text, kind == ToggleKind.Chip ? TextStyle.Compact.Medium : TextStyle.Body.Medium));
        return made;
    }

    /// <summary>Two to four views of the same thing.</summary>
    public static SceneObject Segments(string name, Action<int> changed, int chosen, params ReadOnlySpan<string> texts)
    {
        // MayBeEmpty stays false, so a click on the chosen segment does not switch it off but
        // raises Changed with true, and the caller gets the same number again.
        var group = new ToggleGroup();
        var track = new SceneObject(
            name,
            group,
            new Image { Colour = Palette.Track, Radius = 8 },
            new Row
            {
                Padding = 3,
                Spacing = 2,
                Align = Align.Stretch,
            }
        )
        {
            Rect = { Height = Control },
        };
        for (var i = 0; i < texts.Length; i++)
        {
            // The handler needs a copy of its own. All handlers would share the loop's i, and
            // after the loop each would report texts.Length.
            var number = i;
            var part = Toggle(
                "Segment" + i,
                ToggleKind.Segment,
                texts[i],
                on =>
                {
                    // A change raises two events. Going from 0 to 2, segment 0 first reports
                    // false, which is dropped here, then segment 2 reports true and the caller
                    // gets one call with 2.
                    if (on)
                        changed(number);
                },
                i == chosen
            );
            // Joining does not switch off the others; that only one starts on comes from comparing
            // i with chosen. A chosen outside the range, such as -1, leaves all off. The order of
            // joining is the order in which the arrow keys go through them.
            part.Need<Toggle>().Group = group;
            track.Children.Add(part);
        }
        return track;
    }

    /// <summary>The tabs of a page.</summary>
    public static SceneObject Tabs(string name, Action<int> changed, int chosen, params ReadOnlySpan<string> texts)
    {
        var group = new ToggleGroup();
        var tabs = new SceneObject(name, group, new Row { Spacing = 20 }) { Rect = { Height = 40 } };
        for (var i = 0; i < texts.Length; i++)
        {
            // A copy for the handler, for the same reason as in Segments.
            var number = i;
            var tab = Toggle(
                "Tab" + i,
                ToggleKind.Tab,
                texts[i],
                on =>
                {
                    if (on)
                        changed(number);
                },
                i == chosen
            );
            tab.Need<Toggle>().Group = group;
            tabs.Children.Add(tab);
        }
        var line = Line();
        // The anchors run from 0 to 1 across, so the line spans the whole row however many tabs
        // there are.
        line.Rect.Free = true;
        (line.Rect.AnchorMin, line.Rect.AnchorMax, line.Rect.Pivot) = (new(0, 0), new(1, 0), new(0.5f, 0));
        tabs.Children.Add(line);
        // Index is the place among the parent's children, so it is set once the line has been
        // added; it moves the line ahead of the tabs.
        line.Index = 0;
        return tabs;
    }
}
