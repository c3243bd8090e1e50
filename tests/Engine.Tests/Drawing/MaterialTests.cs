/*
 * Checks how a Material's shader name, properties and keywords become the Look it is drawn with,
 * and how pictures are unpacked and laid onto surfaces. The first tests set properties and read
 * Look straight away, without drawing. Others follow a material shared by two renderers and a
 * texture made from a packed file. The last two draw on a Stage, with TwoHalves as a picture whose
 * sides are easy to tell apart.
 */
using System.Buffers.Binary;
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
        // The rows show that several signs can each decide the coat: a word in the name, a mode of
        // 1 or 3, a keyword, or a queue of 3000. A keyword counts even where the mode is 0, and a
        // queue of 2000 does not undo it. An unknown name gives a solid surface.
        var material = new Material("m", shader) { Queue = queue };
        material.Set("_Mode", mode);
        if (keyword.Length > 0)
            material.SetKeyword(keyword, true);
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
        // Full red is one in the first channel and zero in the others.
        Assert.Equal(Vector3.UnitX, look.Colour);
        Assert.Equal(0.8f, look.Roughness, 4);
        Assert.Equal(0.25f, look.Metal);

        // Under another shader the same properties mean nothing, but they are still there when it comes back.
        material.Shader = "Standard";
        // The picture was set as _Albedo, a name that Standard does not look under, so the Look
        // has none.
        Assert.Null(material.Look.Picture.Texture);
        // The name counts as layered without its path in front, too.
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
        // The scale is set before there is a picture, and the colour without naming a property, so
        // both must find their place under each of the shaders.
        var material = new Material("m", shader) { PictureScale = new Vector2(2, 3), Colour = Colour.Hex(0xFF0000) };
        material.Set("_MainTex", new TextureSlot(first, new Vector2(2, 3), Vector2.Zero));
        Assert.Equal((first, first), (material.Picture, material.Look.Picture.Texture));
        (material.Picture, material.PictureOffset) = (second, Vector2.UnitX);
        // Only the picture and its offset were replaced; the scale of 2 by 3 has to stay as it
        // was.
        Assert.Equal(
            (second, new Vector2(2, 3), Vector2.UnitX),
            (material.Look.Picture.Texture, material.Look.Picture.Scale, material.Look.Picture.Offset)
        );
        Assert.Equal(Vector3.UnitX, material.Look.Colour);
        material.Picture = null;
        Assert.Null(material.Look.Picture.Texture);
    }

    [Fact]
    public void A_renderer_gets_its_own_materials_when_they_are_asked_for()
    {
        var oak = new Material("oak");
        var (one, other) = (new MeshRenderer { SharedMaterials = [oak] }, new MeshRenderer { SharedMaterials = [oak] });
        // Asking for Material gives this renderer a copy of its own, so the change of colour must
        // reach neither the shared oak nor the other renderer.
        one.Material!.Colour = Colour.Black;
        Assert.Equal("oak (Instance)", one.Material.Name);
        // A second reading must return the copy made before, or changes to it would be lost.
        Assert.Same(one.Material, one.Material);
        Assert.Same(oak, other.SharedMaterials[0]);
        Assert.Equal(Colour.White, oak.Colour);
    }

    [Fact]
    public void A_packed_picture_is_unpacked_when_needed_and_a_damaged_one_refused()
    {
        // One even colour in a lossless format comes back exactly, so the average and the single
        // pixel can be compared with the numbers put in.
        var bitmap = new SkiaSharp.SKBitmap(40, 20);
        bitmap.Erase(new SkiaSharp.SKColor(200, 100, 50));
        using var data = bitmap.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100);
        var texture = Texture.FromFile(data.ToArray(), "plain");
        Assert.Equal((40, 20), (texture.Width, texture.Height));
        Assert.Equal(200 / 255f, texture.Average.R, 2);
        Assert.Equal((200, 100, 50, 255), texture.At(0.5f, 0.5f));
        // The refusal has to come from FromFile itself and not only when the pixels are first
        // needed.
        Assert.Throws<InvalidDataException>(() => Texture.FromFile([1, 2, 3], "broken"));
    }

    /// <summary>Red on the left, green on the right.</summary>
    static Texture TwoHalves(uint left, uint right)
    {
        var texture = new Texture(16, 16, new byte[16 * 16 * 4]);
        // Shifting by eight makes room for a full alpha, and the big-endian order writes red
        // first: 0xFF0000 becomes the bytes 255, 0, 0, 255. Columns 0 to 7 of each row take the
        // left colour.
        for (var i = 0; i < 256; i++)
            BinaryPrimitives.WriteUInt32BigEndian(texture.Pixels.AsSpan(i * 4), (i % 16 < 8 ? left : right) << 8 | 255);
        return texture;
    }

    [Theory]
    [InlineData(PictureEdge.Repeats, 0xFF0000, 0x00FF00)]
    [InlineData(PictureEdge.Stays, 0x00FF00, 0x00FF00)]
    [InlineData(PictureEdge.Mirrors, 0x00FF00, 0xFF0000)]
    public void A_picture_goes_on_beyond_its_edge_as_it_says(PictureEdge edge, uint next, uint last) =>
        Stage.Act(stage =>
        {
            var material = Stage.Plain(0xFFFFFF);
            // Twice across the square means that 0.625 of the way reads the picture at 1.25 and
            // 0.875 reads it at 1.75. Repeating gives 0.25 and 0.75, red and green; staying gives
            // the green edge both times; mirroring gives 0.75 and 0.25, green and red.
            material.Set("_MainTex", new TextureSlot(TwoHalves(0xFF0000, 0x00FF00), new Vector2(2, 1), Vector2.Zero) { Sides = edge });
            stage.Add(Stage.Square(), material);
            var picture = stage.Draw();
            picture.IsAt(0xFF0000, 0.125f, 0.5f);
            picture.IsAt(next, 0.625f, 0.5f);
            picture.IsAt(last, 0.875f, 0.5f);
        });

    [Fact]
    public void Displays_glow_where_their_picture_does_and_openness_darkens() =>
        Stage.Act(stage =>
        {
            var halves = new TextureSlot(TwoHalves(0xFFFFFF, 0), Vector2.One, Vector2.Zero);
            // The surface itself is black, so a bright left half can only come from the glow.
            var display = new Material("display") { Colour = Colour.Black };
            display.Set("_Emission", Colour.White);
            display.Set("_EmissionMap", halves);
            var shown = stage.Add(Stage.Square(), display);
            var picture = stage.Draw();
            Assert.True(
                picture.Light(0.25f, 0.5f) > 600 && picture.Light(0.75f, 0.5f) < 300,
                $"{picture.Light(0.25f, 0.5f)} {picture.Light(0.75f, 0.5f)}"
            );

            var wall = new Material("wall");
            wall.Set("_OcclusionMap", halves);
            wall.Set("_OcclusionStrength", 0.5f);
            shown.Need<MeshRenderer>().SharedMaterials = [wall];
            picture = stage.Draw();
            // The map is black on the right, but at half strength it may only dim that side, not
            // blacken it.
            Assert.InRange(picture.Light(0.75f, 0.5f), picture.Light(0.25f, 0.5f) * 0.6f, picture.Light(0.25f, 0.5f) * 0.95f);
        });
}
