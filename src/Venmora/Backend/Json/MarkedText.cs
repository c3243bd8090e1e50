using System.Net;
using System.Text.RegularExpressions;

namespace Venmora.Backend;

/// <summary>Texts for web pages come with their marks, and people are to read words.</summary>
static partial class MarkedText
{
    /// <summary>
    /// The words, with a line for each paragraph and point. What bears no such marks stays as it is, "&lt;" and "&amp;" included.
    /// </summary>
    public static string Plain(string text)
    {
        // Some have been prepared for a page twice.
        for (var round = 0; round < 2 && text.AsSpan().ContainsAny('<', '&') && Marks().IsMatch(text); round++)
        {
            text = Hidden().Replace(text, "");
            text = Points().Replace(text, "\n• ");
            text = Ends().Replace(text, "\n");
            text = WebUtility.HtmlDecode(Marks().Replace(text, mark => mark.Value[0] == '&' ? mark.Value : ""));
            text = string.Join('\n', text.Split('\n').Select(line => Blanks().Replace(line, " ").Trim()).Where(line => line.Length > 0));
        }
        return text;
    }

    [GeneratedRegex(@"<!--.*?(-->|$)|<(script|style)\b.*?(</\2\s*>|$)", RegexOptions.IgnoreCase | RegexOptions.Singleline)]
    private static partial Regex Hidden();

    [GeneratedRegex(@"\s*<li(\s[^<>]*)?>\s*", RegexOptions.IgnoreCase)]
    private static partial Regex Points();

    [GeneratedRegex(@"<br\s*/?>|</(p|div|h[1-6]|li|ul|ol|tr|table)\s*>", RegexOptions.IgnoreCase)]
    private static partial Regex Ends();

    [GeneratedRegex(
        @"<!--|</?(a|b|big|br|center|div|em|font|h[1-6]|hr|i|img|li|ol|p|script|small|span|strong|style|sub|sup|table|tbody|td|th|thead|tr|u|ul)(\s[^<>]*)?/?>|&(#\d{1,7}|#x[\da-f]{1,6}|[a-z]{2,8}\d{0,2});",
        RegexOptions.IgnoreCase
    )]
    private static partial Regex Marks();

    [GeneratedRegex(@"\s+")]
    private static partial Regex Blanks();
}
