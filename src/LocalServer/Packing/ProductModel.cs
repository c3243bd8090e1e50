/*
 * Loads a product's model with SharpGLTF and accepts it only if its structure, part names and size
 * fit the product list. The constructor does the checking: Read tests the file by itself, then the
 * parts found are compared with the listed ones. Once an instance exists, Shape, Origin and the
 * box methods can look up a listed part by name without failing. A refusal is a PackingException
 * that names the product.
 */
using System.Numerics;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace LocalServer.Packing;

/// <summary>A product's shape as its file has it, checked against what the list says about the product.</summary>
sealed class ProductModel
{
    readonly Dictionary<string, Node> parts;

    public ProductModel(ContentLists lists, Product product)
    {
        // ToDictionary would throw on a repeated name, but Read has refused such a model already.
        parts = Read(lists.Model(product.Code), product.Code).ToDictionary(p => p.Name);

        var listed = product.Parts.Select(p => p.Node).ToHashSet();
        // The names are compared in both directions, so that afterwards the listed parts and the
        // keys of the dictionary are the same set.
        foreach (var name in listed.Except(parts.Keys))
            throw Wrong($"the list has a part {name}, its model has none");
        foreach (var name in parts.Keys.Except(listed))
            throw Wrong($"its model has a part {name} that the list doesn't know");
        foreach (var name in parts.Keys.Where(n => n.AsSpan().ContainsAny("/|")))
            throw Wrong($"the part {name} holds \"/\" or \"|\", which separate names in saved designs");

        // Handles, a tap or a rail may stick out of the size in the catalogue; a model in inches does so all round.
        var (low, high) = Bounds(parts.Keys);
        // Metres to centimetres. Each side may fall short by up to 2 cm, and only one may go over
        // by more than 12. Listed at 60 × 80 × 60, a model of 60 × 80 × 75 passes with 15 over on
        // one axis, while 152 × 203 × 152 fails on three.
        var size = (high - low) * 100;
        var beyond = size - new Vector3(product.SizeCm);
        float[] axes = [beyond.X, beyond.Y, beyond.Z];
        if (axes.Min() < -2 || axes.Count(b => b > 12) > 1)
            throw Wrong($"its model is {size.X:0} × {size.Y:0} × {size.Z:0} cm, the list says {string.Join(" × ", product.SizeCm)}");

        PackingException Wrong(string why) => new($"Product {product.Code}: {why}.");
    }

    public Mesh Shape(string part) => parts[part].Mesh;

    /// <summary>The part's origin in the product's space: its hinge when it is a door.</summary>
    public Vector3 Origin(string part) => parts[part].LocalTransform.Translation;

    /// <summary>The box round some parts in the product's space.</summary>
    public (Vector3 Low, Vector3 High) Bounds(IEnumerable<string> names)
    {
        // Starts inside out, so that the first box sets both corners; with no names it stays
        // inside out.
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var name in names)
        {
            // Read lets no turned or scaled part through, so adding the origin is enough to bring
            // the box into the product's space.
            var (from, to) = OwnBounds(name);
            (low, high) = (Vector3.Min(low, from + Origin(name)), Vector3.Max(high, to + Origin(name)));
        }
        return (low, high);
    }

    /// <summary>The box round one part in its own space.</summary>
    public (Vector3 Low, Vector3 High) OwnBounds(string part)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var point in Shape(part).Primitives.SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array()))
            (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return (low, high);
    }

    static List<Node> Read(string file, string code)
    {
        if (!File.Exists(file))
            throw new PackingException($"Product {code} has no model.");
        ModelRoot model;
        try
        {
            model = ModelRoot.Load(file, new ReadSettings { Validation = ValidationMode.Strict });
        }
        catch (Exception e) when (e is ModelException or IOException or ArgumentException or InvalidOperationException)
        {
            throw new PackingException($"The model of {code} can't be read: {e.Message}", e);
        }

        // Null matches no list pattern, so a file without a default scene fails here too.
        if (model.DefaultScene?.VisualChildren.ToList() is not [var root])
            throw new PackingException($"The model of {code} must have one root.");
        var parts = root.VisualChildren.ToList();
        foreach (var part in parts)
        {
            if (part.Mesh is null || part.VisualChildren.Any())
                throw new PackingException($"The model of {code}: {part.Name} must be one shape without children.");
            if (part.LocalTransform.Rotation != Quaternion.Identity || part.LocalTransform.Scale != Vector3.One)
                throw new PackingException($"The model of {code}: {part.Name} must be neither turned nor scaled.");
            // A shape needs indices, and its data must lie tightly packed: sparse accessors and
            // buffer views with a stride of their own are refused.
            foreach (var primitive in part.Mesh.Primitives)
                if (
                    primitive.IndexAccessor is null
                    || primitive
                        .VertexAccessors.Values.Append(primitive.IndexAccessor)
                        .Any(a => a.IsSparse || a.SourceBufferView.ByteStride != 0)
                )
                    throw new PackingException(
                        $"The model of {code}: {part.Name} must have indexed triangles and a list of its own for each kind of data."
                    );
        }
        if (parts.GroupBy(p => p.Name).FirstOrDefault(g => g.Count() > 1) is { } twice)
            throw new PackingException($"The model of {code} has two parts named {twice.Key}.");
        return parts;
    }
}
