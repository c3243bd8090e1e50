using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Catalog;

/// <summary>Fittings belong to the body that they are in: it holds their choices, and they go where it goes.</summary>
public static class Fittings
{
    /// <summary>Makes a product a part of a body. Its place there stays to be set.</summary>
    public static void Join(SceneObject fitting, SceneObject body)
    {
        body.Children.Add(fitting);
        // It moves with the body, and nothing stops at it.
        fitting.Get<Body>()?.Destroy();
        fitting.Get<CatalogSelection>()?.Destroy();
        fitting.Get<TBTwistToRotate>()?.Destroy();
        foreach (var box in fitting.All<BoxCollider>(hiddenToo: true))
            box.Trigger = true;
        if (fitting.Get<TBDragToMove>() is { } drag)
            drag.Enabled = drag.selected = false;
        if (body.Get<ObjectProperties>() is { } owner && !owner.GroupedObjectsConfigurator.Contains(fitting))
            owner.GroupedObjectsConfigurator.Add(fitting);
    }

    /// <summary>Products that belong to another one: members of a set, fittings in a body.</summary>
    public static IEnumerable<SceneObject> Of(SceneObject product) =>
        product.Children.Where(part => part.Tag == PlacedProducts.Tag && part.Get<ObjectProperties>() is not null);

    /// <summary>Whether it is moved up and down in its body now, and not about the room.</summary>
    public static bool IsOpen(SceneObject part) => part.Get<TBDragToMove>() is { objectConfigurationActive: true };

    /// <summary>Hangs a fitting so many centimetres above its body's floor. Returns why it cannot be.</summary>
    public static string? Raise(SceneObject fitting, float centimetres)
    {
        if (fitting.Get<TBDragToMove>() is not { catHandTargetObjectLayer: "1" } drag)
            return null;
        if (centimetres / 100 < drag.minYAksesuar - 1e-4f)
            return Texts.Of(
                $"Bu ürün {drag.minYAksesuar * 100:0.#} cm'den daha aşağı yerleşemez.",
                $"This product cannot go below {drag.minYAksesuar * 100:0.#} cm."
            );
        if (centimetres / 100 > drag.maxYAksesuar + 1e-4f)
            return Texts.Of(
                $"Bu ürün {drag.maxYAksesuar * 100:0.#} cm'den daha yukarı yerleşemez.",
                $"This product cannot go above {drag.maxYAksesuar * 100:0.#} cm."
            );
        MoveTo(fitting, centimetres / 100);
        return null;
    }

    /// <summary>Up by so many metres, or down, as far as its compartment lets it.</summary>
    public static void Move(SceneObject fitting, float up) => MoveTo(fitting, fitting.LocalPosition.Y + up);

    static void MoveTo(SceneObject fitting, float height)
    {
        var before = Pose.Of(fitting);
        fitting.LocalPosition = fitting.LocalPosition with { Y = height };
        fitting.Need<TBDragToMove>().KeepInCompartment();
        PlacedProducts.Current?.TellMoved(fitting, before);
    }
}
