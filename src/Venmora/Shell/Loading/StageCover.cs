using Engine;

namespace Venmora.Shell;

/// <summary>Lies over the 3D view until its colours are right, then fades. Who waits longer sees a sign of loading.</summary>
public sealed class StageCover : Component, IUpdate
{
    /// <summary>Seconds after which wrong colours are better than none.</summary>
    const double Longest = 8;

    const double Patience = 0.3;

    readonly SceneObject sign = new SceneObject("Ring", new Spinner()).Hidden();

    double closedAt;
    double? leftAt;

    public StageCover(Colour colour) =>
        _ = new SceneObject("Cover", this, new Image { Colour = colour }, new Middle()) { Children = { sign } }
            .Filling()
            .Hidden();

    /// <summary>The view is still hidden; one that fades counts as open.</summary>
    public bool Closed => Object.Shown && leftAt is null;

    public void Close()
    {
        (Object.Shown, Object.Rect.Opacity) = (true, 1);
        (closedAt, leftAt, sign.Shown) = (Object.World!.Clock.RealNow, null, false);
        Object.World.ViewCover = Object;
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var now = world.Clock.RealNow;
        if (leftAt is not { } since)
        {
            sign.Shown = now - closedAt > Patience;
            // Only the first drawing finds out what is missing.
            if (now == closedAt || world.MissingFromPicture > 0 && now - closedAt < Longest)
                return;
            leftAt = now;
            sign.Shown = false;
            world.ViewCover = null;
            return;
        }
        var gone = (float)(now - since) / Motion.Panel;
        Object.Rect.Opacity = 1 - Motion.Ease(gone);
        if (gone >= 1)
            Object.Shown = false;
    }
}
