/*
 * Checks how product and library records interpret the loose text they carry: sizes, group prices,
 * names, textures and filter keys. The tests build records in memory and call their methods
 * directly, and RecordJson appears just where the written or read form matters. They share no
 * state.
 */
using System.Numerics;
using Venmora.Backend;
using Venmora.Backend.Sales;
using CatalogueProduct = Venmora.Backend.Catalogue.Product;

namespace Venmora.Tests.Backend;

public class ProductTests
{
    [Fact]
    public void Sizes_and_group_prices_are_read_as_far_as_they_go()
    {
        var product = new Product
        {
            Dimensions = "60X72,5x35",
            UStr1 = "12.5",
            USrt2 = "13,5",
            UlStr5 = "ask",
            UlStr7 = "c",
        };
        Assert.Equal(new Vector3(60, 72.5f, 35), product.Sizes(Vector3.One));
        Assert.Equal("60x72,5x35", product.Dimensions);
        // Both point and comma serve as decimal sign, and a group without a readable price gives
        // null rather than zero.
        Assert.Equal([12.5m, 13.5m, null, null, null], Enumerable.Range(1, 5).Select(product.PriceOfGroup));
        Assert.False(product.IsConfigurable());
        // Some catalogues group thousands.
        Assert.Equal(24580, new Product { Price = 23418, USrt2 = "24.580" }.PriceOfGroup(2));
        // The same "24.580" is 24580 beside a price of 23418 but 24.58 beside a sales price of 20,
        // so the product's own price settles what the point means.
        Assert.Equal(24.58m, new Product { SalesPrice = 20, USrt2 = "24.580" }.PriceOfGroup(2));

        // Sizes that are unreadable or missing take the matching part of the fallback.
        Assert.Equal(new Vector3(60, 1, 1), new Product { Dimensions = "60xyüksek" }.Sizes(Vector3.One));
        Assert.Equal(Vector3.One, new Product().Sizes(Vector3.One));
    }

    [Fact]
    public void Repeated_values_count_once()
    {
        GetProductPropertySelectionList[] values =
        [
            new()
            {
                PropertyId = 39,
                SelectionId = "a",
                PriceCalcualtionValue = 0,
            },
            new()
            {
                PropertyId = 39,
                SelectionId = "a",
                PriceCalcualtionValue = 0,
            },
            new() { PropertyId = 39, SelectionId = "a" },
        ];
        // Distinct keeps the first of equal values. A price of 0 and a price left unset are
        // different, so the third one stays.
        Assert.Equal([values[0], values[2]], values.Distinct(new GetProductPropertySelectionListComparer()));
    }

    [Fact]
    public void Asking_for_values_sends_every_member() =>
        Assert.Equal(
            """{"Id":5,"PropertyId":39,"ConstraintPropertyId":null,"Selection":null}""",
            RecordJson.WritePlain(new GetProductPropertySelection { Id = 5, PropertyId = 39 })
        );

    [Fact]
    public void Library_items_have_one_reading()
    {
        var item = new NodeObject
        {
            Name = "Dolap",
            Name_EN = "Cabinet",
            Textures = "a;b,c",
            TextureField6 = "3",
            TextureField7 = "fırın",
        };
        // Another language gets the English name, and an empty English name falls back to Name.
        Assert.Equal(("Dolap", "Cabinet", "Cabinet"), (item.DisplayName("TR"), item.DisplayName("EN"), item.DisplayName("FA")));
        Assert.Equal("Meşe", new Node { Name = "Meşe", Name_EN = "" }.DisplayName("EN"));
        Assert.Equal(["a", "b", "c"], item.AllowedTextures());
        Assert.Equal((ObjectDirection.Corner, ObjectType.CupboardCabinet), (item.Direction(), item.Kind()));
        Assert.Equal(DokuEnum.Zemin, RecordJson.Read<Node>("""{"Textures":"2"}""")!.Textures);
    }

    /// <summary>
    /// Text matches when it contains the key, with case respected in both key and member name:
    /// "lak" is in "parlak", "Lak" is not. Flags compare with "1" and "0". An unset IsDeleted
    /// matches "0", an unset IncludeInGroup does not, and a number such as Id matches nothing here.
    /// </summary>
    [Theory]
    [InlineData("UStr3", "lak", true)]
    [InlineData("UStr3", "Lak", false)]
    [InlineData("ustr3", "lak", false)]
    [InlineData("UStr4", "lak", false)]
    [InlineData("Published", "1", true)]
    [InlineData("Published", "0", false)]
    [InlineData("IsDeleted", "0", true)]
    [InlineData("IncludeInGroup", "0", false)]
    [InlineData("Id", "5", false)]
    public void Filters_test_members_by_name(string member, string key, bool matches) =>
        Assert.Equal(
            matches,
            new CatalogueProduct
            {
                Id = 5,
                UStr3 = "parlak",
                Published = true,
            }.Matches(member, key)
        );
}
