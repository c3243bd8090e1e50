/*
 * Draws and measures single lines of text. A string is first shaped into glyphs, or found among
 * those kept from recent pictures, then aligned and handed to the inner overload, which also takes
 * text shaped elsewhere. That one draws from a ready picture where the transformation allows it,
 * and otherwise from the glyphs.
 */
using System.Numerics;

namespace Engine;

public sealed partial class Painter
{
    const int KeptTexts = 600;
    const float LargestPicture = 500_000;

    readonly TextPictures textPictures = new();

    /// <summary>
    /// Keeping the shaped text also keeps its Id, by which unchanged text is recognised from
    /// picture to picture. The limit is soft: entries used lately stay even beyond it.
    /// </summary>
    readonly Dictionary<(string, TextStyle, float, bool), (ShapedText Text, long Used)> texts = [];

    /// <summary>
    /// One line of text whose upper left corner is given; within a width it can also stand in the middle or at the end, and is cut where it
    /// does not fit.
    /// </summary>
    public void Text(
        string text,
        float x,
        float y,
        TextStyle style,
        Colour? colour = null,
        TextAlign align = TextAlign.Start,
        float width = float.PositiveInfinity
    )
    {
        if (text.Length == 0)
            return;
        var shaped = Shaped(text, style, width);
        // Without a width this would give infinity times 0, which is no number. With 200 of room,
        // a text 120 wide and Start, x moves by 0, or by 80 when mirrored.
        if (!float.IsInfinity(width))
            x += (width - shaped.Width) * align.ShareLeft(Mirrored);
        Text(shaped, x, y, colour);
    }

    public Vector2 SizeOf(string text, TextStyle style) =>
        text.Length == 0 ? new Vector2(0, style.Line)
        : Shaped(text, style) is var shaped ? new Vector2(shaped.Width, shaped.Height)
        : default;

    internal ShapedText Shaped(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        var key = (text, style, width, Mirrored);
        if (texts.TryGetValue(key, out var known))
        {
            if (known.Used != pictures)
                texts[key] = (known.Text, pictures);
            return known.Text;
        }
        // What the last pictures did without is not needed any more.
        if (texts.Count >= KeptTexts)
            foreach (var (old, value) in texts)
                if (value.Used < pictures - 2)
                    texts.Remove(old);
        var made = LineShaper.Shape(text, style, width)
            ?? new TextLayout(text, style, float.IsInfinity(width) ? null : width, 1, mirrored: Mirrored).Shaped;
        texts[key] = (made, pictures);
        return made;
    }

    internal void Text(ShapedText text, float x, float y, Colour? colour)
    {
        var ink = colour ?? Ink;
        var reach = text.Reach;
        if (
            text.Glyphs is null
            || ink.A <= 0
            || !Draws(Shape.Text, x - reach, y - reach, text.Width + 2 * reach, text.Height + 2 * reach, ink, reference: text.Id)
        )
            return;
        // Only shifts and even, positive scaling can use a picture. Size counts after scaling:
        // 1000 by 200 at scale 2 makes 800,000, so the glyphs are drawn directly.
        if (
            place.M12 != 0
            || place.M21 != 0
            || place.M11 != place.M22
            || place.M11 <= 0
            || text.Width * text.Height * place.M11 * place.M11 > LargestPicture
        )
        {
            canvas!.DrawText(text.Glyphs, x, y, textPictures.Ink(ink.ToSkia()));
            return;
        }
        // The corner is rounded in the canvas's own pixels, so the matrix must be reset and the
        // scale passed along.
        var corner = Vector2.Transform(new Vector2(x, y), place);
        var saves = canvas!.Save();
        canvas.ResetMatrix();
        textPictures.Draw(canvas, text, MathF.Round(corner.X), MathF.Round(corner.Y), ink.ToSkia(), place.M11, pictures);
        canvas.RestoreToCount(saves);
    }
}
