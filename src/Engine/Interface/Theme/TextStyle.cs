namespace Engine;

/// <summary>A size, a line height and a weight of the interface's typeface.</summary>
public readonly record struct TextStyle(float Size, float Line, int Weight)
{
    public static readonly TextStyle Display = new(42, 50, 600);
    public static readonly TextStyle Price = new(32, 40, 600);
    public static readonly TextStyle Headline = new(28, 36, 600);
    public static readonly TextStyle Title = new(20, 28, 600);
    public static readonly TextStyle Heading = new(16, 24, 600);
    public static readonly TextStyle Large = new(15, 24, 400);
    public static readonly TextStyle Body = new(14, 20, 400);
    public static readonly TextStyle Compact = new(13, 18, 400);
    public static readonly TextStyle Small = new(12, 16, 400);
    public static readonly TextStyle Micro = new(11, 14, 500);

    /// <summary>Whether all digits are equally wide, so that amounts stand in columns and do not jump while they change.</summary>
    public bool EqualDigits { get; init; }

    public TextStyle Medium => this with { Weight = 500 };
    public TextStyle Strong => this with { Weight = 600 };
    public TextStyle Amount => this with { EqualDigits = true };

    /// <summary>Large type stands a little closer.</summary>
    public float Spacing => Size >= 20 ? Size * -0.015f : 0;

    /// <summary>Where letters stand in a line, from its upper edge.</summary>
    internal float Baseline => Line / 2 + 0.36f * Size;

    /// <remarks>A record names all that it has: here that would be styles without end.</remarks>
    public override string ToString() => $"{Size}/{Line} {Weight}";
}
