using System.Numerics;

namespace Engine;

/// <summary>Start and End follow the direction of reading.</summary>
public enum TextAlign
{
    Start,
    Centre,
    End,
    Left,
    Right,
}

static class TextPlace
{
    /// <summary>How much of the free room lies to the left of a text.</summary>
    public static float ShareLeft(this TextAlign align, bool mirrored) =>
        align switch
        {
            TextAlign.Centre => 0.5f,
            TextAlign.Left => 0,
            TextAlign.Right => 1,
            _ => align == TextAlign.Start == mirrored ? 1 : 0,
        };
}

/// <summary>Written text, ordered and shaped for its language. It wraps when it may, and ends with "…" where it does not fit.</summary>
public sealed class Text : Graphic, IMeasured
{
    string content = "";
    TextStyle style = TextStyle.Body;
    Colour? colour;
    TextAlign align;
    Align vertical = Engine.Align.Centre;
    int lines = 1;
    bool markup;
    ShapedText? whole,
        fitted;
    (float Width, bool Mirrored) fittedFor;

    public Text() { }

    public Text(string content, TextStyle? style = null, Colour? colour = null) =>
        (this.content, this.style, this.colour) = (content, style ?? TextStyle.Body, colour);

    public string Content
    {
        get => content;
        set => ChangeText(ref content, value ?? "");
    }
    public TextStyle Style
    {
        get => style;
        set => ChangeText(ref style, value);
    }

    /// <summary>Absent: the colour of the text around it.</summary>
    public Colour? Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }
    public TextAlign Align
    {
        get => align;
        set => ChangeText(ref align, value);
    }
    public Align Vertical
    {
        get => vertical;
        set => Change(ref vertical, value);
    }

    /// <summary>How many lines it may take; 0: as many as it needs. Line breaks in the text always count.</summary>
    public int Lines
    {
        get => lines;
        set => ChangeText(ref lines, value);
    }

    /// <summary>Whether "&lt;b&gt;" and "&lt;i&gt;" mean bold and italic.</summary>
    public bool Markup
    {
        get => markup;
        set => ChangeText(ref markup, value);
    }

    void ChangeText<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        whole = fitted = null;
        Change(ref field, value, resizes: true);
    }

    bool OneLine => lines == 1 && !content.Contains('\n');

    ShapedText Whole =>
        whole ??= (markup ? null : LineShaper.Shape(content, style))
            ?? new TextLayout(content, style, markup: markup, mirrored: Mirrored).Shaped;

    bool Mirrored => Object?.World?.Interface.Mirrored == true;

    float IMeasured.WantedWidth() => content.Length == 0 ? 0 : MathF.Ceiling(Whole.Width);

    float IMeasured.WantedHeight(float width) => content.Length == 0 || OneLine ? style.Line : Fit(width, fittedFor.Mirrored).Height;

    ShapedText Fit(float width, bool mirrored)
    {
        // A text that has room enough looks the same at any width.
        if (OneLine && Whole.Width <= width + 0.5f)
            return Whole;
        if (fitted is not null && fittedFor == (width, mirrored))
            return fitted;
        fittedFor = (width, mirrored);
        if (OneLine && !markup && LineShaper.Shape(content, style, width) is { } line)
            return fitted = line;
        int? most = lines == 0 ? null : Math.Max(lines, content.AsSpan().Count('\n') + 1);
        return fitted = new TextLayout(content, style, width, most, OneLine ? 0 : align.ShareLeft(mirrored), markup, mirrored).Shaped;
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        if (content.Length == 0 || size.X <= 0)
            return;
        if (fittedFor.Mirrored != painter.Mirrored)
            (whole, fitted, fittedFor) = (null, null, (0, painter.Mirrored));
        var text = Fit(size.X, painter.Mirrored);
        var room = size - new Vector2(text.Width, text.Height);
        var x = OneLine ? room.X * align.ShareLeft(painter.Mirrored) : 0;
        var y = vertical switch
        {
            Engine.Align.Centre => room.Y / 2,
            Engine.Align.End => room.Y,
            _ => 0,
        };
        painter.Text(text, x, y, colour);
    }

    protected internal override void OnCopied() => whole = fitted = null;
}
