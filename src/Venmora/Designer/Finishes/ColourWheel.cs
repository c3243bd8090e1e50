/*
 * Draws a colour wheel and lets the user pick a place on it with the pointer or the arrow keys.
 * The choice is held only as that place; At turns it into a colour, and Show finds the place for a
 * given colour. Pointer and keys meet in Choose, which raises Changed, while Show does not. The
 * picture is painted with At as well, so it agrees with the colour that is returned.
 */
using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <summary>Every colour at its brightest: its hue lies round the middle, and it gets stronger towards the edge.</summary>
public sealed class ColourWheel : Control
{
    const int Pixels = 256;

    /// <summary>
    /// Painted at the first Draw and shared by all wheels, since it depends on neither size nor
    /// place.
    /// </summary>
    static Texture? picture;
    Vector2 place;

    /// <summary>Raised when the user has chosen another colour.</summary>
    public event Action? Changed;

    /// <summary>At its brightest.</summary>
    public Colour Colour => At(place);

    protected override CursorShape? Cursor => CursorShape.Crosshair;

    /// <summary>Marks a colour, however dark it is.</summary>
    public void Show(Colour colour)
    {
        var (most, least) = (Math.Max(colour.R, Math.Max(colour.G, colour.B)), Math.Min(colour.R, Math.Min(colour.G, colour.B)));
        // Greys, white and black have no hue and belong in the middle. Leaving here also keeps the
        // divisions below from dividing by zero.
        if (most == least)
        {
            Change(ref place, Vector2.Zero);
            return;
        }
        // The hue in sixths of a turn, with red at 0, green at 2 and blue at 4. For 143, 165, 140
        // green is largest: 2 + (140 - 143) / 25 = 1.88, about 113 degrees. Reds that lean to blue
        // come out negative, which is simply a turn the other way.
        var sixth =
            most == colour.R ? (colour.G - colour.B) / (most - least)
            : most == colour.G ? 2 + (colour.B - colour.R) / (most - least)
            : 4 + (colour.R - colour.G) / (most - least);
        var (sin, cos) = MathF.SinCos(sixth * MathF.PI / 3);
        // The distance is the strength, here 25 / 165 = 0.15. Brightness cancels out, so a dark
        // red stands where the bright one does.
        Change(ref place, new Vector2(cos, sin) * (most - least) / most);
    }

    /// <param name="place">From the middle, with the edge at 1.</param>
    static Colour At(Vector2 place)
    {
        // Atan2 gives -3 to 3 sixths. Adding 6 keeps the remainders below from being negative.
        var (strength, sixth) = (Math.Min(1, place.Length()), MathF.Atan2(place.Y, place.X) / (MathF.PI / 3) + 6);
        // Straight to the right at full strength, sixth is 6: red gets remainder 5 and stays 1,
        // green gets 3 and blue 1, and both fall to 0.
        float Part(float from) => 1 - strength * Math.Clamp(Math.Min((from + sixth) % 6, 4 - (from + sixth) % 6), 0, 1);
        return new Colour(Part(5), Part(3), Part(1));
    }

    static Texture Paint()
    {
        var pixels = new byte[Pixels * Pixels * 4];
        for (var i = 0; i < Pixels * Pixels; i++)
        {
            // Measured at the pixel's centre, so the picture lies evenly round the middle.
            var place = (new Vector2(i % Pixels, i / Pixels) + new Vector2(0.5f)) / (Pixels / 2f) - Vector2.One;
            var colour = At(place);
            pixels[i * 4] = (byte)(colour.R * 255);
            pixels[i * 4 + 1] = (byte)(colour.G * 255);
            pixels[i * 4 + 2] = (byte)(colour.B * 255);
            // Opacity fades over the last pixel before the edge, and the corners are clear.
            pixels[i * 4 + 3] = (byte)(Math.Clamp((1 - place.Length()) * Pixels / 2, 0, 1) * 255);
        }
        return new Texture(Pixels, Pixels, pixels, "Colours");
    }

    protected override void OnPointer(PointerEvent happened)
    {
        if (happened.Kind is PointerKind.Press or PointerKind.Drag)
        {
            // Brings the pointer to -1 to 1 on both axes: 132 of 176 across becomes 0.5.
            var at = Object.World!.Interface.ToElement(Object, happened.Position) / Object.Rect.Size * 2 - Vector2.One;
            Choose(at);
        }
        // BeginDrag and Click choose nothing but are claimed too, as they belong to the same
        // gesture.
        happened.Handled |= happened.Kind is PointerKind.Press or PointerKind.BeginDrag or PointerKind.Drag or PointerKind.Click;
    }

    protected override bool OnKey(Key key, Input input)
    {
        var step = key switch
        {
            Key.Left => -Vector2.UnitX,
            Key.Right => Vector2.UnitX,
            Key.Up => -Vector2.UnitY,
            Key.Down => Vector2.UnitY,
            _ => Vector2.Zero,
        };
        if (step == Vector2.Zero)
            return false;
        // From the middle, 25 presses reach the edge.
        Choose(place + step * 0.04f);
        return true;
    }

    void Choose(Vector2 at)
    {
        // Beyond the edge only the direction counts, so a drag outside slides the mark along the
        // rim.
        Change(ref place, at.Length() > 1 ? Vector2.Normalize(at) : at);
        Changed?.Invoke();
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        painter.Picture(picture ??= Paint(), size.X, size.Y, 0, false, Colour.White);
        var at = (place + Vector2.One) / 2 * size;
        painter.Circle(at, 8, Colour);
        painter.Arc(at, 8, 0, 360, Colour.White, 2.5f);
        painter.Arc(at, 10, 0, 360, Palette.Ink2, 1);
        if (ShowsFocusRing)
            painter.Arc(at, 13, 0, 360, Palette.AccentLine, 2);
    }
}
