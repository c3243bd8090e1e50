using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>Makes a showcase of the open design, for everybody to start from. It is saved first, which gives it a picture for the list.</summary>
public sealed class ShowcasePublishing(Veil veil) : Component
{
    Routine? publishing;

    /// <summary>Only the staff do, from a project that the backend knows.</summary>
    static bool IsPossible => Repository.CurrentOrNone is { User: false, SelectedProject.Id: > 0 } && QVSConnectionPool.AccessToken.Length > 0;

    public void SaveShowCase()
    {
        if (IsPossible && publishing is not { Done: false }) publishing = Run(SaveRoomAsShowCase());
    }

    public IEnumerator SaveRoomAsShowCase()
    {
        var session = Repository.Current;
        veil.GoOn = null;
        veil.Show("Oda kaydediliyor.", "Saving room.");
        var saving = Run(session.SaveRoom(false));
        while (!saving.Done)
        {
            if (session.Saved is { Step: SaveStep.CardPicture or SaveStep.Photo, Doing: var (turkish, english) }) veil.Show(turkish, english);
            yield return null;
        }
        var saved = session is { Saved.Place: SavePlace.Backend, SelectedDesign.Id: > 0 };
        var creating = saved ? Run(session.CreateShowCase()) : null;
        if (creating is not null) yield return creating;
        veil.Hide();
        if (creating?.Last is true) Object.World!.Interface.Toast(Texts.Of("Tasarım vitrinlerde yayınlandı.", "The design is among the showcases now."));
        else if (saved) Tell("Vitrin yayınlanamadı. Tasarım kaydedildi.", "The showcase was not published. The design is saved.");
        else Tell("Tasarım sunucuya kaydedilemedi, vitrin yayınlanmadı.", "The design has not reached the server, so no showcase was published.");
    }

    void Tell(string turkish, string english) => Object.World!.Interface.Toast(Texts.Of(turkish, english), "cloud-off", error: true, action: Texts.Of("Yeniden dene", "Try again"), act: SaveShowCase, owner: Object);
}
