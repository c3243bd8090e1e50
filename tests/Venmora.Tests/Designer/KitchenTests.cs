/*
 * Furnishes rooms through the same tools a user has and checks where kitchen units land, how they
 * follow a changed plan, and what is measured, counted and priced. Most tests open a room, set a
 * first unit with Place and let Card add the others, each beside the unit that is selected at that
 * moment; PlaceObjectRightLeft changes the side on which the run goes on. Order therefore matters:
 * a new unit becomes the selected one, and tools without a unit argument act on it. Positions of
 * products count from the middle of the room, while AssertStands takes them from its lower left
 * corner.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Backend.Catalogue;
using Venmora.Designer;
using Venmora.Designer.Measure;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Designer;

/// <summary>Somebody clicks a kitchen together. Places are in metres from the room's lower left corner.</summary>
public sealed class KitchenTests(DemoServer demo) : IClassFixture<DemoServer>
{
    static KitchenController ToolsOf(FurnishingTests.Furnisher user) => user.World.Find<KitchenController>("SCRIPTS")!;

    /// <summary>A room of 4.1 × 4.6 m with a window over the sink's place.</summary>
    static FurnishingTests.Furnisher Begin(DemoServer demo)
    {
        // Seen from the middle, the walls of this room are at x = ±2.05 and z = ±2.3, which is
        // where many expected numbers below come from.
        var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(0, 0, 4.6f), new(4.1f, 0, 4.6f), new(4.1f, 0, 0)], 2.7f);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        window.Move(new Ray(user.Room.Object.PointToWorld(new(0.15f, 1.5f, 0)), Vector3.UnitZ));
        // Move may leave the window a little off, so the rest of the way is made up here. Its
        // middle is then at x = 0.15, which is 2.2 m from the left corner, just where the sink is
        // expected.
        window.Shift(0.15f - window.Object.LocalPosition.X, 0);
        window.HangAbove(0.92f);
        return user;
    }

    /// <summary>
    /// Chooses a card and returns the one product that this adds, leaving it selected. The change
    /// is made to the card before it is chosen, so the placing already sees it.
    /// </summary>
    static SceneObject Card(FurnishingTests.Furnisher user, string code, Action<ObjectProperties>? change = null)
    {
        var (before, card) = (user.Products, user.Card(code));
        change?.Invoke(card);
        user.Gui.Placing.Choose(card);
        // The request to click somewhere ends the wait as well. Nothing has been added then, and
        // the assertion below fails at once instead of after a long wait.
        user.Visitor.Until(() => user.Products.Length > before.Length || user.Visitor.Sees("tıklayın"));
        return Assert.Single(user.Products.Except(before));
    }

    /// <summary>
    /// Looks for a unit by its code near a place given from the lower left corner, with its front
    /// turned by yaw degrees: 180 looks to -Z, 270 to -X. Height is left out of the comparison.
    /// </summary>
    static void AssertStands(FurnishingTests.Furnisher user, string code, float x, float z, float yaw)
    {
        // Half of 4.1 and half of 4.6 lead from the corner to the middle: (0.3, 4.31) becomes
        // (-1.75, 2.01). The method therefore fits only the room that Begin makes.
        var at = new Vector3(x - 2.05f, 0, z - 2.3f);
        // Some codes stand in the room twice, such as the two wall cabinets of the whole kitchen,
        // so the nearest one is judged.
        var unit = user
            .Products.Where(item => item.Need<ObjectProperties>().kodu == code)
            .MinBy(item => Vector3.Distance(item.LocalPosition with { Y = 0 }, at))!;
        Assert.True(
            Vector3.Distance(unit.LocalPosition with { Y = 0 }, at) < 0.005f,
            $"{code}: {unit.LocalPosition with { Y = 0 }} instead of {at}"
        );
        // Products with OnWall have their forward direction towards the wall, the others away from
        // it; the sign makes yaw mean the same for both.
        var front = unit.Get<OnWall>() is null ? unit.Forward : -unit.Forward;
        Assert.True(
            Vector3.Distance(front, new(MathF.Sin(float.DegreesToRadians(yaw)), 0, MathF.Cos(float.DegreesToRadians(yaw)))) < 0.01f,
            $"{code} looks to {front}"
        );
    }

    /// <summary>
    /// Six units of 0.9 m need 5.4 m of the 6 m wall and so have to pass below the window, whose
    /// lower edge is at 0.84 m. Card itself asserts that each one finds its place.
    /// </summary>
    [Fact]
    public void A_run_goes_on_under_a_window_that_reaches_a_little_below_its_worktop()
    {
        using var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(0, 0, 4), new(6, 0, 4), new(6, 0, 0)]);
        var window = user.Place(Article.DoubleWindow, 0, 0).Need<OnWall>();
        window.Move(new Ray(user.Room.Object.PointToWorld(new(0, 1.5f, 0)), Vector3.UnitZ));
        Assert.True(window.HangAbove(0.84f));
        user.Place(Article.DrawerCabinet90, -2.5f, 1.8f);
        ToolsOf(user).PlaceObjectRightLeft();
        for (var i = 0; i < 5; i++)
            Card(user, Article.DrawerCabinet90);
    }

    /// <summary>
    /// Gives the room a new rectangle as a change of the plan does. The walls have to be rebuilt
    /// after the corners are set, and the frames let the products follow before anything is
    /// checked.
    /// </summary>
    static void Resize(FurnishingTests.Furnisher user, float width, float depth = 4)
    {
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(0, 0, depth), new(width, 0, depth), new(width, 0, 0)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
    }

    [Theory]
    [InlineData(4)]
    [InlineData(4.5f)]
    public void A_kitchen_whose_wall_has_become_too_short_goes_to_the_next_one(float depth)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var kitchen = user.Place(Article.KitchenSet, 0, 1.6f);
        Resize(user, 3.5f, depth);
        // The new side walls are 1.75 m from the middle. Sizes are in centimetres, so Z / 200 is
        // half the depth in metres; Math.Abs accepts the left wall as well as the right one.
        Assert.Equal(1.75f - ProductSize.Of(kitchen).Z / 200, Math.Abs(kitchen.Need<BoxCollider>().Middle.X) / RoomSpace.Metre, 2);
    }

    /// <summary>
    /// Undo has to bring the camera back along with the walls: if the view already is the usual
    /// one, ShowUsual changes nothing in the three values taken before it.
    /// </summary>
    [Fact]
    public void Whoever_takes_a_new_plan_back_sees_all_of_the_room_again()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        user.Place(Article.DrawerCabinet90, 0, 1.8f);
        Resize(user, 3);
        user.Gui.Bench.History.Undo();
        var orbit = user.Gui.Bench.Orbit;
        var seen = (orbit.IdealDistance, orbit.IdealYaw, orbit.IdealPanOffset);
        user.Gui.Views.ShowUsual();
        Assert.Equal((orbit.IdealDistance, orbit.IdealYaw, orbit.IdealPanOffset), seen);
    }

    /// <summary>
    /// The two sides are mirror images. In the room of 5 m the middle of the cabinet is half its
    /// width away from x = ±2.5, and only at the right is it mirrored by a negative X scale.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_corner_cabinet_on_the_wall_has_its_closed_side_in_the_corner(int side)
    {
        using var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(0, 0, 3), new(5, 0, 3), new(5, 0, 0)]);
        // The pointer has to be near the corner, and a frame has to pass with it there, before the
        // card is dropped.
        user.World.Input.Add(new InputEvent(InputKind.Move) { Position = user.OnScreen(side * 2.4f, 1.8f, 1.5f) });
        user.Visitor.Frames(1);
        user.Gui.Placing.Drop(user.Card(Article.CornerWallCabinet));
        user.Visitor.Until(() => user.Products.Length == 1);
        var cabinet = user.Products[0];
        Assert.Equal(
            (side * (2.5f - ProductSize.Of(cabinet).X / 200), side > 0),
            (MathF.Round(cabinet.LocalPosition.X, 3), cabinet.LocalScale.X < 0)
        );
    }

    [Theory]
    [InlineData(Article.WallCabinet80)]
    [InlineData(Article.BaseCabinet80)]
    public void A_unit_that_gets_another_width_stays_with_its_neighbour(string code)
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var first = user.Place(code, 0, 1.8f);
        var second = Card(user, code);
        foreach (var width in (float[])[55, 90])
        {
            // Resize works on the selected unit, which is the second one after Card. Null means
            // that it had nothing to object.
            Assert.Null(user.Gui.Steps.Resize(width, 0, 0));
            // The neighbour keeps its 80 cm, so the middles are half of both widths apart: (0.8 +
            // 0.55) / 2 = 0.675 m, then (0.8 + 0.9) / 2 = 0.85 m. The second width also shows that
            // the unit comes closer and moves away again.
            Assert.Equal((0.8f + width / 100) / 2, Math.Abs(second.LocalPosition.X - first.LocalPosition.X), 0.005f);
        }
    }

    /// <summary>The records of other makers may leave it out.</summary>
    [Fact]
    public void An_upper_cabinet_without_a_height_hangs_below_the_ceiling()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var below = user.Place(Article.BaseCabinet80, 0, 1.8f);
        var cabinet = Card(user, Article.WallCabinet80, card => card.kumasAtilabilir8_KumasIsımleri = "");
        // The cabinet touches the ceiling at 2.8 m, so its middle is half its height below that.
        // It has the X of the unit beneath, and Z = 2 is the wall itself, since hanging products
        // have their origin there.
        Near(new(below.LocalPosition.X, 2.8f - ProductSize.Of(cabinet).Y / 200, 2), cabinet.LocalPosition);
    }

    [Fact]
    public void A_hood_that_is_not_made_for_walls_goes_over_the_stove_and_the_run_goes_on_beside_it()
    {
        using var user = new FurnishingTests.Furnisher(demo);
        var stove = user.Place(Article.HobCabinet, 0, 1.8f);
        // A floor cabinet is turned into a hood by its type alone, so it brings nothing that would
        // fasten it to a wall.
        var hood = Card(user, Article.BaseCabinet60, card => card.objectType = ObjectType.Fan);
        // The hood starts 0.6 m above the top of the stove and keeps its X and Z.
        Near(stove.LocalPosition with { Y = ProductSize.Of(stove).Y / 100 + 0.6f }, hood.LocalPosition);
        var next = Card(user, Article.BaseCabinet60);
        // The hood was placed last, yet the run goes on from the stove: on the floor and 0.6 m to
        // the side, half of one 60 cm unit and half of the other.
        Assert.Equal((0, 0.6f), (next.LocalPosition.Y, MathF.Round(Math.Abs(next.LocalPosition.X - stove.LocalPosition.X), 2)));
    }

    /// <summary>
    /// Compares places to within a centimetre and names both when they differ, which an exact
    /// comparison of floats could not allow for.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} instead of {expected}");

    /// <summary>
    /// As long as the corner exists, the run moves with it as one piece; a plan that cuts the
    /// corner off leaves the cabinet no place.
    /// </summary>
    [Fact]
    public void A_kitchen_goes_round_its_corner_with_the_wall_and_is_asked_about_when_the_corner_is_gone()
    {
        using var user = Begin(demo);
        var corner = user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        var next = Card(user, Article.BaseCabinet60);
        var apart = next.LocalPosition - corner.LocalPosition;
        foreach (var width in (float[])[3.9f, 4.6f])
        {
            Resize(user, width, 4.6f);
            // The corner cabinet measures 90 cm each way, so its middle stays 0.45 m from the
            // right wall: 1.5 for a width of 3.9 and 1.85 for 4.6.
            Assert.Equal(width / 2 - 0.45f, corner.LocalPosition.X, 0.001f);
            Assert.True(Vector3.Distance(apart, next.LocalPosition - corner.LocalPosition) < 1e-3f);
        }
        // A slanted wall from (1.8, 4.6) to (4.6, 1.8) takes the place of the right angle in which
        // the cabinet stood.
        user.Gui.Bench.Plan.Apartment.SetCorners([new(0, 0, 0), new(0, 0, 4.6f), new(1.8f, 0, 4.6f), new(4.6f, 0, 1.8f), new(4.6f, 0, 0)]);
        user.Gui.Bench.Plan.UpdateWallsOn3DScene();
        user.Visitor.Frames(20);
        Assert.DoesNotContain(corner, user.Products);
        Assert.True(user.Visitor.Sees("yeni planda yeri yok"));
    }

    /// <summary>
    /// Steps are counted in the order in which the cards were chosen, not in the order in which
    /// their models arrive.
    /// </summary>
    [Fact]
    public void Of_units_that_are_still_on_their_way_a_step_back_gives_up_the_last_one()
    {
        using var user = Begin(demo);
        var (history, codes) = (user.Gui.Bench.History, (string[])[Article.BaseCabinet60, Article.Dishwasher, Article.SinkCabinet]);
        user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        // The first model comes late, so all three units are still being placed when the steps
        // below are taken.
        demo.Server.Faults.Add(new Fault(user.Card(codes[0]).urunSayfaURL!, FaultKind.Late));
        foreach (var code in codes)
            user.Gui.Placing.Choose(user.Card(code));
        // Two steps back give up the sink and the dishwasher, and one forward brings the
        // dishwasher back. The first two codes are left, in the order of choosing.
        history.Undo();
        history.Undo();
        history.Redo();
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => !user.Gui.Placing.IsBusy);
        Assert.Equal(codes[..2], user.Products[^2..].Select(unit => unit.Need<ObjectProperties>().kodu));
    }

    /// <summary>
    /// The back wall comes from z = 2.3 to z = 2 and pushes the run 0.3 m into the room, towards
    /// the pouf in front of it. The kitchen keeps its shape and the pouf has to give way, but no
    /// product may be lost.
    /// </summary>
    [Fact]
    public void A_pouf_steps_aside_for_a_kitchen_that_comes_with_its_wall()
    {
        using var user = Begin(demo);
        var corner = user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        var next = Card(user, Article.BaseCabinet60);
        var pouf = user.Place(Article.Pouf, next.LocalPosition.X, 1.2f);
        var (apart, all) = (next.LocalPosition - corner.LocalPosition, user.Products);
        Resize(user, 4.1f, 4);
        Assert.Equal(all, user.Products);
        Assert.Equal(2 - 0.45f, corner.LocalPosition.Z, 0.001f);
        Assert.True(Vector3.Distance(apart, next.LocalPosition - corner.LocalPosition) < 1e-3f);
        Assert.True(Standing.IsFree(pouf, user.Room));
    }

    /// <summary>Six units of 90 cm along a wall that is made shorter, and as long as it was.</summary>
    [Fact]
    public void A_shorter_wall_keeps_the_units_that_fit_and_asks_about_the_others()
    {
        using var user = new FurnishingTests.Furnisher(demo, [new(0, 0, 0), new(0, 0, 4), new(6, 0, 4), new(6, 0, 0)]);
        user.Place(Article.DrawerCabinet90, -2.5f, 1.8f);
        // The first unit stands at the left end, so the run has to go on to the other side to find
        // room for five more.
        ToolsOf(user).PlaceObjectRightLeft();
        while (user.Products.Length < 6)
            Card(user, Article.DrawerCabinet90);
        // The vase is put on top of the sixth unit, to see that things standing on a unit come
        // back with it. It makes seven products in all.
        var vase = user.Place(Article.JugWithBranches, 0, -1);
        vase.Position = user.Products[5].Need<BoxCollider>().Middle with { Y = user.Products[5].Need<BoxCollider>().Bounds.Max.Y };
        var all = user.Products;
        // Places are taken relative to the walls, because the middle of the room moves when only
        // one side gets shorter, and units that stay beside the same corner would seem to have
        // moved.
        Vector3[] Places() => [.. all.Select(item => user.Room.wallsGO!.PointToLocal(item.Position))];
        void AssertAllStand(Vector3[] places)
        {
            // Compared as sets, since products that went away and came back may stand in another
            // order. The loop after it then checks each one's place.
            Assert.Equal(all.ToHashSet(), [.. user.Products]);
            foreach (var (item, place, now) in all.Zip(places, Places()))
                Assert.True(Vector3.Distance(place, now) < 0.002f, $"{item.Name}: {now} instead of {place}");
        }
        var stood = Places();
        Resize(user, 4);
        // Four units take 3.6 m of the 4 m wall and a fifth would need 4.5 m. Two of the seven
        // products are taken out, and the message names one and counts 1 more.
        Assert.Equal(5, user.Products.Length);
        Assert.Equal(stood[..4], Places()[..4], (one, other) => Vector3.Distance(one, other) < 0.002f);
        Assert.All(user.Products, item => Assert.True(Standing.IsFree(item, user.Room)));
        Assert.Contains(user.Visitor.Words, said => said.Contains("yeni planda yeri yok") && said.Contains("1 ürün daha"));
        // The length is typed back before anybody has answered.
        Resize(user, 6);
        AssertAllStand(stood);
        // With the old length back there is nothing left to ask, so the question has to end by
        // itself.
        Assert.Null(user.Gui.Bench.Modes.Current);

        Resize(user, 4);
        // A click gives the first of the two its place, which makes six products, and the next
        // question no longer counts another one.
        user.Click(0, 0);
        Assert.Equal(6, user.Products.Length);
        Assert.Contains(user.Visitor.Words, said => said.Contains("yeni planda yeri yok") && !said.Contains("1 ürün daha"));
        user.Gui.Bench.Modes.End();
        // One step back undoes the new plan together with the unit that was placed by the click,
        // so all seven products stand as before in a room of 6 m.
        user.Gui.Bench.History.Undo();
        user.Visitor.Frames(5);
        AssertAllStand(stood);
        Assert.Equal(6, user.Room.Corners.Max(corner => corner.X));
        user.Gui.Bench.History.Redo();
        user.Visitor.Frames(5);
        // The step forward repeats both as well: the wall of 4 m and the six products that were
        // left after the click.
        Assert.Equal((6, 4f), (user.Products.Length, user.Room.Corners.Max(corner => corner.X)));
        user.Gui.Bench.History.Undo();

        // The wall behind them comes closer, and they with it. Designs are stored with places that are cut off.
        all[2].Position += new Vector3(0.002f, 0, 0);
        // Only the depth changes, from 4 m to 3.5 m, so everything is expected 0.5 m nearer in Z
        // and nowhere else. The tolerance of a centimetre covers the small shift made above.
        Resize(user, 6, 3.5f);
        Assert.Equal(all.Length, user.Products.Length);
        foreach (var (before, now) in stood.Zip(Places()))
            Assert.True(Vector3.Distance(before - new Vector3(0, 0, 0.5f), now) < 0.01f, $"{now} after {before}");
    }

    /// <summary>
    /// The corner cabinet is the only unit with a given place. From it one run goes left along the
    /// back wall, and after the change of side the other goes along the right wall.
    /// </summary>
    [Fact]
    public void A_whole_kitchen_takes_one_click_in_the_corner_and_one_on_each_card()
    {
        using var user = Begin(demo);
        user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        foreach (
            var code in (string[])
                [Article.BaseCabinet60, Article.SinkCabinet, Article.Dishwasher, Article.FridgeCabinet, Article.LarderCabinet]
        )
            Card(user, code);
        ToolsOf(user).PlaceObjectRightLeft();
        foreach (
            var code in (string[])
                [
                    Article.HobCabinet,
                    Article.DrawerCabinet80,
                    Article.EndShelf,
                    Article.WallCabinet60,
                    Article.OpenShelf,
                    Article.CurvedHood,
                    Article.WallCabinet60,
                ]
        )
            Card(user, code);

        // The back wall is filled exactly: 0.6 + 0.6 + 0.6 + 0.8 + 0.6 + 0.9 = 4.1 m from the
        // larder to the corner cabinet. A middle follows from the widths before it, as for the
        // sink: 1.8 + 0.4 = 2.2.
        AssertStands(user, Article.LarderCabinet, 0.3f, 4.31f, 180);
        AssertStands(user, Article.FridgeCabinet, 0.9f, 4.31f, 180);
        AssertStands(user, Article.Dishwasher, 1.5f, 4.3f, 180);
        AssertStands(user, Article.SinkCabinet, 2.2f, 4.3f, 180);
        AssertStands(user, Article.BaseCabinet60, 2.9f, 4.3f, 180);
        AssertStands(user, Article.CornerCabinet, 3.65f, 4.15f, 270);
        // Along the right wall the corner cabinet ends at 4.6 - 0.9 = 3.7. The hob reaches from
        // there to 3.1, the drawers to 2.3 and the shelf to 2.0.
        AssertStands(user, Article.HobCabinet, 3.8f, 3.4f, 270);
        AssertStands(user, Article.DrawerCabinet80, 3.8f, 2.7f, 270);
        AssertStands(user, Article.EndShelf, 3.8f, 2.15f, 270);
        // What hangs has its origin on the wall itself, so these have z = 4.6 or x = 4.1. The hood
        // shares z = 3.4 with the hob below it.
        AssertStands(user, Article.WallCabinet60, 3.2f, 4.6f, 180);
        AssertStands(user, Article.OpenShelf, 3.8f, 4.6f, 180);
        AssertStands(user, Article.CurvedHood, 4.1f, 3.4f, 270);
        AssertStands(user, Article.WallCabinet60, 4.1f, 2.6f, 270);

        // Fronts take a colour without the insides of their drawers.
        var drawers = user.Products.Single(item => item.Need<ObjectProperties>().kodu == Article.DrawerCabinet80);
        Assert.Equal(drawers.Child("govde")!.Layer, drawers.Child("cekmece_ici_alt")!.Layer);

        // The wall is full to the left: the user is asked for a place.
        ToolsOf(user).PlaceObjectRightLeft();
        var (before, history) = (user.Products.Length, user.Gui.Bench.History);
        // Card cannot be used here, as it insists on a new product and this choice only leads to
        // the request for a place.
        user.Gui.Placing.Choose(user.Card(Article.BaseCabinet40));
        user.Visitor.Until(() => user.Visitor.Sees("tıklayın"));
        Assert.Equal(before, user.Products.Length);
        user.Visitor.Press(Key.Escape);

        // Undone and done again, everything is where it was.
        var places = user.Products.ToDictionary(item => item, item => Pose.Of(item));
        // Thirteen steps are the corner cabinet, the five cards to its left and the seven after
        // it. The window that Begin hung is older and stays.
        for (var i = 0; i < 13; i++)
            history.Undo();
        Assert.Equal(before - 13, user.Products.Length);
        for (var i = 0; i < 13; i++)
            history.Redo();
        Assert.All(places, place => Assert.True(Vector3.Distance(place.Value.Position, place.Key.LocalPosition) < 1e-3f));
    }

    /// <summary>
    /// Each drag ends with a landing that looks for a neighbour or a wall near by, and each is one
    /// step of the history.
    /// </summary>
    [Fact]
    public void A_dragged_unit_turns_to_the_next_wall_and_lands_beside_its_neighbour()
    {
        using var user = Begin(demo);
        var lines = user.World.Find("InGameUI")!.Tree().Select(item => item.Get<DimensionLines>()).OfType<DimensionLines>().Single();
        var first = user.Place(Article.BaseCabinet60, 0, 2.2f);
        var second = Card(user, Article.BaseCabinet40);
        var history = user.Gui.Bench.History;
        Assert.Equal(second, user.Touch.selectedObject);

        // Let go a hand's breadth beside the other one.
        var start = second.LocalPosition;
        user.Drag(user.OnScreen(second), user.OnScreen(second) + new Vector2(0, -110));
        Assert.Null(lines.Place);
        var away = second.LocalPosition;
        // The unit is held at a point of its picture, not at its origin. So the way between two
        // points of the floor is worked out on the screen and added to where it is held. It is let
        // go 0.1 m and 0.2 m off its old place.
        user.Drag(
            user.OnScreen(second),
            user.OnScreen(second) + user.OnScreen(start.X - 0.1f, 0, start.Z - 0.2f) - user.OnScreen(away.X, 0, away.Z)
        );
        Assert.True(Vector3.Distance(start, second.LocalPosition) < 0.002f, $"{second.LocalPosition} instead of {start}");
        history.Undo();
        Assert.True(Vector3.Distance(away, second.LocalPosition) < 0.002f);

        // To the wall at the right, and without snapping it keeps its turn.
        user.Drag(user.OnScreen(second), user.OnScreen(2.05f, 0.6f, 0));
        // The right wall is at x = 2.05, and a unit with its back to it looks to -X.
        Assert.True(Vector3.Dot(second.Forward, -Vector3.UnitX) > 0.99f, $"{second.Forward}");
        // From here on the landing is switched off, so the middle of the room must not turn the
        // unit back.
        ToolsOf(user).ActivateDeactivateSnap();
        user.Drag(user.OnScreen(second), user.OnScreen(0, 0.3f, 0));
        Assert.True(Vector3.Dot(second.Forward, -Vector3.UnitX) > 0.99f);
    }

    [Fact]
    public void A_unit_stays_selected_when_its_written_width_is_clicked()
    {
        using var user = Begin(demo);
        var unit = user.Place(Article.BaseCabinet60, 0, 2.2f);
        user.Touch.Select(unit);
        user.Visitor.Frames(2);
        List<Dimension> sizes = [];
        KitchenSizes.Add(unit, fromAbove: false, sizes);
        // The middle of the first length is where its text is clicked. The click 40 pixels away
        // from it meets neither text nor unit and so ends the selection.
        var width = Camera.Main!.WorldToScreen((sizes[0].From + sizes[0].To) / 2);
        user.Click(new Vector2(width.X, width.Y));
        Assert.Equal(unit, user.Touch.selectedObject);
        user.Click(new Vector2(width.X, width.Y - 40));
        Assert.Null(user.Touch.selectedObject);
    }

    [Theory]
    // In front of the other one, back to back with it, and at the end of the wall.
    [InlineData(0.05f, 1.45f, 0, 1.4f)]
    [InlineData(1.7f, 1.9f, 1.75f, 2)]
    public void A_dragged_unit_lands_where_it_nearly_is(float x, float z, float atX, float atZ)
    {
        // The first unit comes to stand at (0, 2), being 0.6 m deep. One in front of it belongs at
        // z = 2 - 0.6 = 1.4, and one at the right end of the wall at x = 2.05 - 0.3 = 1.75.
        using var user = Begin(demo);
        user.Place(Article.BaseCabinet60, 0, 2.2f);
        var unit = user.Place(Article.BaseCabinet60, 0, -1);
        user.Touch.Select(unit);
        unit.LocalPosition = new(x, 0, z);
        Beside.Face(unit, -Vector3.UnitZ);
        // The landing is called directly, without a drag, so the start is exact and does not
        // depend on the screen.
        PlacedProducts.Current!.Landing!(unit);
        Assert.True(Vector3.Distance(new(atX, 0, atZ), unit.LocalPosition) < 0.005f, $"{unit.LocalPosition}");
        ToolsOf(user).ActivateDeactivateSnap();
        unit.LocalPosition = new(x, 0, z);
        PlacedProducts.Current!.Landing!(unit);
        // Without snapping the landing must not change the place at all, hence the exact
        // comparison.
        Assert.Equal(new(x, 0, z), unit.LocalPosition);
    }

    [Fact]
    public void A_unit_knows_its_neighbours_and_the_wall_at_each_side()
    {
        using var user = Begin(demo);
        var first = user.Place(Article.BaseCabinet60, 0, 2.2f);
        var second = Card(user, Article.BaseCabinet40);
        var snapping = user.World.Find<MeasureLine_Snap>("SCRIPTS")!;
        // Its only place is beside the first one: from around there it comes back.
        var place = second.LocalPosition;
        second.LocalPosition += new Vector3(0.1f, 0, -0.1f);
        PlacedProducts.Current!.Landing!(second);
        Assert.True(Vector3.Distance(place, second.LocalPosition) < 0.005f, $"{second.LocalPosition}");
        // Points at the back wall, towards which the unit is to be turned; the frame lets the new
        // pointer position take effect.
        user.World.Input.Add(new InputEvent(InputKind.Move) { Position = user.OnScreen(0, 1.5f, 2.3f) });
        user.Visitor.Frames(1);
        // The answer tells whether the unit had to be turned: not while its back is already to the
        // wall, but after the quarter turn below.
        Assert.False(snapping.TurnToWall(second));
        second.LocalAngles += new Vector3(0, 90, 0);
        Assert.True(snapping.TurnToWall(second));
        Assert.True(Vector3.Dot(second.Forward, -Vector3.UnitZ) > 0.99f);
        // The slanted side of the triangle runs where x + z = 2. The first point has a sum of 1
        // and is inside, whatever its height of 9; the second has 3 and is outside, although it
        // lies within the square around the triangle.
        Assert.Equal(
            (true, false),
            (
                Appartment.IsWithin([new(0, 0, 0), new(2, 0, 0), new(0, 0, 2)], new(0.5f, 9, 0.5f)),
                Appartment.IsWithin([new(0, 0, 0), new(2, 0, 0), new(0, 0, 2)], new(1.5f, 0, 1.5f))
            )
        );
    }

    /// <summary>
    /// A new unit takes over the finish of its neighbour, and its price has to include that without
    /// anybody choosing the finish again.
    /// </summary>
    [Fact]
    public void A_new_unit_costs_what_the_look_of_its_run_does()
    {
        using var user = Begin(demo);
        var first = user.Place(Article.BaseCabinet80, 0, 2.2f);
        // The product's record comes with an answer from the server; before that there is no
        // ProductId to ask a price for.
        user.Visitor.Until(() => first.Need<ObjectProperties>().ProductId > 0);
        var texture = TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.WalnutPanel)!.Node!);
        var request = new SurfaceLookRequest(texture.MaterialAddress!);
        // The look is loaded too, and Look is read only once the request is done.
        user.Visitor.Until(() => request.Done);
        user.Gui.Finishing.ApplySelectedTexture(Surfaces.Alike(first.Child("kapak_sol")!), request.Look!, texture);
        user.Visitor.Until(() => ProductPrice.Of(first).Amount == 10070);
        var second = Card(user, Article.BaseCabinet80);
        user.Visitor.Until(() => ProductPrice.Of(second).Amount == 10070);
        // The unit and the finish it took over are one step, so a single Undo removes it.
        user.Gui.Bench.History.Undo();
        Assert.DoesNotContain(second, user.Products);
    }

    /// <summary>
    /// A product carries one mark at most: the second one on the same pouf is dropped. The length
    /// belongs to the pair, so deleting it by the two products, in either order, removes both
    /// marks.
    /// </summary>
    [Fact]
    public void Marks_on_two_products_have_one_length_and_go_with_it()
    {
        using var user = Begin(demo);
        SceneObject[] products = [user.Place(Article.Pouf, -1, 0), user.Place(Article.Pouf, 1, 0)];
        // A selected product may bring lengths of its own, which would be counted with those of
        // the marks.
        user.Touch.DeselectObject();
        SceneObject Mark(SceneObject on)
        {
            var mark = new SceneObject("Mark");
            on.Children.Add(mark);
            MeasureLine_WorldCanvas.DrawLine(mark, canBeBlock: false, onSurface: true);
            return mark;
        }
        List<Dimension> Lengths()
        {
            List<Dimension> lengths = [];
            user.Touch.Measurements.Measure(lengths);
            return lengths;
        }
        var (first, again, other) = (Mark(products[0]), Mark(products[0]), Mark(products[1]));
        MeasureLine_WorldCanvas.EndDrawLine();
        Assert.Equal((true, false, true), (first.Exists(), again.Exists(), other.Exists()));
        Assert.Equal("2,00 m", Lengths().Single().Text);
        MeasureLine_WorldCanvas.DeleteLine(products[1], products[0], onSurface: true);
        user.Visitor.Frames(2);
        Assert.False(first.Exists() || other.Exists());
        Assert.Empty(Lengths());
    }

    /// <summary>
    /// The first pick is the common start. The second is 2 m from it and the third 1.5 m, and there
    /// is no length between those two.
    /// </summary>
    [Fact]
    public void Lengths_lead_from_the_first_object_that_was_picked_to_all_others()
    {
        using var user = Begin(demo);
        SceneObject[] picks = [user.Place(Article.Pouf, -1, 0), user.Place(Article.Pouf, 1, 0), user.Place(Article.Pouf, -1, -1.5f)];
        List<Dimension> Lengths()
        {
            List<Dimension> lengths = [];
            user.Touch.Measurements.Measure(lengths);
            return lengths;
        }
        user.Touch.DeselectObject();
        foreach (var pick in picks)
            MeasureLine_WorldCanvas.DrawLine(pick, canBeBlock: false);
        MeasureLine_WorldCanvas.EndDrawLine();
        // This pair is already joined, only the other way round, so the list must not grow.
        MeasureLine_WorldCanvas.AddLine(picks[1], picks[0]);
        Assert.Equal(["2,00 m", "1,50 m"], Lengths().Select(length => length.Text));
        var lines = picks[0].Need<MeasureLine_WorldCanvas>();
        try
        {
            lines.metricOrImperial = MetricOrImperial.Foot;
            // 2 m / 0.3048 = 6.56 ft. In inches it is 78.74, and with a negative number of places
            // it is rounded to whole ones: 79.
            Assert.Equal("6,56 ft", Lengths()[0].Text);
            lines.metricOrImperial = MetricOrImperial.Inches;
            lines.decimalPlaces = -3;
            Assert.Equal("79 in", Lengths()[0].Text);
        }
        finally
        {
            // Given back even when an assertion fails, so that the unit does not stay changed for
            // what is measured later.
            lines.metricOrImperial = MetricOrImperial.Meter;
        }
        // Up to the thing itself when it is in the way.
        (lines.canBeBlock, lines.decimalPlaces, lines.pivotBias) = (true, 2, new(0, 0.1f, 0));
        // A blocked line ends at the surface of each pouf instead of its middle. That takes half a
        // width off at both ends, one whole width together, from the 2 m.
        var free = 2 - ProductSize.Of(picks[0]).X / 100;
        Assert.Equal(free, Vector3.Distance(Lengths()[0].From, Lengths()[0].To) / Venmora.RoomPlan.RoomSpace.Metre, 0.06f);
        MeasureLine_WorldCanvas.DeleteLine(picks[1], picks[0]);
        Assert.Single(Lengths());
        user.Gui.KillRayLines();
        user.Visitor.Frames(2);
        Assert.Empty(Lengths());
        // The next one that is selected from above has its own again.
        user.Gui.Bench.Orbit.TopView();
        user.Touch.Select(picks[0]);
        user.Visitor.Frames(2);
        Assert.Equal(4, Lengths().Count);
    }

    /// <summary>
    /// The text moves in steps of the interval from the middle of the line towards the camera, but
    /// keeps off the end. Of 4.6 m, half is 2.3, and step 2 with 0.3 left is allowed; of 4.4 m only
    /// 0.2 would be left, so it stays at 1. An interval of 0 leaves it in the middle.
    /// </summary>
    [Theory]
    [InlineData(4.6f, 1, 2, 2)]
    [InlineData(4.4f, 1, 9, 1)]
    [InlineData(2.4f, 1, 9, 0)]
    [InlineData(9, 0, 9, 0)]
    public void The_text_of_a_long_line_lies_near_the_camera(float length, float interval, float camera, float at) =>
        Assert.Equal(
            at,
            MeasureLine_WorldCanvas.NearCamPosition(new(-length / 2, 0, 0), new(length / 2, 0, 0), new(camera, 3, 0), interval).X,
            3
        );

    [Fact]
    public void From_above_distances_and_widths_are_right_to_the_centimetre()
    {
        using var user = Begin(demo);
        user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        var unit = Card(user, Article.BaseCabinet60);
        user.Gui.Bench.Orbit.TopView();
        user.Visitor.Frames(5);
        List<Dimension> lengths = [];
        // The unit's left edge is at 2.9 - 0.3 = 2.6 m from the left wall, and in front of it 4.6
        // - 0.6 = 4 m of floor are free.
        unit.Need<MeasureLine_WorldCanvas>().Measure(lengths);
        // To the wall at the left, and to the one across the room.
        Assert.Contains("2,60 m", lengths.Select(length => length.Text));
        Assert.Contains("4,00 m", lengths.Select(length => length.Text));
        var above = Camera.Main!.Object;
        Assert.Equal(
            (true, false),
            (
                MeasureLine_WorldCanvas.InFrontOfCamera(unit.Position),
                MeasureLine_WorldCanvas.InFrontOfCamera(above.Position - above.Forward)
            )
        );
        // Add only appends, so the lengths to the walls have to go before the sizes are compared.
        lengths.Clear();
        KitchenSizes.Add(user.Products.First(item => item.Need<ObjectProperties>().kodu == Article.CornerCabinet), true, lengths);
        Assert.Equal(["90 cm", "90 cm"], lengths.Select(length => length.Text));
        ToolsOf(user).ActivateDeactivateMeasuremenet();
        Assert.True(ToolsOf(user).isMeasurementActive);
        // Leaving the view from above has to end the measuring, both the tool's state and the
        // lines of the unit.
        user.Gui.Views.ShowUsual();
        user.Visitor.Frames(2);
        Assert.False(ToolsOf(user).isMeasurementActive || ToolsOf(user).CanMeasure);
        Assert.False(unit.Need<MeasureLine_WorldCanvas>().Enabled);
    }

    /// <summary>
    /// Board sizes are in millimetres, with a comma for decimals. 1000x200 is 0.2 m², ten boards
    /// make 2 m², and 20 m² take 10 packs; 20.5 m² take 10.25, rounded up to 11. Without an area, a
    /// second measure or any boards there is no number.
    /// </summary>
    [Theory]
    [InlineData(20, "1000x200", "10", 10)]
    [InlineData(20.5f, "1000x200", "10", 11)]
    [InlineData(20, "1200,5x190", "8", 11)]
    [InlineData(0, "1000x200", "10", null)]
    [InlineData(20, "1000", "10", null)]
    [InlineData(20, "1000x200", "0", null)]
    public void Packs_of_parquet_cover_the_floor(float area, string size, string boards, int? packs) =>
        Assert.Equal(packs, ParquetCount.Packs(area, new Product { Department = size, SalesType = boards }));

    /// <summary>
    /// The floor has 4.1 × 4.6 = 18.86 m², so 7 packs are right for an oak pack of about 2.7 to 3.1
    /// m².
    /// </summary>
    [Fact]
    public void The_floor_tells_how_many_packs_of_oak_it_takes()
    {
        using var user = Begin(demo);
        user.Room.floor!.Add(new MaterialChanged { Changed = true, materialURL = $"Designer_{Article.NaturalOakPlanks}" });
        user.World.Interface.Click(user.Gui.Floor.Tool);
        user.Visitor.Until(() => user.Visitor.Sees("7 paket"));
    }

    [Fact]
    public void A_handle_changes_sides_once_and_comes_back()
    {
        using var user = Begin(demo);
        var unit = user.Place(Article.BaseCabinet60, 0, 2.2f);
        var handle = unit.Children.First(part => part.Layer == 17);
        var side = handle.LocalPosition.X;
        // A handle in the middle would pass the comparisons below without having moved.
        Assert.NotEqual(0, side);
        ToolsOf(user).SwapHandle();
        Assert.Equal(-side, handle.LocalPosition.X);
        // Turning the unit to the direction it already has must not put the handle back or swap it
        // again.
        ToolsOf(user).Turn(unit.Need<ObjectProperties>().objectDirection);
        Assert.Equal(-side, handle.LocalPosition.X);
        user.Gui.Bench.History.Undo();
        Assert.Equal(side, handle.LocalPosition.X);
    }

    /// <summary>
    /// Saving and opening again must keep the moved handle and what a run needs to go on: which
    /// unit is whose neighbour, and where the corner is.
    /// </summary>
    [Fact]
    public void A_reopened_kitchen_grows_on_at_either_end()
    {
        using var user = Begin(demo);
        user.Place(Article.CornerCabinet, 1.4f, 1.6f);
        Card(user, Article.BaseCabinet60);
        ToolsOf(user).SwapHandle();
        var (room, design) = SavedRoomTests.Saved(user);
        SavedRoomTests.Reopen(user, room, design);
        // Looked up again by its code, because reopening builds the products anew.
        var unit = user.Products.Single(item => item.Need<ObjectProperties>().kodu == Article.BaseCabinet60);
        Assert.True(KitchenController.HandleIsMoved(unit));

        Card(user, Article.SinkCabinet);
        ToolsOf(user).PlaceObjectRightLeft();
        Card(user, Article.HobCabinet);
        // These are the same places as in the kitchen that was built in one go, one at each end of
        // the reopened run.
        AssertStands(user, Article.SinkCabinet, 2.2f, 4.3f, 180);
        AssertStands(user, Article.HobCabinet, 3.8f, 3.4f, 270);
    }
}
