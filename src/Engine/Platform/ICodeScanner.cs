using ZXing;
using ZXing.Common;

namespace Engine;

/// <summary>Reads QR codes through a camera. After a hit it waits until it is asked to scan again.</summary>
public interface ICodeScanner
{
    event Action<string>? Scanned;

    /// <summary>A camera is on.</summary>
    bool Active { get; }

    /// <summary>The next code counts.</summary>
    bool Scanning { get; }

    /// <summary>What the camera sees; absent until its first picture has come.</summary>
    Texture? Picture { get; }

    /// <summary>The lamp beside the camera; stays off while the camera is.</summary>
    bool Torch { get; set; }
    bool HasTorch { get; }

    void Start();
    void Stop();
    void ScanAgain();

    /// <summary>To be called with every frame by whoever shows the picture.</summary>
    void Look();
}

/// <summary>Reads from the live picture, beside the main loop.</summary>
public sealed class CameraCodeScanner(Func<ICameras> cameras) : ICodeScanner
{
    /// <summary>Milliseconds between two looks: nobody holds a code there for less.</summary>
    const int Pause = 150;

    ICameraPicture? camera;
    Task<string?>? reading;
    byte[] pixels = [];
    (Texture?, int) seen;
    long next;

    public event Action<string>? Scanned;

    public bool Active => camera is { Playing: true };
    public bool Scanning { get; private set; }
    public Texture? Picture => camera?.Picture;
    public bool HasTorch => camera is { HasLamp: true };

    public bool Torch
    {
        get => Active && camera!.Lamp;
        set
        {
            if (Active)
                camera!.Lamp = value;
        }
    }

    public void Start()
    {
        if (camera is null && cameras() is var all && all.Devices.OrderBy(device => device.FacesUser).FirstOrDefault() is { } device)
            camera = all.Open(device.Name);
        camera?.Play();
        ScanAgain();
    }

    public void Stop()
    {
        Torch = Scanning = false;
        camera?.Stop();
        camera = null;
    }

    public void ScanAgain() => (Scanning, seen) = (Active, default);

    public void Look()
    {
        if (reading is { IsCompleted: true })
        {
            var code = reading.IsCompletedSuccessfully ? reading.Result : null;
            (reading, next) = (null, Environment.TickCount64 + Pause);
            if (!Scanning || code is null)
                return;
            Scanning = false;
            Scanned?.Invoke(code);
        }
        else if (
            Scanning
            && reading is null
            && Environment.TickCount64 >= next
            && Picture is { } picture
            && seen != (picture, picture.Version)
        )
            Read(picture);
    }

    void Read(Texture picture)
    {
        seen = (picture, picture.Version);
        // The camera goes on writing into its own.
        if (pixels.Length != picture.Pixels.Length)
            pixels = new byte[picture.Pixels.Length];
        picture.Pixels.CopyTo(pixels, 0);
        var (width, height) = (picture.Width, picture.Height);
        reading = Task.Run(() => QrCode.Read(pixels, width, height));
    }
}

public static class QrCode
{
    /// <summary>The text of the code in a picture.</summary>
    public static string? Read(Texture picture) => Read(picture.Pixels, picture.Width, picture.Height);

    internal static string? Read(byte[] pixels, int width, int height)
    {
        var reader = new BarcodeReaderGeneric
        {
            Options = new DecodingOptions { PossibleFormats = [BarcodeFormat.QR_CODE], TryHarder = true },
        };
        return reader.Decode(new RGBLuminanceSource(pixels, width, height, RGBLuminanceSource.BitmapFormat.RGBA32))?.Text;
    }
}
