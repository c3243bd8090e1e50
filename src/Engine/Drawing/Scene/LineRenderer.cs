using System.Numerics;

namespace Engine;

/// <summary>A line through points of its object's space, always turned towards the eye.</summary>
public sealed class LineRenderer : DrawnComponent
{
    Vector3[] points = [];
    float width = 0.02f;
    Colour colour = Colour.Black;

    /// <summary>To be set anew after a change in place.</summary>
    public Vector3[] Points
    {
        get => points;
        set
        {
            points = value;
            Changed();
        }
    }

    /// <summary>In world units.</summary>
    public float Width { get => width; set => Change(ref width, value); }
    public Colour Colour { get => colour; set => Change(ref colour, value); }
}
