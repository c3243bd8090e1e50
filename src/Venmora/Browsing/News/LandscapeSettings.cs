using System.Numerics;
using Engine;

namespace Venmora.Browsing;

/// <summary>How the news are laid out on screens of one shape.</summary>
sealed record LandscapeSettings
{
    public ProductManagement.AspectRatio AspectRatio { get; init; }

    /// <summary>The most columns; narrower windows have fewer.</summary>
    public int ColumnCount { get; init; } = 5;

    /// <summary>The narrowest cell, and how high the picture is there.</summary>
    public Vector2 CellSize { get; init; } = new(256, 165);
    public Vector2 CellSpace { get; init; } = new(20, 24);

    /// <summary>Between the two sections.</summary>
    public float ContentSpace { get; init; } = 32;
    public Insets Padding { get; init; }
    public int Fontsize { get; init; } = 16;

    public static LandscapeSettings For(ProductManagement.AspectRatio shape) =>
        new()
        {
            AspectRatio = shape,
            // The less wide a screen is, the higher its pictures can be.
            CellSize = shape is ProductManagement.AspectRatio.m_4__3 or ProductManagement.AspectRatio.m_3__2
                ? new Vector2(256, 190)
                : new Vector2(256, 165),
        };
}
