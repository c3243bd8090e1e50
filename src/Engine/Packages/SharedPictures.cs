using System.Collections.Concurrent;
using System.Security.Cryptography;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The pictures of all packages in memory: the same bytes under the same name are one texture, for as long as somebody uses it.
/// </summary>
static class SharedPictures
{
    static readonly ConcurrentDictionary<string, WeakReference<Texture>> known = new();

    public static Texture Get(ReadOnlySpan<byte> file, string name) => Get(file, name, "", bytes => bytes);

    /// <summary>
    /// Layered materials say how glossy a surface is, files say how rough: the green channel, turned round.
    /// </summary>
    public static Texture GetGloss(ReadOnlySpan<byte> file, string name, float roughness) => Get(file, name, $"gloss {roughness}", bytes =>
        {
            var picture = Pictures.TryDecode(bytes, name) ?? throw new PackageException($"The picture \"{name}\" cannot be read.");
            var grey = new byte[picture.Width * picture.Height];
            for (var i = 0; i < grey.Length; i++)
                grey[i] = (byte)(255.5f - picture.Pixels[i * 4 + 1] * roughness);
            unsafe
            {
                fixed (byte* from = grey)
                {
                    using var map = new SKPixmap(
                        new SKImageInfo(picture.Width, picture.Height, SKColorType.Gray8, SKAlphaType.Opaque),
                        (nint)from
                    );
                    using var made = map.Encode(SKEncodedImageFormat.Jpeg, 90);
                    return made!.ToArray();
                }
            }
        });

    static Texture Get(ReadOnlySpan<byte> file, string name, string kind, Func<byte[], byte[]> make)
    {
        var key = Convert.ToHexString(SHA256.HashData(file)) + kind + '/' + name;
        if (known.TryGetValue(key, out var entry) && entry.TryGetTarget(out var texture))
            return texture;
        var bytes = file.ToArray();
        RefuseTooLarge(bytes, name);
        texture = Texture.FromFile(make(bytes), name);
        // Two packages may bring the same picture at the same time: the first one counts.
        var kept = known.AddOrUpdate(key, _ => new(texture), (_, old) => old.TryGetTarget(out var _) ? old : new(texture));
        return kept.TryGetTarget(out var first) ? first : texture;
    }

    static void RefuseTooLarge(byte[] file, string name)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is null)
            throw new PackageException($"The picture \"{name}\" cannot be read.");
        if ((long)codec.Info.Width * codec.Info.Height > Pictures.MostPixels)
            throw new PackageException($"The picture \"{name}\" is too large: {codec.Info.Width} × {codec.Info.Height}.");
    }

    public static void ForgetUnused()
    {
        foreach (var entry in known)
            if (!entry.Value.TryGetTarget(out _))
                known.TryRemove(entry);
    }
}
