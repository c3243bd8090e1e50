using System.Globalization;
using Engine;

namespace Venmora.Backend;

/// <summary>A colour as records keep it: "RGBA(0.500, 0.250, 1.000, 1.000)", each channel from 0 to 1.</summary>
public static class ColourText
{
    public static string Write(Colour colour) =>
        WrittenNumber.Plain(
            string.Format(CultureInfo.CurrentCulture, "RGBA({0:F3}, {1:F3}, {2:F3}, {3:F3})", colour.R, colour.G, colour.B, colour.A)
        );

    /// <summary>Channels are parted by a comma and a blank, because the device that wrote them may use a decimal comma.</summary>
    public static bool TryRead(string? text, out Colour colour)
    {
        colour = default;
        if (text is null || !text.StartsWith("RGBA(", StringComparison.Ordinal) || !text.EndsWith(')'))
            return false;
        var channels = text[5..^1].Split(", ");
        if (channels.Length != 4)
            return false;
        if (
            !Numbers.TryRead(channels[0], out float red)
            || !Numbers.TryRead(channels[1], out float green)
            || !Numbers.TryRead(channels[2], out float blue)
            || !Numbers.TryRead(channels[3], out float opacity)
        )
            return false;
        colour = new Colour(red, green, blue, opacity);
        return true;
    }
}
