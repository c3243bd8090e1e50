/*
 * Turns the materials of a glTF file into the program's own, together with the texture coordinates
 * each one needs. Get makes a material through Make on first request and remembers it; Find
 * reaches the same ones by name. Make lets the first picture in use choose the Unwrapping, and Put
 * then adds each picture only if it lies on the surface in that same way. The Unwrapping goes back
 * to the caller, because GltfMeshes must read the matching coordinates and apply the turn to the
 * corners.
 */
using System.Numerics;
using System.Text.Json;

namespace Engine;

/// <summary>Which texture coordinates of the file a material uses, and how they are turned; a renderer has one set of them.</summary>
readonly record struct Unwrapping(int Set, Matrix3x2 Turn)
{
    public static readonly Unwrapping Plain = new(0, Matrix3x2.Identity);
}

/// <summary>The materials of a file, each made when it is first asked for.</summary>
sealed class GltfMaterials(GltfFile file)
{
    readonly JsonElement[] materials = file.Root.Get("materials").Items();
    const int Clamped = 33071,
        Mirrored = 33648;

    readonly JsonElement[] textures = file.Root.Get("textures").Items();
    readonly JsonElement[] samplers = file.Root.Get("samplers").Items();
    /// <summary>
    /// Keyed by the index asked for, negative ones included, so shapes without a material share one
    /// as well.
    /// </summary>
    readonly Dictionary<int, (Material Material, Unwrapping Unwrapping)> made = [];
    /// <summary>
    /// Built by the first Find; stays null if nobody asks by name.
    /// </summary>
    Dictionary<string, int>? places;

    public int Count => materials.Length;

    public bool IsTwoSided(int index) => index >= 0 && GltfFile.At(materials, index, "material").Flag("doubleSided");

    /// <summary>
    /// Where several materials bear a name, TryAdd keeps the first. An empty name finds nothing,
    /// even if some materials have none.
    /// </summary>
    public Material? Find(string name)
    {
        if (places is null)
        {
            places = [];
            for (var i = 0; i < materials.Length; i++)
                places.TryAdd(materials[i].Text("name"), i);
        }
        return name.Length > 0 && places.TryGetValue(name, out var index) ? Get(index).Material : null;
    }

    /// <param name="index">−1 for the material of shapes that name none.</param>
    public (Material Material, Unwrapping Unwrapping) Get(int index)
    {
        if (made.TryGetValue(index, out var found))
            return found;
        file.Budget.Spend(1000);
        // The default element has no properties, so the material of index −1 is made from the
        // fallback values in Make.
        var source = index < 0 ? default : GltfFile.At(materials, index, "material");
        var unwrapping = Unwrapping.Plain;
        // The parts of the tuple are evaluated from left to right: Make sets unwrapping before it
        // is read for the second part. Swapping them would store Plain each time.
        return made[index] = (Make(source, index, ref unwrapping), unwrapping);
    }

    Material Make(JsonElement source, int index, ref Unwrapping unwrapping)
    {
        var (extras, extensions, pbr) = (source.Get("extras"), source.Get("extensions"), source.Get("pbrMetallicRoughness"));
        var alpha = source.Text("alphaMode", "OPAQUE");
        var unlit = extensions.Has("KHR_materials_unlit");
        // A shader named in extras wins over the choice made from the unlit and blend settings.
        var shader = extras.Text(
            "shader",
            !unlit ? "Standard"
                : alpha == "BLEND" ? "Unlit/Transparent"
                : "Unlit/Texture"
        );
        var material = new Material(source.Text("name", $"Material {Math.Max(0, index)}"), shader);
        var layered = shader.Contains("LayeredPBR");

        // The file's factors are amounts of light, so the three colours go through Shown, where
        // 0.5 becomes about 0.735. Opacity is no light and stays as it is.
        var colour = pbr.Floats("baseColorFactor", 4) is [var r, var g, var b, var a]
            ? new Colour(Shown(r), Shown(g), Shown(b), a)
            : Colour.White;
        var clearness = extensions.Get("KHR_materials_transmission").Float("transmissionFactor");
        // Light passing through is imitated by opacity: a factor of 1 turns an opacity of 1 into
        // 0.15, a factor of 0.5 turns it into 0.575. Some 15% is kept so that the surface does not
        // vanish.
        if (clearness > 0)
            colour = colour.WithOpacity(colour.A * (1 - 0.85f * Math.Clamp(clearness, 0, 1)));
        material.Set(layered ? "_SecondaryAlbedoColor" : "_Color", colour);
        // The first picture decides which coordinates the surface gets.
        unwrapping = UnwrappingOf(
            pbr.Get("baseColorTexture"),
            source.Get("normalTexture"),
            pbr.Get("metallicRoughnessTexture"),
            source.Get("emissiveTexture"),
            source.Get("occlusionTexture")
        );
        Put(material, layered ? "_Albedo" : "_MainTex", pbr.Get("baseColorTexture"), unwrapping, SharedPictures.Get);

        var normals = source.Get("normalTexture");
        if (Put(material, "_NormalMap", normals, unwrapping, SharedPictures.Get))
            material.Set("_DetailNormalMapScale", normals.Float("scale", 1));

        var (metal, rough) = (Math.Clamp(pbr.Float("metallicFactor", 1), 0, 1), Math.Clamp(pbr.Float("roughnessFactor", 1), 0, 1));
        var finish = pbr.Get("metallicRoughnessTexture");
        if (layered)
        {
            // The roughness factor is handed to GetGloss along with the picture, so the strength
            // below is 1 when there is a map. Without one the strength carries the factor itself:
            // roughness 0.3 gives 0.7.
            var hasGloss = Put(material, "_GlossMap", finish, unwrapping, (bytes, name) => SharedPictures.GetGloss(bytes, name, rough));
            material.Set("_GlossMapStrength", 1f);
            material.Set("_SmoothnessStrength", hasGloss ? 1 : 1 - rough);
            material.Set("_MetallicStrength", metal);
        }
        else if (!unlit)
        {
            Put(material, "_SurfaceMap", finish, unwrapping, SharedPictures.Get);
            material.Set("_Glossiness", 1 - rough);
            material.Set("_Metallic", metal);
        }

        var openness = source.Get("occlusionTexture");
        if (Put(material, "_OcclusionMap", openness, unwrapping, SharedPictures.Get))
            material.Set("_OcclusionStrength", Math.Clamp(openness.Float("strength", 1), 0, 1));
        AddGlow(material, source, extensions, unwrapping);
        // A mask takes precedence over transmission: such a material keeps mode 1, although its
        // colour has already lost opacity above.
        if (alpha == "MASK")
        {
            material.Set("_Mode", 1f);
            material.Set("_Cutoff", source.Float("alphaCutoff", 0.5f));
            material.SetKeyword("_ALPHATEST_ON", true);
        }
        else if (alpha == "BLEND" || clearness > 0)
            material.Set("_Mode", 3f);

        // Runs last, so that numbers given in extras replace those set above under the same name.
        // Values that are no numbers are passed over.
        if (extras.Get("properties") is { ValueKind: JsonValueKind.Object } properties)
            foreach (var property in properties.EnumerateObject())
                if (property.Value.ValueKind == JsonValueKind.Number)
                    material.Set(property.Name, properties.Float(property.Name));
        return material;
    }

    /// <summary>
    /// Strength is multiplied in while the values are still light, and Shown comes last. Nothing is
    /// capped at 1: a factor of 1 at strength 4 gives about 1.82.
    /// </summary>
    void AddGlow(Material material, JsonElement source, JsonElement extensions, Unwrapping unwrapping)
    {
        if (source.Floats("emissiveFactor", 3) is not [var r, var g, var b] || r + g + b <= 0)
            return;
        var light = new Vector3(r, g, b) * extensions.Get("KHR_materials_emissive_strength").Float("emissiveStrength", 1);
        var use = source.Get("emissiveTexture");
        // Where the picture cannot lie as it should, the surface glows evenly.
        if (!Put(material, "_EmissionMap", use, unwrapping, SharedPictures.Get) && Picture(use, SharedPictures.Get) is { } picture)
            light *= Look.Linear(picture.Average);
        material.Set("_Emission", new Colour(Shown(light.X), Shown(light.Y), Shown(light.Z)));
    }

    /// <summary>
    /// Returns true only if the picture was set, which callers use to decide on the values that go
    /// with it. The property is left untouched otherwise.
    /// </summary>
    bool Put(Material material, string property, JsonElement use, Unwrapping unwrapping, PictureMaker make)
    {
        if (Picture(use, make) is not { } texture)
            return false;
        var own = UnwrappingOf(use);
        // The corners carry one set of coordinates with one turn, so a picture that needs another
        // would appear in the wrong place.
        if (own != unwrapping)
        {
            Log.Warning($"Material {material.Name}: {property} lies on the surface in another way than the first picture and is left out.");
            return false;
        }
        var transform = use.Get("extensions").Get("KHR_texture_transform");
        // With a turn, the scale is already part of the matrix applied to the corners; setting it
        // here too would apply it twice.
        var scale = own.Turn.IsIdentity && transform.Floats("scale", 2) is [var x, var y] ? new Vector2(x, y) : Vector2.One;
        // GltfMeshes negates v at the corners, so the offset's v changes sign with it: (0.25, 0.5)
        // becomes (0.25, −0.5).
        var offset = transform.Floats("offset", 2) is [var u, var v] ? new Vector2(u, -v) : Vector2.Zero;
        var sampler = GltfFile.At(textures, use.Index("index"), "texture").Index("sampler");
        var edges = sampler < 0 ? default : GltfFile.At(samplers, sampler, "sampler");
        material.Set(property, new TextureSlot(texture, scale, offset) { Sides = Edge(edges, "wrapS"), Ends = Edge(edges, "wrapT") });
        return true;
    }

    /// <summary>
    /// A missing sampler or a value other than the two constants means repeating.
    /// </summary>
    static PictureEdge Edge(JsonElement sampler, string name) =>
        sampler.Index(name) switch
        {
            Clamped => PictureEdge.Stays,
            Mirrored => PictureEdge.Mirrors,
            _ => PictureEdge.Repeats,
        };

    delegate Texture PictureMaker(ReadOnlySpan<byte> file, string name);

    Texture? Picture(JsonElement use, PictureMaker make)
    {
        if (!use.Has("index"))
            return null;
        var texture = GltfFile.At(textures, use.Index("index"), "texture");
        var webp = texture.Get("extensions").Get("EXT_texture_webp");
        // The WebP version is preferred where a texture names both, and the plain source is the
        // fallback.
        var image = webp.Has("source") ? webp.Index("source") : texture.Index("source");
        if (image < 0)
            return null;
        var (name, bytes) = file.Image(image);
        return make(bytes.Span, name);
    }

    /// <summary>
    /// Takes the first use that names a texture and ignores the rest; with none the result is
    /// Plain.
    /// </summary>
    static Unwrapping UnwrappingOf(params ReadOnlySpan<JsonElement> uses)
    {
        foreach (var use in uses)
        {
            if (!use.Has("index"))
                continue;
            var transform = use.Get("extensions").Get("KHR_texture_transform");
            // A set named by the transform replaces the one of the use itself. Max turns a
            // negative result into set 0.
            var set = Math.Max(0, transform.Has("texCoord") ? transform.Index("texCoord") : use.Index("texCoord"));
            var angle = transform.Float("rotation");
            // Scale without rotation is left to the TextureSlot, so pictures that differ only in
            // scale or offset still share one Unwrapping.
            if (angle == 0)
                return new Unwrapping(set, Matrix3x2.Identity);
            var scale = transform.Floats("scale", 2) is [var x, var y] ? new Vector2(x, y) : Vector2.One;
            // Vectors multiply from the left, so scaling comes before turning: with scale (2, 1)
            // and a quarter turn, (1, 0) goes to (2, 0) and then to (0, −2).
            return new Unwrapping(set, Matrix3x2.CreateScale(scale) * Matrix3x2.CreateRotation(-angle));
        }
        return Unwrapping.Plain;
    }

    /// <summary>From an amount of light to the colour that people see and materials keep.</summary>
    public static float Shown(float light) => light <= 0.0031308f ? light * 12.92f : 1.055f * MathF.Pow(light, 1 / 2.4f) - 0.055f;
}
