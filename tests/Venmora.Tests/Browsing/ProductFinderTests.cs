/*
 * Checks how ProductFinder narrows four small products by typed words and by filter groups. xUnit
 * builds the class anew for each case, so each begins with its own temporary folder and a finder
 * that has just opened the products. Press works the finder, and Found and Offered turn its state
 * into short strings to compare.
 */
using Engine;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Browsing;

namespace Venmora.Tests.Browsing;

public sealed class ProductFinderTests : IDisposable
{
    static readonly Product[] products =
    [
        new()
        {
            Code = "a",
            Title = "Doğal Meşe",
            UStr1 = "Balıksırtı parke",
            UlStr5 = "Açık ahşap",
            Department = "9x60",
            Published = true,
        },
        new()
        {
            Code = "b",
            Title = "Füme Meşe",
            UStr1 = "Balıksırtı parke",
            UlStr5 = "Koyu ahşap",
            Department = "9x60",
        },
        new()
        {
            Code = "c",
            Title = "Açık Meşe",
            UStr1 = "Masif parke",
            UlStr5 = "Açık ahşap",
            Department = "19x190",
        },
        new()
        {
            Code = "d",
            Title = "Kum",
            Department = "19x138",
        },
    ];

    /// <summary>
    /// No product has "Mavi", so it must stay out of what is offered. Department takes a single
    /// choice, the other two groups take several.
    /// </summary>
    static readonly FiltrationCategory[] filters =
    [
        Group("UlStr5", false, "Açık ahşap", "Koyu ahşap", "Mavi"),
        Group("Department", true, "9x60", "19x190", "19x138"),
        Group("Published", false, "1", "0"),
    ];

    readonly string folder = Directory.CreateTempSubdirectory("venmora-").FullName;
    readonly ProductFinder finder = new();

    public ProductFinderTests()
    {
        _ = new DataFolder(folder);
        finder.Open(products, filters);
    }

    public void Dispose() => TestFolder.Remove(folder);

    static FiltrationCategory Group(string member, bool single, params string[] keys) =>
        new()
        {
            FilterVariable = member,
            SingleChoice = single,
            FilterList = [.. keys.Select(key => new Filter { FilterName = key, FilterKey = key })],
        };

    string Found => string.Concat(finder.Found.Select(product => product.Code));
    string Offered =>
        string.Join(' ', finder.Groups.SelectMany(group => group.Options).Where(option => option.Offered).Select(option => option.Key));

    /// <summary>
    /// Looks through the groups in order and takes the first match, so a key may stand in one group
    /// only. An unknown key throws.
    /// </summary>
    void Press(string key) => finder.Toggle(finder.Groups.SelectMany(group => group.Options).First(option => option.Key == key));

    [Fact]
    public void Options_of_a_group_widen_and_groups_narrow_and_nothing_is_offered_that_finds_nothing()
    {
        Assert.Equal("Açık ahşap Koyu ahşap 9x60 19x190 19x138 1 0", Offered);
        Press("Koyu ahşap");
        // A choice does not narrow its own group: "Açık ahşap" is still offered because it would
        // add "a" and "c". The other groups offer just what "b" has.
        Assert.Equal(("b", "Açık ahşap Koyu ahşap 9x60 0"), (Found, Offered));
        Press("Açık ahşap");
        Assert.Equal("abc", Found);
        Press("19x190");
        // "Koyu ahşap" finds nothing in 19x190, but it is chosen and so stays offered; otherwise
        // it could not be taken back.
        Assert.Equal(("c", "Açık ahşap Koyu ahşap 9x60 19x190 0"), (Found, Offered));
        // In a single-choice group the new size replaces the old one. Pressing it once more,
        // below, clears the group.
        Press("9x60");
        Assert.Equal("ab", Found);
        Press("9x60");
        Press("1");
        Assert.Equal("a", Found);
        finder.ResetFilters();
        Assert.Equal("abcd", Found);
    }

    /// <summary>
    /// "parke  açık" misses "a", whose "Açık" stands in UlStr5, which words do not search. One
    /// letter too many, one missing or one swapped pair is forgiven, as in "balıskırtı"; two
    /// swapped pairs, as in "balıkıstrı", are not.
    /// </summary>
    [Theory]
    [InlineData("TR", "BALIKSIRTI", "ab")]
    [InlineData("TR", "parke  açık", "c")]
    [InlineData("EN", "MEŞE", "abc")]
    [InlineData("TR", "kum meşe", "")]
    [InlineData("TR", " ", "abcd")]
    [InlineData("TR", "parkeler", "abc")]
    [InlineData("TR", "masiif parke", "c")]
    [InlineData("TR", "balksırtı", "ab")]
    [InlineData("TR", "balıkıstrı", "")]
    [InlineData("TR", "balıskırtı", "ab")]
    [InlineData("TR", "halı", "")]
    public void Each_typed_word_may_stand_anywhere_in_any_case(string language, string words, string found)
    {
        PreferenceStore.SetString("Language", language);
        finder.Words = words;
        Assert.Equal(found, Found);
    }

    [Fact]
    public void Words_and_choices_narrow_together_and_stay_when_another_series_opens()
    {
        Press("Açık ahşap");
        finder.Words = "balıksırtı";
        Assert.Equal(("a", "Açık ahşap Koyu ahşap 9x60 1"), (Found, Offered));
        // The same products in another order: the result must follow the order of the opened list,
        // hence "ca" below.
        finder.Open([products[2], products[0], products[1]], filters);
        Assert.Equal("a", Found);
        finder.Words = "";
        Assert.Equal("ca", Found);
    }
}
