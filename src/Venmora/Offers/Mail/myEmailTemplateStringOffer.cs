/*
 * Builds the whole HTML text of a mail with a price offer: who it is from and for, a table of the
 * lines, the sums and the total. CalculateMailTemp takes its data from one OfferMail and leaves
 * the upper table to Head, the headings to Row and each product to Line. Row and Line have to
 * agree on five columns in the same order. Sums and total arrive as text, while Line formats its
 * own amounts with the currency of the line.
 */
using System.Globalization;
using Venmora.Backend;
using Venmora.Shell;
using static Venmora.Offers.MailText;

namespace Venmora.Offers;

/// <summary>Writes the mail of an offer.</summary>
public static class myEmailTemplateStringOffer
{
    /// <summary>
    /// Kept out of the template below, where its single braces would be read as values to fill in.
    /// Some rules go by position: the fourth cell and those after it, unit price and amount, do not
    /// wrap, so a new or moved column needs a change here too.
    /// </summary>
    const string Style = """
        html, body { margin: 0; padding: 0; font-family: Arial, sans-serif; }
        body > p { width: 750px; margin: 16px auto; }
        .container { width: 750px; margin-left: auto; margin-right: auto; }
        .usttablo { padding-top: 20px; width: 50%; display: inline-block; }
        .usttablo td { padding: 10px; }
        .alttablo { width: 100%; padding-top: 10px; background: #4d4d4d; border-collapse: collapse; }
        .alttablo td { background: #828282; padding: 20px; }
        .alttablo td:nth-child(n+4) { white-space: nowrap; }
        .alttablo tr:last-child td { border-top: 2px solid #fff; color: #222; }
        .alttablo tr:first-child td { background: #4d4d4d; color: #fff; }
        .sagkolon { float: right; display: inline-block; text-align: center; width: 50%; }
        .sagkolon p { text-align: left; }
        .toplam { text-align: right; }
        """;

    /// <summary>
    /// The total is written even where there are no sums above it, and an offer without lines keeps
    /// the row of headings.
    /// </summary>
    public static string CalculateMailTemp(OfferMail offer) =>
        $"""
            <!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Transitional//EN" "http://www.w3.org/TR/xhtml1/DTD/xhtml1-transitional.dtd">
            <html xmlns="http://www.w3.org/1999/xhtml"><head><title></title>
            <meta http-equiv="Content-Type" content="text/html; charset=utf-8" />
            <style type="text/css">
            {Style}
            </style></head><body>
            <p>{Texts.InMail("Merhaba", "Hello")}</p>
            <p>{Texts.InMail(
                "Seçtiğiniz ürünlerle ilgili fiyat teklifimiz ektedir.",
                "Please find below our price offer for the products you have chosen."
            )}</p>
            <p><b>{Texts.InMail("FİYAT TEKLİFİ", "PRICE OFFER")}</b></p>
            <div class="container">
            <table class="usttablo">
            {Head(Texts.InMail("Hazırlayan", "Prepared by"), offer.PreparedBy)}{Head(
                Texts.InMail("Teklif No", "Offer no."),
                offer.Number
            )}{Head(Texts.InMail("Müşteri Adı", "Customer"), offer.Customer)}{Head(Texts.InMail("Telefon", "Phone"), offer.Phone)}{Head(
                Texts.InMail("Açıklama", "Note"),
                offer.Note
            )}
            </table><br />
            <table class="alttablo" cellspacing="5">
            {Row(
                ["Ürün", "Açıklama", "Adet", "Birim Fiyat", "Tutar"],
                ["Product", "Description", "Quantity", "Unit price", "Amount"]
            )}{string.Concat(offer.Lines.Select(Line))}
            </table>
            {string.Concat(
                offer.Sums.Select(sum => $"<p class=\"toplam\">{Encoded(sum.Label)} : {Encoded(sum.Amount)}</p>\n")
            )}<p class="toplam"><b>{Texts.InMail("Toplam Fiyat", "Total price")} : {Encoded(offer.Total)}</b></p>
            <div><p><b>{Encoded(MailSettings.FooterLine)}</b></p><p>&nbsp;</p><p>&nbsp;</p></div>
            </div></body></html>
            """;

    /// <summary>
    /// A blank value leaves out the whole row, so a customer without a phone number gets no empty
    /// "Phone" label.
    /// </summary>
    static string Head(string label, string? value) =>
        string.IsNullOrWhiteSpace(value) ? "" : $"<tr><td><b>{label} : </b>{Encoded(value)}</td><td></td></tr>\n";

    /// <summary>
    /// One of the two arrays is used as a whole, so both need the same titles in the same order.
    /// They go in unencoded.
    /// </summary>
    static string Row(string[] turkish, string[] english) =>
        $"<tr>{string.Concat((Texts.InTurkish ? turkish : english).Select(title => $"<td><b>{title}</b></td>"))}</tr>\n";

    /// <summary>
    /// Four cells are encoded in one go; the fifth is written apart, because it may carry markup
    /// for the old price.
    /// </summary>
    static string Line(Offer line)
    {
        // Empty parts go before the joining, so a line with only a brand has no dot behind it.
        var about = string.Join(" · ", new[] { line.markaAdi, line.aciklamasi }.Where(text => !string.IsNullOrEmpty(text)));
        // The flag decides, not the amount: a price of 0 without the flag is written as an amount.
        var (price, total) = line.HasNoPrice
            ? (Texts.InMail("Fiyat yok", "No price"), "–")
            : (Numbers.Amount(line.birimFiyat, line.currency), Numbers.Amount(line.tutar, line.currency));
        string?[] cells = [line.objeninIsmi, about, line.adet.ToString(CultureInfo.InvariantCulture), price];
        // With a list price of 500 and an amount of 400, the 500 stands struck out below the 400.
        // A list price of 0 or one equal to the amount adds nothing.
        var before = line.liste > line.tutar ? $"<br><s>{Encoded(Numbers.Amount(line.liste, line.currency))}</s>" : "";
        return $"<tr>{string.Concat(cells.Select(cell => $"<td>{Encoded(cell)}</td>"))}<td>{Encoded(total)}{before}</td></tr>\n";
    }
}
