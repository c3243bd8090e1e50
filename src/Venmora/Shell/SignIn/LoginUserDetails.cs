using Engine;

namespace Venmora.Shell;

/// <summary>Who signed in last; kept across scenes until signing out.</summary>
public sealed class LoginUserDetails : Component
{
    public string UserName { get; set; } = "";

    protected override void OnCreated() => Object.World!.KeepAcrossScenes(Object);
}
