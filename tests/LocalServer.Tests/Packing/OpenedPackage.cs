/*
 * Parses a built package and gives tests short ways to its nodes, extras, components and bounds.
 * Lookups that expect one match assert it, so a missing or doubled node fails the test at the
 * lookup itself.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace LocalServer.Tests.Packing;

/// <summary>A package as its reader sees it.</summary>
sealed class OpenedPackage(byte[] bytes)
{
    /// <summary>
    /// Strict validation makes the constructor throw on a malformed file, so merely opening a
    /// package is a check.
    /// </summary>
    public ModelRoot Model { get; } = ModelRoot.ParseGLB(bytes, ValidationMode.Strict);

    public Node Root => Assert.Single(Model.DefaultScene.VisualChildren);

    /// <summary>
    /// Walks down from Root one name at a time; names must be unique among siblings only.
    /// </summary>
    public Node Node(string path) =>
        path.Split('/').Aggregate(Root, (node, name) => Assert.Single(node.VisualChildren, c => c.Name == name));

    public static JsonNode? Extra(Node node, string name) => node.Extras?[name];

    public static IEnumerable<string> ComponentTypes(Node node) => Components(node).Select(c => (string)c["type"]!);

    /// <summary>The one component of a type.</summary>
    public static JsonObject Component(Node node, string type) => Assert.Single(Components(node), c => (string)c["type"]! == type);

    static IEnumerable<JsonObject> Components(Node node) => Extra(node, "components")?.AsArray().Select(c => c!.AsObject()) ?? [];

    /// <summary>The box round a node's own shape in the space of the root.</summary>
    public static (Vector3 Low, Vector3 High) Bounds(Node node)
    {
        // Children are not included, and a node without a mesh fails here.
        var points = node
            .Mesh.Primitives.SelectMany(p => p.GetVertexAccessor("POSITION").AsVector3Array())
            .Select(p => Vector3.Transform(p, node.WorldMatrix))
            .ToList();
        return (points.Aggregate(Vector3.Min), points.Aggregate(Vector3.Max));
    }
}
