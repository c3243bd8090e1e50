/*
 * Checks how materials get onto surfaces: textures, finishes, metals, paint and own pictures are
 * put on furniture, walls, floors and doors, and the marks, prices, undo steps and unsaved state
 * are compared. Each test makes its own Furnisher, while the DemoServer is shared by the class. A
 * typical drop goes from CardOf, which finds the library card, through MiddleOf and Seen, which
 * give the two ends of the drag, to DragCard. Textures, prices and category data arrive from the
 * server later, so tests wait with Until before they assert. Faults delay or fail chosen answers
 * and must be added before the action that asks for them.
 */
using System.Numerics;
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

public sealed class FinishingTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// Waits for the tab's tree to be filled, filters it by name and runs three frames so that the
    /// cards are there. The title must match exactly, while the line only has to contain the given
    /// text, so the empty default accepts the first card of that title. First throws if there is
    /// none.
    /// </summary>
    static SceneObject CardOf(Furnisher user, LibraryTree tab, string name, string line = "")
    {
        user.Gui.Library.Panel.Open(tab);
        user.Visitor.Until(() => tab.Root.Count > 0);
        user.Gui.Library.Panel.Find(name);
        user.Visitor.Frames(3);
        return user.Gui.Library.Panel.Object.All<LibraryCard>().First(card => card.Title == name && card.Line.Contains(line)).Object;
    }

    /// <summary>
    /// PlaceOf counts y from the opposite edge to the pointer, so y is turned over: in a window 600
    /// high, an element at 100 with height 40 has its middle at 120, which becomes 480.
    /// </summary>
    static Vector2 MiddleOf(Furnisher user, SceneObject element)
    {
        var (corner, size) = user.World.Interface.PlaceOf(element);
        var at = corner + size / 2;
        return new(at.X, user.World.WindowSize.Y - at.Y);
    }

    /// <summary>
    /// Looks the card up anew for each drag, since opening and filtering may have changed the
    /// cards. The two frames let the drop be handled; what has to be fetched may still be on its
    /// way afterwards.
    /// </summary>
    static void DragCard(Furnisher user, LibraryTree tab, string name, Vector2 to, string line = "")
    {
        user.Drag(MiddleOf(user, CardOf(user, tab, name, line)), to);
        user.Visitor.Frames(2);
    }

    /// <summary>Where a part is seen.</summary>
    static Vector2 Seen(Furnisher user, SceneObject part)
    {
        // The middle of a collider can be hidden behind another part or a panel. So 25 by 25
        // points, 4 pixels apart and up to 48 to each side, are tried from the middle outwards,
        // and the first whose ray meets this very part outside the interface is taken. First
        // throws if none does.
        var middle = Camera.Main!.WorldToScreen(part.Need<BoxCollider>().Middle);
        var around =
            from x in Enumerable.Range(-12, 25)
            from y in Enumerable.Range(-12, 25)
            orderby x * x + y * y
            select new Vector2(middle.X + x * 4, middle.Y + y * 4);
        return around.First(at => Sight.Meet(user.World, Camera.Main!.ScreenRay(at))?.Object == part && !user.World.Interface.Covers(at));
    }

    /// <summary>
    /// Null both for a surface without a mark and for one whose mark has no texture, as after
    /// painting.
    /// </summary>
    static string? Code(SceneObject surface) => surface.Get<MaterialChanged>()?.materialURL;

    static Material Worn(SceneObject surface) => surface.Need<MeshRenderer>().SharedMaterials[0];

    /// <summary>
    /// Follows one cabinet through two materials and back. A drop on the left front dresses the
    /// right one as well but leaves the body alone, and a material with its finish makes up a
    /// single undo step.
    /// </summary>
    [Fact]
    public void A_cabinets_fronts_get_a_texture_then_another_one_in_a_chosen_finish_and_back()
    {
        using var user = new Furnisher(demo);
        var cabinet = user.Place(Article.BaseCabinet80, 0, 0);
        var record = cabinet.Need<ObjectProperties>();
        // The prices come from the server; a baseline taken earlier could be 0 and would make the
        // later comparisons worthless.
        user.Visitor.Until(() => record.fiyat3 > 0 && record.birimFiyat > 0);
        var (left, right, body) = (cabinet.Child("kapak_sol")!, cabinet.Child("kapak_sag")!, cabinet.Child("govde")!);
        var (price, asPacked) = (record.birimFiyat, Worn(left));
        user.Touch.DeselectObject();

        DragCard(user, user.Gui.Library.Textures, "Ceviz", Seen(user, left));
        user.Visitor.Until(() => Code(left) is not null);
        Assert.Equal((Article.WalnutPanel, Article.WalnutPanel, null), (Code(left), Code(right), Code(body)));
        // The price may follow the texture, hence a wait of its own.
        user.Visitor.Until(() => ProductPrice.Of(cabinet).Amount > price);
        Assert.Equal(Article.WalnutPanel, Worn(left).Picture!.Name);

        // The company's own comes in several finishes.
        DragCard(user, user.Gui.designerScene.Tree, "Adaçayı", Seen(user, left), "Lake");
        // The material is on both fronts while the question is still open; the answer only adds
        // the finish.
        user.Visitor.Until(() => user.Visitor.Sees("hangi yüzeyle"));
        Assert.Equal($"Designer_{Article.SagePanel}", Code(right), ignoreCase: true);
        // A save in between has the material without its finish.
        user.Gui.Saving.Unsaved.Taken();
        user.Visitor.Click("Parlak düz");
        user.Visitor.Until(() => left.Need<MaterialChanged>().normalMapName is not null);
        // The unsaved changes were taken before the click, so this shows that choosing a finish
        // alone calls for another save.
        Assert.True(user.Gui.Saving.Changed);
        Assert.Equal("high gloss düz", right.Need<MaterialChanged>().normalMapName);
        Assert.Equal(0.8f, Worn(right).GetNumber("_EnvReflectionStrength"), 3);
        var glossy = Worn(left);

        // One step leads from glossy sage straight to walnut, not to sage without a finish.
        user.Gui.Bench.History.Undo();
        Assert.Equal((Article.WalnutPanel, Article.WalnutPanel), (Code(left), record.rengi));
        user.Gui.Bench.History.Undo();
        Assert.Equal((null, price, asPacked), (left.Get<MaterialChanged>(), ProductPrice.Of(cabinet).Amount, Worn(left)));
        user.Gui.Bench.History.Redo();
        user.Gui.Bench.History.Redo();
        // Redo brings the finish back with the material, though nobody answers the question a
        // second time.
        Assert.Equal((glossy, "high gloss düz"), (Worn(left), left.Need<MaterialChanged>().normalMapName));
    }

    /// <summary>
    /// Until the table of surface types has come, the question shows the raw name "high gloss düz";
    /// afterwards the same choice reads "Parlak düz". The raw name is what gets stored in either
    /// case.
    /// </summary>
    [Fact]
    public void The_finishes_in_question_have_their_names_as_soon_as_these_arrive()
    {
        using var user = new Furnisher(demo);
        var front = user.Place(Article.BaseCabinet80, 0, 0).Child("kapak_sol")!;
        user.Touch.DeselectObject();
        // Has to be in place before the new SurfaceTypes is added, or its table could arrive at
        // once.
        demo.Server.Faults.Add(new Fault("SurfaceTypes.txt", FaultKind.Late));
        var (known, place) = (SurfaceTypes.Instance!, SurfaceTypes.Instance!.Object);
        // The holding object was remembered above, because the component is replaced on that same
        // object; the frame between lets the old one go first.
        known.Destroy();
        user.Visitor.Frames(1);
        place.Add(new SurfaceTypes());
        DragCard(user, user.Gui.designerScene.Tree, "Adaçayı", Seen(user, front), "Lake");
        user.Visitor.Until(() => user.Visitor.Sees("high gloss düz"));
        user.Visitor.LetAnswersCome();
        user.Visitor.Click("Parlak düz");
        user.Visitor.Until(() => front.Get<MaterialChanged>()?.normalMapName == "high gloss düz");
    }

    /// <summary>
    /// Two category requests are held separately, one from placing the cabinet and one from the
    /// first texture, and released in order. Neither late answer may spoil the undo steps or the
    /// prices they restore.
    /// </summary>
    [Fact]
    public void A_texture_that_is_put_on_before_it_is_known_what_a_product_comes_with_is_taken_back_with_its_price()
    {
        using var user = new Furnisher(demo);
        Fault AskedNext()
        {
            // Once limits the fault to a single request, so each call holds just the next one and
            // can be released without the other.
            var fault = new Fault(QVS_URL.GET_CATEGORIES, FaultKind.Late, Once: true);
            demo.Server.Faults.Add(fault);
            return fault;
        }
        var came = AskedNext();
        var cabinet = user.Place(Article.BaseCabinet80, 0, 0);
        user.Visitor.UntilHeld();
        var (left, price) = (cabinet.Child("kapak_sol")!, ProductPrice.Of(cabinet));
        user.Touch.DeselectObject();

        var put = AskedNext();
        DragCard(user, user.Gui.Library.Textures, "Ceviz", Seen(user, left));
        // Both requests must be waiting before the first is released, otherwise the order under
        // test would not come about.
        user.Visitor.Until(() => demo.Server.Faults.Held == 2);
        demo.Server.Faults.Remove(came);
        // It is worn already.
        user.Visitor.Until(() => ProductPrice.Of(cabinet).Amount > price.Amount);
        DragCard(user, user.Gui.Library.Textures, "Dişbudak", Seen(user, left));
        // Two fronts at 60 each add 120. The walnut before cost 2 * 110 = 220, and its surcharge
        // is replaced, not added to.
        user.Visitor.Until(() => ProductPrice.Of(cabinet).Amount == price.Amount + 2 * 60);
        user.Gui.Saving.Unsaved.Taken();
        demo.Server.Faults.Remove(put);
        // The changes were taken while the answer was held, so it is the late answer that makes a
        // save necessary again.
        user.Visitor.Until(() => user.Gui.Saving.Changed);

        user.Gui.Bench.History.Undo();
        Assert.Equal((Article.WalnutPanel, price.Amount + 2 * 110), (Code(left), ProductPrice.Of(cabinet).Amount));
        user.Gui.Bench.History.Undo();
        // Compares the whole price, not only its amount, with the one read while the first answer
        // was still held.
        Assert.Equal((null, price), (Code(left), ProductPrice.Of(cabinet)));
    }

    /// <summary>
    /// The material decides which parts are meant: a metal dropped on a door close to a handle goes
    /// to the handles of the whole row, while wood dropped on a handle goes nowhere.
    /// </summary>
    [Fact]
    public void A_metal_that_is_dropped_right_beside_a_handle_is_for_all_handles_of_the_row()
    {
        using var user = new Furnisher(demo);
        SceneObject[] units = [user.Place(Article.BaseCabinet80, 0, 0), user.Place(Article.BaseCabinet60, 0, 0)];
        user.Visitor.Until(() => units.All(unit => unit.Need<ObjectProperties>().ProductId > 0));
        user.Touch.DeselectObject();
        var handle = units[0].Child("kulp_sol")!;
        // No wood is offered for handles.
        for (var i = 0; i < 2; i++)
        {
            DragCard(user, user.Gui.Library.Textures, "Ceviz", Seen(user, handle));
            user.Visitor.LetAnswersCome();
        }
        Assert.DoesNotContain(user.Products, unit => unit.All<MaterialChanged>().Any());

        var at = Seen(user, handle);
        SceneObject At(Vector2 point) => Sight.Meet(user.World, Camera.Main!.ScreenRay(point))!.Value.Object;
        // Steps left from the handle pixel by pixel, at most 20, until the ray meets something
        // else, so the drop is as near to the handle as it can be without hitting it.
        var beside = Enumerable.Range(1, 20).Select(far => at - new Vector2(far, 0)).First(point => At(point) != handle);
        Assert.Equal("kapak_sol", At(beside).Name);
        DragCard(user, user.Gui.Library.Textures, "Fırçalı Çelik", beside);
        user.Visitor.Until(() => Code(handle) is not null);
        // The 80 cabinet has two handles and the 60 one has one. The list holds all marks of both
        // units, so no door was dressed.
        Assert.Equal(
            ["kulp_sag", "kulp_sol", "kulp_sol"],
            units.SelectMany(unit => unit.All<MaterialChanged>()).Select(mark => mark.Object.Name).Order()
        );
        // The metal is also entered as a choice in each unit's catalogue selection, which may come
        // after the look and is therefore waited for. A unit without a holder or a choice gives
        // null.
        string?[] Chosen() => [.. units.Select(unit => CatalogSelection.HolderOf(unit)?.ChoiceOf(unit, 53)?.SelectionValue)];
        user.Visitor.Until(() => Chosen().SequenceEqual([Article.BrushedSteel, Article.BrushedSteel]));
        // The next unit has them too.
        var third = user.Place(Article.BaseCabinet40, 0, 0);
        Assert.Equal(Article.BrushedSteel, Code(third.Child("kulp_sol")!));
    }

    /// <summary>
    /// Asks Finishing which parts would be dressed together, without putting anything on. As long
    /// as the set is whole, a front brings in other products of its row; once it is taken apart,
    /// only its own.
    /// </summary>
    [Fact]
    public void A_ready_kitchen_is_dressed_row_by_row_until_it_is_taken_apart()
    {
        using var user = new Furnisher(demo);
        var kitchen = user.Place(Article.KitchenSet, 0, 0);
        // Goes from each part up to its product and lists every code once, so a unit with two
        // doors does not appear twice. The unit is found by the beginning of its name, and the
        // first match counts.
        string[] Dressed(string unit, string part) =>
            [
                .. user
                    .Gui.Finishing.Together(kitchen.Children.First(member => member.Name.StartsWith(unit)).Child(part)!)
                    .Select(other => other.Nearest<ObjectProperties>()!.kodu!)
                    .Distinct(),
            ];
        Assert.Equal([Article.WallCabinet80, "VN-1033"], Dressed("ust_dolap_8", "kapak_sol"));
        Assert.Contains(Article.DrawerCabinet80, Dressed("evye", "kapak_sol"));
        user.Gui.Hand.LockUnlockSetObjects();
        Assert.Equal([Article.WallCabinet80], Dressed("ust_dolap_8", "kapak_sol"));
    }

    /// <summary>
    /// Both cases drop at the same point on the door beside a handle; only the material differs.
    /// Since that point could mean either part, nothing may be dressed until the category details
    /// say what handles take.
    /// </summary>
    [Theory]
    [InlineData("Fırçalı Çelik", "kulp_sol")]
    [InlineData("Ceviz", "kapak_sol")]
    public void What_is_dropped_before_it_is_known_what_handles_take_waits_for_the_answer(string texture, string dressed)
    {
        using var user = new Furnisher(demo);
        var unit = user.Place(Article.BaseCabinet60, 0, 0);
        user.Visitor.Until(() => unit.Need<ObjectProperties>().ProductId > 0);
        user.Touch.DeselectObject();
        var (handle, at) = (unit.Child("kulp_sol")!, Seen(user, unit.Child("kulp_sol")!));
        SceneObject At(Vector2 point) => Sight.Meet(user.World, Camera.Main!.ScreenRay(point))!.Value.Object;
        var beside = Enumerable.Range(1, 20).Select(far => at - new Vector2(far, 0)).First(point => At(point) != handle);
        // Added only after the product is known, so that placing the unit is not held up, and
        // before the drop that needs the details.
        demo.Server.Faults.Add(new Fault(QVS_URL.GET_CATEGORY_DETAILS, FaultKind.Late));
        DragCard(user, user.Gui.Library.Textures, texture, beside);
        user.Visitor.Until(() => user.Visitor.Sees("%100"));
        // The loading display is visible by now, so the drop has been taken up and is really
        // waiting.
        Assert.Empty(unit.All<MaterialChanged>());
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => unit.All<MaterialChanged>().Any());
        Assert.Contains(dressed, unit.All<MaterialChanged>().Select(mark => mark.Object.Name));
        // The marked parts share one layer, so a single drop does not reach parts of different
        // layers.
        Assert.Single(unit.All<MaterialChanged>().Select(mark => mark.Object.Layer).Distinct());
    }

    /// <summary>
    /// A ray through the gap between two doors meets something behind them. The drop must still go
    /// to the doors and leave what was hit undressed.
    /// </summary>
    [Fact]
    public void Between_two_doors_the_doors_are_meant()
    {
        using var user = new Furnisher(demo);
        var unit = user.Place(Article.BaseCabinet80, 0, 0);
        user.Touch.DeselectObject();
        var doors = unit.All<BoxCollider>().Where(part => part.Object.Name.StartsWith("kapak")).Select(part => part.Middle).ToArray();
        var seen = Camera.Main!.WorldToScreen((doors[0] + doors[1]) / 2);
        var gap = new Vector2(seen.X, seen.Y);
        // Makes sure the point really lies in the gap; on a door the test would prove nothing.
        Assert.DoesNotContain("kapak", Sight.Meet(user.World, Camera.Main!.ScreenRay(gap))!.Value.Object.Name);
        DragCard(user, user.Gui.Library.Textures, "Ceviz", gap);
        user.Visitor.Until(() => unit.All<MaterialChanged>().Any());
        Assert.All(unit.All<MaterialChanged>(), mark => Assert.StartsWith("kapak", mark.Object.Name));
    }

    /// <summary>
    /// Goes through wallpaper on one wall and on all, furniture material on the floor, and paint on
    /// a wall, the floor and a door. The steps build on each other: the paint later replaces the
    /// paper that the undo leaves on the back wall.
    /// </summary>
    [Fact]
    public void One_wall_or_all_the_floor_and_a_door_each_take_what_is_meant_for_them()
    {
        using var user = new Furnisher(demo);
        var walls = user.Room.walls3D!;
        var (library, back) = (user.Gui.Library.Textures, user.OnScreen(0, 1.5f, 2));
        var wall = Sight.Meet(user.World, Camera.Main!.ScreenRay(back))!.Value.Object;
        Assert.Equal("Wall", wall.Tag);
        var name = library.Root.getAllItems().First(item => item.Node!.Textures == DokuEnum.Duvar).Node!.Name!;
        DragCard(user, library, name, back);
        user.Visitor.Until(() => Code(wall) is not null);
        Assert.Single(walls, other => Code(other) is not null);

        user.Gui.Settings.AllWalls.On = true;
        DragCard(user, library, name, back);
        user.Visitor.Until(() => walls.All(other => Code(other) is not null));
        // All walls were papered in one step, so one undo leaves just the wall that was papered
        // before.
        user.Gui.Bench.History.Undo();
        Assert.Single(walls, other => Code(other) is not null);
        user.Gui.Settings.AllWalls.On = false;

        // Furniture's surfaces do not go on floors: nothing changes, and nothing is left in the pointer's hand.
        var floor = user.OnScreen(0, 0, 0);
        DragCard(user, library, "Ceviz", floor);
        // Gives a wrongly accepted texture time to arrive before its absence is checked.
        user.Visitor.Frames(60);
        Assert.Equal(
            (null, false),
            (Code(user.Room.floor!), user.World.All<Venmora.Browsing.DesignerSceneScript>().Single().DraggingObject)
        );
        var (yaw, orbit) = (user.Gui.Bench.Orbit.IdealYaw, user.Gui.Bench.Orbit);
        // Dragging from the floor turns the camera only if the pointer no longer holds a card, so
        // a changed yaw shows that the hand is empty.
        user.Drag(floor, floor + new Vector2(80, 0));
        Assert.NotEqual(yaw, orbit.IdealYaw);
        // The screen points of wall and floor were worked out for the old view and are used again
        // below, so the camera is turned back and given 100 frames to settle.
        orbit.IdealYaw = yaw;
        user.Visitor.Frames(100);

        // Paint takes the wallpaper's place, on walls only; a door is tinted.
        user.Gui.Library.Panel.Open(user.Gui.Colours.Colours);
        user.Visitor.Frames(3);
        var swatch = user.Gui.Library.Panel.Object.FirstBelow<DraggedOut>()!.Object;
        user.Drag(MiddleOf(user, swatch), back);
        // Paint needs nothing from the server, so it is checked without a wait. The texture code
        // is gone, and 247 is the red of the first swatch.
        Assert.Equal((null, "247"), (Code(wall), wall.Need<MaterialChanged>().colorStringRed));
        user.Drag(MiddleOf(user, swatch), floor);
        Assert.Null(user.Room.floor!.Get<MaterialChanged>());
        var door = user.Place(Article.PanelledDoor, 0, 0);
        user.Touch.DeselectObject();
        var size = user.World.WindowSize;
        // Searches the window in a grid of 60 by 40 points that leaves out the edges, for one
        // where the door is hit and no panel lies above it.
        var seen = from x in Enumerable.Range(1, 60) from y in Enumerable.Range(1, 40) select new Vector2(x * size.X / 61, y * size.Y / 41);
        var onLeaf = seen.First(at =>
            !user.World.Interface.Covers(at)
            && Sight.Meet(user.World, Camera.Main!.ScreenRay(at)) is { Object: var part }
            && part.IsIn(door)
        );
        var leaf = Sight.Meet(user.World, Camera.Main!.ScreenRay(onLeaf))!.Value.Object;
        // Remembered because a tint must keep the door's picture and change only the colour over
        // it.
        var picture = Worn(leaf).Picture;
        user.Drag(MiddleOf(user, swatch), onLeaf);
        Assert.Equal(
            (true, picture, 247),
            (leaf.Need<MaterialChanged>().Changed, Worn(leaf).Picture, (int)MathF.Round(Worn(leaf).Colour.R * 255))
        );
    }

    /// <summary>
    /// Dragging a swatch upwards must not scroll the palette under it, although the page could
    /// scroll.
    /// </summary>
    [Fact]
    public void A_colour_that_is_dragged_up_to_a_wall_leaves_its_page_where_it_stood()
    {
        using var user = new Furnisher(demo);
        user.World.WindowSize = new Vector2(900, 1100);
        user.Gui.Library.Panel.Open(user.Gui.Colours.Colours);
        user.Visitor.Frames(3);
        var page = user.Gui.Library.Panel.Object.All<ScrollView>().Single(view => view.Object.Name == "ColorPalettePanel");
        // With nothing to scroll, the offset would stay 0 whatever the drag did.
        Assert.True(page.Farthest > 100);
        user.Drag(MiddleOf(user, page.Object.FirstBelow<DraggedOut>()!.Object), new Vector2(450, 800));
        Assert.Equal((true, 0), (user.World.All<MaterialChanged>().Any(look => look.colorStringRed == "247"), page.Offset));
    }

    /// <summary>
    /// The first paper is put on and undone while the server still answers, so it has been fetched.
    /// Once the server fails, only that one can be put on again; the other is reported by name and
    /// leaves the wall bare.
    /// </summary>
    [Fact]
    public void Without_the_server_what_was_fetched_still_works_and_the_rest_is_told()
    {
        using var user = new Furnisher(demo);
        var wall = Sight.Meet(user.World, Camera.Main!.ScreenRay(user.OnScreen(0, 1.5f, 2)))!.Value.Object;
        // Several library entries may share one texture. Distinct addresses are needed, or the
        // second paper would count as fetched and the codes could not tell the two apart.
        var papers = user
            .Gui.Library.Textures.Root.getAllItems()
            .Where(item => item.Node!.Textures == DokuEnum.Duvar)
            .Select(item => item.Node!)
            .DistinctBy(node => node.ObjectURL)
            .Take(2)
            .ToArray();
        DragCard(user, user.Gui.Library.Textures, papers[0].Name!, user.OnScreen(0, 1.5f, 2));
        user.Visitor.Until(() => Code(wall) == papers[0].ObjectURL);
        user.Gui.Bench.History.Undo();
        demo.Server.Faults.Add(new Fault("", FaultKind.Fails));
        DragCard(user, user.Gui.Library.Textures, papers[1].Name!, user.OnScreen(0, 1.5f, 2));
        user.Visitor.Until(() => user.Message.Contains(papers[1].Name!));
        // It has answered; what is wrong is not the connection.
        Assert.Contains("Sunucuda bir sorun var.", user.Message);
        Assert.Null(Code(wall));
        DragCard(user, user.Gui.Library.Textures, papers[0].Name!, user.OnScreen(0, 1.5f, 2));
        user.Visitor.Until(() => Code(wall) == papers[0].ObjectURL);
        // The server is shared with the other tests of the class, which would otherwise meet the
        // failure too.
        demo.Server.Faults.Clear();
    }

    /// <summary>
    /// The first paper's file is held while the second is fetched and put on. When the first
    /// arrives at last, it must not replace the later choice.
    /// </summary>
    [Fact]
    public void Of_two_textures_for_a_wall_the_last_one_counts_however_late_the_first_arrives()
    {
        using var user = new Furnisher(demo);
        var place = user.OnScreen(0, 1.5f, 2);
        var wall = Sight.Meet(user.World, Camera.Main!.ScreenRay(place))!.Value.Object;
        var papers = user
            .Gui.Library.Textures.Root.getAllItems()
            .Where(item => item.Node!.Textures == DokuEnum.Duvar)
            .Select(item => item.Node!)
            .DistinctBy(node => node.ObjectURL)
            .Take(2)
            .ToArray();
        demo.Server.Faults.Add(new Fault($"/{papers[0].ObjectURL}.VN", FaultKind.Late));
        DragCard(user, user.Gui.Library.Textures, papers[0].Name!, place);
        DragCard(user, user.Gui.Library.Textures, papers[1].Name!, place);
        user.Visitor.Until(() => Code(wall) == papers[1].ObjectURL);
        user.Visitor.LetAnswersCome();
        // Waits until the first paper is in the package store. Without this the last assertion
        // could pass merely because that paper had not arrived yet.
        user.Visitor.Until(() =>
            PackageLoader.Current.IsKept(PreProcessor.AddressOf(papers[0].ObjectURL!, DownloadType.Texture), papers[0].Version)
        );
        user.Visitor.UntilAnswered();
        Assert.Equal(papers[1].ObjectURL, Code(wall));
    }

    /// <summary>
    /// A texture still on its way counts as the latest step: undo drops it and leaves the table,
    /// which was placed before, alone. Anything done after the drop is undone ahead of it.
    /// </summary>
    [Fact]
    public void Who_takes_a_step_back_before_a_texture_has_arrived_means_this_one()
    {
        using var user = new Furnisher(demo);
        var history = user.Gui.Bench.History;
        var table = user.Place(Article.RoundTable, 1, -0.5f);
        user.Touch.DeselectObject();
        var (place, steps) = (user.OnScreen(0, 1.5f, 2), history.Done.Count());
        var wall = int.Parse(Sight.Meet(user.World, Camera.Main!.ScreenRay(place))!.Value.Object.Name);
        // Looks the wall up by its index at each call, so the check holds even after the room has
        // been given new corners.
        string? Paper() => Code(user.Room.GetWallByIndex(wall));
        var papers = user
            .Gui.Library.Textures.Root.getAllItems()
            .Where(item => item.Node!.Textures == DokuEnum.Duvar)
            .Select(item => item.Node!)
            .DistinctBy(node => node.ObjectURL)
            .Take(2)
            .ToArray();
        void DragLate(int paper)
        {
            demo.Server.Faults.Add(new Fault($"/{papers[paper].ObjectURL}.VN", FaultKind.Late));
            DragCard(user, user.Gui.Library.Textures, papers[paper].Name!, place);
        }

        DragLate(0);
        history.Undo();
        user.Visitor.LetAnswersCome();
        user.Visitor.UntilAnswered();
        // As many steps are done as before the drop, and the table still stands in the world, so
        // the undo took back only the awaited paper.
        Assert.Equal((null, steps, true), (Paper(), history.Done.Count(), table.World is not null));
        // Redo picks the dropped paper up again; it may still need a moment, hence the wait.
        history.Redo();
        user.Visitor.Until(() => Paper() == papers[0].ObjectURL);
        history.Undo();
        Assert.Equal((null, steps), (Paper(), history.Done.Count()));

        // What was done since is taken back first. It comes to its wall, wherever this is by then.
        DragLate(1);
        user.Gui.Hand.DeleteObject(table);
        history.Undo();
        // The deletion came after the drop, so this undo brings the table back and the paper stays
        // awaited.
        Assert.NotNull(table.World);
        // Moves every corner away from the origin by a tenth, 2 to 2.2 for instance, while the
        // paper is still held.
        user.Room.wallSet = [.. user.Room.Corners.Select(corner => corner * 1.1f)];
        user.Visitor.LetAnswersCome();
        user.Visitor.Until(() => Paper() == papers[1].ObjectURL);
    }

    /// <summary>
    /// The price depends on what is visible now: covering dear leather with an own picture takes
    /// the leather's surcharge off again and adds none.
    /// </summary>
    [Fact]
    public void A_picture_of_ones_own_costs_no_more_than_the_dear_fabric_that_it_covers()
    {
        using var user = new Furnisher(demo);
        var rug = user.Place(Article.Rug, 0, 0);
        var record = rug.Need<ObjectProperties>();
        user.Visitor.Until(() => record.OwnPrice > 0);
        var part = rug.All<MeshRenderer>().First().Object;
        var leather = TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNode(Article.TanLeather)!.Node!);
        user.Gui.Finishing.ApplySelectedTexture(user.Gui.Finishing.Together(part), SurfaceTests.Fetch(user, Article.TanLeather), leather);
        // The leather must have raised the price, or the return to OwnPrice below would show
        // nothing.
        Assert.True(record.birimFiyat > record.OwnPrice);
        user.Touch.DeselectObject();
        // The picture is chosen first and goes on with the next click, not by a drag; the
        // selection is cleared beforehand.
        user.Gui.Finishing.Choose(new OwnPicture { File = new PictureFile(new Texture(1, 1, [40, 168, 72, 255]), [1]) });
        user.Click(0, 0);
        Assert.Equal((SurfacePicture.Code, record.OwnPrice), (Code(part), record.birimFiyat));
    }

    /// <summary>
    /// Freeing the filter refills the textures tab while the objects tab is open. The open tab's
    /// cards must survive this, because one of them may just be being dragged.
    /// </summary>
    [Fact]
    public void A_card_in_the_users_hand_stays_when_another_tab_gets_its_contents()
    {
        using var user = new Furnisher(demo);
        var card = CardOf(user, user.Gui.Library.Objects, "Lokum puf");
        user.Gui.Library.Textures.FreeFilter();
        user.Visitor.Frames(2);
        Assert.True(card.Exists());
    }

    /// <summary>
    /// Placing a sofa narrows the textures tab to the sofa's own fabrics. Deselecting it does not
    /// lift the filter; only the click on its button brings back the full count.
    /// </summary>
    [Fact]
    public void A_sofa_offers_its_own_fabrics_until_the_filter_is_taken_off()
    {
        using var user = new Furnisher(demo);
        var tab = user.Gui.Library.Textures;
        var all = tab.Root.getAllItems().Count;
        var sofa = user.Place(Article.Sofa, 0, 0);
        Assert.True(tab.FilterButton.Shown && tab.Root.getAllItems().Count < all);
        var own = sofa.Need<ObjectProperties>().objeyeAitKumaslar;
        Assert.All(tab.Root.getAllItems(), item => Assert.Contains(own, name => item.ID!.Contains(name)));
        // The items must point to the filtered root as their parent, not to the one of the full
        // tree.
        Assert.Same(tab.Root, tab.Root.First().Parent);
        user.Touch.DeselectObject();
        Assert.True(tab.FilterButton.Shown);
        user.Gui.Library.Panel.Open(user.Gui.Library.Textures);
        user.Visitor.Frames(3);
        user.Visitor.Click("Kendi kumaşları");
        Assert.Equal((false, all), (tab.FilterButton.Shown, tab.Root.getAllItems().Count));
    }

    /// <summary>
    /// Tries a red outside 0 to 255, then a valid one, then the reset. A refused number leaves the
    /// light as it was and shows a message, which goes away with the next valid entry.
    /// </summary>
    [Fact]
    public void A_colour_that_does_not_exist_is_refused_and_the_light_goes_back_to_usual()
    {
        using var user = new Furnisher(demo);
        var (light, usualSky) = (user.Gui.Settings.Light, user.Gui.Settings.Light.Daylight.Colour);
        user.Gui.Settings.Open();
        user.Visitor.Frames(2);
        user.Visitor.Click("Işığın rengi");
        var panel = user.Gui.Bench.Drawer.Content!;
        // Replaces only the red field; green and blue keep what they show. Nothing takes effect
        // before the button is clicked.
        void Type(string red)
        {
            panel.Child("View/Content/ColourChooser/Numbers/RedField/Red")!.Need<TextInput>().Text = red;
            user.Visitor.Click("Sayıları uygula");
        }
        var before = light.Colour;
        Type("300");
        Assert.Equal((before, true), (light.Colour, user.Visitor.Sees("0 ile 255 arası")));
        Type("120");
        Assert.Equal((120, false), ((int)MathF.Round(light.Colour.R * 255), user.Visitor.Sees("0 ile 255 arası")));
        // The daylight follows the chosen light: 120 of 255 is about 0.47, so its red must fall
        // below 0.6 of the usual.
        Assert.True(light.Daylight.Colour.R < usualSky.R * 0.6f);
        // The field, then the panel.
        user.Visitor.Press(Key.Escape);
        user.Visitor.Press(Key.Escape);
        user.Visitor.Click("Varsayılan ışık");
        // The sky is compared with the colour read before anything was changed, so the reset has
        // to restore both colours exactly.
        Assert.Equal((Colour.Hex(0xFFF4D6), usualSky), (light.Colour, light.Daylight.Colour));
    }
}
