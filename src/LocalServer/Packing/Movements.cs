using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace LocalServer.Packing;

/// <summary>Turns the list's movements into animations.</summary>
static class Movements
{
    const int Steps = 8;
    const float Seconds = .8f;

    public static void Add(PackageWriter package, Product product, IReadOnlyList<Node> nodes)
    {
        foreach (var movement in product.Motion.GroupBy(m => m.Name))
        // The program plays a clip named "Kapat" backwards.
        foreach (var (what, inEnglish) in (ReadOnlySpan<(string, string)>)[("Aç", "Open"), ("Kapat", "Close")])
        {
            var animation = package.AddAnimation($"{what}: {movement.Key.Tr}");
            animation.Extras = new JsonObject { ["nameEN"] = $"{inEnglish}: {movement.Key.En}" };
            foreach (var motion in movement)
            foreach (var node in nodes.Where(n => n.Name == motion.Node))
                Add(animation, node, motion, product);
        }
    }

    static void Add(Animation animation, Node node, Product.Movement motion, Product product)
    {
        var rest = node.LocalTransform.Translation;
        switch (motion.Axis)
        {
            case "rx" or "ry":
                var axis = motion.Axis == "rx" ? Vector3.UnitX : Vector3.UnitY;
                animation.CreateRotationChannel(node, Keys(degrees => Quaternion.CreateFromAxisAngle(axis, degrees * MathF.PI / 180)));
                break;
            case "x" or "z":
                var way = motion.Axis == "x" ? Vector3.UnitX : Vector3.UnitZ;
                animation.CreateTranslationChannel(node, Keys(metres => rest + way * metres));
                break;
            default:
                throw new PackingException($"Product {product.Code}: {motion.Node} moves along \"{motion.Axis}\", which isn't known.");
        }

        // Slow at both ends, as a hand would do it.
        Dictionary<float, T> Keys<T>(Func<float, T> at) =>
            Enumerable
                .Range(0, Steps + 1)
                .Select(i => (float)i / Steps)
                .ToDictionary(t => t * Seconds, t => at(motion.From + (motion.To - motion.From) * t * t * (3 - 2 * t)));
    }
}
