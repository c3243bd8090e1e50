using Engine;

namespace Venmora.Shell;

/// <summary>Lets the camera beside it see as much from side to side in a narrow window as in one of 16 by 9.</summary>
public sealed class AutoStretchSprite : Component, IPhysicsStep
{
    const float Usual = 16f / 9;

    float firstFieldOfView,
        firstOrthoSize;

    public bool isOrthographic { get; private set; }

    protected override void OnFirstFrame()
    {
        var camera = Need<Camera>();
        (firstFieldOfView, firstOrthoSize, isOrthographic) = (camera.FieldOfView, camera.ParallelSize, camera.Parallel);
        Stretch();
    }

    void IPhysicsStep.PhysicsStep() => Stretch();

    void Stretch()
    {
        if (firstFieldOfView == 0)
            return;
        var window = Object.World!.WindowSize;
        var more = Math.Max(1, Usual * window.Y / window.X);
        if (isOrthographic)
            Need<Camera>().ParallelSize = firstOrthoSize * more;
        else
            Need<Camera>().FieldOfView = float.RadiansToDegrees(
                2 * MathF.Atan(MathF.Tan(float.DegreesToRadians(firstFieldOfView) / 2) * more)
            );
    }
}
