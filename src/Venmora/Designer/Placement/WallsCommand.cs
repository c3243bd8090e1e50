using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>A room's outline and height, and what its walls wear.</summary>
sealed record Outline(Vector3[] Corners, float Height, SurfaceState[] Looks)
{
    public static Outline Of(Appartment room) =>
        new([.. room.Corners], room.height, [.. (room.walls3D ?? []).Select(wall => new SurfaceState(wall))]);

    /// <summary>To the millimetre, wherever on the paper it is drawn.</summary>
    public bool IsLike(Outline other) =>
        Math.Abs(Height - other.Height) < 1e-3f
        && Corners.Length == other.Corners.Length
        && Corners.Zip(other.Corners).All(pair => Vector3.Distance(pair.First - Corners[0], pair.Second - other.Corners[0]) < 1e-3f);
}

/// <summary>A new plan: the walls, and all that happened to the furniture because of them.</summary>
/// <param name="way">How far all that stands in the room came along, in metres.</param>
sealed class WallsCommand(NewWalls walls, Outline before, Outline after, Vector3 way, IReadOnlyList<Command> furniture) : Command
{
    readonly List<Command> furniture = [.. furniture];

    public Outline Before => before;
    public Vector3 Way => way;

    /// <summary>The user has said where something goes that had no place.</summary>
    public void Add(Command step) => furniture.Add(step);

    public bool Undo()
    {
        walls.Build(before, way);
        TakeBackFurniture();
        walls.Show();
        return true;
    }

    public void TakeBackFurniture()
    {
        foreach (var step in furniture.AsEnumerable().Reverse())
            step.Undo();
    }

    public bool Redo()
    {
        walls.Build(after, -way);
        foreach (var step in furniture)
            step.Redo();
        walls.Show();
        return true;
    }

    public void RoomMoved(Vector3 by)
    {
        foreach (var step in furniture)
            step.RoomMoved(by);
    }
}

/// <summary>A product that had left the room is back at another place. Out of the room it keeps the old one.</summary>
sealed class FoundPlaceCommand(IReadOnlyList<Command> arrival, SceneObject product, Pose before) : Command
{
    Pose first = before,
        last = Pose.Of(product);

    public bool Undo()
    {
        foreach (var step in arrival.Reverse())
            step.Undo();
        first.Give(product);
        return true;
    }

    public bool Redo()
    {
        last.Give(product);
        foreach (var step in arrival)
            step.Redo();
        return true;
    }

    public void RoomMoved(Vector3 by)
    {
        first = first with { Position = first.Position + by };
        last = last with { Position = last.Position + by };
        foreach (var step in arrival)
            step.RoomMoved(by);
    }
}
