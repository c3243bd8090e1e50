using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

public sealed partial class TBOrbit : IDragged, IDraggedWithTwoFingers, IPinched
{
    /// <summary>Degrees or world units for each pixel and each unit of sensitivity.</summary>
    const float ForPixel = 0.02f;

    /// <summary>An object that is being resized never shrinks to nothing, from where it would come back mirrored.</summary>
    const float SmallestScale = 0.05f;

    double nextDragTime;

    /// <summary>
    /// Fingers work on something else. The wheel and the mouse buttons that a touch screen lacks go on moving the camera.
    /// </summary>
    public bool FingersAreBusy { get; set; }

    bool IsBusy(Gesture gesture) => FingersAreBusy && !gesture.ByMouseAlone;

    void AddMissingRecognisers()
    {
        foreach (var fingers in (int[])[1, 2])
            if (!Object.Components.OfType<DragRecogniser>().Any(drag => drag.Fingers == fingers))
                Object.Add(new DragRecogniser { Fingers = fingers });
        if (Get<PinchRecogniser>() is null)
            Object.Add(new PinchRecogniser());
    }

    /// <summary>Fingers seldom leave the screen together: the last one must not turn the camera.</summary>
    void IgnoreDragsForAMoment() => nextDragTime = Object.World!.Clock.Now + 0.25;

    public void OnDrag(DragGesture drag)
    {
        if (isTopView && InDesigner || Locked || Object.World!.Clock.Now < nextDragTime || !target.Exists())
            return;
        IdealYaw = idealYaw + drag.Movement.X * yawSensitivity * ForPixel;
        IdealPitch = Math.Max(idealPitch - drag.Movement.Y * pitchSensitivity * ForPixel, LowestPitch);
    }

    /// <summary>The direction in which the camera reaches the ground.</summary>
    float LowestPitch =>
        Ground is { } ground
            ? float.RadiansToDegrees(MathF.Asin(Math.Clamp((ground - lastTarget.Y - IdealPanOffset.Y) / idealDistance, -1, 1)))
            : -90;

    public void OnTwoFingerDrag(DragGesture drag)
    {
        if (!allowPanning || Locked || IsBusy(drag))
            return;
        var plane = panningPlane.OrNone() ?? Object;
        var move = (plane.Right * drag.Movement.X + plane.Up * drag.Movement.Y) * (panningSensitivity * -ForPixel);
        IdealPanOffset += invertPanningDirections ? -move : move;
        if (Ground is { } ground && !isTopView)
        {
            var lowest = ground - lastTarget.Y - idealDistance * MathF.Sin(float.DegreesToRadians(idealPitch));
            IdealPanOffset = IdealPanOffset with { Y = Math.Max(IdealPanOffset.Y, lowest) };
        }
        IgnoreDragsForAMoment();
    }

    public void OnPinch(PinchGesture pinch)
    {
        if (InDesigner)
        {
            if (Locked)
                return;
            if (Get<ObjectGestures>() is { IsObjectSelected: true } sizes && sizes.Resized.Exists())
            {
                Resize(sizes, pinch.Change * ObjectSizeSensivity);
                return;
            }
            if (!allowPinchZoom || IsBusy(pinch))
                return;
            if (isTopView)
            {
                OrthographicDistance -= pinch.Change * pinchZoomSensitivity;
                IgnoreDragsForAMoment();
                return;
            }
        }
        IdealDistance -= pinch.Change * pinchZoomSensitivity;
        IgnoreDragsForAMoment();
    }

    /// <summary>The size tool's object has another size.</summary>
    public event Action? Resized;

    void Resize(ObjectGestures sizes, float change)
    {
        var item = sizes.Resized!;
        if (sizes.IsObjectWidth)
        {
            var mirrored = item.LocalScale.X < 0;
            ObjectSizeRatio = Math.Max(SmallestScale, Math.Abs(item.LocalScale.X) + change) * (mirrored ? -1 : 1);
            ProductSize.Scale(item, item.LocalScale with { X = ObjectSizeRatio });
        }
        if (sizes.IsObjectHeight)
        {
            ObjectSizeRatio = Math.Max(SmallestScale, item.LocalScale.Y + change / 2);
            ProductSize.Scale(item, item.LocalScale with { Y = ObjectSizeRatio });
        }
        Resized?.Invoke();
    }
}
