using System.Numerics;

namespace Engine;

/// <summary>
/// A component that draws something in its object's rectangle, below the object's children. Drawing has no other effect: it may be asked
/// for more often than something is drawn. Ask for it with <see cref="Redraw"/> when the result would be different.
/// </summary>
public abstract class Graphic : Component
{
    string failure = "";

    /// <summary>Whether the pointer stops here, or goes through to what lies below.</summary>
    public bool Catches { get; set; }

    protected internal abstract void Draw(Painter painter, Vector2 size);

    protected void Redraw()
    {
        if (HasObject)
            Object.World?.RequestDraw();
    }

    protected void Change<T>(ref T field, T value, bool resizes = false)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (!HasObject)
            return;
        if (resizes)
            Object.Rect.Changed();
        else
            Redraw();
    }

    /// <summary>A fault in drawing comes back with every picture: it is written down once.</summary>
    internal void Fail(Exception error)
    {
        if (failure == error.Message)
            return;
        failure = error.Message;
        Log.Error(this, error);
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
