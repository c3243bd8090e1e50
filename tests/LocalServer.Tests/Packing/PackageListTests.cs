/*
 * Checks the list of packages against the content it is made from. One test builds and opens every
 * package, another gathers the addresses named in the catalogue files and looks each up with Find,
 * and the rest cover the card hierarchy of a numbered catalogue and the matching of addresses. The
 * tests only read the content, so they share one copy of it.
 */
using System.Text.Json.Nodes;
using LocalServer.Packing;
using LocalServer.Tests.Content;

namespace LocalServer.Tests.Packing;

public sealed class PackageListTests(ContentCopy content) : IClassFixture<ContentCopy>
{
    readonly PackageList list = new(new ContentLists(content.Folder));

    /// <summary>
    /// Building throws on a bad source and OpenedPackage on a bad result, so no assertion is
    /// needed.
    /// </summary>
    [Fact]
    public void Everything_that_the_lists_name_can_be_packed() => Parallel.ForEach(list.All, package => new OpenedPackage(package.Build()));

    [Fact]
    public void Every_address_that_the_catalogues_name_leads_to_a_package()
    {
        // Textures and surfaces add two addresses each, the plain one and one with "Designer_";
        // objects from the libraries add one.
        var addresses = Library("nesneler")
            .Concat(Library("diger"))
            .Select(n => $"ZAV/nesne/{n["ObjectURL"]}.VN")
            .Concat(Library("dokular").SelectMany(n => new[] { $"ZAV/doku/{n["ObjectURL"]}.VN", $"ZAV/doku/Designer_{n["ObjectURL"]}.VN" }))
            .Concat(
                Read("Bundles/Android/SurfaceTypes.txt")
                    .AsArray()
                    .SelectMany(s => new[] { $"doku/{s!["SurfaceCode"]}.VN", $"ZAV/doku/Designer_{s["SurfaceCode"]}.VN" })
            )
            .Concat(
                Read("api/catalog/CategoriesByCatalogCountryLang/TR-90.json")["Result"]!
                    .AsArray()
                    .SelectMany(c => c!["Products"]!.AsArray())
                    .SelectMany(Sold)
            );

        // Catalogues repeat products, so duplicates are dropped; a failure then shows each missing
        // address once.
        Assert.DoesNotContain(addresses.Distinct(), a => list.Find(a) is null);

        // Entries with an empty ObjectURL would give an address without a name, so they are passed
        // over.
        IEnumerable<JsonNode> Library(string name) =>
            Read($"Bundles/Android/{name}.txt").AsArray().Where(n => (string)n!["ObjectURL"]! != "")!;

        // Floors have a model by number, doors one of their own.
        static IEnumerable<string> Sold(JsonNode? product) =>
            [
                $"doku/{product!["Code"]}.VN",
                $"ZAV/doku/Designer_{product["Code"]}.VN",
                .. (int?)product["Layer"] switch
                {
                    3 => [$"nesne/parkefbx/{product["UInt1"]}.VN"],
                    4 => [$"nesne/{product["Code"]}.VN", $"ZAV/nesne/Designer_{product["Code"]}.VN"],
                    _ => Array.Empty<string>(),
                },
            ];
    }

    [Fact]
    public void Every_card_of_a_numbered_catalogue_lies_in_one_that_is_there()
    {
        // This package has many nodes at the top of its scene, so Root, which asserts a single
        // one, cannot be used.
        var cards = new OpenedPackage(list.Find("100/atolye.VN")!.Build()).Model.DefaultScene.VisualChildren.ToList();

        Assert.Equal(
            ["ContentItemObject 6", "ContentItemTexture 5"],
            Cards("Content").GroupBy(Tag).Select(tag => $"{tag.Key} {tag.Count()}").Order()
        );
        // Cards are linked by text and not by nesting: each names its parent, which must exist one
        // level up.
        Assert.All(Cards("Content"), card =>
            Assert.Contains(Cards("SubCategory"), above => Text(above, "AltKategorininIsmi") == Text(card, "enAltKategorisi"))
        );
        Assert.All(Cards("SubCategory"), card =>
            Assert.Contains(Cards("Category"), above => Text(above, "KategorininIsmi") == Text(card, "hangiKategoriyeAit"))
        );

        static string Tag(SharpGLTF.Schema2.Node card) => (string)card.Extras["tag"]!;
        static string? Text(SharpGLTF.Schema2.Node card, string field) => (string?)card.Extras["components"]![0]![field];
        // "Content" takes in both ContentItemObject and ContentItemTexture, while "Category"
        // leaves out SubCategoryItem because the tag must start with it.
        IEnumerable<SharpGLTF.Schema2.Node> Cards(string level) => cards.Where(card => Tag(card).StartsWith(level + "Item"));
    }

    /// <summary>
    /// Case is ignored and the short "doku/" form leads to the path under "ZAV/"; addresses that
    /// climb out with ".." find nothing.
    /// </summary>
    [Theory]
    [InlineData($"zav/DOKU/{Article.WalnutPanel}.vn", $"ZAV/doku/{Article.WalnutPanel}.VN")]
    [InlineData($"doku/{Article.WalnutPanel}.VN", $"ZAV/doku/{Article.WalnutPanel}.VN")]
    [InlineData("../products.json", null)]
    [InlineData("ZAV/doku/../../sources.txt", null)]
    public void Addresses_are_found_in_any_case_and_only_inside(string address, string? path) =>
        Assert.Equal(path, list.Find(address)?.Path);

    JsonNode Read(string file) => JsonNode.Parse(File.ReadAllText(content.At("server", "files", file)))!;
}
