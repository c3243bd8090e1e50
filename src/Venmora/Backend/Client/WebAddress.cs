using System.Globalization;

namespace Venmora.Backend;

static class WebAddress
{
    /// <summary>Escapes the values of an address but not the text around them.</summary>
    public static string Escape(FormattableString? address) => address is null ? "" : string.Format(
        CultureInfo.InvariantCulture,
        address.Format,
        [.. address.GetArguments().Select(value => Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture) ?? ""))]);
}
