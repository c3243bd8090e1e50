using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Venmora.Backend;

/// <summary>
/// Numbers kept as text. They are read whether people or another device wrote them: a decimal comma and a decimal point
/// both count, whatever this device's culture is.
/// </summary>
public static partial class Numbers
{
    const NumberStyles Style =
        NumberStyles.AllowLeadingWhite
        | NumberStyles.AllowTrailingWhite
        | NumberStyles.AllowLeadingSign
        | NumberStyles.AllowDecimalPoint
        | NumberStyles.AllowExponent;

    public static bool TryRead(string? text, out decimal value) =>
        decimal.TryParse(WithPoint(text), Style, CultureInfo.InvariantCulture, out value);

    public static bool TryRead(string? text, out double value) =>
        double.TryParse(WithPoint(text), Style, CultureInfo.InvariantCulture, out value) && double.IsFinite(value);

    public static bool TryRead(string? text, out float value) =>
        float.TryParse(WithPoint(text), Style, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR");

    /// <summary>"1.234,50 TRY": amounts look the same in every language.</summary>
    public static string Amount(decimal value, string? currency = null) => $"{value.ToString("N2", turkish)} {currency}".TrimEnd();

    /// <summary>
    /// An amount that somebody has typed. Before exactly three digits a point groups thousands: "18.450" is no small amount.
    /// </summary>
    public static bool TryReadAmount(string? text, out decimal value)
    {
        text = WrittenNumber.Plain(text ?? "").Replace(" ", "").Replace("\u00a0", "");
        value = 0;
        if (ThousandsByPoint().IsMatch(text))
            text = text.Replace(".", "").Replace(',', '.');
        else if (ThousandsByComma().IsMatch(text))
            text = text.Replace(",", "");
        else if (Ungrouped().IsMatch(text))
            text = text.Replace(',', '.');
        else
            return false;
        return decimal.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out value);
    }

    [GeneratedRegex(@"^[1-9]\d{0,2}(\.\d{3})+(,\d*)?$")]
    private static partial Regex ThousandsByPoint();

    [GeneratedRegex(@"^[1-9]\d{0,2}(,\d{3})+(\.\d+|(?<=,\d{3},\d{3}))$")]
    private static partial Regex ThousandsByComma();

    [GeneratedRegex(@"^\d+([.,]\d*)?$")]
    private static partial Regex Ungrouped();

    /// <summary>
    /// With seven digits and the decimal mark of this device, or with a comma where that is neither a comma nor a point: others have to
    /// read it.
    /// </summary>
    public static string Write(float value) => WrittenNumber.Plain(value.ToString("G7", CultureInfo.CurrentCulture));

    public static float ReadFloat(string? text, float otherwise = 0) => TryRead(text, out float value) ? value : otherwise;

    /// <summary>
    /// A single mark is the decimal one. When both kinds occur the last one is ("1.234,50"); a mark that occurs more than once
    /// groups thousands.
    /// </summary>
    static string WithPoint(string? text)
    {
        if (text is null)
            return "";
        text = WrittenNumber.Plain(text);
        var comma = text.LastIndexOf(',');
        var point = text.LastIndexOf('.');
        if (comma < 0 && (point < 0 || text.IndexOf('.') == point))
            return text;
        var mark = comma > point ? ',' : '.';
        var grouping = mark == ',' ? "." : ",";
        text = text.Replace(grouping, "");
        return text.IndexOf(mark) == text.LastIndexOf(mark) ? text.Replace(mark, '.') : text.Replace(mark.ToString(), "");
    }
}
