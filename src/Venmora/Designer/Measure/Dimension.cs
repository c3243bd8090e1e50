using System.Globalization;
using System.Numerics;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>A length in the room, between two points of the world.</summary>
/// <param name="Own">It is a size of a product, not a distance from it.</param>
public readonly record struct Dimension(Vector3 From, Vector3 To, string Text, bool Own)
{
    /// <summary>How far it is from one point to the other.</summary>
    public static Dimension Between(Vector3 from, Vector3 to) => new(from, to, Metres(Vector3.Distance(from, to) / RoomSpace.Metre), false);

    public static Dimension Size(Vector3 from, Vector3 to, float centimetres) => new(from, to, $"{MathF.Round(centimetres):0} cm", true);

    public static string Metres(float metres) => metres.ToString("0.00", Texts.InTurkish ? turkish : CultureInfo.CurrentCulture) + " m";

    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR");
}
