/*
 * Finds the showroom's interface, if there is one, and readies it by leaving first and then
 * arriving where the conditions for that are met.
 */
using Engine;
using Venmora.Showroom;

namespace Venmora.Shell;

/// <summary>What a showroom finds when it is opened.</summary>
public sealed partial class ProjectManagement
{
    public SceneObject? SceneCanvas => sceneUserInterfaceScript?.Object;
    public SceneUserInterface? sceneUserInterfaceScript => SceneUserInterface.Exists() ? SceneUserInterface.Instance() : null;

    void PrepareShowroom()
    {
        if (sceneUserInterfaceScript is not { } showroom) return;
        showroom.Leave();
        // Without a negative scene number, a location point and a main camera, the showroom stays
        // left.
        if (World.Current.SceneNumber < 0 && World.Current.All<LocationPoint>().Any() && Camera.Main is { } camera) showroom.Arrive(camera.Object);
    }
}
