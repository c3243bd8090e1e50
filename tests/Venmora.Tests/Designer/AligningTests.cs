/*
 * Moves products against a reference product and checks the resulting local positions, which are
 * in metres, while product sizes are in centimetres. Begin opens the positioning tool for one
 * product and one reference; after that a test either presses buttons of the Against panel by name
 * or calls the tool with a position number. A move stays provisional until it is finished, and
 * Escape takes it back. Tests that finish a move then undo it to check that everything since Begin
 * counts as one step. Each test has its own room, while the demo server is shared through the
 * class fixture.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody puts products against others in a room of 6 × 4 m.</summary>
public sealed class AligningTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The product is selected before the tool starts, and the reference is named only once the
    /// tool is running. The first argument is the product that moves, the second the one it is
    /// measured against. Two frames run before a caller looks for buttons.
    /// </summary>
    static ObjectFunctionalities Begin(FurnishingTests.Furnisher user, SceneObject product, SceneObject other)
    {
        var tools = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        user.Touch.Select(product);
        tools.PositionObject();
        tools.SelectReferenceObject(other);
        user.Visitor.Frames(2);
        return tools;
    }

    /// <summary>
    /// First throws when the panel has no object of that name, so a renamed button fails here and
    /// not in a later assertion. The two frames let the click take effect.
    /// </summary>
    static void Press(FurnishingTests.Furnisher user, string button)
    {
        user.World.Interface.Click(user.Gui.Against.Object.Tree().First(item => item.Name == button));
        user.Visitor.Frames(2);
    }

    /// <summary>
    /// The name belongs to an object above the input, hence the search below it, which also covers
    /// hidden objects. No frame runs here; the Press that follows brings them.
    /// </summary>
    static void Enter(FurnishingTests.Furnisher user, string field, string text)
    {
        var input = user.Gui.Against.Object.Tree().First(item => item.Name == field).FirstBelow<TextInput>(hiddenToo: true)!;
        input.Text = text;
    }

    [Fact]
    public void A_vase_stands_in_the_middle_of_a_table_and_a_row_of_them_at_its_edge()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (table, vase) = (user.Place(Article.ExtendingTable, 0, 0), user.Place(Article.JugWithBranches, -2, -1));
        // The starting place has to be noted before Begin, since the tool moves the vase itself.
        // Height in centimetres divided by 100 gives the table top in metres.
        var (stood, top) = (vase.LocalPosition, ProductSize.Of(table).Y / 100);
        Begin(user, vase, table);
        Press(user, "Segment1");
        Press(user, "ZAxis3");
        Assert.True(Vector3.Distance(new(0, top, 0), vase.LocalPosition) < 0.03f, $"{vase.LocalPosition}");

        // Three from the left edge on, 10 cm apart; what is no number changes nothing.
        user.Gui.Against.Object.Tree().First(item => item.Name == "InstantiateCountText").Need<NumberField>().Value = 3;
        Enter(user, "InstantiateText", "on");
        Press(user, "XAxis2");
        // The count is already 3, yet there are still only the table and the vase: a distance that
        // can't be read stops the whole row, and the panel asks for zero or more.
        Assert.True(user.Visitor.Sees("0 veya daha büyük") && user.Products.Length == 2);
        Enter(user, "InstantiateText", "10");
        Press(user, "XAxis2");
        // Dividing by 200 gives half the table's width in metres. For a table of 160 cm and a vase
        // of 20 cm, left is -0.8 and width 0.2, so the centres are expected at -0.8, -0.5 and
        // -0.2.
        var (left, width) = (-ProductSize.Of(table).X / 200, ProductSize.Of(vase).X / 100);
        var row = user.Products.Where(item => item != table).OrderBy(item => item.LocalPosition.X).ToArray();
        Assert.Equal(3, row.Length);
        Assert.All(row.Index(), item =>
            Assert.Equal(left - 0.1f + width / 2 + item.Index * (width + 0.1f), item.Item.LocalPosition.X, 0.03f)
        );

        // Given up, nothing of it stays.
        user.Visitor.Press(Key.Escape);
        // The vase is one of the three in the row, so giving up has to remove two copies and put
        // the vase itself back where it stood.
        Assert.Equal((stood, 2, true), (vase.LocalPosition, user.Products.Length, vase.Shown));
        Begin(user, vase, table);
        // A new start does not take over the 3 entered before: the count is 1 again and no
        // vertical button is chosen, which is index -1.
        Assert.Equal(
            (1, -1),
            (
                user.World.Find<ObjectFunctionalities>("SCRIPTS")!.InstantiateCountText,
                user.World.Find<ObjectFunctionalities>("SCRIPTS")!.Axes.VerticalIndex
            )
        );
        Press(user, "Below");
        Assert.Equal(0, vase.LocalPosition.Y, 2);
        Press(user, "Above");
        Press(user, "Finish");
        Assert.Equal(top, vase.LocalPosition.Y, 2);
        Assert.All(vase.All<MeshRenderer>(), part => Assert.Equal(Colour.Clear, part.Outline));
        // One undo leads past both Below and Above to the place before Begin, because only Finish
        // writes a step into the history.
        user.Gui.Bench.History.Undo();
        Assert.Equal(stood, vase.LocalPosition);
    }

    /// <summary>
    /// Thirty stools are asked for where far fewer fit. The row is cut short and still counts as a
    /// success; the number asked for appears in CollisionError.
    /// </summary>
    [Fact]
    public void A_row_beside_another_product_ends_at_the_wall_and_is_one_step()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (table, stool) = (user.Place(Article.BedsideTable, 0, 0), user.Place(Article.Pouf, -2, -1));
        var tools = Begin(user, stool, table);
        tools.InstantiateCountText = 30;
        Assert.True(tools.SimplePositioning(1));
        Assert.Contains("30", tools.CollisionError);
        var count = user.Products.Length;
        // The table is counted too, so this allows three to nine stools, the first of them
        // included.
        Assert.InRange(count, 4, 10);
        Assert.All(user.Products, item => Assert.True(Standing.IsInside(item, user.Room) && Standing.Met(item) is null));
        tools.RotateInstantiated();
        Press(user, "Finish");
        user.Gui.Bench.History.Undo();
        // Turning the copies came after placing them, yet a single undo removes both and leaves
        // the table and the first stool.
        Assert.Equal(2, user.Products.Length);
    }

    /// <summary>
    /// The same position, 5, is tried for two products on one wardrobe. The bedside table is
    /// refused for its height, while the vase, set to 30 cm, still fits under the ceiling.
    /// </summary>
    [Fact]
    public void Nothing_is_put_on_a_wardrobe_through_the_ceiling()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var wardrobe = user.Place(Article.Wardrobe200, 0, 1.9f);
        var dresser = user.Place(Article.BedsideTable, -2, -1);
        var vase = user.Place(Article.JugWithBranches, 2, -1);
        ProductSize.Set(vase, 0, 30, 0);
        Assert.False(Begin(user, dresser, wardrobe).SimplePositioning(5));
        // The refused attempt is still open and is given up before the tool starts for another
        // product.
        user.Visitor.Press(Key.Escape);
        Assert.True(Begin(user, vase, wardrobe).SimplePositioning(5));
    }

    [Fact]
    public void What_hangs_stays_on_its_wall_beside_and_above_others()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (one, other) = (user.Place(Article.WallCabinet60, 0, 0), user.Place(Article.OpenShelf, 0, 0));
        var tools = Begin(user, other, one);
        // It hangs there already.
        Assert.True(tools.SimplePositioning(2));
        // The shelf's centre lies 0.6 m to the negative side of the cabinet's. Further down the
        // same distance is expected with the opposite sign, after the shelf has changed sides.
        Assert.Equal(-0.6f, other.LocalPosition.X - one.LocalPosition.X, 2);
        Assert.Equal(one.LocalPosition.Z, other.LocalPosition.Z, 3);
        // A refused position does not end the tool: the calls below go on with the same one.
        Assert.False(tools.SimplePositioning(3));
        Assert.True(tools.InstantiatedObject(2));
        Assert.True(tools.InstantiateObjectYAxis(8));
        tools.FinishInstantiate();
        Assert.Equal(0.6f, other.LocalPosition.X - one.LocalPosition.X, 2);
        Assert.NotNull(user.Room.PlaceOf(other.Need<OnWall>()));

        // Furniture stands below it, on the floor.
        var dresser = user.Place(Article.BedsideTable, -2, -1);
        tools = Begin(user, dresser, one);
        Assert.True(tools.SimplePositioning(6));
        // A dot product below -0.99 means that the two Forward vectors are opposite to within
        // about eight degrees. Height 0 shows that the dresser took its side position from the
        // cabinet but not its height.
        Assert.True(
            Math.Abs(dresser.LocalPosition.X - one.LocalPosition.X) < 0.01f
                && Math.Abs(dresser.LocalPosition.Y) < 0.001f
                && Vector3.Dot(dresser.Forward, one.Forward) < -0.99f
        );
    }
}
