using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Venmora.Backend;

/// <summary>
/// Dates as backends, sheets and people write them: "2026-12-26T14:05:00", "26.12.2026 14:05", "20261226", or the time since 1970.
/// </summary>
static partial class WrittenDate
{
    static readonly string[] times = ["H:mm", "H:mm:ss", "H:mm:ss.FFFFFFF", "H.mm", "H.mm.ss", "h:mm tt", "h:mm:ss tt"];

    /// <summary>Absent when it cannot be told which moment is meant.</summary>
    public static DateTime? Moment(object? written)
    {
        var text = Convert.ToString(written, CultureInfo.InvariantCulture)!;
        return Since1970(text)?.LocalDateTime
            ?? DayFirst(text)
            ?? (
                written is string && DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var read)
                    ? read
                    : null
            );
    }

    /// <summary>The day that was written, whatever the time is here.</summary>
    public static DateTime? Day(object? written)
    {
        var text = Convert.ToString(written, CultureInfo.InvariantCulture)!;
        return Since1970(text)?.Date
            ?? DayFirst(text)?.Date
            ?? (
                written is string
                && DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var read)
                    ? read.Date
                    : null
            );
    }

    /// <summary>Seconds have ten digits until the year 2286, and thousandths three more.</summary>
    static DateTimeOffset? Since1970(string text)
    {
        if (Wrapped().Match(text) is { Success: true } wrapped)
            text = wrapped.Groups[1].Value;
        if (!long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count))
            return null;
        return count switch
        {
            >= 1_000_000_000 and < 10_000_000_000 => DateTimeOffset.FromUnixTimeSeconds(count),
            >= 100_000_000_000 and < 10_000_000_000_000 => DateTimeOffset.FromUnixTimeMilliseconds(count),
            _ => null,
        };
    }

    /// <summary>With points the day comes first. With other marks it does where the second number can be no month.</summary>
    static DateTime? DayFirst(string text)
    {
        text = WrittenNumber.Plain(text).Trim();
        if (DateTime.TryParseExact(text, "yyyyMMdd", CultureInfo.InvariantCulture, DateTimeStyles.None, out var together))
            return together;
        if (Parted().Match(text) is not { Success: true } parts)
            return null;
        int Number(int group) => int.Parse(parts.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
        var (day, month, year) = (Number(1), Number(3), Number(4));
        if (parts.Groups[2].Value != "." && day <= 12)
            return null;
        if (year < 1 || month is < 1 or > 12 || day < 1 || day > DateTime.DaysInMonth(year, month))
            return null;
        var time = TimeOnly.TryParseExact(parts.Groups[5].Value, times, CultureInfo.InvariantCulture, DateTimeStyles.None, out var read)
            ? read
            : default;
        return new DateTime(new DateOnly(year, month, day), time);
    }

    [GeneratedRegex(@"^/Date\((\d+)(?:[+-]\d{4})?\)/$")]
    private static partial Regex Wrapped();

    [GeneratedRegex(@"^(\d{1,2})([./-])(\d{1,2})\2(\d{4})(?:[ ,T]+(.*))?$")]
    private static partial Regex Parted();
}
