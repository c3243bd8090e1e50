namespace Engine;

/// <summary>A picture on surfaces or in the interface. Its name is stored data. Pixels are RGBA, the top row first.</summary>
public sealed class Texture
{
    public Texture(int width, int height, byte[] pixels, string name = "")
    {
        if (width <= 0 || height <= 0 || pixels.Length != (long)width * height * 4)
            throw new ArgumentException($"{pixels.Length} bytes are no picture of {width} × {height}.");
        (Width, Height, Pixels, Name) = (width, height, pixels, name);
    }

    public string Name { get; set; }
    public int Width { get; }
    public int Height { get; }
    public byte[] Pixels { get; private set; }

    /// <summary>The file the picture came from, as it was; kept only where it was asked for.</summary>
    public byte[]? FileBytes { get; set; }

    /// <summary>Counts changes of the pixels.</summary>
    public int Version { get; private set; }

    public void Changed() => Version++;
}
