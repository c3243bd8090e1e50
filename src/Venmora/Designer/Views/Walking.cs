using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Designer.Measure;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The user walks through the room.</summary>
public sealed class Walking : Component
{
    /// <summary>Eyes are at this share of the room's height, in world units for each metre.</summary>
    const float EyeShare = 0.5f * 3;

    readonly Workbench bench;
    readonly RoomViews views;
    readonly FlyCamera walker;
    readonly Mode mode;

    public Walking(Workbench bench, RoomViews views, FlyCamera walker, ZoomBar zoom)
    {
        (this.bench, this.views, this.walker) = (bench, views, walker);
        Tool = Ui.IconButton("WalkButton", "walk", "", Toggle).Says("Odada dolaş", "Walk through the room").Keep(out Button tool);
        Stick = new SceneObject("WalkMovementStick", new WalkStick { Walker = walker }) { Rect = { Width = 112, Height = 112 } }.Hidden();
        Stick.Rect.Pin(1, 0, -16, 16);
        mode = new Mode
        {
            Begun = Begin, Ended = End, Tool = tool, Hides = [zoom.Object],
            Bar = Bars.Sentence("WalkingHint", ("Bakmak için sürükleyin, yürümek için ok tuşlarını kullanın.", "Drag to look around, walk with the arrow keys."), ("Tamam", "Done"), () => bench.Modes.End())
        };
    }

    public SceneObject Tool { get; }
    public SceneObject Stick { get; }
    public bool On => bench.Modes.Current == mode;

    public void Toggle() => bench.Modes.Toggle(mode);

    void Begin()
    {
        Stick.Shown = true;
        bench.Orbit.ResetView();
        Run(StepInside());
    }

    IEnumerator StepInside()
    {
        yield return Wait.Seconds(0.4);
        if (!On) yield break;
        bench.Orbit.Enabled = false;
        walker.Enabled = true;
        var camera = bench.Orbit.Object;
        camera.Position = Inside(camera.Position with { Y = bench.Room.height * EyeShare });
        camera.LocalAngles = Vector3.Zero;
    }

    /// <summary>The view from outside goes through the nearest wall; whoever walks begins behind it.</summary>
    Vector3 Inside(Vector3 place)
    {
        var middle = bench.Room.Object.Position with { Y = place.Y };
        const int steps = 100;
        for (var i = 0; i < steps; i++)
        {
            var at = Vector3.Lerp(place, middle, i / (float)steps);
            // A metre from the wall, where the room is large enough.
            if (bench.Room.Contains(at))
                return Vector3.Distance(at, middle) > RoomSpace.Metre && i > 0 ? at + Vector3.Normalize(middle - at) * RoomSpace.Metre : at;
        }
        return place;
    }

    void End()
    {
        Stick.Shown = walker.Enabled = false;
        bench.Orbit.Enabled = true;
        // Looking around was meant for the walker alone.
        views.ShowUsual();
    }
}
