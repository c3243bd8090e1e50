using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Walls are moved by hand in the room; the plan follows when the mode ends.</summary>
public sealed class WallMoving : Component, IUpdate
{
    /// <summary>The wall that is being moved: laid over whatever covers it.</summary>
    static readonly Colour mark = Palette.AccentLine.WithOpacity(0.45f);

    /// <summary>Everything inside the room that can be touched, and the room itself.</summary>
    static readonly Layers interior = Layers.Of(9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 29);

    readonly Workbench bench;
    readonly HiddenWalls hidden;
    readonly ProductLayers layers;
    readonly Text line;
    readonly Mode mode;

    /// <summary>What has gone along with each wall that was taken, and where its face was then.</summary>
    readonly Stack<(WallCompany Company, Vector3 Face)> taken = [];

    public WallMoving(Workbench bench, HiddenWalls hidden, ProductLayers layers, params SceneObject[] hides)
    {
        (this.bench, this.hidden, this.layers) = (bench, hidden, layers);
        Tool = Ui.IconButton("WallMovementButton", "move", "", Toggle).Says("Duvar taşı", "Move walls").Keep(out Button tool);
        var bar = Bars.Sentence("MovingHint", ("Bir duvarı tutup çekin.", "Take hold of a wall and pull."), ("Tamam", "Done"), () =>
            bench.Modes.End()
        );
        line = bar.Children[0].Need<Text>();
        mode = new Mode
        {
            Begun = Begin,
            Ended = End,
            Tool = tool,
            Bar = bar,
            Hides = hides,
            EndsInStep = true,
        };
    }

    public SceneObject Tool { get; }
    public bool On => bench.Modes.Current == mode;

    /// <summary>How far walls have been moved since the designer was opened, in metres.</summary>
    public Vector3 TotalPositionChange { get; private set; }

    Appartment Room => bench.Room;
    TBOrbit Orbit => bench.Orbit;

    public void Toggle() => bench.Modes.Toggle(mode);

    void Begin()
    {
        hidden.ShowAgain();
        layers.ShowAll();
        // The camera stands still from now on.
        Orbit.Arrive();
        Room.GridMode = true;
        Orbit.Enabled = false;
    }

    void End()
    {
        FinishMoving();
        Room.GridMode = false;
        // Drags have reached it all the same.
        Orbit.Stay();
        Orbit.Enabled = true;
    }

    /// <summary>The plan and the room follow the walls that were moved.</summary>
    void FinishMoving()
    {
        // With the new walls it goes there for good, or as far as it has room.
        while (taken.TryPop(out var last))
            last.Company.PutBack();
        if (Orbit.Get<WallMovementMainCamera>() is not { } hand)
            return;
        Mark(null);
        TotalPositionChange += hand.TotalPositionChange;
        hand.Destroy();
        if (!Room.IsAsBuilt)
            bench.Plan.UpdateWallsOn3DScene();
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        if (On && world.Input.Pressed(MouseButton.Left) && !world.Interface.HasPointer)
            PickWall(world.Input.Pointer);
    }

    /// <summary>A press on a wall takes it. One that is seen from behind, and so not at all, is looked through.</summary>
    void PickWall(Vector2 pointer)
    {
        if (Camera.Main is not { } camera)
            return;
        var ray = camera.ScreenRay(pointer);
        var hits = Object.World!.Space.CastAll(ray, interior);
        hits.Reverse();
        if (hits.Count > 1)
            hits.RemoveAll(hit => hit.Object.Tag == "Wall" && Vector3.Dot(ray.Direction, hit.Object.Forward) < 0);
        if (hits.Count == 0 || hits[0].Object is not { Tag: "Wall" } wall)
            return;
        Mark(wall);
        var hand = Orbit.Get<WallMovementMainCamera>()
            ?? Orbit.Object.Add(
                new WallMovementMainCamera
                {
                    Room = Room,
                    Moved = Follow,
                    Stood =
                    [
                        [.. Room.Corners],
                        .. bench.History.Done.OfType<WallsCommand>().Select(step => step.Before.Corners),
                    ],
                }
            );
        hand.Take(wall, hits[0].Point);
        var (from, to) = (wall.PointToWorld(new(-0.5f, 0, 0)), wall.PointToWorld(new(0.5f, 0, 0)));
        taken.Push((new WallCompany(PlacedProducts.In(Room), from, to).WithLoad(), wall.Position));
    }

    void Follow(int wall)
    {
        var face = Room.GetWallByIndex(wall);
        if (taken.TryPeek(out var last))
            last.Company.Go(face.Forward * Vector3.Dot(face.Position - last.Face, face.Forward));
        TellSizes(wall);
    }

    /// <summary>While a wall moves, the lengths of the two beside it can be read.</summary>
    void TellSizes(int wall)
    {
        var count = Room.Corners.Count;
        string Length(int i) => $"{Vector3.Distance(Room.Corners[i % count], Room.Corners[(i + 1) % count]) * 100:0} cm";
        var (before, after) = (Length(wall + count - 1), Length(wall + 1));
        line.Content = Texts.Of($"Yan duvarlar {before} ve {after}", $"Walls beside it {before} and {after}");
    }

    void Mark(SceneObject? chosen)
    {
        foreach (var wall in hidden.Walls)
            wall.Need<MeshRenderer>().Tint = wall == chosen ? mark : Colour.Clear;
    }
}
