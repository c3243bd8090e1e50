/*
 * Checks how a product's record gets its values: from a library node through Fill, from the
 * backend's answer through Take, and from the frames of a running world. The expected values show
 * what is translated on the way, what stays when nothing was sent, and which defaults hold.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;

namespace Venmora.Tests.Products;

public sealed class ObjectPropertiesTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test, so no two tests share this folder.
    /// </summary>
    readonly DataFolder data = new(Directory.CreateTempSubdirectory("venmora-").FullName);

    public void Dispose() => TestFolder.Remove(data.Path);

    [Fact]
    public void A_product_takes_over_what_its_library_knows()
    {
        var node = new VenmoraTreeNode(
            "unit",
            new NodeObject
            {
                ID = "unit",
                Name = "Dolap",
                PlaceToPoint = true,
                GroupedObject = true,
                GroupedObjects = ["a", "b"],
                TextureFilter = true,
                Textures = "x;y",
                TextureField0 = "x",
                TextureField6 = "2",
                TextureField7 = "1",
                TextureField9 = "C",
                aksesuarMaxY = -0.5f,
            }
        );
        // With other false the node's own settings count. The list "x;y" comes out with a comma,
        // and the maximum of -0.5 is split into the amount 0.5 and a flag for its sign. The node
        // sets no minimum here, so 0.08 is a default.
        var product = new ObjectProperties();
        product.Fill(node, other: false);
        Assert.Equal(
            (true, false, true, "x,y", "x", "C"),
            (
                product.PlaceToPoint,
                product.ResizableObject,
                product.GroupedObject,
                product.objeyeAitKumaslarVirgul,
                product.kumasAtilabilir_KumasIsımleri,
                product.kumasAtilabilir9_KumasIsımleri
            )
        );
        Assert.Equal((ObjectDirection.Right, ObjectType.Drawer), (product.objectDirection, product.objectType));
        Assert.Equal((0.08f, 0.5f, true), (product.aksesuarMinY, product.aksesuarMaxY, product.aksesuarMaxYNegatifMi));

        // With other true the same node gives neither its placing nor its grouping, and the ninth
        // fabric field stays null.
        var other = new ObjectProperties();
        other.Fill(node, other: true);
        Assert.Equal(
            (false, true, false, null),
            (other.PlaceToPoint, other.ResizableObject, other.GroupedObject, other.kumasAtilabilir9_KumasIsımleri)
        );
    }

    [Fact]
    public void What_the_backend_leaves_out_stays()
    {
        // Turkish writes a decimal comma and groups with dots, so "12.5" read by the current
        // culture would become 125. Both "12.5" and "45,5" must come out right all the same.
        using var turkish = new Culture("tr-TR");
        var product = new ObjectProperties
        {
            Layer = "1",
            fiyat3 = 7,
            Dimensions = new(0, 0, 58),
        };
        product.Take(
            new Venmora.Backend.Sales.Product
            {
                Id = 4,
                Price = 123456.78m,
                UStr1 = "9",
                USrt2 = "12.5",
                Dimensions = "60 X 45,5",
            }
        );
        // The price has eight digits, more than a float carries reliably. UStr1 does not reach
        // fiyat1, which stays 0, whereas USrt2 gives fiyat2. Layer and fiyat3 were not sent and
        // stay.
        Assert.Equal(("1", 123456.78m, 0m, 12.5m, 7m), (product.Layer, product.birimFiyat, product.fiyat1, product.fiyat2, product.fiyat3));
        // The text holds two measures, so the depth of 58 is kept.
        Assert.Equal(new Vector3(60, 45.5f, 58), product.Dimensions);
    }

    [Fact]
    public void The_lira_is_one_currency_whether_or_not_the_backend_tells_a_price()
    {
        // A price of 0 stands for one that was not told; "TL" must become "TRY" then, too.
        foreach (var price in new[] { 0, 120 })
        {
            var product = new ObjectProperties { birimFiyat = 100 };
            product.Take(new Venmora.Backend.Sales.Product { Price = price, CurrencyCode = "TL" });
            Assert.Equal("TRY", product.currencyCode);
        }
    }

    [Fact]
    public void A_picture_in_the_room_turns_with_the_camera_once_it_stands()
    {
        var world = new World();
        world.Add(new SceneObject("Main Camera", new Camera()) { LocalAngles = new Vector3(20, 70, 0) });
        var record = new ObjectProperties { Layer = "resim", fiyat1 = 120 };
        var picture = world.Add(new SceneObject("picture", record));
        world.Frame(World.StepLength);
        world.Frame(World.StepLength);
        // Not positioned yet, the picture keeps its angle of 0, while the unit price has already
        // been taken from fiyat1.
        Assert.Equal((120m, 0f), (record.birimFiyat, picture.LocalAngles.Y));
        record.positioned = true;
        world.Frame(World.StepLength);
        // The camera's turn of 70 is followed, its tilt of 20 is not. The comparison allows a
        // distance of less than 2.
        Assert.Equal(new Vector3(0, 70, 0), picture.LocalAngles, (a, b) => Vector3.Distance(a, b) < 2);
    }
}
