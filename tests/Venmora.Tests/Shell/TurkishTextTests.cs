/*
 * Pins down the text helpers of TurkishText by example, from path segments and letter codes to
 * plurals, case styles and names with points. The cases are independent calls; only the sentence
 * case sets a culture first.
 */
using Venmora.Shell;

namespace Venmora.Tests.Shell;

public class TurkishTextTests
{
    /// <summary>
    /// Tags, round brackets and outer spaces leave nothing behind, Turkish letters become plain
    /// ones, and the gaps between words become single hyphens.
    /// </summary>
    [Fact]
    public void A_title_becomes_a_path_segment() =>
        Assert.Equal("sik-kose-takimi-2018", TurkishText.MakeVirtualPath("  <b>Şık Köşe Takımı</b> (2018)  "));

    /// <summary>
    /// A lone "&gt;" vanishes and leaves both its spaces; after a lone "&lt;" the rest of the text
    /// is dropped.
    /// </summary>
    [Theory]
    [InlineData("a > b", "a  b")]
    [InlineData("a < b", "a ")]
    public void A_lone_bracket_counts_as_a_tags_end_or_start(string source, string expected) =>
        Assert.Equal(expected, TurkishText.RemoveHtmlTags(source));

    /// <summary>
    /// The long form uses the letter's Unicode number, such as 351 for ş; the short one puts a
    /// tilde before the plain letter.
    /// </summary>
    [Theory]
    [InlineData(false, "I&#351;&#305;k &#220;")]
    [InlineData(true, "I~s~ik ~U")]
    public void Turkish_letters_are_coded_and_come_back(bool shortCode, string coded)
    {
        Assert.Equal(coded, TurkishText.EncodeTurkishChars("Işık Ü", shortCode));
        Assert.Equal("Işık Ü", TurkishText.DecodeTurkishChars(coded, shortCode));
    }

    [Theory]
    [InlineData("city", "cities")]
    [InlineData("day", "days")]
    [InlineData("bus", "buses")]
    [InlineData("dish", "dishes")]
    [InlineData("door", "doors")]
    public void Plurals(string one, string many) => Assert.Equal(many, TurkishText.Pluralize(one));

    /// <summary>
    /// Endings are cut by rule, so "bus" gives "bu", but a lone "s" is kept and does not become
    /// empty.
    /// </summary>
    [Fact]
    public void Singulars()
    {
        Assert.Equal("city", TurkishText.Singularize("cities"));
        Assert.Equal("bu", TurkishText.Singularize("bus"));
        Assert.Equal("s", TurkishText.Singularize("s"));
    }

    [Fact]
    public void Case_styles()
    {
        Assert.Equal("HelloWorld", TurkishText.ToPascalCase("hello  WORLD"));
        Assert.Equal("helloWorld", TurkishText.ToCamelCase("hello world"));
        Assert.Equal("HELLO", TurkishText.ToPascalCase("hELLO"));
        Assert.Equal("Product Name", TurkishText.PascalCaseToTitleCase("ProductName"));
        Assert.Equal("Product name", TurkishText.PascalCaseToSentenceCase("ProductName"));
        // Only Turkish rules pair i with İ, which "ilk" and "İKİNCİ" need here.
        using var turkish = new Culture("tr-TR");
        Assert.Equal("İlk cümle. İkinci cümle.", TurkishText.ToSentenceCase("ilk CÜMLE. İKİNCİ cümle."));
    }

    [Fact]
    public void Namespaces_are_cut_at_the_last_point()
    {
        Assert.Equal(("A.B", "C"), (TurkishText.GetNamespace("A.B.C"), TurkishText.StripNamespace("A.B.C")));
        Assert.Equal(("", "C"), (TurkishText.GetNamespace("C"), TurkishText.StripNamespace("C")));
    }
}
