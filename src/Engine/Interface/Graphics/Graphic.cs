using System.Numerics;

namespace Engine;

/// <summary>A component that draws something in its object's rectangle, below the object's children.</summary>
public abstract class Graphic : Component
{
    /// <summary>Whether the pointer stops here, or goes through to what lies below.</summary>
    public bool Catches { get; set; }

    protected internal abstract void Draw(Painter painter, Vector2 size);

    protected void Change<T>(ref T field, T value, bool resizes = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (!HasObject) return;
        if (resizes) Object.Rect.Changed();
        else Object.World?.RequestDraw();
    }
}

/// <summary>A component that draws over its object's children.</summary>
interface IDrawsOver
{
    void DrawOver(Painter painter, Vector2 size);
}

/// <summary>A component that sets what its object's children are drawn with.</summary>
interface ISetsInk
{
    Colour? Ink { get; }
}
