using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Designer.Measure;

/// <summary>How wide kitchen units are, and how deep those in corners.</summary>
static class KitchenSizes
{
    /// <summary>World units between a unit and its length.</summary>
    const float Away = 0.5f,
        Above = 0.15f;

    /// <param name="fromAbove">The line lies before the unit, where nothing covers it; else along its upper edge.</param>
    public static void Add(SceneObject unit, bool fromAbove, List<Dimension> into)
    {
        if (unit.Get<BoxCollider>() is not { Enabled: true } box || unit.Get<ObjectProperties>() is not { } record)
            return;
        var hangs = record is OnWall;
        var (front, right, size) = (hangs ? -unit.Forward : unit.Forward, unit.Right, ProductSize.Of(unit));
        var (wide, deep) = (box.Reach(right), box.Reach(front));
        // From above, wall units have their lengths at the wall, over those of the floor units below them; corners have theirs outside the
        // room.
        var corner = record.objectType == ObjectType.Corner;
        var ahead =
            !fromAbove ? deep
            : corner ? -deep - Away
            : hangs ? Away - deep
            : deep + Away;
        var at = box.Middle + Vector3.UnitY * (box.Reach(Vector3.UnitY) + Above);
        into.Add(Dimension.Size(at + front * ahead - right * wide, at + front * ahead + right * wide, size.X));
        if (!corner)
            return;
        var open = right * (unit.LocalScale.X < 0 == hangs ? -1 : 1) * -(wide + (fromAbove ? Away : 0));
        into.Add(Dimension.Size(at + open - front * deep, at + open + front * deep, size.Z));
    }
}
