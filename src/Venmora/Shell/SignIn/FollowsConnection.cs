using Engine;

namespace Venmora.Shell;

/// <summary>Without a connection nobody can sign in or register, but what is kept on this device can still be worked on.</summary>
sealed class FollowsConnection : Component, IUpdate
{
    public required SceneObject[] Online { get; init; }
    public required SceneObject[] Offline { get; init; }

    protected override void OnEnabled() => Update();

    public void Update()
    {
        var online = Reachability.IsReachable;
        foreach (var part in Online)
            part.Shown = online;
        // Nobody sees what others have kept here.
        foreach (var part in Offline)
            part.Shown = !online && !SalesAccount.IsGuest;
    }
}
