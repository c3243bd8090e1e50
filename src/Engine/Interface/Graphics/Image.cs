using System.Numerics;

namespace Engine;

/// <summary>A surface of the interface: a colour or a picture with rounded corners, an outline and a shadow.</summary>
public sealed class Image : Graphic, IClips, IDrawsOver
{
    Colour colour = Colour.White;
    Colour outline = Colour.Clear;
    Texture? picture,
        last;
    float radius,
        outlineWidth = 1,
        fillAmount = 1;
    int elevation;
    bool whole;

    /// <summary>The surface's colour; with a picture, what the picture is multiplied with.</summary>
    public Colour Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }
    public Colour Outline
    {
        get => outline;
        set => Change(ref outline, value);
    }
    public float OutlineWidth
    {
        get => outlineWidth;
        set => Change(ref outlineWidth, value);
    }

    public Texture? Picture
    {
        get => picture;
        set
        {
            if (value is null)
                last = null;
            Change(ref picture, value);
        }
    }

    /// <summary>Whether a picture is shown whole; otherwise it fills the rectangle and is cut.</summary>
    public bool Whole
    {
        get => whole;
        set => Change(ref whole, value);
    }

    public float Radius
    {
        get => radius;
        set => Change(ref radius, value);
    }

    /// <summary>0 lies flat, 1 is a hovered card, 2 a floating bar or menu, 3 a dialog.</summary>
    public int Elevation
    {
        get => elevation;
        set => Change(ref elevation, value);
    }

    /// <summary>The share of a full turn from the top that is filled.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => Change(ref fillAmount, Math.Clamp(value, 0, 1));
    }

    /// <summary>Whether the children are cut at the surface's rounded corners.</summary>
    public bool Clips { get; init; }
    float IClips.ClipRadius => radius;

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        if (elevation > 0)
            painter.Shadow(size.X, size.Y, radius, elevation);
        if (fillAmount < 1)
            painter.ClipTurn(size, fillAmount);
        if (picture is not null)
        {
            // The last picture stays until the new one is ready.
            if (painter.Picture(picture, size.X, size.Y, radius, whole, colour))
                last = picture;
            else if (last is not null)
                painter.Picture(last, size.X, size.Y, radius, whole, colour);
        }
        else
            painter.Rectangle(0, 0, size.X, size.Y, radius, colour);
    }

    void IDrawsOver.DrawOver(Painter painter, Vector2 size) => painter.Outline(0, 0, size.X, size.Y, radius, outline, outlineWidth);
}
