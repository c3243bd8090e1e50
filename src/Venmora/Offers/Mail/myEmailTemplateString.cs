/*
 * Builds the whole HTML text of a mail that shows textures one below the other, each with its
 * picture, its details and a link to its page. CalculateMailTemp writes the frame and calls Block
 * for each texture; Block strings together the results of Line and Page, which wrap what they have
 * in Paragraph. No state is kept: the language comes from Texts, the footer and the address of the
 * pictures from MailSettings. Names and details are encoded on their way into the markup, labels
 * and greetings are not, so these may hold markup of their own.
 */
using System.Net;
using Venmora.Shell;
using static Venmora.Offers.MailText;

namespace Venmora.Offers;

/// <summary>Writes the mail of the textures on a product.</summary>
public static class myEmailTemplateString
{
    /// <summary>
    /// Stands in the style sheet and again in the style attributes, because some mail programs drop
    /// the sheet. It must not hold a double quote, which would end those attributes.
    /// </summary>
    const string Font = "font-family: Georgia, serif;";

    /// <summary>
    /// With two dollar signs only doubled braces are filled in, so the single braces of the style
    /// rules stay text. Without textures the frame and the greeting are still written, around an
    /// empty cell.
    /// </summary>
    public static string CalculateMailTemp(IEnumerable<MailedTexture> textures) =>
        $$"""
        <!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Transitional//EN" "http://www.w3.org/TR/xhtml1/DTD/xhtml1-transitional.dtd">
        <html xmlns="http://www.w3.org/1999/xhtml"><head>
        <meta http-equiv="Content-Type" content="text/html; charset=utf-8" />
        <meta name="robots" content="noindex,nofollow" />
        <title>{{Texts.InMail("Kumaş kombinasyonunuz", "Your fabric combination")}}</title>
        <style type="text/css">
        body { margin: 0; padding: 0; background: #fbfbfb; {{Font}} color: #565656; }
        a { color: #41637e; }
        .frame { width: 602px; background: #dadada; }
        .column { width: 600px; }
        @media only screen and (max-width: 620px) { .frame, .column { width: 100% !important; } }
        </style></head>
        <body bgcolor="#fbfbfb"><table class="frame" align="center" cellpadding="0" cellspacing="1" border="0"><tr><td>
        <table class="column" align="center" cellpadding="20" cellspacing="0" border="0">
        <tr><td bgcolor="#ffffff" style="{{Font}} font-size: 16px; line-height: 25px; color: #565656;">{{Texts.InMail(
            "Merhaba,<br>Mobil Uygulama İçerisinde Hazırladığınız Kumaş Kombinasyonunu Aşağıdaki Listede Bulabilirsiniz.",
            "Hello,<br>Below you find the fabric combination that was put together for you in our application.")}}</td></tr>
        <tr><td bgcolor="#f7f7f7">
        {{string.Concat(textures.Select(Block))}}
        </td></tr></table></td></tr></table>
        <table class="column" align="center" cellpadding="20" cellspacing="0" border="0"><tr>
        <td style="{{Font}} font-size: 12px; color: #999;">{{Encoded(MailSettings.FooterLine)}}</td><td></td></tr></table>
        </body></html>
        """;

    /// <summary>
    /// The calls follow each other without a break, since each paragraph brings its own line end
    /// and a missing detail is to leave no gap.
    /// </summary>
    static string Block(MailedTexture texture) =>
        $"""
            <p align="center"><img src="{Picture(texture.Picture)}" width="362" height="392" alt="{WebUtility.HtmlEncode(
                texture.Name
            )}" style="max-width: 362px; border: 8px solid #dadada; background: #f7f7f7;" /></p>
            {Line(Texts.InMail("Marka", "Brand"), texture.Brand)}{Line(Texts.InMail("Kumaş Adı", "Fabric"), texture.Fabric)}{Line(
                Texts.InMail("Seri", "Series"),
                texture.Series
            )}{Line(Texts.InMail("Doku Adı", "Texture"), texture.Name)}{Line(Texts.InMail("Kodu", "Code"), texture.Code)}{Line(
                Texts.InMail("Rengi", "Colour"),
                texture.Colour
            )}{Line(Texts.InMail("Kompozisyon", "Composition"), texture.Composition)}{Line(
                Texts.InMail("Gramaj", "Weight"),
                texture.Weight
            )}{Line(Texts.InMail("En", "Width"), texture.Width)}{Line(Texts.InMail("Yıkama", "Washing"), texture.Washing)}{Page(
                texture.Page
            )}
            """;

    /// <summary>Names keep their blanks, as the pictures' names do; nothing else in them changes the address.</summary>
    static string Picture(string name) =>
        WebUtility.HtmlEncode(MailSettings.TexturePictures + Uri.EscapeDataString(name).Replace("%20", " ") + ".jpg");

    /// <summary>
    /// A value that is null, empty or blank gives no paragraph, so a texture without a series has
    /// no "Series" label either.
    /// </summary>
    static string Line(string label, string? value) =>
        string.IsNullOrWhiteSpace(value) ? "" : Paragraph($"<b>{label} : </b>{Encoded(value)}");

    /// <summary>
    /// Link decides whether there is an address to show; where it gives null, the whole paragraph
    /// is left out.
    /// </summary>
    static string Page(string? address) =>
        Link(address) is not { } page
            ? ""
            : Paragraph(
                $"""<a href="{page}" style="color: #41637e; text-decoration: underline;">{Texts.InMail("Ürün Sayfasına Git", "Go to the product page")}</a>"""
            );

    /// <summary>
    /// The content is taken as finished markup, so callers encode their values first.
    /// </summary>
    static string Paragraph(string content) =>
        $"""<p style="{Font} font-size: 16px; line-height: 25px; color: #565656;">{content}</p>""" + "\n";
}
