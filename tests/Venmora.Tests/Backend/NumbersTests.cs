/*
 * Checks that numbers, colours, sizes and areas kept as text survive a change of device language.
 * Culture objects stand for the devices: a text is written while one is in use and read while
 * another is.
 */
using Engine;
using Venmora.Backend;

namespace Venmora.Tests.Backend;

public class NumbersTests
{
    /// <summary>
    /// If both marks occur, the last one is the decimal mark: 1.234,50 and 1,234.50 are both
    /// 1234.5. A mark that repeats separates thousands, as in 1.234.567. Arabic and Persian digits
    /// and marks, a leading direction mark and the Unicode minus sign are read too.
    /// </summary>
    [Theory]
    [InlineData("72,5", 72.5)]
    [InlineData("72.5", 72.5)]
    [InlineData(" -3 ", -3)]
    [InlineData("1.234,50", 1234.5)]
    [InlineData("1,234.50", 1234.5)]
    [InlineData("1.234.567", 1234567)]
    [InlineData("1.234.567,8", 1234567.8)]
    [InlineData("1,5E-05", 0.000015)]
    [InlineData("٧٢٫٥", 72.5)]
    [InlineData("۱٬۲۳۴٫۵", 1234.5)]
    [InlineData("\u200e\u22123٫5", -3.5)]
    public void Either_decimal_mark_is_read_on_every_device(string text, double expected)
    {
        foreach (var device in new[] { "tr-TR", "en-US" })
        {
            using var culture = new Culture(device);
            Assert.True(Numbers.TryRead(text, out decimal value));
            Assert.Equal((decimal)expected, value);
            Assert.Equal((float)expected, Numbers.ReadFloat(text));
        }
    }

    /// <summary>
    /// NaN is refused although .NET's own parser for doubles can accept it, so a caller gets its
    /// fallback and no value that spoils later sums.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("12 TL")]
    [InlineData("1,2,x")]
    [InlineData("NaN")]
    public void Other_texts_are_no_numbers(string? text)
    {
        Assert.False(Numbers.TryRead(text, out double _));
        Assert.Equal(7, Numbers.ReadFloat(text, otherwise: 7));
    }

    /// <summary>
    /// With a decimal comma, "0,500, 0,250" uses the same sign for both jobs, and only the space
    /// after it marks the end of a channel. Persian is expected to write the plain comma as well.
    /// </summary>
    [Theory]
    [InlineData("tr-TR", "en-US", "RGBA(0,500, 0,250, 1,000, 0,125)")]
    [InlineData("en-US", "tr-TR", "RGBA(0.500, 0.250, 1.000, 0.125)")]
    [InlineData("fa-IR", "en-US", "RGBA(0,500, 0,250, 1,000, 0,125)")]
    public void What_one_device_writes_the_other_reads(string writer, string reader, string colourText)
    {
        var colour = new Colour(0.5f, 0.25f, 1, 0.125f);
        var state = new tovakDTO();
        var design = new RoomDesignDTO();
        using (new Culture(writer))
        {
            Assert.Equal(colourText, ColourText.Write(colour));
            state.SetSizes(60.5f, 72, 0.35f);
            design.SetArea(16.25f);
        }
        using (new Culture(reader))
        {
            Assert.True(ColourText.TryRead(colourText, out var read));
            Assert.Equal(colour, read);
            Assert.True(state.TryGetSizes(out var x, out var y, out var z));
            Assert.Equal((60.5f, 72f, 0.35f), (x, y, z));
            Assert.True(design.TryGetArea(out var area));
            Assert.Equal(16.25f, area);
        }
    }

    /// <summary>
    /// Missing channels and channels that are no numbers both make the read return false.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("RGBA(0,5, 0,5, 0,5)")]
    [InlineData("RGBA(a, b, c, d)")]
    public void Other_texts_are_no_colours(string text) => Assert.False(ColourText.TryRead(text, out _));
}
