using System.Text;
using SkiaSharp;

namespace LocalServer.Documents;

/// <summary>A PDF of A4 pages, written from top to bottom.</summary>
sealed class Sheet : IDisposable
{
    public const float Width = 595;
    public const float Height = 842;
    public const float Margin = 48;
    public const float Right = Width - Margin;

    const float Bottom = Height - 64;

    readonly MemoryStream content = new();
    readonly SKDocument document;
    readonly string footer;
    SKCanvas canvas = null!;
    int page;

    public Sheet(string title, string footer)
    {
        var about = new SKDocumentPdfMetadata
        {
            Title = title,
            Creator = "Venmora",
            RasterDpi = 144,
            EncodingQuality = 90,
        };
        document = SKDocument.CreatePdf(content, about);
        this.footer = footer;
        NextPage();
    }

    /// <summary>Where the next thing goes.</summary>
    public float Y { get; set; }

    /// <summary>Starts a new page when so much does not fit any more, and says whether it did.</summary>
    public bool Need(float height)
    {
        if (Y + height <= Bottom)
            return false;
        document.EndPage();
        NextPage();
        return true;
    }

    void NextPage()
    {
        canvas = document.BeginPage(Width, Height);
        page++;
        Y = Margin;
        Mark(Margin, Margin - 4);
        Text(Margin + 22, Margin + 11, "Venmora", 13, strong: true);
        Y = Margin + 44;
        Line(Height - 48);
        Text(Margin, Height - 32, footer, 7.5f, Ink.Caption);
        Text(Right, Height - 32, $"{page}", 7.5f, Ink.Caption, right: true);
    }

    void Mark(float x, float y)
    {
        canvas.Save();
        canvas.Translate(x - 2, y);
        canvas.Scale(0.85f);
        using var left = SKPath.ParseSvgPathData("M2.5 4h5.4l6.3 16H8.8z");
        using var right = SKPath.ParseSvgPathData("M16.1 4h5.4l-5.1 13-2.7-6.9z");
        canvas.DrawPath(left, Fill(Ink.Accent));
        canvas.DrawPath(right, Fill(Ink.AccentLight));
        canvas.Restore();
    }

    /// <summary>What is wider than the room for it goes on below, and so does what comes with line breaks.</summary>
    public static IEnumerable<string> Lines(string text, float size, float room, bool strong = false)
    {
        var line = "";
        foreach (var word in text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var longer = line.Length == 0 ? word : $"{line} {word}";
            if (line.Length > 0 && new TextRow(longer, size, strong).Width > room)
            {
                yield return line;
                longer = word;
            }
            line = longer;
        }
        if (line.Length > 0)
            yield return line;
    }

    /// <summary>One line of text on its base line. What is wider than the room for it ends in "…".</summary>
    public void Text(
        float x,
        float y,
        string text,
        float size,
        SKColor? colour = null,
        bool strong = false,
        bool right = false,
        float room = float.MaxValue
    )
    {
        if (text.Length == 0)
            return;
        var line = new TextRow(text, size, strong);
        if (line.Width > room)
        {
            while (text.Length > 1 && new TextRow(text + "…", size, strong).Width > room)
                text = text[..^1];
            line = new TextRow(text.TrimEnd() + "…", size, strong);
        }
        foreach (var run in line.Runs)
            Draw(run, right ? x - line.Width : x, y, size, colour);
    }

    /// <summary>Who copies or searches the page needs the words, which not every glyph tells by itself.</summary>
    void Draw(GlyphRun glyphs, float x, float y, float size, SKColor? colour)
    {
        var letters = Encoding.UTF8.GetBytes(glyphs.Text);
        using var font = Ink.Font(glyphs.Typeface, size);
        using var builder = new SKTextBlobBuilder();
        var run = builder.AllocatePositionedTextRun(font, glyphs.Glyphs.Length, letters.Length);
        run.SetGlyphs(glyphs.Glyphs);
        run.SetPositions(glyphs.Places);
        run.SetText(letters);
        run.SetClusters(glyphs.Clusters);
        using var words = builder.Build();
        canvas.DrawText(words, x, y, Fill(colour ?? Ink.Text));
    }

    /// <summary>Ends at x. All digits are equally wide, so that amounts stand under each other.</summary>
    public void Amount(float x, float y, string amount, float size, SKColor? colour = null, bool strong = false, bool struck = false)
    {
        using var font = Ink.Font(Ink.Usual(strong), size);
        var digit = font.MeasureText("0");
        var (width, places) = (0f, new SKPoint[amount.Length]);
        foreach (var (i, sign) in amount.Index())
        {
            var own = font.MeasureText($"{sign}");
            var cell = char.IsDigit(sign) ? digit : own;
            places[i] = new SKPoint(width + (cell - own) / 2, 0);
            width += cell;
        }
        // One word, whatever gaps its narrow digits leave.
        Draw(new(amount, font.Typeface, font.GetGlyphs(amount), places, new uint[amount.Length]), x - width, y, size, colour);
        if (struck)
            canvas.DrawRect(x - width, y - size * 0.32f, width, 0.6f, Fill(colour ?? Ink.Text));
    }

    public void Line(float y, float from = Margin, float to = Right) => canvas.DrawRect(from, y, to - from, 0.6f, Fill(Ink.Line));

    public void Box(SKRect place, float radius, SKColor colour) => canvas.DrawRoundRect(place, radius, radius, Fill(colour));

    /// <summary>Fills the place, cutting off what stands out. Without a picture the place stays empty.</summary>
    public void Picture(SKRect place, float radius, string file)
    {
        Box(place, radius, Ink.Ground);
        using var data = File.Exists(file) ? SKData.Create(file) : null;
        using var picture = data is null ? null : SKImage.FromEncodedData(data);
        if (picture is null)
            return;

        var scale = Math.Max(place.Width / picture.Width, place.Height / picture.Height);
        var (width, height) = (picture.Width * scale, picture.Height * scale);
        canvas.Save();
        canvas.ClipRoundRect(new SKRoundRect(place, radius), antialias: true);
        var whole = SKRect.Create(place.MidX - width / 2, place.MidY - height / 2, width, height);
        canvas.DrawImage(picture, whole, new SKSamplingOptions(SKCubicResampler.Mitchell));
        canvas.Restore();
    }

    static SKPaint Fill(SKColor colour) => new() { Color = colour, IsAntialias = true };

    public byte[] Finish()
    {
        document.EndPage();
        document.Close();
        return content.ToArray();
    }

    public void Dispose()
    {
        document.Dispose();
        content.Dispose();
    }
}
