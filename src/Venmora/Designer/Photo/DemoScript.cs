/*
 * Takes pictures of what the main camera sees and saves or shares them. The tool button opens a
 * menu whose first two items start the Save and Share coroutines; both wait for Take, which closes
 * the menu, drops the selection and draws the view, and both stop quietly when it yields no
 * picture. Save then reports through TellSaved, which is internal so that other code can give the
 * same message.
 */
using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Pictures of the view: for the user's albums, for others, and for the design's cards.</summary>
public sealed class DemoScript : Component
{
    /// <summary>
    /// The {0} is passed on to the gallery as it stands; nothing is filled in here.
    /// </summary>
    const string Album = "CorvanAppScreenShot",
        FileName = "My img {0}.png";

    readonly Button button;
    SceneObject? menu;

    public DemoScript() =>
        Tool = Ui.IconButton("ScreenshotButton", "camera", "", OpenScreenshotSelections)
            .Says("Görünümün resmi", "Picture of the view")
            .Keep(out button)
            .Hidden();

    public SceneObject Tool { get; }

    /// <summary>What else the menu offers.</summary>
    public List<Func<MenuItem?>> More { get; } = [];

    /// <summary>
    /// The makers in More are called at each opening, so their items reflect the state of that
    /// moment, and those that return null are left out.
    /// </summary>
    public void OpenScreenshotSelections() =>
        menu = Object.World!.Interface.OpenMenu(
            Tool,
            [
                new MenuItem(Texts.Of("Resmi kaydet", "Save as a picture"), TakeScreenshot) { Icon = "download" },
                new MenuItem(Texts.Of("Paylaş", "Share"), TakeScreenShotAndShare) { Icon = "share" },
                .. More.Select(make => make()).OfType<MenuItem>(),
            ]
        );

    public void CloseScreenshotSelections() => menu?.Destroy();

    public void TakeScreenshot() => Run(Save());

    public void TakeScreenShotAndShare() => Run(Share());

    /// <summary>Makes the view ready for somebody else who takes its picture.</summary>
    public void TakeScreenshotWithoutGalerie() => TouchControl.instance?.DeselectObject();

    /// <summary>What the camera sees, in the window's size. The panels are no part of it.</summary>
    async Steps<Texture?> Take()
    {
        CloseScreenshotSelections();
        TakeScreenshotWithoutGalerie();
        button.Busy = true;
        // The button shows first that something is being done.
        await Wait.NextFrame;
        await Wait.NextFrame;
        // Read after the waiting, so that a window resized in those two frames gives its new size.
        var size = Object.World!.WindowSize;
        try
        {
            // Null without a main camera. The finally block frees the button in that case too, and
            // also when drawing throws.
            return Camera.Main?.DrawToPicture((int)size.X, (int)size.Y);
        }
        finally
        {
            button.Busy = false;
        }
    }

    IEnumerator Save()
    {
        var taking = Run(Take());
        yield return taking;
        if (taking.Result is not { } picture)
            yield break;
        // Saving runs on another thread so that frames go on meanwhile. Its Result may be read
        // only after the yield, as reading it earlier would block until the file is written.
        var saving = Task.Run(() => Device.Current.Gallery.Save(picture, Album, FileName));
        yield return saving;
        TellSaved(Object.World!.Interface, saving.Result);
    }

    IEnumerator Share()
    {
        var taking = Run(Take());
        yield return taking;
        if (taking.Result is { } picture)
            Device.Current.Sharing.Share("", picture);
    }

    /// <summary>
    /// A null path means that saving failed. Otherwise it is the path of the file itself: the
    /// message names only its folder, while the gallery is given the whole path.
    /// </summary>
    internal static void TellSaved(Interface ui, string? path)
    {
        if (path is null)
            ui.Toast(
                Texts.Of(
                    "Resim kaydedilemedi. Diskte yer olup olmadığına bakın.",
                    "The picture was not saved. See whether the disk has room."
                ),
                "warning",
                error: true
            );
        else
            ui.Toast(
                Texts.Of($"Resim kaydedildi: {Path.GetDirectoryName(path)}", $"Picture saved in {Path.GetDirectoryName(path)}"),
                "image",
                action: Texts.Of("Klasörü aç", "Open the folder"),
                act: () => Device.Current.Gallery.Show(path)
            );
    }
}
