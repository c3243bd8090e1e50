namespace Engine;

/// <summary>Choices of the user that hold for the whole program.</summary>
public sealed class DrawingQuality
{
    int multisampling = 4;

    /// <summary>Samples for smooth edges: 0, 2, 4 or 8. Where the graphics offer fewer, the most they offer.</summary>
    public int Multisampling
    {
        get => multisampling;
        set
        {
            if (value is not (0 or 2 or 4 or 8))
                throw new ArgumentOutOfRangeException(nameof(value), value, "0, 2, 4 or 8 samples.");
            multisampling = value;
            World.RequestDrawOfCurrent();
        }
    }
}
