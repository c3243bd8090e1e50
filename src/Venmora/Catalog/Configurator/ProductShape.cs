using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Catalog;

/// <summary>
/// Gives products the shape that was chosen for them: the width of a fitting, the doors of a body, the side of a hinge, the depth.
/// </summary>
static class ProductShape
{
    // Properties that change a shape, by the backend's ids.
    public const int DoorSide = 22,
        Doors = 35,
        Depth = 38,
        BodyType = 39,
        Compartment = 40;

    /// <summary>Centimetres by body type.</summary>
    static readonly Dictionary<string, float> widths = new()
    {
        ["01"] = 31.1f,
        ["02"] = 35.1f,
        ["03"] = 39.3f,
        ["04"] = 43.6f,
        ["05"] = 64.2f,
        ["06"] = 72.3f,
        ["07"] = 80.4f,
        ["08"] = 89.2f,
        ["09"] = 72.3f,
        ["10"] = 80.4f,
        ["11"] = 89.2f,
        ["12"] = 64.2f,
        ["13"] = 72.3f,
        ["14"] = 80.4f,
        ["15"] = 89.2f,
        ["16"] = 64.2f,
        ["17"] = 72.3f,
        ["18"] = 80.4f,
        ["19"] = 89.2f,
        ["20"] = 64.2f,
        ["23"] = 72.3f,
        ["24"] = 80.4f,
        ["51"] = 89.2f,
    };

    /// <summary>Types that leave a part as wide as it was made.</summary>
    static readonly string[] asMade = ["21", "22"];

    /// <summary>Types that are not listed change nothing.</summary>
    public static void SetWidth(SceneObject part, string type)
    {
        if (Compartments.FillsItsOwn(part) || part.Get<BoxCollider>() is not { } box)
            return;
        var own = box.Size.X * 100;
        if (widths.TryGetValue(type, out var wanted))
            ProductSize.Set(part, wanted, 0, 0);
        // Nobody else makes fittings narrower, so one that has the width of a type got it from there.
        else if (asMade.Contains(type) && widths.Values.Any(width => Math.Abs(width - own * Math.Abs(part.LocalScale.X)) < 0.01f))
            ProductSize.Set(part, own, 0, 0);
        // At home it is as wide.
        if (part.Get<AwayFromRoom>() is { } away)
            away.Place = away.Place with { Scale = part.LocalScale };
    }

    /// <summary>The doors that a product has now, shown or not.</summary>
    public static SceneObject? DoorOf(SceneObject product) =>
        product.Get<ObjectProperties>()?.doorName is { Length: > 0 } name ? product.Child(name) : null;

    public static bool IsDoor(SceneObject part) => part.Get<CatologProperties>() is { CatalogProp: Doors };

    /// <summary>Puts other doors on. False when the package has none of that model.</summary>
    public static bool ShowDoors(SceneObject product, string model)
    {
        if (model.Length == 0 || product.Child(model) is not { } door)
            return false;
        foreach (var other in product.Children)
            if (IsDoor(other) && other != door)
                other.Shown = false;
        door.Shown = true;
        product.Need<ObjectProperties>().doorName = door.Name;
        return true;
    }

    /// <summary>Which side the hinges are on: "R" mirrors a door, "L" shows it as it was made.</summary>
    public static void SetSide(SceneObject door, string side)
    {
        var scale = door.LocalScale;
        if (side == "R" && scale.X > 0 || side == "L" && scale.X < 0)
            door.LocalScale = scale with { X = -scale.X };
    }

    /// <summary>What was chosen, as it is seen: a mirrored product has its hinges on the other side.</summary>
    public static string? Seen(SceneObject part, int property, string? value) =>
        property == DoorSide && IsMirrored(part)
            ? value switch
            {
                "L" => "R",
                "R" => "L",
                _ => value,
            }
            : value;

    static bool IsMirrored(SceneObject part)
    {
        var mirrored = false;
        for (var one = part; one is not null; one = one.Parent)
            mirrored ^= one.LocalScale.X < 0;
        return mirrored;
    }

    /// <summary>In centimetres. The back stays where it is, so that nothing is pushed into the wall.</summary>
    public static void SetDepth(SceneObject product, float depth)
    {
        if (product.Get<BoxCollider>() is not { } box)
            return;
        var before = Pose.Of(product);
        ProductSize.Set(product, 0, 0, depth);
        var by = (box.Centre.Z - box.Size.Z / 2) * (before.Scale.Z - product.LocalScale.Z);
        var shift = new Vector3(0, 0, by);
        product.LocalPosition += Vector3.Transform(shift, product.LocalRotation);
        if (product.Get<AwayFromRoom>() is not { } away)
            return;
        // At home it stands against the same wall.
        away.Place = new Pose(away.Place.Position + Vector3.Transform(shift, away.Place.Rotation), away.Place.Rotation, product.LocalScale);
    }
}
