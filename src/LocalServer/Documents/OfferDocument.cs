using System.Globalization;
using LocalServer.Catalogue;
using SkiaSharp;

namespace LocalServer.Documents;

static class OfferDocument
{
    const float QuantityEnd = 340;
    const float PriceEnd = 440;
    const float TextStart = Sheet.Margin + 66;
    const float RowHeight = 54;
    const float TitleHeight = 13;
    const float DetailHeight = 11;
    const float TextWidth = QuantityEnd - 36 - TextStart;

    public static byte[] Draw(OfferContent offer)
    {
        var say = (string turkish, string english) => offer.Turkish ? turkish : english;
        var culture = CultureInfo.GetCultureInfo(offer.Turkish ? "tr-TR" : "en-GB");
        var name = $"{say("Teklif", "Offer")} {offer.Number}";
        using var sheet = new Sheet(name, $"Venmora {offer.Branch.Name} · {offer.Branch.Address} · {offer.Branch.Phone}");

        sheet.Text(Sheet.Margin, sheet.Y + 24, name, 26, strong: true);
        sheet.Text(Sheet.Margin, sheet.Y + 42, offer.Date.ToString("d MMMM yyyy", culture), 10, Ink.Second);
        sheet.Y += 72;
        People(sheet, offer, say);

        Heads(sheet, say);
        foreach (var line in offer.Lines)
        {
            if (sheet.Need(HeightOf(line)))
                Heads(sheet, say);
            Row(sheet, line, offer.Sums.Count > 1 ? " " + line.Currency : "");
        }
        foreach (var sum in offer.Sums)
            Totals(sheet, sum, say);
        Closing(sheet, offer, say, culture);
        return sheet.Finish();
    }

    static void People(Sheet sheet, OfferContent offer, Func<string, string, string> say)
    {
        var top = sheet.Y;
        Block(
            sheet,
            Sheet.Margin,
            top,
            say("Müşteri", "Customer"),
            offer.Customer.FullName,
            offer.Customer.Email,
            offer.Customer.Phone,
            offer.Address?.Address1
        );
        Block(
            sheet,
            320,
            top,
            say("Danışmanınız", "Your adviser"),
            offer.Seller?.FullName,
            offer.Seller?.Email,
            offer.Seller?.Phone,
            $"Venmora {offer.Branch.Name}"
        );
        sheet.Y = top + 96;
    }

    static void Block(Sheet sheet, float x, float y, string title, string? name, params string?[] lines)
    {
        sheet.Text(x, y, title, 8, Ink.Caption);
        sheet.Text(x, y + 17, name ?? "", 11, strong: true, room: 220);
        y += 17;
        foreach (var line in lines.Where(line => !string.IsNullOrWhiteSpace(line)))
            sheet.Text(x, y += 14, line!, 9, Ink.Second, room: 220);
    }

    static void Heads(Sheet sheet, Func<string, string, string> say)
    {
        sheet.Text(Sheet.Margin, sheet.Y, say("Ürün", "Product"), 8, Ink.Caption);
        sheet.Text(QuantityEnd, sheet.Y, say("Adet", "Quantity"), 8, Ink.Caption, right: true);
        sheet.Text(PriceEnd, sheet.Y, say("Birim fiyat", "Unit price"), 8, Ink.Caption, right: true);
        sheet.Text(Sheet.Right, sheet.Y, say("Tutar", "Amount"), 8, Ink.Caption, right: true);
        sheet.Y += 8;
        sheet.Line(sheet.Y);
    }

    static string[] TitleOf(OfferLine line) => [.. Sheet.Lines(line.Title, 10, TextWidth, strong: true)];

    /// <summary>What stands below the title.</summary>
    static (string Text, SKColor Colour)[] AboutOf(OfferLine line) =>
        [
            .. Sheet.Lines(line.Details, 8, TextWidth).Select(text => (text, Ink.Caption)),
            .. line.Choices.SelectMany(choice => Sheet.Lines(choice, 8, TextWidth)).Select(text => (text, Ink.Second)),
        ];

    /// <summary>One line of each has room beside the picture.</summary>
    static float HeightOf(OfferLine line) =>
        RowHeight + Math.Max(0, TitleOf(line).Length - 1) * TitleHeight + Math.Max(0, AboutOf(line).Length - 1) * DetailHeight;

    static void Row(Sheet sheet, OfferLine line, string currency)
    {
        var middle = sheet.Y + RowHeight / 2;
        sheet.Picture(SKRect.Create(Sheet.Margin, middle - 19.5f, 52, 39), 5, line.Picture);
        var y = middle - 2;
        foreach (var text in TitleOf(line))
        {
            sheet.Text(TextStart, y, text, 10, strong: true, room: TextWidth);
            y += TitleHeight;
        }
        foreach (var (text, colour) in AboutOf(line))
        {
            sheet.Text(TextStart, y, text, 8, colour, room: TextWidth);
            y += DetailHeight;
        }
        sheet.Amount(QuantityEnd, middle + 4, $"{line.Quantity}", 10);
        sheet.Amount(PriceEnd, middle + 4, Prices.Shown(line.Price), 10);
        if (line.Total < line.ListTotal)
        {
            sheet.Amount(Sheet.Right, middle - 2, Prices.Shown(line.Total) + currency, 10, strong: true);
            sheet.Amount(Sheet.Right, middle + 11, Prices.Shown(line.ListTotal), 8, Ink.Caption, struck: true);
        }
        else
        {
            sheet.Amount(Sheet.Right, middle + 4, Prices.Shown(line.Total) + currency, 10, strong: true);
        }
        sheet.Y += HeightOf(line);
        sheet.Line(sheet.Y);
    }

    static void Totals(Sheet sheet, OfferSum offer, Func<string, string, string> say)
    {
        var rows = new List<(string Label, decimal Amount, bool Discount)>();
        if (offer.ListTotal != offer.Total)
            rows.Add((say("Liste tutarı", "List price"), offer.ListTotal, false));
        if (offer.ListTotal > offer.LinesTotal)
            rows.Add((say("Ürün indirimi", "Product discounts"), offer.LinesTotal - offer.ListTotal, true));
        if (offer.LinesTotal > offer.Total)
            rows.Add((say("Genel indirim", "Overall discount"), offer.Total - offer.LinesTotal, true));

        sheet.Need(rows.Count * 18 + 88);
        sheet.Y += 24;
        foreach (var (label, amount, discount) in rows)
        {
            var colour = discount ? Ink.Accent : Ink.Second;
            sheet.Text(QuantityEnd - 20, sheet.Y, label, 9.5f, colour);
            sheet.Amount(Sheet.Right, sheet.Y, Prices.Shown(amount).Replace("-", "− "), 9.5f, colour);
            sheet.Y += 18;
        }
        sheet.Text(QuantityEnd - 20, sheet.Y + 8, say("Satış fiyatı", "Sale price"), 9.5f, Ink.Second);
        sheet.Amount(Sheet.Right, sheet.Y + 32, $"{Prices.Shown(offer.Total)} {offer.Currency}", 21, strong: true);
        sheet.Y += 56;
    }

    static void Closing(Sheet sheet, OfferContent offer, Func<string, string, string> say, CultureInfo culture)
    {
        var texts = new List<string>();
        if (!string.IsNullOrWhiteSpace(offer.Notes))
            texts.Add(offer.Notes);
        if (offer.ValidUntil is { } day)
        {
            var date = day.ToString("d MMMM yyyy", culture);
            texts.Add(say($"Bu teklif {date} tarihine kadar geçerlidir.", $"This offer is valid until {date}."));
        }
        sheet.Need(texts.Count * 14);
        foreach (var text in texts)
        {
            sheet.Text(Sheet.Margin, sheet.Y, text, 9, Ink.Second, room: Sheet.Right - Sheet.Margin);
            sheet.Y += 14;
        }
    }
}
