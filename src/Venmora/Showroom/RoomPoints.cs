/*
 * Keeps a marker for each surface or thing added, fades all of them through the opacity of their
 * shared parent, and has them follow the main camera in each late update until Clear destroys
 * them.
 */
using Engine;

namespace Venmora.Showroom;

/// <summary>The points of all that answers the touch. They fade when the visitor only looks.</summary>
sealed class RoomPoints(SceneUserInterface showroom) : Component, ILateUpdate
{
    const float Seconds = 0.25f;

    readonly SceneObject points = new SceneObject("Marks").Filling(),
        names = new SceneObject("Names").Filling();

    protected override void OnCreated() => Object.With(points, names);

    public void Add(MaterialChangerScript surface) => points.Children.Add(new SurfacePoint(showroom, surface).Make(names));

    public void Add(Thing thing) => points.Children.Add(new ThingPoint(showroom, thing).Make(names));

    public void Clear()
    {
        // Name tags hang in their own layer, not beneath their points, so both layers are emptied.
        foreach (var old in points.Children.Concat(names.Children).ToArray())
            old.Destroy();
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera)
            return;
        var hiding = Object.World!.All<AutoHideButtons>().FirstOrDefault();
        // Without an AutoHideButtons in the world, only the covering panel hides the points.
        var wanted = hiding is { isButtonsActive: false } || showroom.IsCovered ? 0 : 1;
        if (Object.Rect.Opacity != wanted)
        {
            var step = Object.World.Clock.RealDelta / Seconds;
            // The clamp lands exactly on 0 or 1, which ends the fade: frames of 0.05 s take steps
            // of 0.2.
            Object.Rect.Opacity = Math.Clamp(Object.Rect.Opacity + (wanted == 1 ? step : -step), 0, 1);
        }
        // Faded points are still placed, but at opacity 0 they no longer catch the pointer.
        foreach (var point in points.Children)
            if (point.Get<RoomPoint>() is { } mark)
                mark.Follow(camera, Object.Rect.Opacity > 0);
    }
}
