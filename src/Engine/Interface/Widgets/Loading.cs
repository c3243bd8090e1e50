using System.Numerics;

namespace Engine;

/// <summary>Covers its element while that is being loaded, and keeps the pointer away from it. Short waits are not shown.</summary>
public sealed class Loading : Graphic, IDrawsOver, ICatchesOver
{
    const double Patience = 0.3;

    bool busy;
    string text = "";
    double since;

    public bool Busy
    {
        get => busy;
        set
        {
            if (busy == value)
                return;
            since = HasObject && Object.World is { } world ? world.Clock.RealNow : 0;
            Change(ref busy, value);
        }
    }

    /// <summary>One line that says what is being waited for.</summary>
    public string Text
    {
        get => text;
        set => Change(ref text, value);
    }
    public float Radius { get; init; }

    bool ICatchesOver.CatchesOver(Vector2 point, Vector2 size) => busy;

    protected internal override void Draw(Painter painter, Vector2 size) { }

    void IDrawsOver.DrawOver(Painter painter, Vector2 size)
    {
        if (!busy)
            return;
        if (painter.Now < since + Patience)
        {
            Object.World!.Interface.DrawAt(since + Patience);
            return;
        }
        painter.Rectangle(0, 0, size.X, size.Y, Radius, Palette.Ground.WithOpacity(0.8f));
        var middle = size / 2 - new Vector2(0, text.Length > 0 ? 14 : 0);
        painter.Ring(middle, 14, Palette.Accent, 3);
        painter.Text(text, 8, middle.Y + 26, TextStyle.Body.Medium, Palette.Ink, TextAlign.Centre, size.X - 16);
        Redraw();
    }
}
