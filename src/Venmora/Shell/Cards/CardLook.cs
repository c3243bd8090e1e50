using Engine;

namespace Venmora.Shell;

/// <summary>How a card's words stand below its picture, and whether a frame holds both.</summary>
public sealed record CardLook(float WordsHeight, Insets Room, TextStyle Title, TextStyle Line, bool Framed)
{
    /// <summary>Close together, as in panels beside the work.</summary>
    public static readonly CardLook Panel = new(58, (10, 8), TextStyle.Compact.Medium, TextStyle.Small, Framed: true);

    /// <summary>On pages for browsing, where the pictures are to stand out.</summary>
    public static readonly CardLook Page = new(56, (0, 10), TextStyle.Large.Strong with { Line = 22 }, TextStyle.Compact, Framed: false);
}
