using SkiaSharp;

namespace LocalServer.Documents;

/// <summary>The colours and letters of printed pages.</summary>
static class Ink
{
    public static readonly SKColor Text = SKColor.Parse("#1F1D1A");
    public static readonly SKColor Second = SKColor.Parse("#56514A");
    public static readonly SKColor Caption = SKColor.Parse("#6A6359");
    public static readonly SKColor Accent = SKColor.Parse("#1F5A43");
    public static readonly SKColor AccentLight = SKColor.Parse("#7FA58F");
    public static readonly SKColor Line = SKColor.Parse("#E2DCD1");
    public static readonly SKColor Ground = SKColor.Parse("#F4F1EB");

    static readonly Lazy<SKTypeface> regular = new(() => Own("Inter-Regular.otf")),
        semiBold = new(() => Own("Inter-SemiBold.otf"));

    static readonly Lazy<SKTypeface> arabic = new(() => Own("NotoSansArabic-Regular.ttf"));

    public static SKTypeface Usual(bool strong) => (strong ? semiBold : regular).Value;

    public static SKTypeface Arabic => arabic.Value;

    public static SKFont Font(SKTypeface typeface, float size) => new(typeface, size) { Subpixel = true };

    static SKTypeface Own(string name) => SKTypeface.FromStream(typeof(Ink).Assembly.GetManifestResourceStream(name)!);
}
