using System.Text.RegularExpressions;
using Engine;

namespace Venmora.Shell;

/// <summary>E-mail addresses and phone numbers, as people type them and as records hold them.</summary>
public static partial class Contacts
{
    [GeneratedRegex(@"^[\w.!#$%&'*+/=?^`{|}~-]+@[\w-]+(\.[\w-]{2,})+$")]
    private static partial Regex MailPattern();

    [GeneratedRegex(@"^0\d{10}$")]
    private static partial Regex PhonePattern();

    /// <summary>Stored for a customer whose number nobody knows.</summary>
    public const string NoPhone = "01234567890";

    /// <summary>Stored for an account whose owner was not asked for a number.</summary>
    public const string NotAsked = "123456";

    /// <summary>A stored number as people may see it.</summary>
    public static string? PhoneText(string? stored) => stored is NoPhone or NotAsked ? null : stored;

    /// <summary>The same in groups, as it is read aloud: "0532 000 14 27".</summary>
    public static string? PhoneInGroups(string? stored)
    {
        var digits = PhoneDigits(PhoneText(stored) ?? "");
        return IsPhone(digits) ? $"{digits[..4]} {digits[4..7]} {digits[7..9]} {digits[9..]}" : PhoneText(stored);
    }

    /// <summary>"0532 000 14 27" and "+90 532 000 14 27" as "05320001427"; anything else stays as it was typed.</summary>
    public static string PhoneDigits(string typed)
    {
        var digits = string.Concat(WrittenNumber.Plain(typed).Where(letter => !" ()-./".Contains(letter)));
        if (digits.StartsWith("+90", StringComparison.Ordinal))
            digits = "0" + digits[3..];
        return PhonePattern().IsMatch(digits) ? digits : typed;
    }

    public static bool IsMail(string text) => MailPattern().IsMatch(text);

    /// <summary>Letter case makes no other mailbox.</summary>
    public static bool AreSameMail(string? one, string? other) =>
        (one ?? "").Trim().Equals((other ?? "").Trim(), StringComparison.OrdinalIgnoreCase);

    public static bool IsPhone(string text) => PhonePattern().IsMatch(text);
}
