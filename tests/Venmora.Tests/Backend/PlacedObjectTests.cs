/*
 * Checks how objects in a scene become records and back again. Positions, angles and scales are
 * stored as whole thousandths, so the first tests deal with cutting and repeated saving. The
 * largest test builds a small cabinet with parts and choices and compares the complete record
 * taken from it. The rest covers equality by product code and the reading of a showcase.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Products;

namespace Venmora.Tests.Backend;

public class PlacedObjectTests
{
    [Fact]
    public void Places_are_kept_as_thousandths_cut_toward_zero()
    {
        var wall = new RoomWallDTO();
        // 1.2345 becomes 1234.5 thousandths and is cut to 1234; -0.0019 becomes -1.9 and is cut to
        // -1, not rounded to -2.
        wall.MapPosition(1.2345f, -3, -0.0019f);
        Assert.Equal((1234, -3000, -1), (wall.PositionX, wall.PositionY, wall.PositionZ));
        Assert.Equal(new Vector3(1.234f, -3, -0.001f), wall.PositionToVector());
    }

    [Fact]
    public void Saving_again_and_again_moves_nothing()
    {
        var wall = new RoomWallDTO();
        // Covers every stored value from -20 to 20 units, because which thousandths have no exact
        // float differs from value to value.
        for (var stored = -20_000; stored <= 20_000; stored++)
        {
            wall.PositionX = stored;
            var corner = wall.PositionToVector();
            // Moves the corner by the smallest step a float can take. A plain cut could turn a
            // value just below 1.234 into 1233, and the object would creep a little with each
            // save.
            wall.MapPosition(MathF.BitIncrement(corner.X), corner.Y, corner.Z);
            Assert.Equal(stored, wall.PositionX);
            wall.MapPosition(MathF.BitDecrement(corner.X), corner.Y, corner.Z);
            Assert.Equal(stored, wall.PositionX);
        }
    }

    [Fact]
    public void A_record_is_taken_from_a_placed_object()
    {
        // The colour texts expected below have decimal commas, which depend on this culture.
        using var turkish = new Culture("tr-TR");
        // The layered shader is recorded with its second colour, green here, and not with its main
        // one.
        var door = new SceneObject(
            "Kapak",
            new MeshRenderer { SharedMaterials = [Painted("LayeredPBR/Opaque", new Colour(1, 0, 0), new Colour(0, 0.5f, 0))] },
            new MaterialChanged { materialURL = "Meşe01", normalMapName = "wood" }
        );
        // A material without an address is recorded as "00", and the Standard shader with its main
        // colour.
        var shelf = new SceneObject(
            "Raf",
            new MeshRenderer { SharedMaterials = [Painted("Standard", new Colour(0, 0, 1, 0.5f), Colour.White)] },
            new MaterialChanged()
        );
        // A hidden part gets no texture entry, although the cabinet is hidden itself and is still
        // recorded.
        var hidden = new SceneObject("Gizli", new MaterialChanged { materialURL = "x" }) { Shown = false };
        var cabinet = new SceneObject(
            "K100",
            new ObjectProperties
            {
                ProductId = 9,
                birimFiyat = 1234.56m,
                objeninIsmi = "Dolap",
                urunSayfaURL = "mutfak/k100",
                turu = "77",
            },
            new MaterialChanged { materialURL = "govde" }
        )
        {
            // The negative angle and the negative scale are here to show that the first is stored
            // as 270 degrees and the second keeps its sign.
            LocalPosition = new Vector3(1, -3, 0.5f),
            LocalAngles = new Vector3(0, -90, 0),
            LocalScale = new Vector3(5, 5, -5),
            Shown = false,
        };
        door.SetParent(cabinet);
        shelf.SetParent(door);
        hidden.SetParent(cabinet);
        // Only "Sağ" fits the record: it is listed for the cabinet and names the cabinet as its
        // part. "Sol" names another part, and "Orta" is listed for the door.
        var choices = new CatalogSelection
        {
            SelectionList =
            [
                new() { selectionObject = cabinet, Selections = [Choice("K100", "Sağ"), Choice("Kapak", "Sol")] },
                new() { selectionObject = door, Selections = [Choice("K100", "Orta")] },
            ],
        };

        var record = new DesignObjectDTO(cabinet, choices);

        Assert.Equal(
            ("K100", 9, 1234.56m, "Dolap", "mutfak/k100"),
            (record.ProductCode, record.ProductId, record.Price, record.ProductTitle, record.ProductUrl)
        );
        Assert.Equal((1000, -3000, 500), (record.PositionX, record.PositionY, record.PositionZ));
        // Angles are stored as thousandths of a degree, so -90 turns into 270 and then 270000.
        // RotationW stays 0.
        Assert.Equal((0, 270000, 0, 0), (record.RotationX, record.RotationY, record.RotationZ, record.RotationW));
        Assert.Equal((5000, 5000, -5000), (record.ScaleX, record.ScaleY, record.ScaleZ));
        Assert.Equal(new Vector3(5, 5, -5), record.GetLocalScale());
        Assert.Equal(270, Angles.Of(record.GetLocalRotaion()).Y);
        var choice = Assert.Single(record.CustomerRoomProductSelections!);
        Assert.Equal(("Sağ", 12.5m), (choice.SelectionText, choice.price));
        // The record holds a copy, so changing it later leaves the catalogue's selection alone.
        Assert.NotSame(choices.SelectionList[0].Selections[0], choice);
        // An element name is the part, its parent and its normal map, joined by bars and left
        // empty where there is none. The cabinet has no renderer and so no colour. ProductId is
        // 77, from turu, and not the cabinet's product number 9.
        Assert.Equal(
            [
                ("K100||", "govde", 77),
                ("Kapak|K100|wood", "Meşe01|RGBA(0,000, 0,500, 0,000, 1,000)", 77),
                ("Raf|Kapak|", "00|RGBA(0,000, 0,000, 1,000, 0,500)", 77),
            ],
            record.CustomerRoomProductTextures!.Select(texture => (texture.ElementName, texture.MaterialAddress, texture.ProductId))
        );
        Assert.NotNull(record._tovakDTO);
    }

    [Fact]
    public void Without_an_object_the_record_stays_empty()
    {
        var record = new DesignObjectDTO(null, null);
        Assert.Null(record.CustomerRoomProductTextures);
        // Fields left at their defaults are not written, so this is all that remains of an empty
        // record.
        Assert.Equal("""{"RespondJson":true}""", record.ToJSON());
    }

    [Fact]
    public void Objects_of_one_product_are_equal_and_found_by_its_key()
    {
        // Only the product code decides, and its case matters. The Id and the concrete class play
        // no part, and two objects without a code are equal.
        var first = new DesignObjectDTO { ProductCode = "K1", Id = 1 };
        Assert.Equal<BaseRoomObject>(first, new RoomObjectDTO { ProductCode = "K1" });
        Assert.NotEqual(first, new DesignObjectDTO { ProductCode = "k1" });
        Assert.Equal(new DesignObjectDTO(), new DesignObjectDTO());

        // The key equals an object with its code but not another key with the same code. Their
        // hash codes have to agree, or a hashed lookup by key would miss the object.
        var key = new CustomKey { ProductCode = "K1" };
        Assert.True(key.Equals((object)first));
        Assert.Equal(first.GetHashCode(), key.GetHashCode());
        Assert.False(key.Equals((object)new CustomKey { ProductCode = "K1" }));
    }

    [Fact]
    public void A_showcase_gives_back_its_corners_and_products()
    {
        // The second wall gives only one coordinate, and the others read as 0.
        var scene = RecordJson.Read<Scene>(
            """
            {"SceneWalls":[{"PositionX":3000,"PositionY":0,"PositionZ":4500},{"PositionX":1}],
             "SceneProducts":[{"PositionX":12345,"RotationX":90000,"RotationY":-4500,"RotationW":123,"ScaleY":1000}]}
            """
        )!;
        Assert.Equal([new Vector3(3, 0, 4.5f), new Vector3(0.001f, 0, 0)], scene.WallsToVector());
        var product = scene.SceneProducts![0];
        Assert.Equal(12.345f, product.PositionToVector().X);
        Assert.Equal(1, product.GetLocalScale().Y);
        // The rotation is built from the three angles alone; the 123 in RotationW has no effect.
        Assert.Equal(Angles.Rotation(90, -4.5f, 0), product.GetLocalRotaion());
        // A record without walls gives an empty list, so callers can loop without a null check.
        Assert.Empty(new Scene().WallsToVector());
        Assert.Empty(new CustomerRoomDTO().WallsToVector());
    }

    /// <summary>
    /// The second colour goes into a named shader property, where the record looks for it if the
    /// shader is a layered one.
    /// </summary>
    static Material Painted(string shader, Colour main, Colour second)
    {
        var material = new Material("m", shader) { Colour = main };
        material.Set("_SecondaryAlbedoColor", second);
        return material;
    }

    /// <summary>
    /// GOName is the part that the choice belongs to, and it is compared with the object's name
    /// when a record is taken.
    /// </summary>
    static CustomerRoomProductSelection Choice(string part, string text) =>
        new()
        {
            GOName = part,
            SelectionText = text,
            price = 12.5m,
        };
}
