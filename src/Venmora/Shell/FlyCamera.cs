using System.Numerics;
using Engine;

namespace Venmora.Shell;

/// <summary>Walks through the room: with a stick on the screen or the arrow keys, and by dragging to look around.</summary>
public sealed class FlyCamera : Component, IUpdate, IDragged
{
    /// <summary>So far, and not beyond, one can look up and down.</summary>
    const float SteepestLook = 80;

    /// <summary>What keys are worth beside a stick that is pushed to its edge.</summary>
    const float KeyPace = 0.3f;

    /// <summary>Left free above and below the eyes, in world units.</summary>
    const float Headroom = 0.75f;

    /// <summary>How far the head turns when the pointer is dragged.</summary>
    public const float DegreesForPixel = 0.2f;

    /// <summary>World units and degrees for each sixtieth of a second, with the stick at its edge.</summary>
    public float flySpeed { get; set; } = 0.5f;

    /// <summary>The camera that is led; the one that lies beside this component when none is set.</summary>
    public SceneObject? defaultCam { get; set; }

    /// <summary>The walker's own camera is in use.</summary>
    public bool isEnabled { get; private set; }

    /// <summary>The stick, from −1 to 1 in both directions.</summary>
    public Vector2 Stick { get; set; }

    /// <summary>Whether the walker can be at a place; he slides along what is in his way.</summary>
    public Func<Vector3, bool>? MayStand { get; set; }

    SceneObject Eye => defaultCam.OrNone() ?? Object;

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        var pace = flySpeed * Object.World.Clock.Delta * 60;
        var walk = Stick + new Vector2(input.Horizontal, input.Vertical) * KeyPace;
        // One walks level, wherever one looks.
        var right = Eye.Right;
        var ahead = Vector3.Normalize(Vector3.Cross(right, Vector3.UnitY));
        if (walk != Vector2.Zero)
            Walk((ahead * walk.Y + right * walk.X) * pace);
        if (input.Typing)
            return;
        if (input.Held(Key.E))
            Rise(pace / 2);
        else if (input.Held(Key.Q))
            Rise(-pace / 2);
    }

    /// <summary>Whom walls stop, ceiling and floor stop too: these keys lie beside those for walking.</summary>
    void Rise(float by)
    {
        var way = Vector3.UnitY * Math.Sign(by);
        if (MayStand is null || !Object.World!.Space.Cast(new Ray(Object.Position, way), out _, reach: Math.Abs(by) + Headroom))
            Object.Position += Vector3.UnitY * by;
    }

    void Walk(Vector3 by)
    {
        var at = Object.Position;
        foreach (var way in (ReadOnlySpan<Vector3>)[by, by with { Z = 0 }, by with { X = 0 }])
            if (MayStand is not { } may || may(at + way))
            {
                Object.Position = at + way;
                return;
            }
    }

    void IDragged.OnDrag(DragGesture drag)
    {
        if (Enabled)
            Look(drag.Movement * DegreesForPixel);
    }

    /// <summary>Turns the head, in degrees to the left and down.</summary>
    public void Look(Vector2 by)
    {
        var angles = Object.LocalAngles;
        var pitch = Angles.Difference(0, angles.X) + by.Y;
        Object.LocalAngles = new Vector3(Math.Clamp(pitch, -SteepestLook, SteepestLook), angles.Y - by.X, 0);
    }

    /// <summary>Changes between the designer's camera and the walker's own, a child of this object.</summary>
    public void switchCamera()
    {
        if (defaultCam?.Get<Camera>() is not { } main || Object.FirstBelow<Camera>(hiddenToo: true) is not { } own || own == main)
            return;
        isEnabled = !isEnabled;
        if (isEnabled)
            Object.Position = defaultCam.Position;
        main.Enabled = !isEnabled;
        own.Object.Shown = isEnabled;
    }
}
