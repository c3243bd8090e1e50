using Engine;

namespace Venmora.Shell;

/// <summary>Shows some things only to those who are signed in to the catalogue, and others only to guests.</summary>
public sealed class LoggedInOutObjects : Component, IUpdate
{
    public List<SceneObject> loggedInObjects { get; init; } = [];
    public List<SceneObject> loggedOutObjects { get; init; } = [];

    /// <summary>Guests see these, but cannot press them.</summary>
    public List<Button> loggedInButtons { get; init; } = [];

    public void Update()
    {
        var signedIn = LoginConfiguration.LoggedIn;
        foreach (var item in loggedInObjects)
            item.Shown = signedIn;
        foreach (var item in loggedOutObjects)
            item.Shown = !signedIn;
        foreach (var button in loggedInButtons)
            button.Interactable = signedIn;
    }
}
