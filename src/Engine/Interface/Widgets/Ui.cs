namespace Engine;

/// <summary>Writes down common pieces of the interface in one line each.</summary>
public static class Ui
{
    /// <summary>The height of controls: of work panels, of tool bars and table rows, and where people browse.</summary>
    public const float Control = 36, Small = 32, Large = 44;

    public static SceneObject Label(string name, string text, TextStyle? style = null, Colour? colour = null, TextAlign align = TextAlign.Start, int lines = 1) =>
        new(name, new Text(text, style, colour) { Align = align, Lines = lines });

    public static SceneObject Icon(string icon, float size = 20, Colour? colour = null) => new("Icon", new Icon(icon, size, colour));

    public static SceneObject Row(string name, float spacing, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Row { Spacing = spacing }).With(children);

    public static SceneObject Column(string name, float spacing, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Column { Spacing = spacing }).With(children);

    /// <summary>Takes the room that is left in a row or column.</summary>
    public static SceneObject Space() => new("Space") { Rect = { Grow = 1 } };

    public static SceneObject Gap(float size) => new("Gap") { Rect = { Width = size, Height = size } };

    public static SceneObject Line(bool upright = false) =>
        new("Line", new Image { Colour = Palette.Line }) { Rect = { Width = upright ? 1 : null, Height = upright ? null : 1 } };

    public static SceneObject Button(string name, string text, ButtonKind kind = ButtonKind.Secondary, string icon = "", Action? clicked = null, float height = Control)
    {
        var button = new Button { Kind = kind, Radius = height >= Large ? 10 : 8 };
        if (clicked is not null) button.Clicked += clicked;
        var large = height >= Large;
        var made = new SceneObject(name, button, new Row { Padding = (large ? 20 : height <= Small ? 12 : 14, 0), Spacing = 8, Justify = Align.Centre })
        {
            Rect = { Height = height }
        };
        if (icon.Length > 0) made.Children.Add(Icon(icon, height <= Small ? 16 : 18));
        made.Children.Add(Label("Text", text, large ? TextStyle.Large.Medium : TextStyle.Body.Medium));
        return made;
    }

    /// <summary>A button that is only an icon always explains itself.</summary>
    public static SceneObject IconButton(string name, string icon, string tip, Action? clicked = null, float size = Control, string shortcut = "")
    {
        var button = new Button { Kind = ButtonKind.Icon };
        if (clicked is not null) button.Clicked += clicked;
        return new SceneObject(name, button, new Row { Justify = Align.Centre }, new Tooltip { Text = tip, Shortcut = shortcut })
        {
            Rect = { Width = size, Height = size },
            Children = { Icon(icon, size <= Small ? 18 : 20) }
        };
    }

    public static SceneObject Input(string name, string placeholder = "", string icon = "", float height = Control, bool password = false) =>
        new(name, new TextInput
        {
            Placeholder = placeholder, Icon = icon, Password = password, Style = height >= Large ? TextStyle.Large : TextStyle.Body
        })
        { Rect = { Height = height } };

    /// <summary>A field with its name above and room for a remark below.</summary>
    public static SceneObject Field(string label, SceneObject input, string remark = "")
    {
        var field = Column(input.Name + "Field", 6, Label("Label", label, TextStyle.Compact.Medium), input);
        if (remark.Length > 0) field.Children.Add(Label("Remark", remark, TextStyle.Small, Palette.Ink3, lines: 0));
        return field;
    }

    public static SceneObject Toggle(string name, ToggleKind kind, string text, Action<bool>? changed = null, bool on = false)
    {
        var toggle = new Toggle { Kind = kind };
        toggle.SetQuietly(on);
        if (changed is not null) toggle.Changed += changed;
        if (kind is ToggleKind.Switch or ToggleKind.Checkbox or ToggleKind.Radio)
        {
            // The text belongs to the mark: a click on it counts.
            var mark = new SceneObject(name, toggle);
            if (text.Length == 0) return mark;
            var label = Label("Text", text);
            label.Need<Text>().Catches = true;
            label.Add(new PointerHandlers { Entries = { (PointerKind.Click, happened => happened.Target.World!.Interface.Click(mark)) } });
            return Row(name + "Row", kind == ToggleKind.Switch ? 12 : 8, mark, label);
        }
        var sides = kind switch { ToggleKind.Chip => 14, ToggleKind.Segment => 14, ToggleKind.Row => 10, _ => 8 };
        return new SceneObject(name, toggle, new Row { Padding = (sides, 0), Spacing = 6, Justify = kind == ToggleKind.Row ? Align.Start : Align.Centre })
        {
            Rect = { Height = kind switch { ToggleKind.Chip => 32, ToggleKind.Segment => 30, ToggleKind.Tab => 40, _ => 40 } },
            Children = { Label("Text", text, kind == ToggleKind.Chip ? TextStyle.Compact.Medium : TextStyle.Body.Medium) }
        };
    }

    /// <summary>Two to four views of the same thing.</summary>
    public static SceneObject Segments(string name, Action<int> changed, int chosen, params ReadOnlySpan<string> texts)
    {
        var group = new ToggleGroup();
        var track = new SceneObject(name, new Image { Colour = Palette.Track, Radius = 8 }, new Row { Padding = 3, Spacing = 2, Align = Align.Stretch }) { Rect = { Height = Control } };
        for (var i = 0; i < texts.Length; i++)
        {
            var number = i;
            var part = Toggle("Segment" + i, ToggleKind.Segment, texts[i], on => { if (on) changed(number); }, i == chosen);
            part.Need<Toggle>().Group = group;
            track.Children.Add(part);
        }
        return track;
    }

    /// <summary>A small mark beside a name.</summary>
    public static SceneObject Badge(string name, string text, Colour ink, Colour ground) =>
        new(name, new Image { Colour = ground, Radius = 4 }, new Row { Padding = (8, 3) })
        {
            Children = { Label("Text", text, TextStyle.Micro, ink) }
        };

    public static SceneObject Card(string name, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Image { Colour = Palette.Surface, Radius = 12, Outline = Palette.Line, Catches = true, Clips = true }, new Column()).With(children);

    /// <summary>Says why there is nothing, and what to do about it.</summary>
    public static SceneObject Empty(string name, string icon, string title, string line, SceneObject? action = null)
    {
        var tile = new SceneObject("Tile", new Image { Colour = Palette.Sunken.WithOpacity(0.7f), Radius = 12 }, new Row { Justify = Align.Centre })
        {
            Rect = { Width = 48, Height = 48 },
            Children = { Icon(icon, 24, Palette.Accent) }
        };
        var made = new SceneObject(name, new Column { Align = Align.Centre, Justify = Align.Centre, Spacing = 8, Padding = 24 })
        {
            Children =
            {
                tile, Gap(2), Label("Title", title, TextStyle.Heading, align: TextAlign.Centre),
                Label("Line", line, TextStyle.Body, Palette.Ink2, TextAlign.Centre, lines: 0)
            }
        };
        if (action is null) return made;
        made.Children.Add(Gap(2));
        made.Children.Add(action);
        return made;
    }

    public static SceneObject With(this SceneObject parent, params ReadOnlySpan<SceneObject> children)
    {
        foreach (var child in children) parent.Children.Add(child);
        return parent;
    }

    /// <summary>Sets the rectangle's wishes where the element is written down.</summary>
    public static SceneObject Sized(this SceneObject item, float? width = null, float? height = null, float grow = 0)
    {
        if (width is not null) item.Rect.Width = width;
        if (height is not null) item.Rect.Height = height;
        if (grow > 0) item.Rect.Grow = grow;
        return item;
    }

    /// <summary>Fills its parent.</summary>
    public static SceneObject Filling(this SceneObject item)
    {
        item.Rect.Fill();
        return item;
    }

    public static SceneObject Hidden(this SceneObject item)
    {
        item.Shown = false;
        return item;
    }
}
