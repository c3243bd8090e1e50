namespace Engine;

/// <summary>What is known of a finished picture while things move in it.</summary>
sealed class KeptPicture
{
    public MovingThings Things { get; } = new();

    /// <summary>Of how many pictures it is made.</summary>
    public int Layers;

    /// <summary>The parts in which it still showed things that have begun to move, and of how many pictures without them they are made by now.</summary>
    public (Box First, Box Second) Unclean;
    public int CleanedLayers;

    /// <summary>Its depth has been noted.</summary>
    public bool HasDepth;

    /// <summary>Where the surroundings have been drawn as quickly as the moving things, and in which size.</summary>
    public (Box First, Box Second) Ground;
    public bool HasGround;
    public float Scale;
}
