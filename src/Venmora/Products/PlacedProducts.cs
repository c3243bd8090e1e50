using Engine;
using Venmora.RoomPlan;

namespace Venmora.Products;

/// <summary>Tells what happens to the products in the room: whoever takes steps back, counts or measures listens here.</summary>
public sealed class PlacedProducts : Component
{
    public const string Tag = "SceneObject";

    /// <summary>Those of the open designer.</summary>
    public static PlacedProducts? Current => World.Current.Find<PlacedProducts>("SceneObjects");

    /// <summary>Those that stand or hang in a room by themselves, not as parts of others.</summary>
    public static IEnumerable<SceneObject> In(Appartment room) =>
        room.Object.World!.Tagged(Tag).Where(product => product.Parent == room.Object.Parent);

    /// <summary>A product stands in the room for good.</summary>
    public event Action<SceneObject>? Placed;

    /// <summary>Somebody moved or turned a product that stood somewhere else before.</summary>
    public event Action<SceneObject, Pose>? Moved;

    /// <summary>A product is about to be taken out of the room.</summary>
    public event Action<SceneObject>? Deleting;

    /// <summary>A product that was dragged is about to be put down: it may still be moved to a better place.</summary>
    public Action<SceneObject>? Landing { get; set; }

    public void TellPlaced(SceneObject product) => Placed?.Invoke(product);

    public void TellMoved(SceneObject product, Pose from)
    {
        if (from != Pose.Of(product))
            Moved?.Invoke(product, from);
    }

    /// <summary>Takes over what leaves the room, so that it can come back. Without one it is destroyed.</summary>
    public Action<SceneObject>? Keeper { get; set; }

    public void Delete(SceneObject product)
    {
        Deleting?.Invoke(product);
        if (Keeper is { } keep)
            keep(product);
        else
            product.Destroy();
    }
}
