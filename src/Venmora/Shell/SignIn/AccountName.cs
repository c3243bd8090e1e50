using System.Text.RegularExpressions;

namespace Venmora.Shell;

/// <summary>By what the catalogue knows people: an e-mail address, or a phone number that is written like one.</summary>
public static partial class AccountName
{
    [GeneratedRegex(@"^\+?\d{2,15}$")]
    private static partial Regex PhonePattern();

    const int ShortestPhone = 10;

    /// <summary>Stands behind the "@" where somebody has only a phone number.</summary>
    public static string PhoneDomain { get; set; } = "phone.venmora.example";

    /// <summary>The user name for what was typed.</summary>
    public static string Of(string typed) => typed.Contains('@') ? typed.Trim() : $"{Phone(typed)}@{PhoneDomain}";

    /// <summary>The same where staff sign in too, who may have any other name, or a shorter number.</summary>
    public static string OfAny(string typed) => Phone(typed) is { Length: >= ShortestPhone } number && IsPhone(number) ? Of(number) : typed;

    /// <summary>"0532 000 14 27" and "+90 532 000 14 27" as "05320001427"; what is no number stays as it was typed.</summary>
    public static string Phone(string typed)
    {
        var digits = string.Concat(typed.Where(letter => !" ()-./".Contains(letter)));
        if (digits.StartsWith("+90", StringComparison.Ordinal))
            digits = "0" + digits[3..];
        return IsPhone(digits) ? digits : typed.Trim();
    }

    public static bool IsPhone(string text) => PhonePattern().IsMatch(text);

    /// <summary>As people know it: an address, or just the phone number.</summary>
    public static string? Shown(string? name) => name is not null && IsByPhone(name) ? name[..name.IndexOf('@')] : name;

    /// <summary>Where mail reaches him; absent for who is known by a phone number alone.</summary>
    public static string? Mail(string? name) => name is not null && IsByPhone(name) ? null : name;

    /// <summary>Whether mail to the address would reach nobody.</summary>
    public static bool IsByPhone(string name) => name.Contains('@' + PhoneDomain, StringComparison.OrdinalIgnoreCase);
}
