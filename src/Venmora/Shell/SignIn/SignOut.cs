using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Offers;
using Venmora.SignInKit;

namespace Venmora.Shell;

/// <summary>There is one user at a time: who signs out of the workspace or of the catalogue leaves both, and the maker's website.</summary>
static class SignOut
{
    /// <summary>The same as soon as what was sent has arrived, and what was saved stands on this device.</summary>
    public static void WhenKept(World world, Action then)
    {
        void End()
        {
            Everywhere(world);
            then();
        }
        Errands.WhenDone(() =>
        {
            if (Repository.CurrentOrNone is { } session)
                session.WhenKept(End);
            else
                End();
        });
    }

    /// <summary>
    /// Ends the session, with all that was open in it. What could sign in again is forgotten; the name stays for the next time.
    /// </summary>
    public static void Everywhere(World world)
    {
        LoginConfiguration.ResetLogin();
        KVLogin.EndSession();
        ProductManagement.FavoriteList = null;
        RememberedLogin.Forget();
        LoggedUser.Forget();
        Favourites.Forget();
        SalesAccount.Forget();
        QVSConnectionPool.AccessToken = "";
        foreach (var key in (string[])["AccessToken", "LastLoginUserPassword"])
            PreferenceStore.DeleteKey(key);
        // In a shop the next one is somebody else.
        if (ModuleConfiguration.KIOSK_Mod)
            PreferenceStore.DeleteKey("LastLoginUser");
        PreferenceStore.SetBool("RememberMe", false);
        PreferenceStore.SetInt("girisYaptimMi", 0);
        PreferenceStore.Flush();
        MainScript.mainScriptInstance?.Forget();
        world.Find<OutgoingMail>("OutgoingMail")?.Forget();
        // What they say and offer is the last user's.
        world.Interface.EndToast();
        world.Interface.EndDialogs(all: true);
        if (Repository.CurrentOrNone is not { } session)
            return;
        session.RepoCanvas?.Destroy();
        session.RepositoryObject.Destroy();
        world.Find("LoginUserDetails")?.Destroy();
    }
}
