using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.RoomPlan;

/// <summary>
/// The room that products are placed in, built from the list of its corners: one wall for each side, floor and ceiling. Its own frame is in
/// metres with the floor at y = 0.
/// </summary>
public sealed partial class Appartment : Component, IUpdate
{
    internal readonly List<OnWall> onWalls = [];

    /// <summary>The corners in drawing order. Wall i runs from corner i to the next one.</summary>
    public List<Vector3> Corners { get; private set; } = [];

    /// <summary>Setting at least three corners builds the room anew; anything less is ignored.</summary>
    public List<Vector3>? wallSet
    {
        get => Corners;
        set
        {
            if (value is not { Count: > 2 })
                return;
            Corners = value;
            buildWalls();
        }
    }

    /// <summary>Takes corners without building anything from them yet.</summary>
    public void SetCorners(List<Vector3> corners) => Corners = corners;

    /// <summary>Of the walls, in metres; it counts from the next time they are built.</summary>
    public float height { get; set; } = 2.8f;

    /// <summary>Wall i by its index; absent before the first room, and while a new plan is drawn.</summary>
    public SceneObject[]? walls3D { get; private set; }

    /// <summary>The container "Walls".</summary>
    public SceneObject? wallsGO { get; set; }

    public SceneObject? floor { get; set; }
    public SceneObject? ceiling { get; set; }

    /// <summary>Where the walls are cut above the ceiling: it shows how thick they are.</summary>
    public SceneObject? cut { get; set; }

    /// <summary>What every wall is a copy of.</summary>
    public required SceneObject WallTemplate { get; set; }

    /// <summary>An overlay that is of no use any more once the walls have changed.</summary>
    public SceneObject? measuring { get; set; }

    /// <summary>The main camera when none is set.</summary>
    public Camera? cam { get; set; }

    /// <summary>Walls are being moved by hand.</summary>
    public bool GridMode { get; set; }

    public Material? WallMaterial { get; set; }
    public Colour[] colors { get; set; } = [new(0, 0, 1), new(1, 0, 0), new(0, 1, 0)];
    public int curColor { get; private set; }

    /// <summary>
    /// Takes over what hung on the walls that go for a new plan, so that it can come back with them. Without one it is destroyed.
    /// </summary>
    public Action<IReadOnlyList<OnWall>>? Keeper { get; set; }

    /// <summary>The walls are about to be built anew; the old ones still stand.</summary>
    public event Action? Rebuilding;

    /// <summary>The new walls stand, and nothing has met them yet.</summary>
    public event Action? Rebuilt;

    /// <summary>One physics step after each time the walls were built, when rays meet the new ones.</summary>
    public event Action? onWallsRebuilded;

    /// <summary>Wall objects last until the next time the room is built: fetch them anew after it.</summary>
    public SceneObject GetWallByIndex(int i)
    {
        if (walls3D is null)
            buildWalls();
        return walls3D![i];
    }

    public Vector3 GetWallWithVector3D(int i) => Corners[i];

    public void SetWallWithVector3D(int i, Vector3 corner) => Corners[i] = corner;

    /// <summary>Whether a point of the world lies between the walls, the floor and the ceiling.</summary>
    public bool Contains(Vector3 point)
    {
        if (!wallsGO.Exists())
            return false;
        var at = wallsGO.PointToLocal(point);
        return Math.Abs(at.Y) <= height / 2 && IsWithin(Corners, at);
    }

    /// <summary>Whether a point lies in an outline, seen from above.</summary>
    public static bool IsWithin(IReadOnlyList<Vector3> outline, Vector3 at)
    {
        // A line to the right leaves the outline as often as it enters it, and once more when it starts inside.
        var inside = false;
        for (int i = 0, before = outline.Count - 1; i < outline.Count; before = i++)
        {
            var (a, b) = (outline[before], outline[i]);
            if (a.Z > at.Z != b.Z > at.Z && at.X < a.X + (at.Z - a.Z) / (b.Z - a.Z) * (b.X - a.X))
                inside = !inside;
        }
        return inside;
    }

    public void SetColor(int id)
    {
        if (id < 0 || id >= 3)
            return;
        curColor = id;
        if (WallMaterial is not null)
            WallMaterial.Colour = colors[id];
    }
}
