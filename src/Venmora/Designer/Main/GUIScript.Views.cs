using System.Numerics;
using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>World units by which the camera comes closer or goes away in a sixtieth of a second.</summary>
    const float ZoomPace = 0.2f;

    /// <summary>Room left around what is shown whole.</summary>
    const float Margin = 1.12f;

    /// <summary>1 brings the camera closer, 2 takes it away, as long as <see cref="isZooming"/> is set.</summary>
    public int zoomIn { get; private set; }
    public bool isZooming { get; private set; } = true;

    public Slider? zoomSlider { get; set; }

    public void ZoomIn() => zoomIn = 1;
    public void ZoomOut() => zoomIn = 2;
    public void ZoomOK() => isZooming = true;
    public void ZoomNotOK() => isZooming = false;

    void ZoomWhileHeld()
    {
        if (!isZooming || zoomIn is not (1 or 2)) return;
        var by = ZoomPace * Object.World!.Clock.Delta * 60 * (zoomIn == 1 ? -1 : 1);
        if (orbitScript.isTopView) orbitScript.OrthographicDistance += by;
        else orbitScript.IdealDistance += by;
    }

    /// <summary>Brings the field of view half the way to what the slider says, and the rest when little is left.</summary>
    public void Zoom()
    {
        if (!zoomSlider.Exists()) return;
        var camera = orbitScript.Need<Camera>();
        // Without perspective there is none.
        zoomSlider.Interactable = !camera.Parallel;
        var left = zoomSlider.Value - camera.FieldOfView;
        camera.FieldOfView = Math.Abs(left) < 0.05f ? zoomSlider.Value : camera.FieldOfView + left / 2;
    }

    Action? lastView;
    (float, float, float, float, Vector3, float?) standpointThen;

    (float, float, float, float, Vector3, float?) Standpoint =>
        (orbitScript.IdealDistance, orbitScript.OrthographicDistance, orbitScript.IdealYaw, orbitScript.IdealPitch, orbitScript.IdealPanOffset, zoomSlider?.Value);

    /// <summary>The window has another shape: whoever has not moved since sees the same again.</summary>
    public void FitAgain()
    {
        if (!GridMode && !FreeCameraModActive && Standpoint == standpointThen) lastView?.Invoke();
    }

    void Remember(Action view) => (lastView, standpointThen) = (view, Standpoint);

    /// <summary>From a little above, with all of the room in sight.</summary>
    public void ShowUsualView()
    {
        FreeCameraModeDisable();
        orbitScript.ResetView();
        if (orbitScript.Locked || orbitScript.backgroundActive) return;
        var (middle, size, reach) = RoomInView();
        var (aside, distance) = Framed(size / 2, reach / (Margin * Margin), orbitScript.IdealPitch);
        orbitScript.IdealPanOffset = middle + FromTarget + aside;
        orbitScript.IdealDistance = distance;
        Remember(ShowUsualView);
    }

    /// <summary>Where beside its middle a camera that looks down must aim, and from how far away, to have a whole box in the middle of the picture.</summary>
    static (Vector3 Aside, float Distance) Framed(Vector3 half, Vector2 reach, float pitch)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(pitch));
        var (shift, distance) = (0f, 2 * half.Length());
        // What is near looks larger, so that every step changes a little for the next one.
        for (var step = 0; step < 8; step++)
        {
            var (low, high, nearest) = (float.MaxValue, float.MinValue, float.MaxValue);
            foreach (var (y, z) in (ReadOnlySpan<(float, float)>)[(-half.Y, -half.Z), (-half.Y, half.Z), (half.Y, -half.Z), (half.Y, half.Z)])
            {
                var depth = distance - y * sin + z * cos;
                var height = (y * cos + z * sin - shift) / depth;
                (low, high, nearest) = (Math.Min(low, height), Math.Max(high, height), Math.Min(nearest, depth));
            }
            shift += (low + high) / 2 * nearest;
            distance += nearest * (Math.Max(half.X / nearest / reach.X, (high - low) / 2 / reach.Y) - 1);
        }
        return (new Vector3(0, cos, sin) * shift, distance);
    }

    /// <summary>The room from above, all of it.</summary>
    public void ShowFromAbove()
    {
        FreeCameraModeDisable();
        orbitScript.TopView();
        if (orbitScript.Locked || orbitScript.backgroundActive) return;
        var (middle, size, reach) = RoomInView();
        orbitScript.IdealPanOffset = middle with { X = middle.X + FromTarget.X, Z = middle.Z + FromTarget.Z };
        orbitScript.OrthographicDistance = Math.Max(size.Z / 2, size.X / 2 * reach.Y / reach.X) * Margin;
        Remember(ShowFromAbove);
    }

    /// <summary>Level and straight on, as on an elevation.</summary>
    public void ShowFromFront()
    {
        FreeCameraModeDisable();
        orbitScript.isTopView = false;
        orbitScript.FrontView_ObjConf();
        var (middle, size, reach) = RoomInView();
        orbitScript.IdealPanOffset = middle + FromTarget;
        orbitScript.IdealDistance = size.Z / 2 + 10;
        orbitScript.Need<Camera>().ParallelSize = Math.Max(size.Y / 2, size.X / 2 * reach.Y / reach.X) * Margin;
        Remember(ShowFromFront);
    }

    /// <summary>From what the camera turns about to the middle of a room that stands at the origin.</summary>
    Vector3 FromTarget => orbitScript.target.Exists() ? Room.Object.Position + new Vector3(0, Room.height * RoomSpace.Metre / 2, 0) - orbitScript.target.Position : default;

    /// <summary>The middle of the room beside its origin, its size, and half of what the camera sees at the distance 1, in world units.</summary>
    (Vector3 Middle, Vector3 Size, Vector2 Reach) RoomInView()
    {
        var camera = orbitScript.Need<Camera>();
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView) / 2);
        var reach = new Vector2(half * camera.PixelRect.Z / camera.PixelRect.W, half);
        if (Room.walls.Count == 0) return (default, new Vector3(20, Room.height * RoomSpace.Metre, 20), reach);
        var (least, most) = (Room.walls.Aggregate(Vector3.Min), Room.walls.Aggregate(Vector3.Max));
        var mean = Room.walls.Aggregate(Vector3.Add) / Room.walls.Count;
        return (((least + most) / 2 - mean) * RoomSpace.Metre, (most - least + new Vector3(0, Room.height, 0)) * RoomSpace.Metre, reach);
    }
}
