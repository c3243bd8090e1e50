using System.Numerics;

namespace Engine.Tests.Drawing;

public class MaterialTests
{
    [Theory]
    [InlineData("Standard", 0, "", 0, "Solid")]
    [InlineData("Never heard of", 0, "", 0, "Solid")]
    [InlineData("Custom/Lusor", 0, "", 0, "Solid")]
    [InlineData("Unlit/ColorML", 0, "", 0, "Solid")]
    [InlineData("Legacy Shaders/Transparent/Diffuse", 0, "", 0, "SeeThrough")]
    [InlineData("TransparentUnlit", 0, "", 0, "SeeThrough")]
    [InlineData("Standard", 1, "", 0, "Cutout")]
    [InlineData("Standard", 3, "", 0, "SeeThrough")]
    [InlineData("Standard", 0, "_ALPHATEST_ON", 0, "Cutout")]
    [InlineData("Standard", 0, "_ALPHAPREMULTIPLY_ON", 2000, "SeeThrough")]
    [InlineData("Standard", 0, "", 3000, "SeeThrough")]
    public void Shader_names_and_modes_say_how_a_surface_covers(string shader, float mode, string keyword, int queue, string coat)
    {
        var material = new Material("m", shader) { Queue = queue };
        material.Set("_Mode", mode);
        if (keyword.Length > 0) material.SetKeyword(keyword, true);
        Assert.Equal(coat, material.Look.Coat.ToString());
        Assert.Equal(shader.Contains("Unlit"), material.Look.Unlit);
    }

    [Fact]
    public void Layered_materials_keep_picture_tint_and_gloss_under_names_of_their_own()
    {
        var (albedo, gloss) = (new Texture(1, 1, new byte[4]), new Texture(1, 1, new byte[4]));
        var material = new Material("m", "Some/LayeredPBR");
        material.Set("_Albedo", new TextureSlot(albedo, new Vector2(2, 3), Vector2.Zero));
        material.Set("_SecondaryAlbedoColor", Colour.Hex(0xFF0000));
        material.Set("_GlossMap", new TextureSlot(gloss, Vector2.One, Vector2.Zero));
        material.Set("_SmoothnessStrength", 0.8f);
        material.Set("_GlossMapStrength", 0.5f);
        material.Set("_GlossMapColor", new Colour(0.5f, 0.5f, 0.5f));
        material.Set("_MetallicStrength", 0.25f);
        var look = material.Look;
        Assert.Equal((albedo, gloss, true), (look.Picture.Texture, look.Finish.Texture, look.ShowsGloss));
        Assert.Equal(new Vector2(2, 3), look.Picture.Scale);
        Assert.Equal(Vector3.UnitX, look.Colour);
        Assert.Equal(0.8f, look.Roughness, 4);
        Assert.Equal(0.25f, look.Metal);

        // Under another shader the same properties mean nothing, but they are still there when it comes back.
        material.Shader = "Standard";
        Assert.Null(material.Look.Picture.Texture);
        material.Shader = "LayeredPBR";
        Assert.Same(albedo, material.Look.Picture.Texture);
    }

    [Theory]
    [InlineData("Standard")]
    [InlineData("Some/LayeredPBR")]
    [InlineData("Custom/Lusor")]
    public void Colour_and_picture_are_what_is_seen_whatever_the_shader_calls_them(string shader)
    {
        var (first, second) = (new Texture(1, 1, new byte[4]), new Texture(1, 1, new byte[4]));
        var material = new Material("m", shader) { PictureScale = new Vector2(2, 3), Colour = Colour.Hex(0xFF0000) };
        material.Set("_MainTex", new TextureSlot(first, new Vector2(2, 3), Vector2.Zero));
        Assert.Equal((first, first), (material.Picture, material.Look.Picture.Texture));
        (material.Picture, material.PictureOffset) = (second, Vector2.UnitX);
        Assert.Equal((second, new Vector2(2, 3), Vector2.UnitX), (material.Look.Picture.Texture, material.Look.Picture.Scale, material.Look.Picture.Offset));
        Assert.Equal(Vector3.UnitX, material.Look.Colour);
        material.Picture = null;
        Assert.Null(material.Look.Picture.Texture);
    }

    [Fact]
    public void A_renderer_gets_its_own_materials_when_they_are_asked_for()
    {
        var oak = new Material("oak");
        var (one, other) = (new MeshRenderer { SharedMaterials = [oak] }, new MeshRenderer { SharedMaterials = [oak] });
        one.Material!.Colour = Colour.Black;
        Assert.Equal("oak (Instance)", one.Material.Name);
        Assert.Same(one.Material, one.Material);
        Assert.Same(oak, other.SharedMaterials[0]);
        Assert.Equal(Colour.White, oak.Colour);
    }

    [Fact]
    public void A_packed_picture_is_unpacked_when_needed_and_a_damaged_one_refused()
    {
        var bitmap = new SkiaSharp.SKBitmap(40, 20);
        bitmap.Erase(new SkiaSharp.SKColor(200, 100, 50));
        using var data = bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100);
        var texture = Texture.FromFile(data.ToArray(), "plain");
        Assert.Equal((40, 20), (texture.Width, texture.Height));
        Assert.Equal(200 / 255f, texture.Average.R, 2);
        Assert.Equal((200, 100, 50, 255), texture.At(0.5f, 0.5f));
        Assert.Throws<InvalidDataException>(() => Texture.FromFile([1, 2, 3], "broken"));
    }
}
