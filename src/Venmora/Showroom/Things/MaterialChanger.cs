using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A thing that comes in several materials.</summary>
public sealed class MaterialChanger() : Changer("Material")
{
    public Material[] materials { get; set; } = [];

    public override int Count => materials.Length;
    public override string Purpose => Texts.Of("Malzemesini değiştir", "Change the material");

    public override string NameOf(int choice) => TitleOf(materials[choice].Name);

    // The new one takes the old one's place: nothing of that is left.
    protected override void Show(MeshRenderer renderer, int choice) =>
        renderer.SharedMaterials = [.. renderer.SharedMaterials.Select((old, slot) => slot == materialIndex ? materials[choice] : old)];

    protected override bool Shows(Material material, int choice) => material.Name == materials[choice].Name;
}
