using System.Collections;
using Engine;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Brings pictures from outside into the design: the photo behind the room, and those for its surfaces.</summary>
public sealed class DirectoryHandler : Component
{
    readonly PhotoBackground photo;
    readonly OwnPicture own;
    readonly Button tool;
    string wanted = "";

    public DirectoryHandler(PhotoBackground photo, OwnPicture own)
    {
        (this.photo, this.own) = (photo, own);
        own.Wanted += () => OpenDirectoryPanel(0);
        Tool = Ui.IconButton("BackgroundButton", "image", "", ToggleBackground)
            .Says("Odanın fotoğrafı", "Photo of the room")
            .Keep(out tool);
        photo.Changed += () => tool.Active = photo.On;
        _ = new SceneObject("DirectoryPanel", this);
    }

    /// <summary>Opens a photo, and takes it away again.</summary>
    public SceneObject Tool { get; }

    /// <summary>What the user wants when the photo is there already.</summary>
    public Action? TakeAway { get; set; }

    /// <summary>The next picture becomes the photo behind the room, not one for its surfaces.</summary>
    public bool background { get; set; }

    void ToggleBackground()
    {
        if (photo.On)
            TakeAway?.Invoke();
        else
            OpenDirectoryPanel(1);
    }

    /// <param name="mode">1 for the photo behind the room, 0 for a picture on a surface.</param>
    public void OpenDirectoryPanel(int mode)
    {
        background = mode != 0;
        OpenFileDialog_Then_StartLoadTextureCoroutine();
    }

    public void OpenFileDialog_Then_StartLoadTextureCoroutine() =>
        Run(Import(Device.Current.Dialogs.OpenFiles(Texts.Of("Dosya Aç", "Open File"), FileKind.Pictures), paths => paths[^1]));

    IEnumerator Import<T>(Choice<T> choice, Func<T, string> pathOf)
        where T : class
    {
        var forBackground = background;
        yield return choice;
        if (choice.Error.Length > 0)
            Object.World!.Interface.Toast(CodeFile.NoDialog, "warning", error: true);
        if (choice.Value is { } chosen)
            yield return ImagePicked(pathOf(chosen), forBackground);
    }

    /// <summary>Reads a picture and shows it where it is wanted.</summary>
    public IEnumerator ImagePicked(string path, bool forBackground)
    {
        tool.Busy = forBackground;
        if (!forBackground)
            wanted = path;
        var reading = Task.Run(() => LoadPNG(path));
        try
        {
            yield return reading;
            // The configurator has the camera to itself.
            while (forBackground && photo.HasToWait)
                yield return null;
        }
        finally
        {
            tool.Busy = false;
        }
        // A large one takes longer than the one that was chosen after it.
        if (forBackground || wanted == path)
            GetPicture(reading.Result, forBackground);
    }

    /// <summary>Pictures of all kinds; the file is a JPEG then.</summary>
    public static PictureFile LoadPNG(string path) => PictureFile.Read(path);

    public void GetPicture(PictureFile file, bool forBackground)
    {
        if (file.Picture is null)
            Object.World!.Interface.Toast(file.Problem, "warning", error: true);
        else if (forBackground)
            ShowBehind(file);
        else
            own.File = file;
    }

    void ShowBehind(PictureFile file)
    {
        if (!photo.On)
            photo.ForgetDressed();
        // Who tries another photo of the same place has fitted the room already.
        photo.Photo = new RoomPhoto(file.Picture!, file.Bytes) { Pose = photo.On ? photo.Photo?.Pose : null };
        photo.Begin();
    }
}
