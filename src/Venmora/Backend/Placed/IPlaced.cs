using System.Numerics;
using Engine;

namespace Venmora.Backend;

/// <summary>A record with a place: world units for placed objects, metres of the room's outline for walls, both as thousandths.</summary>
public interface IPositioned
{
    int PositionX { get; set; }
    int PositionY { get; set; }
    int PositionZ { get; set; }
}

/// <summary>A placed object's record: also turned, in thousandths of a degree, and scaled.</summary>
public interface IPlaced : IPositioned
{
    int RotationX { get; set; }
    int RotationY { get; set; }
    int RotationZ { get; set; }

    /// <summary>The z component of the local rotation; stored for the backend and never read back.</summary>
    int RotationW { get; set; }

    int ScaleX { get; set; }
    int ScaleY { get; set; }
    int ScaleZ { get; set; }
}

public static class PlacedRecords
{
    public static void MapPosition(this IPositioned record, float x, float y, float z) =>
        (record.PositionX, record.PositionY, record.PositionZ) = (Thousandths.From(x), Thousandths.From(y), Thousandths.From(z));

    public static Vector3 PositionToVector(this IPositioned record) =>
        Thousandths.ToVector(record.PositionX, record.PositionY, record.PositionZ);

    public static void MapTransform(this IPlaced record, SceneObject placed)
    {
        var (position, angles, scale) = (placed.Position, placed.WorldAngles, placed.LocalScale);
        record.MapPosition(position.X, position.Y, position.Z);
        record.RotationX = Thousandths.From(angles.X);
        record.RotationY = Thousandths.From(angles.Y);
        record.RotationZ = Thousandths.From(angles.Z);
        record.RotationW = Thousandths.From(placed.LocalRotation.Z);
        (record.ScaleX, record.ScaleY, record.ScaleZ) = (Thousandths.From(scale.X), Thousandths.From(scale.Y), Thousandths.From(scale.Z));
    }

    public static Vector3 GetLocalScale(this IPlaced record) => Thousandths.ToVector(record.ScaleX, record.ScaleY, record.ScaleZ);

    public static Quaternion GetLocalRotaion(this IPlaced record) =>
        Angles.Rotation(Thousandths.ToVector(record.RotationX, record.RotationY, record.RotationZ));
}
