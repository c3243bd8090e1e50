using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Designer.Measure;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>Eyes are at this share of the room's height, in world units for each metre.</summary>
    const float EyeShare = 0.5f * 3;

    public SceneObject WalkMovementStick { get; set; } = null!;
    public Button WalkButton { get; set; } = null!;

    /// <summary>Of no use to somebody who walks.</summary>
    public SceneObject ZoomBar { get; set; } = null!;

    /// <summary>The user walks through the room.</summary>
    public bool FreeCameraModActive { get; private set; }

    FlyCamera Walker => orbitScript.Need<FlyCamera>();

    public void FreeCameraModeActivate()
    {
        if (FreeCameraModActive)
        {
            FreeCameraModeDisable();
            return;
        }
        if (GridMode) Activate3DWallMovement();
        (WalkMovementStick.Shown, ZoomBar.Shown) = (true, false);
        orbitScript.ResetView();
        FreeCameraModActive = WalkButton.Active = true;
        Run(StepInside());
    }

    IEnumerator StepInside()
    {
        yield return Wait.Seconds(0.4);
        if (!FreeCameraModActive) yield break;
        orbitScript.Enabled = false;
        Walker.Enabled = true;
        var camera = orbitScript.Object;
        camera.Position = Inside(camera.Position with { Y = Room.height * EyeShare });
        camera.LocalAngles = Vector3.Zero;
    }

    /// <summary>The view from outside goes through the nearest wall; whoever walks begins behind it.</summary>
    Vector3 Inside(Vector3 place)
    {
        var middle = Room.Object.Position with { Y = place.Y };
        const int steps = 100;
        // A metre from the wall, where the room is large enough.
        const int metre = 5;
        for (var i = 0; i < steps; i++)
        {
            var at = Vector3.Lerp(place, middle, i / (float)steps);
            if (Room.Contains(at)) return Vector3.Distance(at, middle) > metre && i > 0 ? at + Vector3.Normalize(middle - at) * metre : at;
        }
        return place;
    }

    public void FreeCameraModeDisable()
    {
        if (!FreeCameraModActive) return;
        (WalkMovementStick.Shown, ZoomBar.Shown) = (false, true);
        Walker.Enabled = false;
        orbitScript.Enabled = true;
        FreeCameraModActive = WalkButton.Active = false;
        // Looking around was meant for the walker alone.
        ShowUsualView();
    }
}
