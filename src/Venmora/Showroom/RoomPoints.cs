using Engine;

namespace Venmora.Showroom;

/// <summary>The points of all that answers the touch. They fade when the visitor only looks.</summary>
sealed class RoomPoints(SceneUserInterface showroom) : Component, ILateUpdate
{
    const float Seconds = 0.25f;

    public void Add(MaterialChangerScript surface) => Object.Children.Add(new SurfacePoint(showroom, surface).Make());
    public void Add(Thing thing) => Object.Children.Add(new ThingPoint(showroom, thing).Make());

    public void Clear()
    {
        foreach (var point in Object.Children.ToArray()) point.Destroy();
    }

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var hiding = Object.World!.All<AutoHideButtons>().FirstOrDefault();
        var wanted = hiding is { isButtonsActive: false } || showroom.IsCovered ? 0 : 1;
        if (Object.Rect.Opacity != wanted)
        {
            var step = Object.World.Clock.RealDelta / Seconds;
            Object.Rect.Opacity = Math.Clamp(Object.Rect.Opacity + (wanted == 1 ? step : -step), 0, 1);
        }
        foreach (var point in Object.Children)
            if (point.Get<RoomPoint>() is { } mark) mark.Follow(camera, Object.Rect.Opacity > 0);
    }
}
