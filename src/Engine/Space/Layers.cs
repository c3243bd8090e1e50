namespace Engine;

/// <summary>A choice among the 32 layers of scene objects.</summary>
public readonly record struct Layers(uint Bits)
{
    /// <summary>
    /// What lies here can be asked for, but is left out unless somebody asks: helpers that stick out of the things they belong to.
    /// </summary>
    public const int Helpers = 2;

    public static readonly Layers All = new(uint.MaxValue);

    /// <summary>All but <see cref="Helpers"/>: what a query looks at when it does not say.</summary>
    public static readonly Layers Usual = All.Without(Helpers);

    public static Layers Of(params ReadOnlySpan<int> layers)
    {
        var bits = 0u;
        foreach (var layer in layers)
            bits |= 1u << layer;
        return new Layers(bits);
    }

    public bool Has(int layer) => (Bits >> layer & 1) != 0;

    public Layers With(params ReadOnlySpan<int> layers) => new(Bits | Of(layers).Bits);

    public Layers Without(params ReadOnlySpan<int> layers) => new(Bits & ~Of(layers).Bits);
}
