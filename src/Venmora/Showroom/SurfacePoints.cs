/*
 * Each frame, moves the one opacity that the points share towards shown or hidden, then lets each
 * point follow the main camera.
 */
using Engine;

namespace Venmora.Showroom;

/// <summary>The points of all surfaces. They fade when the visitor only looks.</summary>
sealed class SurfacePoints(SceneUserInterface showroom) : Component, ILateUpdate
{
    const float Seconds = 0.25f;

    public void Add(MaterialChangerScript surface) => Object.Children.Add(SurfacePoint.Make(showroom, surface));

    public void Clear()
    {
        // Loops over a copy, so that points can leave Children meanwhile.
        foreach (var point in Object.Children.ToArray()) point.Destroy();
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var hiding = Object.World!.All<AutoHideButtons>().FirstOrDefault();
        // Without any AutoHideButtons the points stay visible.
        var wanted = hiding is { isButtonsActive: false } ? 0 : 1;
        if (Object.Rect.Opacity != wanted)
        {
            // A RealDelta of 0.05 gives a step of 0.2; the clamp lands exactly on 0 or 1, which
            // ends the fade.
            var step = Object.World.Clock.RealDelta / Seconds;
            Object.Rect.Opacity = Math.Clamp(Object.Rect.Opacity + (wanted == 1 ? step : -step), 0, 1);
        }
        foreach (var point in Object.Children)
            if (point.Get<SurfacePoint>() is { } mark) mark.Follow(camera, Object.Rect.Opacity > 0);
    }
}
