/*
 * Handles a twist in one of two ways. With Axis at WorldY and a FreeTurning found under "SCRIPTS",
 * that component does the turning through Begin, By and End, and no pose is changed here.
 * Otherwise the object is turned about its own position, and the finished turn is reported to
 * PlacedProducts.
 */
using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>Turns a product as two fingers turn on it.</summary>
public sealed class TBTwistToRotate : Component, ITwisted
{
    public enum RotationAxis
    {
        WorldX,
        WorldY,
        WorldZ,
        ObjectX,
        ObjectY,
        ObjectZ,
        CameraX,
        CameraY,
        CameraZ,
    }

    Pose before;

    public bool Selected { get; set; }

    /// <summary>Degrees for each degree of the fingers.</summary>
    public float Sensitivity { get; set; } = 1;

    public RotationAxis Axis { get; set; } = RotationAxis.WorldY;

    /// <summary>The main camera when none is set.</summary>
    public Camera? ReferenceCamera { get; set; }

    public Vector3 GetRotationAxis()
    {
        // Without any camera the object stands in for it, so the three camera axes then give the
        // object's own.
        var camera = (ReferenceCamera.OrNone() ?? Camera.Main)?.Object ?? Object;
        return Axis switch
        {
            RotationAxis.WorldX => Vector3.UnitX,
            RotationAxis.WorldY => Vector3.UnitY,
            RotationAxis.ObjectX => Object.Right,
            RotationAxis.ObjectY => Object.Up,
            RotationAxis.ObjectZ => Object.Forward,
            RotationAxis.CameraX => camera.Right,
            RotationAxis.CameraY => camera.Up,
            RotationAxis.CameraZ => camera.Forward,
            _ => Vector3.UnitZ,
        };
    }

    public void OnTwist(TwistGesture twist)
    {
        var drag = Get<TBDragToMove>();
        // A group turns as a whole, whichever member the fingers lie on.
        if (!Selected && drag is not { grouped: true })
            return;
        // Dragging is off while the angle changes, so that two turning fingers do not also shift
        // the product; an event without change allows it again.
        if (Selected && drag is not null)
            drag.Enabled = twist.Change == 0;
        if (Axis == RotationAxis.WorldY && Object.World!.Find<FreeTurning>("SCRIPTS") is { } hand)
        {
            if (twist.State == GestureState.Started)
                hand.Begin();
            if (twist.Change != 0)
                hand.By(Sensitivity * twist.Change);
            if (twist.State == GestureState.Ended)
                hand.End();
            return;
        }
        // Kept so that the whole gesture is reported at its end as one move from this pose.
        if (twist.State == GestureState.Started)
            before = Pose.Of(Object);
        if (twist.Change != 0)
            Object.TurnAround(Object.Position, GetRotationAxis(), Sensitivity * twist.Change);
        if (twist.State == GestureState.Ended)
            PlacedProducts.Current?.TellMoved(Object, before);
    }
}
