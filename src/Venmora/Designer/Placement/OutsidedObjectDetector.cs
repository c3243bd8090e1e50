/*
 * Judges a product by one point alone, so its size and reach do not count.
 */
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Notices products that stand outside the room.</summary>
static class OutsidedObjectDetector
{
    public static bool Detects(SceneObject product, Appartment room)
    {
        // Without an enabled box its own position serves; mid-height of the room then replaces Y,
        // so only X and Z decide.
        var at = product.Get<BoxCollider>() is { Enabled: true } box ? box.Middle : product.Position;
        return !room.Contains(at with { Y = room.Object.Position.Y + room.height / 2 * RoomSpace.Metre });
    }
}
