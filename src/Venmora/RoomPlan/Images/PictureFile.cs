using Engine;
using Venmora.Shell;

namespace Venmora.RoomPlan;

/// <summary>A picture that the user brings along, turned upright and as a JPEG file. When there is none, the problem says why.</summary>
public sealed record PictureFile(Texture? Picture, byte[] Bytes)
{
    Func<string>? reason;

    /// <summary>Files are read beside the main loop, and only that knows the user's language.</summary>
    public string Problem => reason?.Invoke() ?? "";

    /// <summary>Pixels of the longer side. A camera's further ones would be seen nowhere.</summary>
    const int Longest = 4096;

    /// <summary>What the largest picture takes unpacked. A film would fill the memory, and the room would go with the program.</summary>
    const long MostBytes = Pictures.MostPixels * 4;

    static string Damaged => Texts.Of("Bu dosya bir resim değil ya da bozuk.", "This file is not a picture, or it is damaged.");

    public static PictureFile Read(string path)
    {
        try
        {
            return new FileInfo(path).Length > MostBytes
                ? Without(() => Damaged)
                : Of(File.ReadAllBytes(path), Path.GetFileNameWithoutExtension(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{path}\" cannot be read: {error.Message}");
            return Without(() => Texts.Of("Dosya açılamadı.", "The file cannot be opened."));
        }
    }

    static PictureFile Of(byte[] file, string name)
    {
        if (Pictures.TryDecode(file, name, Longest) is { } picture)
        {
            var jpeg = Pictures.EncodeJpeg(picture);
            // It is unpacked again where it is needed, in the size that is seen.
            return new PictureFile(Texture.FromFile(jpeg, name), jpeg);
        }
        return Pictures.SizeOf(file) is var (width, height) && (long)width * height > Pictures.MostPixels
            ? Without(() =>
                Texts.Of($"Resim çok büyük: {width} × {height} piksel.", $"The picture is too large: {width} × {height} pixels.")
            )
            : Without(() => Damaged);
    }

    static PictureFile Without(Func<string> reason) => new(null, []) { reason = reason };
}
