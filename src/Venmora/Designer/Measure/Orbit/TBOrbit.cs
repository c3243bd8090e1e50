using System.Numerics;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>
/// Turns the camera about a point, moves that point and zooms. Every frame the camera comes a bit closer to where it should be. The
/// handlers work while the component is switched off: then others hold the camera and use its gestures.
/// </summary>
public sealed partial class TBOrbit : Component, ILateUpdate
{
    float idealDistance,
        idealYaw,
        idealPitch,
        orthographicDistance = 10;
    Vector3 lastTarget;

    /// <summary>What the camera turns about, together with the pan offset.</summary>
    public SceneObject? target { get; set; }

    /// <summary>Its axes are those that panning moves along; the camera's own when none is set.</summary>
    public SceneObject? panningPlane { get; set; }

    /// <summary>The designer's field of view.</summary>
    public Slider? zoomSlider { get; set; }

    /// <summary>The photo behind the room.</summary>
    public BackgroundImage? insider { get; set; }

    /// <summary>Shown for a moment when a viewpoint has been saved.</summary>
    public SceneObject? PositionSavedPanel { get; set; }

    public float initialDistance { get; set; } = 10;
    public float minDistance { get; set; } = 1;
    public float maxDistance { get; set; } = 20;

    /// <summary>0 keeps the camera from turning.</summary>
    public float yawSensitivity { get; set; } = 10;
    public float pitchSensitivity { get; set; } = 10;

    public bool clampYawAngle { get; set; }
    public float minYaw { get; set; } = -75;
    public float maxYaw { get; set; } = 75;
    public bool clampPitchAngle { get; set; } = true;
    public float minPitch { get; set; } = -20;
    public float maxPitch { get; set; } = 80;

    /// <summary>The camera never comes lower than this: below its floor a room is inside out.</summary>
    public float? Ground { get; set; }

    public bool allowPinchZoom { get; set; } = true;
    public float pinchZoomSensitivity { get; set; } = 2;
    public bool allowPanning { get; set; }
    public bool invertPanningDirections { get; set; }
    public float panningSensitivity { get; set; } = 1;

    public bool smoothMotion { get; set; } = true;
    public float smoothZoomSpeed { get; set; } = 3;
    public float smoothOrbitSpeed { get; set; } = 4;
    public bool smoothPanning { get; set; } = true;
    public float smoothPanningSpeed { get; set; } = 8;

    /// <summary>Scale for each unit of a pinch that resizes an object.</summary>
    public float ObjectSizeSensivity { get; set; } = 0.01f;

    /// <summary>The scale that the last such pinch gave; 0 when no size is being changed.</summary>
    public float ObjectSizeRatio { get; set; }

    public bool backgroundActive { get; set; }

    /// <summary>The designer looks straight down, without perspective.</summary>
    public bool isTopView { get; set; }

    /// <summary>The camera keeps its direction; only its distance still changes.</summary>
    public bool Locked { get; set; }

    // Where the camera is now. Whoever writes these beside the ideal values makes it jump.
    public float Distance { get; set; } = 10;
    public float Yaw { get; set; }
    public float Pitch { get; set; }
    public Vector3 PanOffset { get; set; }

    // Where it is going.
    public float IdealDistance
    {
        get => idealDistance;
        set => idealDistance = Between(value, minDistance, maxDistance);
    }

    public float IdealYaw
    {
        get => idealYaw;
        set => idealYaw = clampYawAngle ? ClampAngle(value, minYaw, maxYaw) : value;
    }

    public float IdealPitch
    {
        get => idealPitch;
        set => idealPitch = clampPitchAngle ? ClampAngle(value, minPitch, maxPitch) : value;
    }

    public Vector3 IdealPanOffset { get; set; }

    /// <summary>Half the height that the top view shows.</summary>
    public float OrthographicDistance
    {
        get => orthographicDistance;
        set => orthographicDistance = Between(value, 5, 45);
    }

    /// <summary>Before whatever else follows the camera late in the frame.</summary>
    public override int Order => -100;

    bool InDesigner => Object.World?.SceneName == SceneNames.Designer;

    protected override void OnFirstFrame()
    {
        AddMissingRecognisers();
        panningPlane ??= Object;
        var angles = Object.WorldAngles;
        IdealDistance = Distance = initialDistance;
        IdealYaw = Yaw = angles.Y;
        IdealPitch = Pitch = angles.X;
        if (Get<Body>() is { } body)
            body.Freeze |= Freeze.Rotation;
        Apply();
    }

    void ILateUpdate.LateUpdate() => Apply();

    /// <summary>Brings the camera closer to where it should be.</summary>
    public void Apply()
    {
        var time = Object.World!.Clock.Delta;
        Distance = smoothMotion ? Approach(Distance, idealDistance, time * smoothZoomSpeed) : idealDistance;
        if (!Locked)
        {
            var share = smoothMotion ? time * smoothOrbitSpeed : 1;
            Yaw = Approach(Yaw, idealYaw, share);
            Pitch = Approach(idealPitch - Angles.Difference(Pitch, idealPitch), idealPitch, share);
            PanOffset = smoothPanning ? Approach(PanOffset, IdealPanOffset, time * smoothPanningSpeed) : IdealPanOffset;
            Object.Rotation = Angles.Rotation(Pitch, Yaw, 0);
        }
        PutInPlace();
        if (isTopView && InDesigner && Camera.Main is { } camera)
            camera.ParallelSize = orthographicDistance;
    }

    /// <summary>Ends its way to where it should be.</summary>
    public void Arrive()
    {
        (Distance, Yaw, Pitch, PanOffset) = (idealDistance, idealYaw, idealPitch, IdealPanOffset);
        PlaceAtOnce();
    }

    /// <summary>Ends its way where it is now.</summary>
    public void Stay()
    {
        (idealDistance, idealYaw, idealPitch, IdealPanOffset) = (Distance, Yaw, Pitch, PanOffset);
        if (isTopView)
            orthographicDistance = Need<Camera>().ParallelSize;
    }

    /// <summary>Stands in a place at once and looks from there in a direction, with a lens.</summary>
    public void StandAt(Vector3 position, Vector3 angles, float fieldOfView)
    {
        static float Half(float angle) => angle > 180 ? angle - 360 : angle;
        (Pitch, Yaw) = (Half(angles.X), Half(angles.Y));
        if (target.Exists())
            lastTarget = target.Position;
        // It turns about what lies in the middle of the view, as far away as the room's middle is.
        var ahead = Vector3.Transform(Vector3.UnitZ, Angles.Rotation(Pitch, Yaw, 0));
        Distance = Between(Vector3.Dot(lastTarget - position, ahead), Math.Max(minDistance, 5), maxDistance);
        PanOffset = position + Distance * ahead - lastTarget;
        Stay();
        UseLens(fieldOfView);
        PlaceAtOnce();
    }

    void UseLens(float fieldOfView)
    {
        SetZoomSlider(fieldOfView);
        if (Get<Camera>() is { } camera)
            camera.FieldOfView = fieldOfView;
    }

    void PlaceAtOnce()
    {
        Object.Rotation = Angles.Rotation(Pitch, Yaw, 0);
        PutInPlace();
    }

    void PutInPlace()
    {
        // While one room takes the place of another there may be no target: the camera stays with the last one.
        if (target.Exists())
            lastTarget = target.Position;
        var place = lastTarget + PanOffset - Distance * Object.Forward;
        Object.Position = place with { Y = Math.Max(place.Y, Ground ?? place.Y) };
    }

    // Close enough counts as there, so that the picture comes to rest.
    static float Approach(float from, float to, float share) =>
        Math.Abs(to - from) < 1e-3f ? to : from + (to - from) * Math.Clamp(share, 0, 1);

    static Vector3 Approach(Vector3 from, Vector3 to, float share) =>
        new(Approach(from.X, to.X, share), Approach(from.Y, to.Y, share), Approach(from.Z, to.Z, share));

    // Callers may leave the limits crossed.
    static float Between(float value, float least, float most) =>
        value < least ? least
        : value > most ? most
        : value;

    /// <summary>Takes off a full turn at most; the rest is cut at the limits.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360)
            angle += 360;
        if (angle > 360)
            angle -= 360;
        return Between(angle, min, max);
    }

    public void LockCamera() => Locked = true;

    public void UnlockCamera() => Locked = false;

    /// <summary>Locked, the camera can come closer than it stands but not go farther away.</summary>
    public void LockUnlockView()
    {
        if (Locked)
        {
            if (Camera.Main?.Get<TBOrbit>() is { } orbit)
                orbit.Enabled = true;
            maxDistance = 100;
        }
        else
            maxDistance = idealDistance;
        Locked = !Locked;
    }
}
