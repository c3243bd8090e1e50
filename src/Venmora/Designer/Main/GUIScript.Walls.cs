using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>The wall that is being moved, and the one under the pointer's press: laid over whatever covers them.</summary>
    static readonly Colour wallMark = Palette.AccentLine.WithOpacity(0.45f);

    /// <summary>Walls and ceiling are hidden.</summary>
    public bool hideWalls { get; private set; }

    /// <summary>Walls are being moved by hand.</summary>
    public bool GridMode { get; private set; }

    public Button HideWallsButton { get; set; } = null!;
    public Button WallMovementButton { get; set; } = null!;

    /// <summary>Says what to do while walls can be moved.</summary>
    public SceneObject MovingHint { get; set; } = null!;

    /// <summary>Controls that would get in the way while walls are moved.</summary>
    public List<SceneObject> HiddenWhileWallsMove { get; init; } = [];

    /// <summary>How far walls have been moved since the designer was opened, in metres.</summary>
    public Vector3 TotalPositionChange { get; private set; }

    IEnumerable<SceneObject> Walls => Room.wallsGO.Exists() ? Room.wallsGO.Children : [];

    public void HideWalls()
    {
        hideWalls = !hideWalls;
        ShowRoomShell(!hideWalls);
    }

    /// <summary>A room that has just been built stands there whole.</summary>
    public void ShowWallsAgain()
    {
        if (!hideWalls) return;
        hideWalls = false;
        ShowRoomShell(true);
    }

    void ShowRoomShell(bool shown)
    {
        foreach (var wall in Walls) wall.Shown = shown;
        if (Room.ceiling.Exists()) Room.ceiling.Shown = shown;
        HideWallsButton.Active = !shown;
    }

    public void Activate3DWallMovement()
    {
        if (GridMode)
        {
            var moved = Deactivate3DWallMovement();
            orbitScript.LoadTempPos();
            // The room has a new middle; the user goes on seeing it from where he stood.
            if (moved) orbitScript.PanOffset = orbitScript.IdealPanOffset += Room.Recentred * RoomSpace.Metre;
        }
        else
        {
            if (hideWalls) ShowWallsAgain();
            FreeCameraModeDisable();
            // The camera stands still from now on: it takes the last step of its way at once.
            (orbitScript.Distance, orbitScript.Yaw, orbitScript.Pitch, orbitScript.PanOffset) =
                (orbitScript.IdealDistance, orbitScript.IdealYaw, orbitScript.IdealPitch, orbitScript.IdealPanOffset);
            orbitScript.Apply();
            orbitScript.SaveTempPos();
            GridMode = Room.GridMode = true;
        }
        WallMovementButton.Active = MovingHint.Shown = GridMode;
        orbitScript.Enabled = !GridMode;
        foreach (var item in HiddenWhileWallsMove) item.Shown = !GridMode;
    }

    /// <summary>Ends the mode; the plan and the room follow the walls that were moved. Returns whether any was.</summary>
    public bool Deactivate3DWallMovement()
    {
        GridMode = Room.GridMode = false;
        if (orbitScript.Get<WallMovementMainCamera>() is not { } hand) return false;
        Mark(null);
        var moved = hand.TotalPositionChange;
        TotalPositionChange += moved;
        hand.Destroy();
        if (moved == Vector3.Zero) return false;
        Plan.UpdateWallsOn3DScene();
        return true;
    }

    /// <summary>While walls are moved, a press on one takes it. One that is seen from behind, and so not at all, is looked through.</summary>
    void PickWall(Vector2 pointer)
    {
        if (!GridMode || Camera.Main is not { } camera) return;
        var ray = camera.ScreenRay(pointer);
        var hits = Object.World!.Space.CastAll(ray, interior);
        hits.Reverse();
        if (hits.Count > 1) hits.RemoveAll(hit => hit.Object.Tag == "Wall" && Vector3.Dot(ray.Direction, hit.Object.Forward) < 0);
        if (hits.Count == 0 || hits[0].Object is not { Tag: "Wall" } wall) return;
        Mark(wall);
        var hand = orbitScript.Get<WallMovementMainCamera>() ?? orbitScript.Object.Add(new WallMovementMainCamera { Room = Room, Moved = TellSizes });
        hand.Take(wall, hits[0].Point);
    }

    /// <summary>While a wall moves, the lengths of the two beside it can be read.</summary>
    void TellSizes(int wall)
    {
        var count = Room.walls.Count;
        string Length(int i) => $"{Vector3.Distance(Room.walls[i % count], Room.walls[(i + 1) % count]) * 100:0} cm";
        var (before, after) = (Length(wall + count - 1), Length(wall + 1));
        MovingHint.FirstBelow<Text>()!.Content = Texts.Of($"Yan duvarlar {before} ve {after}", $"Walls beside it {before} and {after}");
    }

    /// <summary>Everything inside the room that can be touched, and the room itself.</summary>
    static readonly Layers interior = Layers.Of(9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 29);

    void Mark(SceneObject? chosen)
    {
        foreach (var wall in Walls)
            wall.Need<MeshRenderer>().Tint = wall == chosen ? wallMark : Colour.Clear;
    }
}
