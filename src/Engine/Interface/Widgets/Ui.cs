namespace Engine;

/// <summary>Writes down common pieces of the interface in one line each.</summary>
public static partial class Ui
{
    /// <summary>The height of controls: of work panels, of tool bars and table rows, and where people browse.</summary>
    public const float Control = 36,
        Small = 32,
        Large = 44;

    public static SceneObject Label(
        string name,
        string text,
        TextStyle? style = null,
        Colour? colour = null,
        TextAlign align = TextAlign.Start,
        int lines = 1
    ) => new(name, new Text(text, style, colour) { Align = align, Lines = lines });

    /// <summary>An amount or a size: its digits are equally wide, and in a column they stand below each other in every language.</summary>
    public static SceneObject Amount(string name, string text, TextStyle? style = null, Colour? colour = null) =>
        new(name, new Text(text, (style ?? TextStyle.Body).Amount, colour) { Align = TextAlign.Right });

    public static SceneObject Icon(string icon, float size = 20, Colour? colour = null) => new("Icon", new Icon(icon, size, colour));

    public static SceneObject Row(string name, float spacing, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Row { Spacing = spacing }).With(children);

    public static SceneObject Column(string name, float spacing, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Column { Spacing = spacing }).With(children);

    public static SceneObject Flow(string name, float spacing, params ReadOnlySpan<SceneObject> children) =>
        new SceneObject(name, new Flow { Spacing = spacing }).With(children);

    /// <summary>Takes the room that is left in a row or column.</summary>
    public static SceneObject Space() => new("Space") { Rect = { Grow = 1 } };

    public static SceneObject Gap(float size) => new("Gap") { Rect = { Width = size, Height = size } };

    public static SceneObject Line(bool upright = false) =>
        new("Line", new Image { Colour = Palette.Line }) { Rect = { Width = upright ? 1 : null, Height = upright ? null : 1 } };

    public static SceneObject With(this SceneObject parent, params ReadOnlySpan<SceneObject> children)
    {
        foreach (var child in children)
            parent.Children.Add(child);
        return parent;
    }

    /// <summary>Sets the rectangle's wishes where the element is written down.</summary>
    public static SceneObject Sized(this SceneObject item, float? width = null, float? height = null, float grow = 0)
    {
        if (width is not null)
            item.Rect.Width = width;
        if (height is not null)
            item.Rect.Height = height;
        if (grow > 0)
            item.Rect.Grow = grow;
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

    /// <summary>Lets the element fade in, and slide if it is given a way, whenever it is shown.</summary>
    public static SceneObject FadingIn(this SceneObject item, float up = 0)
    {
        var place = item.Rect.Position;
        item.Rect.Position -= new System.Numerics.Vector2(0, up);
        item.Rect.Opacity = 0;
        item.Add(
            new PanelAnimation
            {
                Seconds = Motion.Hover,
                States = { ["Shown"] = new PanelState(place) },
                StateWhenEnabled = "Shown",
            }
        );
        return item;
    }
}
