/*
 * Changes the colour of one material slot in each target renderer that has it, while Changer steps
 * through the list, keeps the choice and finds the one shown.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A thing that comes in several colours.</summary>
public sealed class ColorChanger() : Changer("Color")
{
    /// <summary>Colours that differ by less look alike.</summary>
    const float Alike = 0.004f;

    public Colour[] colors { get; set; } = [];

    public override int Count => colors.Length;
    public override string Purpose => Texts.Of("Rengini değiştir", "Change the colour");

    protected override void Show(MeshRenderer renderer, int choice) => renderer.Materials[materialIndex].Colour = colors[choice];

    protected override bool Shows(Material material, int choice)
    {
        var (own, other) = (material.Colour, colors[choice]);
        // Alpha is left out: red 0.500 and 0.503 match, 0.500 and 0.505 do not.
        return Math.Abs(own.R - other.R) < Alike && Math.Abs(own.G - other.G) < Alike && Math.Abs(own.B - other.B) < Alike;
    }
}
