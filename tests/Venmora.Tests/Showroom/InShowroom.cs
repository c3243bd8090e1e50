/*
 * Brings a visitor through the whole way into a showroom, so that a test can start inside it. The
 * constructor opens the catalogue, signs in or enters as a guest, opens the room and returns only
 * when the visit has begun. The properties look their objects up anew at each call, so they follow
 * the world when another room is opened. Disposing it ends the visitor.
 */
using Engine;
using Venmora.Backend;
using Venmora.Browsing;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

/// <summary>Somebody who stands in one of the demo's showrooms.</summary>
sealed class InShowroom : IDisposable
{
    /// <param name="user">Absent: a guest.</param>
    public InShowroom(DemoServer demo, string room, string language = "TR", (string Name, string Password)? user = null)
    {
        Visitor = new Visitor(demo);
        // Stored before the catalogue opens, so that the wait below is for the translation into
        // this language.
        PreferenceStore.SetString("Language", language);
        Visitor.Open(SceneNames.Catalogue);
        Visitor.Until(() => Translation.TranslationInstance is { Loading: false } && ProductManagement.IsCurrent, 60);
        var main = MainScript.mainScriptInstance!;
        if (user is { } known)
        {
            (main.SignInPanel.SignIn.UserName.Text, main.SignInPanel.SignIn.Password.Text) = known;
            main.Login();
            // Being logged in is not enough: the favourites must have arrived too, or a test could
            // look at them too early.
            Visitor.Until(() => LoginConfiguration.LoggedIn && ProductManagement.FavoriteList is not null);
        }
        else
            main.GuestEntry();
        ProjectManagement.projectInstance!.OpenLoadingScene(room, 1);
        Visitor.Until(() => ProjectManagement.projectInstance.IsInShowroom, 120);
        Visitor.Frames(2);
    }

    public Visitor Visitor { get; }
    public World World => Visitor.World;
    public SceneUserInterface Showroom => SceneUserInterface.Instance();
    public SurfacePanel Panel => World.All<SurfacePanel>().Single();

    /// <summary>
    /// Single makes a missing id fail, and an id that two surfaces share as well.
    /// </summary>
    public MaterialChangerScript Surface(string id) =>
        World.All<MaterialChangerScript>().Single(surface => surface.materialChangerID == id);

    /// <summary>Touches a surface and waits for what it takes.</summary>
    public MaterialChangerScript Touch(string id)
    {
        var surface = Surface(id);
        surface.ListMaterials_NG();
        Visitor.Until(() => FiltrationManagement.Instance is { Filtration: not null });
        Visitor.Frames(2);
        return surface;
    }

    public void Dispose() => Visitor.Dispose();
}
