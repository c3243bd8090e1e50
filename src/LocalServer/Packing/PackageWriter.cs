using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Memory;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace LocalServer.Packing;

/// <summary>One package while it is being put together: copies shapes, adds each material once, writes the file.</summary>
sealed class PackageWriter(ContentLists lists, PictureStore pictures)
{
    static readonly System.Text.Json.JsonSerializerOptions plain = new()
    {
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    const string Surfaces = "LayeredPBR",
        SeeThrough = "Transparent";

    readonly ModelRoot root = ModelRoot.CreateModel();
    readonly Dictionary<string, Material> materials = [];
    readonly Dictionary<(Mesh, string), Mesh> shapes = [];
    readonly Dictionary<string, ProductModel> models = [];

    public Node AddRoot(string name) => root.UseScene(0).CreateNode(name);

    public Animation AddAnimation(string name) => root.CreateAnimation(name);

    /// <param name="fieldOfView">The height of the view in degrees.</param>
    public Camera Camera(float fieldOfView)
    {
        var camera = root.CreateCamera("Main Camera");
        camera.SetPerspectiveMode(null, fieldOfView * MathF.PI / 180, .05f, 100);
        return camera;
    }

    public Material Material(string code)
    {
        if (materials.TryGetValue(code, out var known))
            return known;
        var surface = lists.Surface(code);
        var material = root.CreateMaterial(code);
        material.InitializePBRMetallicRoughness();
        var seeThrough = surface.Opacity < 1;
        if (seeThrough)
            (material.Alpha, material.DoubleSided) = (AlphaMode.BLEND, true);
        material.Extras = new JsonObject { ["shader"] = seeThrough ? SeeThrough : Surfaces };

        var colour = Show(material, "BaseColor", surface, code, pictures.Colour(surface));
        colour.Color = new Vector4(1, 1, 1, surface.Opacity);
        var roughness = pictures.Roughness(surface);
        var gloss = Show(material, "MetallicRoughness", surface, code + " gloss", roughness);
        gloss.SetFactor("MetallicFactor", surface.Metallic);
        gloss.SetFactor("RoughnessFactor", roughness is null ? surface.Roughness : 1);
        Show(material, "Normal", surface, code + " relief", pictures.Relief(surface));
        return materials[code] = material;
    }

    /// <summary>Only relief, gloss and strengths, for laying over another material.</summary>
    public void AddFinish(Finish finish)
    {
        var material = root.CreateMaterial(finish.Code);
        material.InitializePBRMetallicRoughness();
        var gloss = material.FindChannel("MetallicRoughness")!.Value;
        gloss.SetFactor("MetallicFactor", 0);
        gloss.SetFactor("RoughnessFactor", finish.Roughness);
        if (finish.Relief is { } relief && lists.Surface(relief) is var from)
            Show(material, "Normal", from, relief + " grain", pictures.Grain(from));
        material.Extras = new JsonObject
        {
            ["shader"] = Surfaces,
            ["properties"] = new JsonObject
            {
                ["_EnvReflectionStrength"] = (decimal)finish.Reflection,
                ["_SmoothnessStrength"] = 1 - (decimal)finish.Roughness,
                ["_GlossMapStrength"] = 1,
                ["_MetallicStrength"] = 0,
            },
        };
    }

    MaterialChannel Show(Material material, string channel, Surface surface, string name, byte[]? picture)
    {
        var shown = material.FindChannel(channel)!.Value;
        if (picture is null)
            return shown;
        var image = root.UseImage(picture);
        image.Name ??= name;
        // A panel can be larger than its picture, which then goes on as in a mirror: veneer is laid like that, and no joint shows. Boards
        // and tiles have their joints.
        var edge = surface.Kind == "panel" ? TextureWrapMode.MIRRORED_REPEAT : TextureWrapMode.REPEAT;
        var sampler = root.UseTextureSampler(edge, edge, TextureMipMapFilter.LINEAR_MIPMAP_LINEAR, TextureInterpolationFilter.LINEAR);
        shown.SetTexture(0, root.UseTexture(image, sampler));
        shown.SetTransform(Vector2.Zero, new Vector2(100 / surface.SizeCm[0], 100 / surface.SizeCm[1]));
        return shown;
    }

    /// <summary>A product's model, read once: six chairs then share their shapes.</summary>
    public ProductModel Model(Product product) =>
        models.TryGetValue(product.Code, out var known) ? known : models[product.Code] = new ProductModel(lists, product);

    /// <summary>Copies a shape from another file, the same one only once.</summary>
    /// <param name="origin">The point of the old shape that is the new one's origin.</param>
    public Mesh Copy(Mesh shape, string material, Vector3 origin = default)
    {
        if (shapes.TryGetValue((shape, material), out var known))
            return known;
        var copy = root.CreateMesh(shape.Name);
        foreach (var from in shape.Primitives)
        {
            var to = copy.CreatePrimitive();
            to.Material = Material(material);
            foreach (var (name, accessor) in from.VertexAccessors)
            {
                var bytes = Bytes(accessor);
                if (name == "POSITION" && origin != default)
                    foreach (ref var point in MemoryMarshal.Cast<byte, Vector3>(bytes.AsSpan()))
                        point -= origin;
                var vertices = root.CreateAccessor();
                vertices.SetVertexData(root.UseBufferView(bytes, 0, null, 0, BufferMode.ARRAY_BUFFER), 0, accessor.Count, accessor.Format);
                to.SetVertexAccessor(name, vertices);
            }
            var order = from.IndexAccessor;
            var indices = root.CreateAccessor();
            indices.SetIndexData(
                root.UseBufferView(Bytes(order), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER),
                0,
                order.Count,
                (IndexEncodingType)order.Encoding
            );
            to.SetIndexAccessor(indices);
        }
        return shapes[(shape, material)] = copy;
    }

    /// <summary>A shape of triangles; texture coordinates in metres, downwards.</summary>
    public Mesh Shape(string name, string material, Vector3[] points, Vector3[] normals, Vector2[] places, ushort[] order)
    {
        var mesh = root.CreateMesh(name);
        var primitive = mesh.CreatePrimitive();
        primitive.Material = Material(material);
        Add("POSITION", points, DimensionType.VEC3);
        Add("NORMAL", normals, DimensionType.VEC3);
        Add("TEXCOORD_0", places, DimensionType.VEC2);
        var indices = root.CreateAccessor();
        indices.SetIndexData(
            root.UseBufferView(MemoryMarshal.AsBytes(order.AsSpan()).ToArray(), 0, null, 0, BufferMode.ELEMENT_ARRAY_BUFFER),
            0,
            order.Length,
            IndexEncodingType.UNSIGNED_SHORT
        );
        primitive.SetIndexAccessor(indices);
        return mesh;

        void Add<T>(string attribute, T[] values, DimensionType dimension)
            where T : struct
        {
            var accessor = root.CreateAccessor();
            accessor.SetVertexData(
                root.UseBufferView(MemoryMarshal.AsBytes(values.AsSpan()).ToArray(), 0, null, 0, BufferMode.ARRAY_BUFFER),
                0,
                values.Length,
                new AttributeFormat(dimension, EncodingType.FLOAT)
            );
            primitive.SetVertexAccessor(attribute, accessor);
        }
    }

    static byte[] Bytes(Accessor accessor) => accessor.SourceBufferView.Content.Slice(accessor.ByteOffset, accessor.ByteLength).ToArray();

    public byte[] ToBytes()
    {
        root.Asset.Generator = "Venmora";
        // People read article numbers; the content folder's names stay inside.
        foreach (var material in root.LogicalMaterials)
            material.Name = lists.Articles.NumberOf(material.Name);
        foreach (var image in root.LogicalImages)
            image.Name = string.Join(' ', image.Name.Split(' ').Select(lists.Articles.NumberOf));
        foreach (var node in root.LogicalNodes)
            if (node.Extras is { } extras)
                node.Extras = JsonNode.Parse(lists.Articles.InNumbers(extras.ToJsonString(plain)));
        return [.. root.WriteGLB(new WriteSettings { Validation = ValidationMode.Strict, MergeBuffers = true })];
    }
}
