using Venmora.Backend;
using Venmora.Backend.Catalogue;

namespace Venmora.Browsing;

/// <summary>The size of what is seen of a product, in centimetres. Records write it as "19x190".</summary>
public readonly record struct FaceSize(float Width, float Height, string Text)
{
    // Thousands of products share a few sizes.
    static readonly Dictionary<string, FaceSize?> known = [];

    public float Area => Width * Height;

    /// <summary>Absent when the record has no such size.</summary>
    public static FaceSize? Of(Product product)
    {
        var text = product.Department ?? "";
        if (!known.TryGetValue(text, out var size))
            known[text] = size = Read(text);
        return size;
    }

    static FaceSize? Read(string text)
    {
        var parts = text.Split('x', 'X', '×');
        return
            parts.Length >= 2
            && Numbers.TryRead(parts[0], out float width)
            && Numbers.TryRead(parts[1], out float height)
            && width > 0
            && height > 0
            ? new FaceSize(width, height, $"{parts[0].Trim()} × {parts[1].Trim()} cm")
            : null;
    }
}
