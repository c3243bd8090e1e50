/*
 * Checks how Text is measured, shortened and drawn, in Latin and Arabic script. Words shows a text
 * in the interface, so that its laid-out size can be read from Rect; other tests ask Ui.SizeOf,
 * Painter or Directions directly, or count the ink in a drawn picture. Sizes are mostly compared
 * with one another, so that few numbers depend on a font.
 */
namespace Engine.Tests.Interface;

public class TextTests : InterfaceUser
{
    SceneObject Words(string content, float? width = null, int lines = 1, bool markup = false) =>
        Show(new SceneObject("Text", new Text(content) { Lines = lines, Markup = markup }) { Rect = { Width = width } });

    /// <summary>
    /// A line is 20 high, in Arabic and for an empty text too. The limit of lines holds for
    /// wrapping: a break written in the text still gives two lines, 40, where the limit is 1.
    /// </summary>
    [Theory]
    [InlineData("Dolap", null, 1, 20)]
    [InlineData("Bu metin bir satıra sığmaz, ama yalnız biri var", 100f, 1, 20)]
    [InlineData("Bu metin bir satıra sığmaz ve sürer", 100f, 2, 40)]
    [InlineData("Ölçüler\n80 cm", null, 1, 40)]
    [InlineData("مرحبا", null, 1, 20)]
    [InlineData("", null, 0, 20)]
    public void A_text_is_as_high_as_its_lines_in_every_script(string content, float? width, int lines, float height) =>
        Assert.Equal(height, Words(content, width, lines).Rect.Size.Y);

    [Theory]
    [InlineData("Çekmeceli alt dolap, 80 × 86 × 58")]
    [InlineData("خزانة سفلية بأدراج واسعة جدًا")]
    public void What_does_not_fit_is_cut_within_its_room(string content)
    {
        var whole = Ui.SizeOf(content, TextStyle.Body).X;
        var painter = new Painter();
        // The first width is one more than the text needs, so nothing is cut there. Each further
        // step must fill its room to within 25 pixels and exceed it by no more than half a pixel.
        for (var width = whole + 1; width > 20; width -= 13)
        {
            var shown = painter.Shaped(content, TextStyle.Body, width);
            Assert.InRange(shown.Width, Math.Min(whole, width) - 25, width + 0.5f);
        }
    }

    /// <summary>
    /// U+2066 and U+2069 enclose a run that is to be read from left to right. Without them,
    /// 2026-0017 after an Arabic word would be shown with its two groups swapped. A bare number
    /// such as 5 has one group and needs no marks, so null is expected.
    /// </summary>
    [Theory]
    [InlineData("عرض السعر 2026-0017", "عرض السعر \u20662026-0017\u2069")]
    [InlineData("الخصم العام 5%", "الخصم العام \u20665%\u2069")]
    [InlineData("إمالة 15°", "إمالة \u206615°\u2069")]
    [InlineData("الجدار 5", null)]
    [InlineData("الآن: /home/elif", "الآن: \u2066/home/elif\u2069")]
    public void Groups_of_a_number_keep_their_order_after_an_Arabic_word(string text, string? drawn)
    {
        Assert.Equal(drawn is not null, Directions.Mixed(text));
        if (drawn is not null)
            Assert.Equal(drawn, Directions.Isolated(text, mirrored: true));
    }

    [Fact]
    public void Dots_below_a_large_line_are_drawn_whole()
    {
        // Adds up the alpha of all pixels, the fourth byte of each, in a world of its own where
        // nothing else is drawn. RowBytes is used because a row may be longer than its pixels.
        static int Inked(string content)
        {
            var world = new World { WindowSize = new(200, 200) };
            world.Add(new SceneObject("Canvas", new Canvas(), new Text(content, TextStyle.Display, Colour.Black) { Lines = 0 }));
            var picture = world.Interface.Draw();
            var bytes = new byte[picture.RowBytes * picture.Height];
            System.Runtime.InteropServices.Marshal.Copy(picture.Pixels, bytes, 0, bytes.Length);
            return Enumerable.Range(0, bytes.Length / 4).Sum(i => bytes[i * 4 + 3]);
        }
        // Where another line follows, there is room for them.
        Assert.Equal(Inked("في\n "), Inked("في"));
    }

    [Fact]
    public void Amounts_are_as_wide_as_their_digits_are_many()
    {
        var style = TextStyle.Body.Amount;
        Assert.Equal(Ui.SizeOf("888.888,88 TRY", style), Ui.SizeOf("111.111,11 TRY", style));
        // Shows that digits in the plain style differ in width, so the equality above is due to
        // Amount.
        Assert.NotEqual(Ui.SizeOf("888", TextStyle.Body), Ui.SizeOf("111", TextStyle.Body));
    }

    [Fact]
    public void Only_marks_for_bold_and_italic_are_taken_out()
    {
        // Sizes tell whether a mark was taken out: the loose < and > must keep their room, bold
        // must make the text wider, and an empty pair of marks must add nothing.
        var plain = Words("Meşe Sade < 80 > cm").Rect.Size;
        Assert.Equal(plain, Words("Meşe Sade < 80 > cm", markup: true).Rect.Size);
        Assert.True(Words("<b>Meşe Sade < 80 > cm</b>", markup: true).Rect.Size.X > plain.X);
        Assert.Equal(Words("ab").Rect.Size, Words("a<i></i>b", markup: true).Rect.Size);
    }
}
