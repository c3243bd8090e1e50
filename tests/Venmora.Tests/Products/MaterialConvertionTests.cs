/*
 * Checks how a surface gets its material, relief, gloss and tiling, and how pictures turn. Surface
 * builds an object with one material of a chosen shader, which the conversion calls then change.
 * Picture and Read mirror each other: letters become the first byte of each pixel and come back as
 * letters, so the result of a turn can be compared as a string.
 */
using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Tests.Products;

public class MaterialConvertionTests
{
    /// <summary>
    /// One pixel of zeros will do, as the tests ask which texture a slot holds and not what it
    /// shows.
    /// </summary>
    static readonly Texture relief = new(1, 1, new byte[4], "relief");

    static SceneObject Surface(string shader) => new("surface", new MeshRenderer { SharedMaterials = [new Material("old", shader)] });

    /// <summary>
    /// The shader that the surface has beforehand decides: "Custom/Lusor" gets the very object that
    /// was passed, "Standard" a copy with the same name, shader and picture. The object without a
    /// renderer must pass through without an exception.
    /// </summary>
    [Fact]
    public void A_surface_gets_a_copy_of_the_material_unless_its_kind_shares_them()
    {
        var walnut = new Material("panel_ceviz", "LayeredPBR") { Picture = relief };
        var (own, shared) = (Surface("Standard"), Surface("Custom/Lusor"));
        foreach (var surface in (SceneObject[])[own, shared, new SceneObject("without a renderer")])
            MaterialConvertion.ChangeMaterial(surface, walnut);
        // No material means no change, so the copy made in the loop must still be found below.
        MaterialConvertion.ChangeMaterial(own, null);
        var copy = own.Need<MeshRenderer>().SharedMaterials[0];
        Assert.Equal(("panel_ceviz", "LayeredPBR", relief), (copy.Name, copy.Shader, copy.Picture));
        Assert.NotSame(walnut, copy);
        Assert.Same(walnut, shared.Need<MeshRenderer>().SharedMaterials[0]);
    }

    /// <summary>
    /// The source has no normal map, so the target must lose its own. Shader, gloss map and
    /// strength come from the source, while the target keeps its picture.
    /// </summary>
    [Fact]
    public void Relief_and_gloss_are_taken_over_and_taken_away()
    {
        var source = new Material("source", "LayeredPBR");
        source.Set("_GlossMap", new TextureSlot(relief, new(2, 2), new(0.5f, 0)));
        source.Set("_SmoothnessStrength", 0.7f);
        var target = new Material("target") { Picture = relief };
        target.Set("_NormalMap", new TextureSlot(relief, new(3, 3), new(1, 1)));
        MaterialConvertion.ChangeNormal(target, source);
        Assert.Equal(TextureSlot.Empty, target.GetTexture("_NormalMap"));
        Assert.Equal(source.GetTexture("_GlossMap"), target.GetTexture("_GlossMap"));
        Assert.Equal((0.7f, "LayeredPBR", relief), (target.GetNumber("_SmoothnessStrength"), target.Shader, target.Picture));
    }

    /// <summary>
    /// The expected values are 10 divided by each argument: 10 / 2 = 5 and 10 / 4 = 2.5.
    /// </summary>
    [Fact]
    public void Tiling_starts_from_what_it_was_the_first_time()
    {
        var surface = Surface("Standard");
        Assert.Equal(new Vector2(5, 2.5f), MaterialConvertion.CalculateTiling(surface, 2, 4));
        // The 7 that is set here must not count: the next call still starts from 10.
        surface.Need<MeshRenderer>().SharedMaterials[0].Set("_DetailAlbedoMap", new TextureSlot(relief, new(7, 7), default));
        Assert.Equal(new Vector2(10, 10), MaterialConvertion.CalculateTiling(surface, 1, 1));
    }

    // Two rows of three pixels, each a letter; the upper row first.
    static Texture Picture(string letters, int width) =>
        new(
            width,
            letters.Length / width,
            [.. letters.SelectMany(letter => letter == '.' ? new byte[4] : (byte[])[(byte)letter, 0, 0, 255])]
        );

    /// <summary>
    /// A first byte of zero reads as a dot, which marks a pixel that no letter has reached.
    /// </summary>
    static string Read(Texture picture) =>
        string.Concat(
            Enumerable
                .Range(0, picture.Width * picture.Height)
                .Select(i => picture.Pixels[i * 4] is > 0 and var letter ? (char)letter : '.')
        );

    [Fact]
    public void Pictures_turn()
    {
        var picture = Picture("abcdef", 3);
        Assert.Equal("abcdef", Read(MaterialConvertion.RotateImage(picture, 0)));
        Assert.Contains('.', Read(MaterialConvertion.RotateImage(picture, 90)));
        // A quarter turn clockwise: the rows abc and def become da, eb and fc, and width and
        // height change places.
        var turned = MaterialConvertion.rotate(picture);
        Assert.Equal((2, 3, "daebfc"), (turned.Width, turned.Height, Read(turned)));
        Assert.Equal([4u, 1, 5, 2, 6, 3], MaterialConvertion.rotateTextureGrid([1, 2, 3, 4, 5, 6], 3, 2));
    }
}
