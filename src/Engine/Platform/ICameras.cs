namespace Engine;

public sealed record CameraDevice(string Name, bool FacesUser);

/// <summary>The cameras of this device.</summary>
public interface ICameras
{
    IReadOnlyList<CameraDevice> Devices { get; }
    ICameraPicture Open(string device);
}

/// <summary>The live picture of one camera.</summary>
public interface ICameraPicture
{
    string Device { get; }
    bool Playing { get; }

    /// <summary>Absent until the camera has delivered its first picture.</summary>
    Texture? Picture { get; }

    /// <summary>How far the camera is turned, clockwise in degrees.</summary>
    int Turned { get; }

    /// <summary>Whether the lowest row comes first.</summary>
    bool UpsideDown { get; }

    /// <summary>A lamp beside it that programs can switch; those of desktops have none.</summary>
    bool HasLamp => false;
    bool Lamp
    {
        get => false;
        set { }
    }

    void Play();
    void Stop();
}

/// <summary>Each picture file in a folder is a camera that always sees this picture.</summary>
public sealed class PictureCameras(string folder) : ICameras
{
    public IReadOnlyList<CameraDevice> Devices =>
        !Directory.Exists(folder)
            ? []
            :
            [
                .. Directory
                    .EnumerateFiles(folder)
                    .Where(path => FileKind.Pictures.Extensions.Contains(Path.GetExtension(path).TrimStart('.').ToLowerInvariant()))
                    .Select(path => new CameraDevice(Path.GetFileName(path), FacesUser: false))
                    .OrderBy(device => device.Name, StringComparer.Ordinal),
            ];

    public ICameraPicture Open(string device) => new Still(device, Files.Inside(folder, device));

    sealed class Still(string device, string path) : ICameraPicture
    {
        HttpRequest? reading;

        public string Device => device;
        public bool Playing { get; private set; }
        public Texture? Picture => Playing ? reading?.Picture : null;
        public int Turned => 0;
        public bool UpsideDown => false;

        public void Play()
        {
            Playing = true;
            reading ??= HttpRequest.ReadPicture(path);
        }

        public void Stop() => Playing = false;
    }
}
