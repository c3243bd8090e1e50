using System.Numerics;
using Venmora.RoomPlan;

namespace Venmora.Products;

/// <summary>
/// The middle of something that hangs on a wall, in metres: from the wall's left end, as one sees it standing in the room, and from the
/// floor.
/// </summary>
public readonly record struct WallPlace(BuiltWall Wall, float X, float Y)
{
    public static WallPlace Of(BuiltWall wall, Vector3 world)
    {
        var at = wall.Object.PointToLocal(world);
        return new WallPlace(wall, (at.X + 0.5f) * wall.Length, (at.Y + 0.5f) * wall.Height);
    }

    /// <summary>In the world, on the wall's face.</summary>
    public Vector3 Point => Wall.Object.PointToWorld(new Vector3(X / Wall.Length - 0.5f, Y / Wall.Height - 0.5f, 0));
}
