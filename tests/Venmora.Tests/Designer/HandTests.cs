/*
 * Drives a simulated user through moving products by hand and checks where they end up, whether
 * dragged, carried from a card or placed by typing a distance. Each test builds its own Furnisher
 * on the DemoServer the class shares, places products, acts with pointer or keys, lets frames pass
 * and reads positions. Carry and EnterLength hold the two longer gestures. Two scales meet here:
 * LocalPosition is in metres, while collider Bounds are five times as large, hence the factors of
 * 5.
 */
using System.Numerics;
using Engine;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>What a hand feels while it moves things: places, heights and lines that help, and numbers for those who know them.</summary>
public sealed class HandTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Puts the pointer at a place and keeps carrying the card there until the preview has settled.
    /// The result is the previewed product, or null where none is shown, so a caller that expects
    /// none must pass seen: false or the wait cannot end as it should.
    /// </summary>
    static SceneObject? Carry(Furnisher user, ObjectProperties card, Vector2 to, bool seen = true)
    {
        user.World.Input.Add(new InputEvent(InputKind.Move) { Position = to });
        user.Visitor.Frames(1);
        user.Visitor.Until(() =>
        {
            user.Gui.Placing.Carry(card);
            // "is not null" binds tighter than "==", so this compares the wanted state with
            // whether a product is shown. IsReady alone would not do, as the preview of an earlier
            // place could still be there.
            return user.Gui.Placing.IsReady && seen == user.Gui.Placing.Seen is not null;
        });
        user.Visitor.Frames(1);
        return user.Gui.Placing.Seen;
    }

    [Fact]
    public void What_leans_does_not_sink_into_the_floor_when_it_is_dragged()
    {
        using var user = new Furnisher(demo);
        var jug = user.Place(Article.JugWithBranches, 0, 0);
        user.Gui.Steps.Lean();
        user.Drag(user.OnScreen(jug), user.OnScreen(jug) + new Vector2(90, 0));
        Assert.True(jug.LocalPosition.X > 0.2f);
        // Bounds.Min.Y is the lowest world point of the leaning box, so it is held against the
        // floor's world height and not against zero.
        Assert.Equal(user.Room.Object.Position.Y, jug.Need<BoxCollider>().Bounds.Min.Y, 0.03f);
    }

    [Fact]
    public void What_leans_stands_on_the_floor_whatever_size_and_direction_it_gets()
    {
        using var user = new Furnisher(demo);
        var chair = user.Place(Article.Armchair, 0, 0);
        // Run again after each step, because leaning, resizing and turning each change how far the
        // box reaches below the product's own position.
        void Stands() => Assert.Equal(user.Room.Object.Position.Y, chair.Need<BoxCollider>().Bounds.Min.Y, 0.001f);
        user.Gui.Steps.Lean();
        Stands();
        Assert.Null(user.Gui.Steps.Resize(150, 0, 0));
        Stands();
        Assert.Null(user.Gui.Steps.Turn(90));
        Stands();
    }

    [Fact]
    public void A_card_shows_its_cabinet_beside_the_last_one_before_it_is_let_go()
    {
        using var user = new Furnisher(demo);
        var first = user.Place(Article.WallCabinet80, 0, 0);
        var card = user.Card(Article.WallCabinet80);
        // Somewhere beside it, and lower than it will hang.
        var cabinet = Carry(user, card, user.OnScreen(first.LocalPosition.X + 1, 0.9f, 2))!;
        // The pointer is 1 m to the right and 0.9 m up, yet the cabinet comes to 0.8 m, exactly
        // one cabinet width, and 145 cm above the floor. The offset is rounded to three places
        // because tuples compare floats exactly.
        Assert.Equal(
            (0.8f, 145),
            (MathF.Round(cabinet.LocalPosition.X - first.LocalPosition.X, 3), cabinet.Need<OnWall>().GetDistenceToDown())
        );
        Assert.NotEmpty(user.World.All<GuideLines>().Single().Lines);
        // What is being carried does not count as a product until Drop, so the first cabinet is
        // still alone here.
        Assert.Single(user.Products);
        var place = cabinet.LocalPosition;
        user.Gui.Placing.Drop(card);
        user.Visitor.Frames(2);
        // Dropping may not shift anything: the second position has to equal the previewed one
        // exactly.
        Assert.Equal([first.LocalPosition, place], user.Products.Select(product => product.LocalPosition));
        Assert.Empty(user.World.All<GuideLines>().Single().Lines);
    }

    [Fact]
    public void Over_another_product_the_side_is_asked_and_beside_it_the_new_one_steps_aside()
    {
        using var user = new Furnisher(demo);
        var sofa = user.Place(Article.Sofa, 0, 0);
        user.Touch.DeselectObject();
        var card = user.Card(Article.Armchair);
        Assert.Null(Carry(user, card, user.OnScreen(sofa), seen: false));
        Assert.All(sofa.All<MeshRenderer>(), part => Assert.True(part.Outline.A > 0));
        // Reach is measured in world units, so it is divided by 5 before it joins the metres
        // OnScreen takes. The pointer then is 10 cm beyond the sofa's edge, too near for a chair
        // centred on it, and the chair has to move over to touch nothing.
        var edge = sofa.Need<BoxCollider>().Reach(Vector3.UnitX) / 5;
        var chair = Carry(user, card, user.OnScreen(edge + 0.1f, 0, -0.3f))!;
        Assert.Null(Standing.Met(chair));
        Assert.All(sofa.All<MeshRenderer>(), part => Assert.Equal(0, part.Outline.A));
        // Back over the sofa the preview goes away, so Drop has nothing to place and the user is
        // told so.
        Carry(user, card, user.OnScreen(sofa), seen: false);
        user.Gui.Placing.Drop(card);
        user.Visitor.Frames(2);
        Assert.True(user.Visitor.Sees("Burada yer yok"));
    }

    [Fact]
    public void A_print_keeps_its_height_and_hangs_as_far_from_the_wall_as_somebody_types()
    {
        using var user = new Furnisher(demo);
        var print = user.Place(Article.FormsPrint, 0, 0);
        user.Drag(user.OnScreen(print), user.OnScreen(print) + new Vector2(0, 60));
        // Read after the first drag, which lifts the print by 60 pixels. It is this new height
        // that the sideways drag and the typed distances must keep.
        var (item, from, grip) = (print.Need<OnWall>(), print.LocalPosition, user.OnScreen(print));
        // The difference of two projected points on the back wall, at z = 2, gives a pointer path
        // of 2 m sideways and 10 cm up. The print follows sideways but ignores the small rise.
        user.Drag(grip, grip + user.OnScreen(from.X + 2, from.Y + 0.1f, 2) - user.OnScreen(from.X, from.Y, 2));
        Assert.Equal((from.Y, true), (print.LocalPosition.Y, print.LocalPosition.X > from.X + 1.9f));

        void EnterRight(string distance)
        {
            // The label is looked up by its text, so it needs frames to catch up with the current
            // distance first.
            user.Visitor.Frames(2);
            EnterLength(user, $"{item.GetDistenceToRight()} cm", distance);
        }
        // A refused one does not stay behind when a click ends the selection.
        EnterRight("900");
        user.Click(0, -1);
        user.Visitor.Frames(2);
        Assert.DoesNotContain("TypedLength", user.World.All<TextInput>().Select(input => input.Object.Name));
        user.Touch.Select(print);
        EnterRight("3");
        Assert.Equal(3, item.GetDistenceToRight());
        // Also one that is shorter than its label can be corrected.
        EnterRight("25");
        Assert.Equal((25, from.Y), (item.GetDistenceToRight(), print.LocalPosition.Y));
        // The keys are the room's again.
        user.Visitor.Press(Key.Left);
        Assert.Equal(30, item.GetDistenceToRight());
        user.Visitor.Press(Key.Delete);
        user.Visitor.Frames(2);
        Assert.Empty(user.Products);
        // Four steps go back: the deletion, the arrow key's 5 cm, the typed 25 and the typed 3.
        // The refused 900 is none of them. The print is then where the drag had left it.
        for (var i = 0; i < 4; i++)
            user.Gui.Bench.History.Undo();
        Assert.True(item.GetDistenceToRight() > 30);
    }

    static void EnterLength(Furnisher user, string shown, string typed)
    {
        // Several labels may show the same number; the first visible one is taken, and First
        // throws if there is none.
        var label = user.World.All<LengthLabel>().First(label => label.Object.ShownInTree && label.Length.Text == shown);
        var (corner, size) = user.World.Interface.PlaceOf(label.Object);
        // The interface counts y from the top and the pointer from the bottom, so the label's
        // middle has to be flipped by the window's height.
        user.Click(new Vector2(corner.X + size.X / 2, user.World.WindowSize.Y - corner.Y - size.Y / 2));
        user.Visitor.Type(typed);
        user.Visitor.Press(Key.Enter);
    }

    [Fact]
    public void Who_reads_from_right_to_left_types_distances_where_they_are_written_too()
    {
        using var user = new Furnisher(demo);
        Translation.Choose("AR");
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        user.Visitor.Frames(3);
        var written = user.World.All<WallDistances>().Single().Lengths.First(length => length.Text == $"{window.GetDistenceToRight()} cm");
        // Clicks the middle of the measured line as the camera projects it, not the label's place
        // in the interface as EnterLength does. So the field must open where the number is seen,
        // also in a mirrored layout.
        var middle = (Camera.Main!.WorldToScreen(written.From) + Camera.Main.WorldToScreen(written.To)) / 2;
        user.Click(new Vector2(middle.X, middle.Y));
        user.Visitor.Type("50");
        user.Visitor.Press(Key.Enter);
        Assert.Equal(50, window.GetDistenceToRight());
    }

    [Fact]
    public void Seen_from_above_a_few_centimetres_between_two_things_can_be_typed_too()
    {
        using var user = new Furnisher(demo);
        var (chair, stool) = (user.Place(Article.Armchair, 0, 0), user.Place(Article.BarStool, 1.2f, 0));
        user.Gui.Bench.Orbit.TopView();
        user.Touch.Select(stool);
        // The free gap in metres: the stool is to the right, so its left edge less the chair's
        // right edge, each divided by 5.
        float Between() => stool.Need<BoxCollider>().Bounds.Min.X / 5 - chair.Need<BoxCollider>().Bounds.Max.X / 5;
        foreach (var (typed, metres) in ((string, float)[])[("0,04", 0.04f), ("0,12", 0.12f)])
        {
            user.Visitor.Frames(5);
            // The label's text is made from world units, so the metres are multiplied by 5 again
            // to find it. The typed numbers use a decimal comma: "0,04" is 4 cm.
            EnterLength(user, MeasureLine_WorldCanvas.NumberToPlaceString(Between() * 5, 2), typed);
            Assert.Equal(metres, Between(), 0.002f);
        }
        // Whoever mends a mistyped one does not delete what he measures.
        user.Visitor.Frames(5);
        EnterLength(user, MeasureLine_WorldCanvas.NumberToPlaceString(Between() * 5, 2), "x");
        // The reason stays for as long as the field does.
        user.Visitor.Frames(600);
        Assert.True(user.Visitor.Sees("0 veya daha büyük bir sayı yazın."));
        // Takes away the "x" alone. If the key reached the room as well, the selected stool would
        // be deleted and the count of two below would fail.
        user.Visitor.Press(Key.Backspace);
        user.Visitor.Type("0,3");
        user.Visitor.Press(Key.Enter);
        Assert.Equal(2, user.Products.Count());
        Assert.Equal(0.3f, Between(), 0.002f);
        Assert.False(user.Visitor.Sees("0 veya daha büyük bir sayı yazın."));
    }

    [Fact]
    public void A_vase_stands_on_what_is_below_the_pointer_and_a_rug_lies_on_the_floor()
    {
        using var user = new Furnisher(demo);
        var table = user.Place(Article.CoffeeTable, 0, 0);
        var top = table.Need<BoxCollider>().Size.Y;
        var vase = user.Place(Article.JugWithBranches, 1.5f, -0.8f);
        // Moves the pointer by the difference between two projected points and not straight to the
        // goal, so it does not matter which point of the vase OnScreen(vase) grips.
        void Take(float x, float y, float z) =>
            user.Drag(
                user.OnScreen(vase),
                user.OnScreen(vase)
                    + user.OnScreen(x, y, z)
                    - user.OnScreen(vase.LocalPosition.X, vase.LocalPosition.Y, vase.LocalPosition.Z)
            );
        Take(0, top, 0);
        AssertNear(new(0, top, 0), vase.LocalPosition);
        Take(-1.5f, 0, -0.8f);
        AssertNear(new(-1.5f, 0, -0.8f), vase.LocalPosition);

        // A rug stays below.
        var rug = user.Place(Article.Rug, 0, -0.5f);
        Take(0, top, 0);
        user.Touch.DeselectObject();
        user.Touch.Select(rug);
        var grip = user.OnScreen(rug);
        user.Drag(grip, grip + new Vector2(0, 80));
        Assert.Equal(0, rug.LocalPosition.Y, 0.01);
        // A chair that leaves it stands on the floor again.
        var chair = user.Place(Article.Chair, 2, 1);
        // Set down by hand 12 mm up, the way something on a rug stands. The drag to x = -2.2
        // leaves the rug, and the height must drop to 0 and not stay at 0.012.
        chair.LocalPosition = new(-0.9f, 0.012f, rug.LocalPosition.Z);
        grip = user.OnScreen(chair);
        user.Drag(grip, grip + user.OnScreen(-2.2f, 0, -1) - user.OnScreen(chair.LocalPosition.X, 0, chair.LocalPosition.Z));
        Assert.Equal((true, 0f), (chair.LocalPosition.X < -2, MathF.Round(chair.LocalPosition.Y, 4)));

        static void AssertNear(Vector3 expected, Vector3 actual) =>
            Assert.True(Vector3.Distance(expected, actual) < 0.08f, $"{actual} instead of {expected}");
    }

    [Fact]
    public void A_vase_that_leaves_a_dresser_stands_on_the_floor_and_at_a_wall_on_the_dresser()
    {
        using var user = new Furnisher(demo);
        var dresser = user.Place(Article.Dresser, 0, 1.8f);
        var vase = user.Place(Article.JugWithBranches, 2, 0);
        // ProductSize counts in centimetres and LocalPosition in metres.
        var top = ProductSize.Of(dresser).Y / 100;
        vase.LocalPosition = dresser.LocalPosition with { Y = top };
        // At the height of one's eyes.
        var orbit = user.Gui.Bench.Orbit;
        user.Gui.Views.ShowUsual();
        orbit.IdealPitch = 3;
        // Ends the camera's movement at once. The points projected next have to belong to the
        // final view, or the drag would start and end at the wrong pixels.
        orbit.Arrive();
        var grip = user.OnScreen(vase);
        user.Drag(grip, grip + user.OnScreen(1, 0, -1) - user.OnScreen(vase.LocalPosition.X, top, vase.LocalPosition.Z));
        Assert.Equal(0, vase.LocalPosition.Y, 0.01f);

        user.Gui.Views.ShowFromAbove();
        orbit.Arrive();
        grip = user.OnScreen(vase);
        // The goal, z = 2.1, is already behind the wall at z = 2. The vase has to stay in the room
        // and so comes to stand on the dresser.
        user.Drag(grip, grip + user.OnScreen(0, 0, 2.1f) - user.OnScreen(vase.LocalPosition.X, 0, vase.LocalPosition.Z));
        Assert.Equal(top, vase.LocalPosition.Y, 0.01f);
    }

    /// <summary>
    /// What stands free turns where the room has become too narrow for it, and what has no place at all is asked about, small things too.
    /// </summary>
    [Theory]
    [InlineData(2.1f, true)]
    [InlineData(1.8f, false)]
    public void A_rug_finds_its_place_in_a_narrow_room_or_leaves_it(float width, bool stays)
    {
        using var user = new Furnisher(demo, [new(0, 0, 0), new(5, 0, 0), new(5, 0, 5), new(0, 0, 5)]);
        var rug = user.Place(Article.Rug, 0.5f, 0);
        // The quarter turn lays the rug's other side along x, the direction in which the room
        // shrinks. At 2.1 m it can still fit by turning; at 1.8 m it fits neither way, and the
        // message about the new plan appears.
        rug.LocalAngles = new(0, 90, 0);
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(width, 0, 0), new(width, 0, 5), new(0, 0, 5)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.Equal((stays, !stays), (user.Products.Contains(rug), user.Visitor.Sees("yeni planda yeri yok")));
        if (stays)
            Assert.True(Standing.IsInside(rug, user.Room));
    }
}
