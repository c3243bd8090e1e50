using ZXing;
using ZXing.Common;

namespace Engine;

/// <summary>Reads QR codes through the camera. After a hit it waits until it is asked to scan again.</summary>
public interface ICodeScanner
{
    event Action<string>? Scanned;

    bool Active { get; }

    /// <summary>The lamp beside the camera; stays off while the scanner is not active.</summary>
    bool Torch { get; set; }

    void Start();
    void Stop();
    void ScanAgain();
}

/// <summary>A panel of the program gives it codes as typed texts or as pictures.</summary>
public sealed class PanelCodeScanner : ICodeScanner
{
    bool torch;

    public event Action<string>? Scanned;

    public bool Active { get; private set; }

    /// <summary>Whether the next code counts.</summary>
    public bool Scanning { get; private set; }

    public bool Torch
    {
        get => torch && Active;
        set => torch = value && Active;
    }

    public void Start() => Active = Scanning = true;
    public void Stop() => Active = Scanning = false;
    public void ScanAgain() => Scanning = Active;

    public bool Enter(string text)
    {
        if (!Scanning || text.Length == 0) return false;
        Scanning = false;
        Scanned?.Invoke(text);
        return true;
    }

    /// <summary>False when no code is found in the picture.</summary>
    public bool Enter(Texture picture) => QrCode.Read(picture) is { } text && Enter(text);
}

public static class QrCode
{
    /// <summary>The text of the code in a picture.</summary>
    public static string? Read(Texture picture)
    {
        var reader = new BarcodeReaderGeneric { Options = new DecodingOptions { PossibleFormats = [BarcodeFormat.QR_CODE], TryHarder = true } };
        return reader.Decode(new RGBLuminanceSource(picture.Pixels, picture.Width, picture.Height, RGBLuminanceSource.BitmapFormat.RGBA32))?.Text;
    }
}
