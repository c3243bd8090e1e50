/*
 * Listens to the sign-in events of KVLogin for as long as the component lives. A sign-in opens the
 * catalogue unless a MainScript is already there, and a refusal becomes a message. The events are
 * static and outlast the component, so each handler added in the first frame is taken away on
 * destruction; otherwise a destroyed object would still be called.
 */
using Engine;
using Venmora.Browsing;
using Venmora.Shell;

namespace Venmora.SignInKit;

/// <summary>Leads who has signed in to the catalogue, and tells others why they were refused.</summary>
public sealed class CustomAccountClass : Component
{
    protected override void OnFirstFrame()
    {
        KVLogin.onLoggedIn += OnLoggedIn;
        KVLogin.onLoggedOut += OnLoggedOut;
        KVLogin.onLoginFailed += OnLoginFailed;
        KVLogin.onRegistrationFailed += Refusals.Tell;
    }

    protected override void OnDestroyed()
    {
        KVLogin.onLoggedIn -= OnLoggedIn;
        KVLogin.onLoggedOut -= OnLoggedOut;
        KVLogin.onLoginFailed -= OnLoginFailed;
        KVLogin.onRegistrationFailed -= Refusals.Tell;
    }

    /// <summary>Whoever is in the catalogue stays where he is.</summary>
    void OnLoggedIn(CML document)
    {
        if (MainScript.mainScriptInstance is null)
            Object.World!.OpenScene(SceneNames.Catalogue);
    }

    static void OnLoggedOut(CML document) => Log.Info("The user has signed out of the site.");

    static void OnLoginFailed(cmlData failure)
    {
        // A refusal with a reason of its own goes to Refusals; the rest get the general hint.
        if (failure["message"] == Refusals.NotConfirmed || WPServer.HasTold(failure))
            Refusals.Tell(failure);
        else
            StatusMessage.Warn(Texts.Of("Lütfen bilgilerinizi kontrol ediniz.", "Check your user name and your password."));
    }
}
