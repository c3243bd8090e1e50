namespace Engine;

/// <summary>
/// Which parts of a camera's background picture lie in front of everything else: an opacity for each of its pixels, the top row first.
/// Painting it changes neither the scene nor its light, so only the part that was painted is shown anew.
/// </summary>
public sealed class PictureMask
{
    public PictureMask(int width, int height, byte[]? opacity = null)
    {
        if (width <= 0 || height <= 0 || opacity is not null && opacity.Length != (long)width * height)
            throw new ArgumentException($"{opacity?.Length} bytes are no mask of {width} × {height}.");
        (Width, Height, Opacity) = (width, height, opacity ?? new byte[(long)width * height]);
        Change(0, 0, width, height);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>To be read and written in place; call <see cref="Change"/> after writing.</summary>
    public byte[] Opacity { get; }

    /// <summary>Counts changes.</summary>
    public int Version { get; private set; }

    /// <summary>What has changed since it was drawn last.</summary>
    internal (int Left, int Top, int Right, int Bottom) Fresh { get; private set; }

    /// <summary>A rectangle of it has been written.</summary>
    public void Change(int left, int top, int width, int height)
    {
        var (right, bottom) = (Math.Min(left + width, Width), Math.Min(top + height, Height));
        (left, top) = (Math.Max(left, 0), Math.Max(top, 0));
        if (left >= right || top >= bottom)
            return;
        var old = Fresh;
        Fresh =
            old.Right == 0
                ? (left, top, right, bottom)
                : (Math.Min(old.Left, left), Math.Min(old.Top, top), Math.Max(old.Right, right), Math.Max(old.Bottom, bottom));
        Version++;
        World.RequestDrawOfCurrent();
    }

    internal void Taken() => Fresh = default;
}
