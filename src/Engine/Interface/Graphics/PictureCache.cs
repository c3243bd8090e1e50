using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Pictures in the size in which they are shown. A large one is brought to its size beside the program's work; until it is ready, another
/// size of it or nothing is shown. What was not shown for longest goes when they take too much room.
/// </summary>
sealed class PictureCache
{
    const long Room = 96L << 20;
    const int DoneAtOnce = 300 * 300,
        Largest = 4096;

    sealed class Entry
    {
        public readonly List<Sized> Sizes = [];
        public Task<Sized>? Coming;
    }

    sealed class Sized(SKImage image, int version)
    {
        public readonly SKImage Image = image;
        public readonly int Version = version;
        public Entry? Owner;
        public long Used;
    }

    readonly ConditionalWeakTable<Texture, Entry> known = [];
    readonly List<Entry> coming = [];
    readonly List<Sized> all = [];
    long bytes;

    public bool IsLoading => coming.Count > 0;

    public SKImage? Get(Texture texture, int width, int height, long now)
    {
        (width, height) = (Math.Clamp(width, 1, Largest), Math.Clamp(height, 1, Largest));
        var entry = known.GetOrCreateValue(texture);
        Sized? best = null;
        foreach (var size in entry.Sizes)
        {
            if (size.Version == texture.Version && size.Image.Width == width && size.Image.Height == height)
                return Use(size, now);
            if (best is null || Math.Abs(size.Image.Width - width) < Math.Abs(best.Image.Width - width))
                best = size;
        }
        if (entry.Coming is null)
        {
            if (Math.Max((long)texture.Width * texture.Height, (long)width * height) <= DoneAtOnce)
                return Use(Take(entry, Make(texture, width, height), now), now);
            entry.Coming = Task.Run(() => Make(texture, width, height));
            coming.Add(entry);
        }
        return best is null ? null : Use(best, now);
    }

    /// <summary>Takes over what has become ready.</summary>
    public void TakeArrivals(long now)
    {
        for (var i = coming.Count - 1; i >= 0; i--)
        {
            if (coming[i] is not { Coming: { IsCompleted: true } task } entry)
                continue;
            coming.RemoveAt(i);
            entry.Coming = null;
            if (task.IsCompletedSuccessfully)
                Take(entry, task.Result, now);
            else
                Log.Error("a picture of the interface", task.Exception!.GetBaseException());
        }
    }

    static SKImage Use(Sized size, long now)
    {
        size.Used = now;
        return size.Image;
    }

    Sized Take(Entry entry, Sized made, long now)
    {
        // Two sizes of a picture are common, as on a card and beside it; more are left over from changes.
        while (entry.Sizes.Count > 0 && (entry.Sizes.Count > 1 || entry.Sizes[0].Version != made.Version))
            Drop(entry.Sizes[0]);
        made.Owner = entry;
        made.Used = now;
        entry.Sizes.Add(made);
        all.Add(made);
        bytes += made.Image.Info.BytesSize64;
        if (bytes > Room)
            MakeRoom(now);
        return made;
    }

    void MakeRoom(long now)
    {
        all.Sort((a, b) => a.Used.CompareTo(b.Used));
        foreach (var size in all.ToArray())
            if (bytes > Room / 2 && size.Used < now - 1)
                Drop(size);
    }

    void Drop(Sized size)
    {
        size.Owner!.Sizes.Remove(size);
        all.Remove(size);
        bytes -= size.Image.Info.BytesSize64;
        size.Image.Dispose();
    }

    static Sized Make(Texture texture, int width, int height)
    {
        var version = texture.Version;
        var larger = width > texture.Width || height > texture.Height;
        using var plain = new SKBitmap(
            new SKImageInfo(larger ? texture.Width : width, larger ? texture.Height : height, SKColorType.Rgba8888, SKAlphaType.Unpremul)
        );
        texture.WriteScaled(plain.Width, plain.Height, plain.GetPixels());
        // In the form in which the interface is drawn, a picture is only copied.
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        using var from = plain.PeekPixels();
        using var to = bitmap.PeekPixels();
        if (larger)
            from.ScalePixels(to, new SKSamplingOptions(SKCubicResampler.Mitchell));
        else
            from.ReadPixels(to);
        bitmap.SetImmutable();
        return new Sized(SKImage.FromBitmap(bitmap), version);
    }
}
