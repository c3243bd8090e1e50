using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>Pictures as the drawing library wants them; they go when their textures go.</summary>
sealed class PictureCache
{
    sealed class Entry
    {
        public SKImage? Image;
        public int Version = -1;
        ~Entry() => Image?.Dispose();
    }

    readonly ConditionalWeakTable<Texture, Entry> known = [];

    public SKImage? Get(Texture texture)
    {
        var entry = known.GetOrCreateValue(texture);
        if (entry.Version == texture.Version) return entry.Image;
        entry.Image?.Dispose();
        var info = new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        entry.Image = SKImage.FromPixelCopy(info, texture.Pixels);
        entry.Version = texture.Version;
        return entry.Image;
    }
}
