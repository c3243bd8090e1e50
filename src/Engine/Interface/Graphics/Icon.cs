/*
 * Draws a named icon centred in its object's rectangle and asks for a square of fixed size when
 * measured. The setters go through Change, which asks for a new drawing only when a value differs;
 * the size is set at construction alone, so none of them has to report a new measure.
 */
using System.Numerics;

namespace Engine;

/// <summary>One of the interface's icons, in the colour of the text around it.</summary>
public sealed class Icon : Graphic, IMeasured
{
    string name = "";
    readonly float size = 20;
    Colour? colour;
    bool filled;

    public Icon() { }

    public Icon(string name, float size = 20, Colour? colour = null) => (this.name, this.size, this.colour) = (name, size, colour);

    public string Name
    {
        get => name;
        set => Change(ref name, value);
    }
    public Colour? Colour
    {
        get => colour;
        set => Change(ref colour, value);
    }
    public bool Filled
    {
        get => filled;
        set => Change(ref filled, value);
    }

    float IMeasured.WantedWidth() => size;

    float IMeasured.WantedHeight(float width) => size;

    protected internal override void Draw(Painter painter, Vector2 room)
    {
        // In a room 30 wide, an icon of 20 begins at 5; in a narrower room the offset turns
        // negative and the icon reaches out evenly on both sides.
        if (name.Length > 0)
            painter.Icon(name, (room.X - size) / 2, (room.Y - size) / 2, size, colour, filled);
    }
}
