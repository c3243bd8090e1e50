using System.Numerics;

namespace Venmora.Designer.Measure;

/// <summary>A length in the room, between two points of the world.</summary>
/// <param name="Own">It is a size of a product, not a distance from it.</param>
/// <param name="Label">Where its text lies; in the middle when left out.</param>
/// <param name="Towards">For a distance from the selected product that can be typed: the way that makes it shorter.</param>
public readonly record struct Dimension(Vector3 From, Vector3 To, string Text, bool Own, Vector3? Label = null, Vector3? Towards = null)
{
    public static Dimension Size(Vector3 from, Vector3 to, float centimetres) => new(from, to, $"{MathF.Round(centimetres):0} cm", true);
}
