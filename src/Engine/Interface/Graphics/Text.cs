using System.Numerics;

namespace Engine;

/// <summary>Start and End follow the direction of reading.</summary>
public enum TextAlign { Start, Centre, End, Left }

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
    TextLayout? measured, drawn;
    (float Width, Colour Ink) drawnFor;

    public Text() { }
    public Text(string content, TextStyle? style = null, Colour? colour = null) =>
        (this.content, this.style, this.colour) = (content, style ?? TextStyle.Body, colour);

    public string Content { get => content; set => Change(ref content, value ?? ""); }
    public TextStyle Style { get => style; set => Change(ref style, value); }
    /// <summary>Absent: the colour of the text around it.</summary>
    public Colour? Colour { get => colour; set => Change(ref colour, value, false); }
    public TextAlign Align { get => align; set => Change(ref align, value); }
    public Align Vertical { get => vertical; set => Change(ref vertical, value); }

    /// <summary>How many lines it may take; 0: as many as it needs.</summary>
    public int Lines { get => lines; set => Change(ref lines, value); }

    /// <summary>Whether "&lt;b&gt;" and "&lt;i&gt;" mean bold and italic.</summary>
    public bool Markup { get => markup; set => Change(ref markup, value); }

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        measured = drawn = null;
        Change(ref field, value, resizes: true);
    }

    TextLayout Measured => measured ??= new TextLayout(content, style, Palette.Ink, null, null, TextAlign.Left, markup);

    float IMeasured.WantedWidth() => content.Length == 0 ? 0 : MathF.Ceiling(Measured.Width + 0.5f);

    float IMeasured.WantedHeight(float width)
    {
        if (lines == 1 && !content.Contains('\n')) return style.Line;
        return content.Length == 0 ? style.Line : MathF.Ceiling(Fit(width, drawnFor.Ink).Height);
    }

    TextLayout Fit(float width, Colour ink)
    {
        if (drawn is not null && drawnFor == (width, ink)) return drawn;
        drawnFor = (width, ink);
        return drawn = new TextLayout(content, style, ink, width, lines == 0 ? null : lines, align, markup);
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        if (content.Length == 0 || size.X <= 0) return;
        var layout = Fit(size.X, colour ?? painter.Ink);
        var free = size.Y - layout.Height;
        layout.Draw(painter.Canvas, 0, MathF.Round(vertical switch { Engine.Align.Centre => free / 2, Engine.Align.End => free, _ => 0 }));
    }

    protected internal override void OnCopied() => measured = drawn = null;
}
