using System.Globalization;
using Engine;

namespace Venmora.Shell;

/// <summary>Dates as people say them, in the language in use.</summary>
public static class Dates
{
    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR"),
        english = CultureInfo.GetCultureInfo("en-GB"),
        arabic = CultureInfo.GetCultureInfo("ar-AE");

    /// <summary>For the names of months.</summary>
    public static CultureInfo Culture =>
        Texts.Language switch
        {
            "TR" => turkish,
            "AR" => arabic,
            _ => english,
        };

    /// <summary>"Bugün 09.41", "Dün 17.20", "12 Kas", and with the year when it is another one. Empty without a date.</summary>
    public static string Short(DateTime date, DateTime? now = null)
    {
        if (date == default)
            return "";
        date = Here(date);
        var today = (now ?? DateTime.Now).Date;
        var time = TimeOf(date);
        if (date.Date == today)
            return Texts.Of("Bugün ", "Today ") + time;
        if (date.Date == today.AddDays(-1))
            return Texts.Of("Dün ", "Yesterday ") + time;
        return InYear(date, today);
    }

    /// <summary>The same with the time on earlier days too: "12 Kas 17.20".</summary>
    public static string Exact(DateTime date) =>
        Short(date) + (date != default && Here(date).Date < DateTime.Today.AddDays(-1) ? " " + TimeOf(Here(date)) : "");

    static string TimeOf(DateTime date) => date.ToString(Texts.InTurkish ? "HH.mm" : "HH:mm", CultureInfo.InvariantCulture);

    /// <summary>Some servers say when it was in Greenwich.</summary>
    public static DateTime Here(DateTime date) => date.Kind == DateTimeKind.Utc ? date.ToLocalTime() : date;

    /// <summary>"bugün", "dün", "12 Kas" within a line that has little room.</summary>
    public static string Within(DateTime date) =>
        date.Date == DateTime.Today ? Texts.Of("bugün", "today")
        : date.Date == DateTime.Today.AddDays(-1) ? Texts.Of("dün", "yesterday")
        : InYear(date, DateTime.Today);

    static string InYear(DateTime date, DateTime today) => date.ToString(date.Year == today.Year ? "d MMM" : "d MMM yyyy", Culture);

    const string DayForm = "dd.MM.yyyy";

    /// <summary>"27.12.2026", as dates are typed.</summary>
    public static string Day(DateTime? date) => date is { } day && day != default ? day.ToString(DayForm, turkish) : "";

    public static DateTime? ReadDay(string text) =>
        DateTime.TryParseExact(WrittenNumber.Plain(text).Trim(), DayForm, turkish, DateTimeStyles.None, out var day) ? day : null;

    /// <summary>Why a typed date cannot be read, and what helps.</summary>
    public static string Refusal(string text) =>
        text.Trim().Length == DayForm.Length && text.All(letter => char.IsAsciiDigit(letter) || letter is '.' or ' ')
            ? Texts.Of("Takvimde böyle bir gün yok.", "There is no such day.")
            : Texts.Of($"Tarihi {Day(DateTime.Now)} gibi yazın.", $"Write the date like {Day(DateTime.Now)}.");
}
