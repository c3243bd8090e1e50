using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Showcases;

/// <summary>Makes a showcase of the open design, for everybody to start from. It is saved first, and gets a picture of what is seen if it has none.</summary>
public sealed class ShowcasePublishing(TouchControl touch, Veil veil) : Component
{
    const int Width = 1200, Height = 750;

    Routine? publishing;

    /// <summary>Only the staff do, from a project that the backend knows.</summary>
    public static bool IsPossible => Repository.CurrentOrNone is { User: false, SelectedProject.Id: > 0 } && QVSConnectionPool.AccessToken.Length > 0;

    public void SaveShowCase()
    {
        if (IsPossible && publishing is not { Done: false }) publishing = Run(SaveRoomAsShowCase());
    }

    public IEnumerator SaveRoomAsShowCase()
    {
        var session = Repository.Current;
        veil.GoOn = null;
        veil.Show("Oda kaydediliyor.", "Saving room.");
        yield return session.SaveRoom(false);
        var published = false;
        if (session is { Saved.Place: SavePlace.Backend, SelectedDesign: { Id: > 0 } design })
        {
            var picturing = Run(Picture(design));
            yield return picturing;
            var creating = picturing.Last is true ? Run(session.CreateShowCase()) : null;
            if (creating is not null) yield return creating;
            published = creating?.Last is true;
            if (!published) Tell("Vitrin yayınlanamadı. Tasarım kaydedildi.", "The showcase was not published. The design is saved.");
        }
        else Tell("Tasarım sunucuya kaydedilemedi, vitrin yayınlanmadı.", "The design has not reached the server, so no showcase was published.");
        veil.Hide();
        if (published) Object.World!.Interface.Toast(Texts.Of("Tasarım vitrinlerde yayınlandı.", "The design is among the showcases now."));
    }

    void Tell(string turkish, string english) => Object.World!.Interface.Toast(Texts.Of(turkish, english), "cloud-off", error: true, action: Texts.Of("Yeniden dene", "Try again"), act: SaveShowCase);

    /// <summary>The last value tells whether the design has a picture, or whether there is nobody to draw one.</summary>
    IEnumerator Picture(RoomDesignDTO design)
    {
        if (!string.IsNullOrEmpty(design.ImageUrl) || !Object.World!.CanDraw)
        {
            yield return true;
            yield break;
        }
        veil.Show("Önizleme resmi yükleniyor", "Saving preview image.");
        touch.DeselectObject();
        // What has just been said is drawn before the picture takes its time.
        yield return Wait.FrameEnd;
        yield return null;
        var picture = Camera.Main!.DrawToPicture(Width, Height);
        var packing = Task.Run(() => Pictures.EncodeJpeg(picture, 85));
        yield return packing;
        var announcing = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.AddDesignPreviewImage, new AddDesignImageViewModel { RoomDesignId = design.Id, Title = design.Title }.ToJSON());
        yield return announcing;
        if (announcing.Result<string>() is not { Length: > 0 } file)
        {
            yield return false;
            yield break;
        }
        var sending = QVSConnectionPool.Client.Upload(QVS_URL.FileUpload, $"{file}", packing.Result);
        yield return sending;
        if (!sending.Failed) design.ImageUrl = "/File/download/" + file;
        yield return !sending.Failed;
    }
}
