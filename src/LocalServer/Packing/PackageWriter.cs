using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace LocalServer.Packing;

/// <summary>One package while it is being put together: copies shapes, adds each material once, writes the file.</summary>
sealed class PackageWriter(Catalogue catalogue, PictureStore pictures)
{
    readonly Dictionary<string, Material> materials = [];

    public ModelRoot Root { get; } = ModelRoot.CreateModel();

    public Material Material(string code)
    {
        if (materials.TryGetValue(code, out var known)) return known;
        var surface = catalogue.Surfaces.GetValueOrDefault(code) ?? throw new PackingException($"There is no material {code}.");

        var material = Root.CreateMaterial(code);
        material.InitializePBRMetallicRoughness();
        if (surface.Opacity < 1) (material.Alpha, material.DoubleSided) = (AlphaMode.BLEND, true);

        var colour = Show(material, "BaseColor", surface, pictures.Colour(surface));
        colour.Color = new Vector4(1, 1, 1, surface.Opacity);
        var rough = Show(material, "MetallicRoughness", surface, pictures.Roughness(surface));
        rough.SetFactor("MetallicFactor", surface.Metallic);
        rough.SetFactor("RoughnessFactor", 1);
        Show(material, "Normal", surface, pictures.Normal(surface));
        return materials[code] = material;
    }

    MaterialChannel Show(Material material, string channel, Surface surface, byte[] picture)
    {
        var image = Root.UseImage(picture);
        image.Name ??= channel == "BaseColor" ? surface.Code : $"{surface.Code} {channel}";
        var shown = material.FindChannel(channel)!.Value;
        shown.SetTexture(0, Root.UseTexture(image, Root.UseTextureSampler(TextureWrapMode.REPEAT, TextureWrapMode.REPEAT, TextureMipMapFilter.LINEAR_MIPMAP_LINEAR, TextureInterpolationFilter.LINEAR)));
        shown.SetTransform(Vector2.Zero, new Vector2(100 / surface.SizeCm[0], 100 / surface.SizeCm[1]));
        return shown;
    }

    /// <summary>Copies a shape from another file; its materials are found by name.</summary>
    public Mesh Copy(Mesh shape)
    {
        var copy = Root.CreateMesh(shape.Name);
        foreach (var from in shape.Primitives)
        {
            var to = copy.CreatePrimitive();
            to.Material = Material(from.Material?.Name ?? throw new PackingException($"{shape.Name} has no material."));
            foreach (var (name, accessor) in from.VertexAccessors)
                to.SetVertexAccessor(name, Copy(accessor, (a, view) => a.SetVertexData(view, 0, accessor.Count, accessor.Format), BufferMode.ARRAY_BUFFER));
            to.SetIndexAccessor(Copy(from.IndexAccessor, (a, view) => a.SetIndexData(view, 0, from.IndexAccessor.Count, (IndexEncodingType)from.IndexAccessor.Encoding), BufferMode.ELEMENT_ARRAY_BUFFER));
        }
        return copy;
    }

    Accessor Copy(Accessor from, Action<Accessor, BufferView> describe, BufferMode use)
    {
        if (from.SourceBufferView.ByteStride != 0) throw new PackingException("Shapes with interleaved data are not supported.");
        var bytes = from.SourceBufferView.Content.Slice(from.ByteOffset, from.ByteLength).ToArray();
        var to = Root.CreateAccessor();
        describe(to, Root.UseBufferView(bytes, 0, null, 0, use));
        return to;
    }

    public byte[] ToBytes()
    {
        Root.Asset.Generator = "Venmora";
        return [.. Root.WriteGLB(new WriteSettings { Validation = ValidationMode.Strict, MergeBuffers = true })];
    }

    public static JsonObject Component(string type, params (string Name, JsonNode? Value)[] fields)
    {
        var component = new JsonObject { ["type"] = type };
        foreach (var (name, value) in fields) component[name] = value;
        return component;
    }
}
