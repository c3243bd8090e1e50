/*
 * Checks what the engine takes from its surroundings: code scanning, the gallery, photo decoding,
 * web pages and cameras. Hardware and browser are replaced by a fake camera, picture files and a
 * delegate that records addresses, so the tests run on a machine without either. CodePicture
 * supplies the QR pictures that several tests pass in and read back. Files go to a temporary
 * folder that belongs to one test and is deleted after it.
 */
using Engine.Tests.Net;
using SkiaSharp;
using ZXing;
using ZXing.QrCode;

namespace Engine.Tests.Platform;

public sealed class PlatformTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("platform").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Draws the text as a QR code in four bytes per pixel, with UTF-8 named so that letters such
    /// as Ş survive.
    /// </summary>
    static Texture CodePicture(string text)
    {
        var code = new QRCodeWriter().encode(
            text,
            BarcodeFormat.QR_CODE,
            200,
            200,
            new Dictionary<EncodeHintType, object> { [EncodeHintType.CHARACTER_SET] = "UTF-8" }
        );
        var pixels = new byte[code.Width * code.Height * 4];
        // Byte i belongs to pixel i / 4, whose column and row are the remainder and quotient by
        // the width. At width 200, byte 805 is in pixel 201, so column 1, row 1. Each fourth byte
        // is alpha and stays 255; the others are 0 where the code is dark.
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = i % 4 == 3 || !code[i / 4 % code.Width, i / 4 / code.Width] ? (byte)255 : (byte)0;
        return new Texture(code.Width, code.Height, pixels);
    }

    /// <summary>A camera that sees what it is shown.</summary>
    sealed class Camera : ICameras, ICameraPicture
    {
        /// <summary>
        /// The front camera comes first, so a scanner that simply took the first device would fail
        /// the test.
        /// </summary>
        public IReadOnlyList<CameraDevice> Devices => [new("front", FacesUser: true), new("back", FacesUser: false)];
        public string Device { get; private set; } = "";
        public bool Playing { get; private set; }
        public Texture? Picture { get; set; }
        public int Turned => 0;
        public bool UpsideDown => false;
        public bool HasLamp => true;
        public bool Lamp { get; set; }

        public void Play() => Playing = true;

        public void Stop() => Playing = false;

        /// <summary>
        /// Returns the same object, so the test can watch Device, Playing and Lamp on the camera it
        /// handed over.
        /// </summary>
        public ICameraPicture Open(string device)
        {
            Device = device;
            return this;
        }
    }

    [Fact]
    public void The_scanner_reads_what_its_camera_sees_and_waits_after_a_hit()
    {
        var camera = new Camera { Picture = new Texture(40, 40, new byte[6400]) };
        // Torch is set before any camera is open, so the lamp stays dark; it is set again after
        // Start.
        var scanner = new CameraCodeScanner(() => camera) { Torch = true };
        Assert.False(camera.Lamp);
        var heard = new List<string>();
        scanner.Scanned += heard.Add;
        scanner.Start();
        scanner.Torch = true;
        Assert.Equal(("back", true), (camera.Device, camera.Lamp));
        Look(seconds: 0.4);
        Assert.Empty(heard);
        camera.Picture = CodePicture("Şömine_Scene05");
        Look(seconds: 60, until: 1);
        camera.Picture = CodePicture("KV_12");
        // A different code is now in view, yet nothing may be heard until ScanAgain is called.
        Look(seconds: 0.4);
        Assert.Equal(["Şömine_Scene05"], heard);
        scanner.ScanAgain();
        Look(seconds: 60, until: 2);
        Assert.Equal("KV_12", heard[^1]);
        scanner.Stop();
        Assert.False(camera.Lamp || camera.Playing);

        // Drives the scanner until enough codes are heard or the time is up. Without a value for
        // until the whole time passes, which is how the test shows that nothing comes. Running out
        // of time raises no error here; the assertions afterwards decide.
        void Look(double seconds, int until = int.MaxValue) =>
            SpinWait.SpinUntil(
                () =>
                {
                    scanner.Look();
                    return heard.Count >= until;
                },
                TimeSpan.FromSeconds(seconds)
            );
    }

    [Fact]
    public void The_gallery_saves_under_new_numbers()
    {
        var gallery = new FolderGallery(folder);
        var first = gallery.Save(CodePicture("a"), "../Album", "My img {0}.png")!;
        var second = gallery.Save(CodePicture("b"), "../Album", "My img {0}.png")!;
        Assert.NotEqual(first, second);
        // The album name tries to climb out with "..", but the file must still lie under the
        // gallery's folder.
        Assert.StartsWith(folder, Path.GetFullPath(first));
        Assert.Equal("b", QrCode.Read(Pictures.TryDecode(File.ReadAllBytes(second))!));
    }

    [Fact]
    public void A_photo_taken_on_its_side_stands_upright()
    {
        // Left half red, right half blue; the camera was turned, so upright the red half is at the top.
        using var bitmap = new SKBitmap(64, 32);
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Blue);
            canvas.DrawRect(0, 0, 32, 32, new SKPaint { Color = SKColors.Red });
        }
        var jpeg = bitmap.Encode(SKEncodedImageFormat.Jpeg, 95).ToArray();
        byte[] turned = [0xFF, 0xE1, 0, 34, .. "Exif\0\0MM\0*\0\0\0\b\0\u0001\u0001\u0012\0\u0003\0\0\0\u0001\0\u0006\0\0\0\0\0\0"u8];
        // The Exif segment goes directly behind the two-byte start marker of the JPEG, ahead of
        // the encoder's own segments.
        var picture = Pictures.TryDecode([.. jpeg[..2], .. turned, .. jpeg[2..]])!;
        Assert.Equal((32, 64), (picture.Width, picture.Height));
        // Index 0 is the red byte of the top left pixel and ^2 the blue byte of the bottom right
        // one. JPEG is lossy, so the test asks for more than 200 and not for 255.
        Assert.True(picture.Pixels[0] > 200 && picture.Pixels[^2] > 200);
    }

    [Theory]
    [InlineData("https://example.org/a b", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public void Only_web_addresses_are_opened(string address, bool opens)
    {
        var opened = new List<string>();
        var pages = new BrowserPages(page =>
        {
            opened.Add(page);
            return true;
        });
        Assert.Equal(opens, pages.Open(address));
        // A refused address must not reach the delegate at all, and an accepted one arrives with
        // its space escaped.
        Assert.Equal(opens ? ["https://example.org/a%20b"] : [], opened);
    }

    [Fact]
    public void Picture_files_are_cameras()
    {
        File.WriteAllBytes(Path.Combine(folder, "hall.png"), Pictures.EncodePng(CodePicture("x")));
        File.WriteAllText(Path.Combine(folder, "notes.txt"), "");
        // As on a machine that has no camera.
        Environment.SetEnvironmentVariable("SDL_CAMERA_DRIVER", "dummy");
        var cameras = new SystemCameras(new PictureCameras(folder));
        // Single also shows that notes.txt is not taken for a camera.
        var camera = cameras.Open(Assert.Single(cameras.Devices).Name);
        Assert.Null(camera.Picture);
        camera.Play();
        // The picture arrives some time after Play, so the test waits for it; before Play and
        // after Stop there is none.
        Assert.True(SpinWait.SpinUntil(() => camera.Picture is not null, 60_000));
        camera.Stop();
        Assert.Null(camera.Picture);
    }
}
