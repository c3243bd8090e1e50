/*
 * Stands in for the device's cameras with a single object that is at once the list of cameras and
 * the picture of the one it lists. Make installs it, and Show then puts a QR code of some text
 * into Picture.
 */
using Engine;
using ZXing;
using ZXing.QrCode;

namespace Venmora.Tests.Workspace;

/// <summary>Somebody who holds codes up to the camera.</summary>
sealed class CodeBeforeCamera : ICameras, ICameraPicture
{
    public static CodeBeforeCamera Make()
    {
        var made = new CodeBeforeCamera();
        // Replaces the cameras of the current device, so it has to happen before the code under
        // test opens one.
        Engine.Device.Current.Cameras = made;
        return made;
    }

    public IReadOnlyList<CameraDevice> Devices => [new("camera", FacesUser: false)];

    public ICameraPicture Open(string device) => this;

    public string Device => "camera";
    public bool Playing { get; private set; }
    public Texture? Picture { get; private set; }
    public int Turned => 0;
    public bool UpsideDown => false;

    public void Play() => Playing = true;

    public void Stop() => Playing = false;

    public void Show(string text)
    {
        var code = new BarcodeWriterPixelData
        {
            Format = BarcodeFormat.QR_CODE,
            Options = new QrCodeEncodingOptions { Width = 240, Height = 240 },
        }.Write(text);
        // Picture is null until the first Show, and each later call replaces the whole texture.
        Picture = new Texture(code.Width, code.Height, code.Pixels);
    }
}
