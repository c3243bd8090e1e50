using Engine;

namespace Venmora.Shell;

/// <summary>Lies over the 3D view until its colours are right, then fades.</summary>
public sealed class StageCover : Component, IUpdate
{
    /// <summary>Seconds after which wrong colours are better than none.</summary>
    const double Longest = 8;

    double closedAt;
    double? leftAt;

    public StageCover(Colour colour) => _ = new SceneObject("Cover", this, new Image { Colour = colour }).Filling().Hidden();

    public void Close()
    {
        (Object.Shown, Object.Rect.Opacity) = (true, 1);
        (closedAt, leftAt) = (Object.World!.Clock.RealNow, null);
        Object.World.ViewCover = Object;
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var now = world.Clock.RealNow;
        if (leftAt is not { } since)
        {
            // Only the first drawing finds out what is missing.
            if (now == closedAt || world.MissingFromPicture > 0 && now - closedAt < Longest) return;
            leftAt = now;
            world.ViewCover = null;
            return;
        }
        var gone = (float)(now - since) / Motion.Panel;
        Object.Rect.Opacity = 1 - Motion.Ease(gone);
        if (gone >= 1) Object.Shown = false;
    }
}
