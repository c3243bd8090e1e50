/*
 * Notes the clock in the first frame and compares it in each update; after more than two seconds
 * it opens the designer's scene.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Goes on to the designer after a moment.</summary>
public sealed class SplashScreenScript : Component, IUpdate
{
    public const double Moment = 2;

    public double startTime { get; private set; }

    protected override void OnFirstFrame() => startTime = Object.World!.Clock.Now;

    void IUpdate.Update()
    {
        if (Object.World!.Clock.Now - startTime > Moment)
            Object.World.OpenScene(SceneNames.Designer);
    }
}
