/*
 * Gathers the services that the program uses of its machine, wired to one another in the
 * constructor. The instance built last is the one that Current gives.
 */
namespace Engine;

/// <summary>What the program uses of the machine around it. Each service can be replaced by another that keeps its interface.</summary>
public sealed class Device
{
    static Device? current;

    public Device(DataFolder data, IWindow? window = null)
    {
        Dialogs = new SystemFileDialogs(window);
        var pictures = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures);
        Gallery = new FolderGallery(pictures.Length > 0 ? pictures : Path.Combine(data.Path, "albums"));
        // Sharing keeps the clipboard and gallery that stand here now; putting others into those
        // properties later does not reach it.
        Sharing = new PanelSharing(Clipboard, Gallery);
        Cameras = new SystemCameras(new PictureCameras(Path.Combine(data.Path, "camera")));
        // The scanner asks for the cameras when it starts, so a later replacement of Cameras
        // counts.
        Scanner = new CameraCodeScanner(() => Cameras);
        current = this;
    }

    public static Device Current => current ?? throw new InvalidOperationException("No device has been set up yet.");

    public IFileDialogs Dialogs { get; set; }
    public IClipboard Clipboard { get; set; } = new SystemClipboard();
    public IScreen Screen { get; set; } = new SystemScreen();
    public IWebPages WebPages { get; set; } = new BrowserPages();
    public IGallery Gallery { get; set; }
    public ISharing Sharing { get; set; }
    public ICameras Cameras { get; set; }
    public ICodeScanner Scanner { get; set; }
    public IPushMessages Push { get; set; } = new PanelPushMessages();
}
