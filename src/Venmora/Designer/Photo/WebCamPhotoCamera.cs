using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Sends pictures of the open design to the backend when the user wants it. A save sends what it needs itself.</summary>
public sealed class WebCamPhotoCamera(DemoScript screenshots) : Component
{
    /// <summary>The design's picture has this size whatever the window's is.</summary>
    const int Width = 800,
        Height = 600;

    /// <summary>The file of the last picture on the backend; empty when it was not sent.</summary>
    public string FileServerId { get; private set; } = "";

    static RoomDesignDTO? Design => Repository.CurrentOrNone?.SelectedDesign is { Id: > 0 } design ? design : null;

    /// <summary>Gives the design the picture that its cards show from now on.</summary>
    public void TakeProjectPhoto()
    {
        if (ModuleConfiguration.Photo_Upload && Repository.CurrentOrNone is not null)
            Errands.Do(UploadProjectPhotoToTheServer());
    }

    /// <summary>For the menu; absent where nothing can be sent.</summary>
    public MenuItem? Choice() =>
        ModuleConfiguration.Photo_Upload
            ? new MenuItem(Texts.Of("Tasarımın kart resmi yap", "Use for the design's card"), TakeProjectPhoto)
            {
                Icon = "grid-view",
                Interactable = Design is not null,
            }
            : null;

    public IEnumerator UploadProjectPhotoToTheServer()
    {
        screenshots.CloseScreenshotSelections();
        screenshots.TakeScreenshotWithoutGalerie();
        yield return null;
        if (Design is not { } design || Camera.Main is not { } camera)
            yield break;
        var picture = camera.DrawToPicture(Width, Height);
        var packing = Task.Run(() => Pictures.EncodeJpeg(picture));
        yield return packing;
        // A save that comes before it has arrived leaves it too.
        var before = Repository.HasCardPicture(design.Id);
        Repository.KeepCardPicture(design.Id);
        yield return Send(
            QVS_URL.AddDesignPreviewImage,
            new AddDesignImageViewModel
            {
                RoomDesignId = design.Id,
                Title = "Vitrin",
                Notes = "Note",
            },
            packing.Result
        );
        if (FileServerId.Length == 0)
        {
            Repository.KeepCardPicture(design.Id, before);
            yield break;
        }
        design.ImageUrl = RoomDesignRepository.FileFolder + FileServerId;
        var pictures = Repository.Current.OwnPictures;
        yield return Task.Run(() => pictures.WriteCard(design.Id, packing.Result));
    }

    IEnumerator Send(string path, AddDesignImageViewModel record, byte[] jpeg, string success = "Upload Image Successfully")
    {
        FileServerId = "";
        var sending = Repository.Current.Run(RoomDesignRepository.SendPicture(path, record, jpeg));
        yield return sending;
        FileServerId = sending.Result ?? "";
        if (FileServerId.Length > 0)
            Tell("Resim başarıyla yüklendi", success);
        else
            Tell("Resim yüklenemedi", "Failed to upload image", error: true);
    }

    static void Tell(string turkish, string english, bool error = false) =>
        World.Current.Interface.Toast(Texts.Of(turkish, english), error ? "warning" : "check", error);
}
