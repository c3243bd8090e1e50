/*
 * Runs a walk through the room at eye height as a mode of the workbench. Toggle starts or ends it.
 * Begin leaves the current view and resets the orbit camera, and after a short wait StepInside
 * hands the camera to the walker, puts it on a free place and turns it to the longest view. IsFree
 * is the test for where one may stand, shared by the walker and the search for the starting place.
 * End gives the camera back to the orbit, and a plan that is built anew ends the walk.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The user walks through the room.</summary>
public sealed class Walking : Component
{
    /// <summary>Eyes are at this share of the room's height, in world units for each metre.</summary>
    const float EyeShare = 0.5f * 3;

    static readonly Layers solid = TouchControl.Products.With(RoomObjects.WallLayer);

    readonly Workbench bench;
    readonly RoomViews views;
    readonly FlyCamera walker;
    readonly Mode mode;

    public Walking(Workbench bench, RoomViews views, FlyCamera walker, ZoomBar zoom)
    {
        (this.bench, this.views, this.walker) = (bench, views, walker);
        // The walker gets the same test that picks the starting place, so the two agree on what is
        // free.
        walker.MayStand = IsFree;
        Tool = Ui.IconButton("WalkButton", "walk", "", Toggle).Says("Odada dolaş", "Walk through the room").Keep(out Button tool);
        Stick = new SceneObject("WalkMovementStick", new WalkStick { Walker = walker }) { Rect = { Width = 112, Height = 112 } }.Hidden();
        Stick.Rect.Pin(1, 0, -16, 16);
        mode = new Mode
        {
            Begun = Begin,
            Ended = End,
            Tool = tool,
            Hides = [zoom.Object],
            Bar = Bars.Sentence(
                "WalkingHint",
                ("Bakmak için sürükleyin, yürümek için ok tuşlarını kullanın.", "Drag to look around, walk with the arrow keys."),
                ("Tamam", "Done"),
                () => bench.Modes.End()
            ),
        };
        // Walls that come back may leave him outside.
        bench.Plan.Built += () =>
        {
            // Built can come while another mode is current, and that one must go on.
            if (On)
                bench.Modes.End();
        };
    }

    /// <summary>As wide as a person, from the knee up: one steps over a rug.</summary>
    public SceneObject Body { get; } =
        new(
            "Walker",
            new BoxCollider
            {
                Size = new Vector3(0.4f, 1.3f, 0.4f) * RoomSpace.Metre,
                Centre = new Vector3(0, 1, 0) * RoomSpace.Metre,
                Trigger = true,
            }
        )
        {
            Layer = 2,
        };

    public SceneObject Tool { get; }
    public SceneObject Stick { get; }
    /// <summary>
    /// Read from the workbench and not kept in a flag, so it stays right when the mode is ended
    /// from elsewhere.
    /// </summary>
    public bool On => bench.Modes.Current == mode;

    public void Toggle() => bench.Modes.Toggle(mode);

    void Begin()
    {
        Stick.Shown = true;
        views.Leave();
        bench.Orbit.ResetView();
        Run(StepInside());
    }

    IEnumerator StepInside()
    {
        yield return Wait.Seconds(0.4);
        // The mode may have ended during the wait. Without this check the walker would take the
        // camera after End had already run.
        if (!On)
            yield break;
        bench.Orbit.Enabled = false;
        walker.Enabled = true;
        var camera = bench.Orbit.Object;
        // A room height of 2.8 puts the eyes at 2.8 * 1.5 = 4.2 world units.
        camera.Position = FreePlace(camera.Position with { Y = bench.Room.height * EyeShare });
        FaceRoom(camera);
    }

    /// <summary>Who stands close before a wall sees nothing of the room: he looks along a longer way, and from farther back.</summary>
    void FaceRoom(SceneObject camera)
    {
        const float step = RoomSpace.Metre / 4,
            enough = 3.5f * RoomSpace.Metre;
        var place = camera.Position;
        float Reach(Vector3 way, Func<Vector3, bool> isOpen)
        {
            var reach = 0f;
            // The next quarter metre is tested before it is taken, so the result is the last open
            // distance: with a wall at 1.1 m it is 1 m.
            while (reach < enough && isOpen(place + way * (reach + step)))
                reach += step;
            return reach;
        }
        // Furniture does not end a view, so ahead asks only for the room, while back asks for a
        // place to stand. Scores are capped at 3.5 m and the first of equals wins, so he is not
        // turned when straight ahead is long enough.
        var (turn, way, ahead, back) = new[] { 0f, 90, -90, 180 }
            .Select(turn =>
            {
                camera.LocalAngles = new Vector3(0, turn, 0);
                return (turn, way: camera.Forward, ahead: Reach(camera.Forward, bench.Room.Contains), back: Reach(-camera.Forward, IsFree));
            })
            .MaxBy(look => Math.Min(look.ahead + look.back, enough));
        // He steps back by what the view lacks, as far as it is free: with 2 m ahead that is 1.5
        // m, or 1 m if no more is free behind him.
        camera.Position = place - way * Math.Clamp(enough - ahead, 0, back);
        // Trying the four turns has left the camera at the last one.
        camera.LocalAngles = new Vector3(0, turn, 0);
    }

    bool IsFree(Vector3 place)
    {
        if (!bench.Room.Contains(place))
            return false;
        // The test moves Body itself, with its foot on the floor whatever height was asked for.
        // The box spans 0.35 m to 1.65 m, so anything lower does not count.
        Body.Position = place with { Y = RoomSpace.Floor };
        return Object.World!.Space.Overlapping(Body.Need<BoxCollider>(), solid).Count == 0;
    }

    /// <summary>
    /// The free place that lies nearest to where the user has looked from, a metre from the walls where the room is large enough.
    /// </summary>
    Vector3 FreePlace(Vector3 from)
    {
        const float step = RoomSpace.Metre / 4;
        var room = bench.Room;
        var corners = room.Corners.Select(corner => room.wallsGO!.PointToWorld(corner with { Y = 0 })).ToArray();
        // Both start from the given place, so the searched rectangle includes it even when it lies
        // outside the corners.
        var (least, most) = (corners.Aggregate(from, Vector3.Min), corners.Aggregate(from, Vector3.Max));
        var free = new List<Vector3>();
        for (var x = least.X; x <= most.X; x += step)
        for (var z = least.Z; z <= most.Z; z += step)
            if (IsFree(new Vector3(x, from.Y, z)))
                free.Add(new Vector3(x, from.Y, z));
        // Looks a metre along the four axes for the room's edge; products nearby do not matter
        // here.
        bool HasRoom(Vector3 place) =>
            ((Vector3[])[Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitZ]).All(way =>
                room.Contains(place + way * RoomSpace.Metre)
            );
        float FromHere(Vector3 place) => Vector3.DistanceSquared(place, from);
        // The nearest place with room around it wins, then the nearest free one. With nothing free
        // the camera stays where it was.
        return free.Count == 0 ? from : free.Where(HasRoom).DefaultIfEmpty(free.MinBy(FromHere)).MinBy(FromHere);
    }

    void End()
    {
        // Sets fixed values, so it also serves when the mode ends before the walker was switched
        // on.
        Stick.Shown = walker.Enabled = false;
        bench.Orbit.Enabled = true;
        // Looking around was meant for the walker alone.
        views.Return();
    }
}
