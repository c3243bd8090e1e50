/*
 * Swaps the picture in one material slot of the target renderers; Changer steps through the list,
 * keeps the choice and restores it.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Showroom;

/// <summary>A thing that comes with several patterns.</summary>
public sealed class TextureChanger() : Changer("Texture")
{
    public Texture[] textures { get; set; } = [];

    public override int Count => textures.Length;
    public override string Purpose => Texts.Of("Desenini değiştir", "Change the pattern");

    public override string NameOf(int choice) => TitleOf(textures[choice].Name);

    protected override void Show(MeshRenderer renderer, int choice) => renderer.Materials[materialIndex].Picture = textures[choice];

    /// <summary>
    /// The textures themselves are compared, not the names that NameOf goes by.
    /// </summary>
    protected override bool Shows(Material material, int choice) => material.Picture == textures[choice];
}
