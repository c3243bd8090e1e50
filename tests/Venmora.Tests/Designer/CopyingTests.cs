using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody copies products in a room of 6 × 4 m.</summary>
public sealed class CopyingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static ObjectFunctionalities ToolsOf(FurnishingTests.Furnisher user) => user.World.Find<ObjectFunctionalities>("SCRIPTS")!;

    static SceneObject Panel(FurnishingTests.Furnisher user) => user.Gui.CopyPanel.Object;

    static void Press(FurnishingTests.Furnisher user, string button)
    {
        user.Visitor.Frames(1);
        user.World.Interface.Click(Panel(user).Tree().First(item => item.Name == button));
        user.Visitor.Frames(1);
    }

    static void Enter(FurnishingTests.Furnisher user, string field, string text)
    {
        var input = Panel(user).Tree().First(item => item.Name == field).FirstBelow<TextInput>(hiddenToo: true)
            ?? throw new InvalidOperationException(field);
        user.World.Interface.Focus = input.Object;
        user.World.Input.Add(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl });
        user.Visitor.Press(Key.A);
        user.World.Input.Add(new InputEvent(InputKind.KeyUp) { Key = Key.LeftControl });
        user.Visitor.Type(text);
        user.Visitor.Press(Key.Enter);
        user.Visitor.Frames(1);
    }

    [Fact]
    public void The_grey_tool_says_why_a_kitchen_unit_is_not_copied()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var (unit, stool) = (user.Place(Article.BaseCabinet60, 0, 0), user.Place(Article.BarStool, -2, 0));
        var tool = user.Gui.CopyPanel.Tool.Button;
        foreach (var (product, copies, words) in new[] { (unit, false, "Mutfak dolapları kitaplıktan eklenir"), (stool, true, "Kopyala") })
        {
            user.Touch.DeselectObject();
            user.Touch.Select(product);
            user.Visitor.Frames(1);
            Assert.Equal((copies, words), (tool.Need<Button>().Interactable, tool.Need<Tooltip>().Text));
        }
    }

    [Fact]
    public void Six_bar_stools_from_one_are_one_step()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var history = user.Gui.Bench.History;
        var stool = user.Place(Article.BarStool, -2, 0);
        var width = ProductSize.Of(stool).X / 100;
        user.Gui.CopyPanel.Open();
        Enter(user, "CopyCount", "5");
        Enter(user, "CopyText", "15");
        // A new direction replaces the row before, and a mistyped gap leaves it.
        Press(user, "Side3");
        Press(user, "Side1");
        Enter(user, "CopyText", "on beş");
        Press(user, "Side2");
        Assert.True(user.Visitor.Sees("0 veya daha büyük"));
        var row = user.Products.OrderBy(item => item.LocalPosition.X).ToArray();
        Assert.Equal(6, row.Length);
        Assert.All(row.Index(), item => Assert.Equal(-2 + item.Index * (width + 0.15f), item.Item.LocalPosition.X, 2));
        Assert.Equal(6, row.Select(item => item.Need<ObjectProperties>().ObjectID).Distinct().Count());
        var gap = Panel(user).Tree().First(item => item.Name == "CopyText");
        user.World.Interface.Focus = gap;
        user.Visitor.Press(Key.Escape);
        Assert.Equal(("15", false), (gap.Need<TextInput>().Text, user.Visitor.Sees("0 veya daha büyük")));
        Enter(user, "CopyCount", "0");
        Assert.True(user.Visitor.Sees("1 ile 99"));

        Press(user, "Done");
        Assert.Equal((false, 6), (user.Touch.IsObjectSelected, user.Products.Length));
        history.Undo();
        Assert.Equal([stool], user.Products);
        history.Redo();
        Assert.Equal(6, user.Products.Length);
        // A copy is a product like the others.
        var last = row[^1];
        user.Drag(user.OnScreen(last), user.OnScreen(last));
        user.Click(user.OnScreen(last));
        Assert.Equal(last, user.Touch.selectedObject);
    }

    [Fact]
    public void A_turned_armchair_is_copied_along_its_own_side_and_not_into_things()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var chair = user.Place(Article.Armchair, -1.5f, 0);
        user.Gui.Hand.Turn(45);
        var (tools, size) = (ToolsOf(user), ProductSize.Of(chair) / 100);
        Assert.Null(user.Gui.Copies.Make(chair.Right, 0.1f, 1));
        var copy = Assert.Single(user.Gui.Copies.Made);
        Assert.Equal(size.X + 0.1f, Vector3.Distance(chair.LocalPosition, copy.LocalPosition), 2);
        Assert.True(Vector3.Dot(copy.Position - chair.Position, chair.Right) > 0);

        // Painted later, only one of them changes.
        var part = chair.All<MeshRenderer>().First();
        part.Material!.Colour = new Colour(1, 0, 0);
        Assert.NotEqual(part.Material.Colour, copy.All<MeshRenderer>().First().Material!.Colour);

        user.Gui.Copies.Keep();
        Assert.Equal("Kopyaladığınız obje duvarın içine yerleştirildi, tekrar deneyiniz", user.Gui.Copies.Make(-chair.Right, 50, 1));
        Assert.NotNull(user.Gui.Copies.Make(chair.Right, 0, 30));
        Assert.All(user.Gui.Copies.Made, item => Assert.True(Standing.IsInside(item, user.Room) && Standing.Met(item) is null));
    }

    [Fact]
    public void Copies_that_touch_each_other_turn_and_none_of_them_is_left_when_they_are_given_up()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var chair = user.Place(Article.Chair, -2, 0);
        user.Gui.Saving.Unsaved.Taken();
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 2));
        for (var turned = 45; turned <= 90; turned += 45)
        {
            Assert.True(user.Gui.Copies.RotateCopiedObjects());
            Assert.Equal(2, user.Gui.Copies.Made.Count);
            Assert.All(user.Gui.Copies.Made, copy =>
                Assert.Equal((turned, null), ((int)MathF.Round(copy.WorldAngles.Y - chair.WorldAngles.Y + 360) % 360, Standing.Met(copy)))
            );
        }
        Assert.True(user.Gui.Saving.Changed);
        Assert.NotNull(user.Gui.Copies.Make(Vector3.UnitX, 50, 2));
        Assert.False(user.Gui.Saving.Changed);
    }

    [Fact]
    public void What_stands_on_a_table_is_copied_up_to_its_edge()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var table = user.Place(Article.ExtendingTable, 0, 0);
        var vase = user.Place(Article.JugWithBranches, 0, 0);
        vase.LocalPosition = new(0, ProductSize.Of(table).Y / 100, 0);
        user.Gui.Saving.Unsaved.Taken();
        Assert.NotNull(user.Gui.Copies.Make(vase.Right, 0.1f, 30));
        Assert.True(user.Gui.Saving.Changed);
        var reach = ProductSize.Of(table).X / 200;
        Assert.NotEmpty(user.Gui.Copies.Made);
        Assert.All(user.Gui.Copies.Made, copy => Assert.True(Math.Abs(copy.LocalPosition.X) < reach));
    }

    [Fact]
    public void Windows_are_copied_as_far_as_the_wall_is_free_and_pieces_fill_a_length()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var window = user.Place(Article.DoubleWindow, 0, 0);
        var item = window.Need<OnWall>();
        item.Shift(0.8f - user.Room.PlaceOf(item)!.Value.X, 0);
        var tools = ToolsOf(user);
        // 600 cm: three more with 10 cm between them, not five.
        Assert.Contains("3", user.Gui.Copies.Make(window.Right, 0.1f, 5));
        user.Visitor.Frames(2);
        Assert.Equal(
            [10, 160, 310, 460],
            user.Products.Select(other => (int)MathF.Round((user.Room.PlaceOf(other.Need<OnWall>())!.Value.X - 0.7f) * 100)).Order()
        );
        Assert.Equal(4, user.Room.PlaceOf(item)!.Value.Wall.Openings.Count());
        Assert.Equal("Ürün yerleşimi yapılamadı.", user.Gui.Copies.Make(-window.Right, 0, 1));

        Assert.NotNull(user.Gui.Copies.Repeat(6, 0));
        Assert.NotNull(user.Gui.Copies.Repeat(5, 1.4f));
        Assert.Contains("99", user.Gui.Copies.Repeat(5, 1.3999f));
        Assert.Equal(140, item.Dimensions.X);
        Assert.Null(user.Gui.Copies.Repeat(5, 0));
        Assert.Equal(
            [10, 177, 343],
            user.Products.Select(other =>
                    (int)MathF.Round((user.Room.PlaceOf(other.Need<OnWall>())!.Value.X - other.Need<OnWall>().size.X / 2) * 100)
                )
                .Order()
        );
        user.Gui.Bench.History.Undo();
        Assert.Equal((140, 1), (item.Dimensions.X, user.Products.Length));

        // A single piece takes the place of copies on trial, and nothing is on trial any more.
        Assert.Null(user.Gui.Copies.Make(window.Right, 1, 1));
        Assert.Null(user.Gui.Copies.Repeat(1.5f, 0));
        user.Gui.Saving.Unsaved.Taken();
        Assert.False(user.Gui.Saving.Changed);
    }

    [Fact]
    public void A_group_is_copied_as_a_whole()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        SceneObject[] pair = [user.Place(Article.Armchair, -2, -0.5f), user.Place(Article.Pouf, -1, -0.5f)];
        var tools = ToolsOf(user);
        user.Gui.Group.Toggle();
        user.Click(user.OnScreen(pair[0]));
        Assert.Equal(2, tools.Grouped.Count);
        Assert.Null(user.Gui.Copies.Make(Vector3.UnitX, 0, 1));
        var moved = user
            .Gui.Copies.Made.Zip(pair.OrderBy(item => tools.Grouped.ToList().IndexOf(item)), (copy, source) =>
                copy.LocalPosition - source.LocalPosition
            )
            .ToArray();
        Assert.Equal(2, moved.Length);
        Assert.True(
            Vector3.Distance(moved[0], moved[1]) < 1e-3f && moved[0].X > 1.5f && Math.Abs(moved[0].Z) < 1e-3f,
            $"{moved[0]} {moved[1]}"
        );
        Assert.All(user.Gui.Copies.Made, copy => Assert.Null(copy.Get<ObjectGrouped>()));
    }

    [Fact]
    public void A_placed_product_goes_beside_another_one_or_back_to_where_it_was()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var table = user.Place(Article.BedsideTable, 1, 0);
        var chair = user.Place(Article.Pouf, -2, -1);
        var (tools, stood) = (ToolsOf(user), chair.LocalPosition);
        tools.PositionObject();
        user.Click(user.OnScreen(table));
        Assert.True(user.Visitor.Sees("Yanına yerleştir") && !chair.Shown);
        Assert.True(tools.SimplePositioning(2));
        user.Visitor.Press(Key.Escape);
        Assert.Equal((true, stood), (chair.Shown, chair.LocalPosition));

        user.Touch.Select(chair);
        tools.PositionObject();
        user.Click(user.OnScreen(table));
        Assert.True(tools.SimplePositioning(2));
        tools.FinishInstantiate();
        var apart = (ProductSize.Of(table).X + ProductSize.Of(chair).X) / 200;
        Assert.Equal(1 - apart, chair.LocalPosition.X, 2);
        user.Gui.Bench.History.Undo();
        Assert.Equal(stood, chair.LocalPosition);
    }
}
