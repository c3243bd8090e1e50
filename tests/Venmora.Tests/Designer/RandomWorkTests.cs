/*
 * Plays random steps in the demo's rooms and checks two promises: undo and redo lead back to what
 * was seen at the same length of the history, and a saved project opens as it was left. Play draws
 * each step through Do, from the table for a chosen product or the one for the whole room, and
 * compares the pictures made by Seen with Difference. Seen first ends open modes and waits in
 * Rest, since a half-finished state cannot be compared. Each step returns an account of what it
 * did, which Play puts in its message.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.RandomFurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>
/// Somebody does in the demo's rooms whatever can be done there, in any order. Each step can be taken back and done again, and what he has
/// saved is what he finds.
/// </summary>
public sealed class RandomWorkTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>Other steps than usual.</summary>
    static readonly int Seed = int.TryParse(Environment.GetEnvironmentVariable("VENMORA_RANDOM_SEED"), out var seed) ? seed : 0;

    /// <summary>One room alone, where the same steps happen as among the others.</summary>
    static readonly int? Only = int.TryParse(Environment.GetEnvironmentVariable("VENMORA_RANDOM_ROOM"), out var room) ? room : null;

    /// <summary>
    /// Each room is played in a project of its own, in stretches of at most 100 steps. After a
    /// stretch the project is saved, opened and compared with the picture taken before. The first
    /// fault ends the work in that room, the other rooms are still played, and the faults are
    /// reported together.
    /// </summary>
    [Fact]
    public void What_was_done_comes_back_when_it_is_opened_and_is_gone_when_it_is_taken_back()
    {
        using var user = new Furnisher(demo);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var rooms = list.Result<List<ProjectSummary>>()!
            .SelectMany(project => SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
            .SelectMany(room => room.RoomDesigns!.Select(design => (Room: room, Design: design)))
            .DistinctBy(room => room.Design.ImageUrl)
            .ToList();
        List<string> wrong = [];
        foreach (var (i, (room, design)) in rooms.Index())
        {
            // A room that was asked for is played alone. Otherwise up to 40 steps mean a quick run
            // over the rooms 0, 4, 8 and so on, and more steps mean all of them.
            if (Only is { } only ? i != only : RandomFurnishingTests.Steps <= 40 && i % 4 != 0)
                continue;
            SavedRoomTests.Reopen(user, room, design);
            var project = SavingTests.NewProject(user, $"Ev {i}");
            // The seed depends on the room's number and not on the rooms played before it, so a
            // room alone repeats its steps: with Seed 2, room 4 gets 204.
            var random = new Random(100 * Seed + i);
            // What he has set in the last room does not decide what happens here.
            (user.Gui.Settings.Collision.On, user.Gui.Settings.AllWalls.On) = (true, false);
            // Whoever works for long leaves now and then, and goes on where he was.
            for (var left = RandomFurnishingTests.Steps; left > 0; left -= 100)
            {
                // With 250 steps the stretches are 100, 100 and 50. They share one generator, so
                // the second goes on with new draws instead of repeating the first.
                var fault = Play(user, random, Math.Min(left, 100));
                var seen = Seen(user);
                SavingTests.Save(user);
                SavingTests.Open(user, project);
                SavingTests.UntilOpen(user);
                if (fault is null && Difference(seen, Seen(user)) is { } difference)
                    fault = $"It is another one when it is opened: {difference}";
                if (fault is null)
                    continue;
                wrong.Add($"Room {i}, {left} steps before the end: {fault}");
                break;
            }
        }
        Assert.True(wrong.Count == 0, string.Join("\n\n", wrong));
    }

    /// <summary>
    /// Remembers what was seen at each length of the undo history. A new step that makes it longer
    /// is recorded; any other one, be it refused, taken back or done again, must show what was
    /// recorded for the length it ends at. With 5 entries, an undo to 4 is compared with the
    /// picture kept under 4. Null means no fault.
    /// </summary>
    static string? Play(Furnisher user, Random random, int steps)
    {
        var history = user.Gui.Bench.History;
        // What was seen after so many steps, and what had been done last.
        var known = new Dictionary<int, (string Did, List<(string, Vector3)> Seen)> { [0] = ("opened", Seen(user)) };
        for (var i = 0; i < steps; i++)
        {
            var (before, done) = (history.Done.Count(), Do(user, random));
            // Seen comes before the count, because ending a mode may itself add to the history.
            var (seen, count) = (Seen(user), history.Done.Count());
            if (count > before && done != Again)
            {
                // One step can add several entries, from 3 to 5 for example. Nobody saw the room
                // at 4 this time, and a picture left there by steps since undone would be out of
                // date, so it is dropped.
                for (var within = before + 1; within < count; within++)
                    known.Remove(within);
                known[count] = ($"{i}, {done}", seen);
            }
            else if (known.TryGetValue(count, out var then) && Difference(then.Seen, seen) is { } difference)
                return $"Step {i}, {done}, after {known.GetValueOrDefault(Math.Max(before, count)).Did}: {difference}";
        }
        var last = history.Done.Count();
        // The way forward is tried only when the way back found nothing.
        return Go(history.Undo, 0) ?? Go(history.Redo, last);

        // Repeats the step until the history has the wanted length. The entry named is the one
        // under the greater length: an undo from 5 to 4 and a redo from 4 to 5 both concern 5. A
        // length without a picture is passed without comparison.
        string? Go(Action step, int to)
        {
            while (history.Done.Count() is var before && before != to)
            {
                step();
                var now = history.Done.Count();
                var did = $"Step {known.GetValueOrDefault(Math.Max(before, now)).Did}, {(now < before ? Back : Again)}";
                // A refused step leaves the length as it is, and without this exit the loop would
                // not end.
                if (now == before)
                    return $"{did}: refused, {user.Message}";
                if (known.TryGetValue(now, out var then) && Difference(then.Seen, Seen(user)) is { } difference)
                    return $"{did}: {difference}";
            }
            return null;
        }
    }

    static List<(string, Vector3)> Seen(Furnisher user)
    {
        // A wall that is let go may leave products without a place, which he is then asked about.
        while (user.Gui.Bench.Modes.End()) { }
        // Selection and hidden layers are put aside, so that only lasting changes count. Prices
        // join as entries at zero, sorted by their text, so a changed price shows as a changed
        // look.
        user.Touch.DeselectObject();
        user.Gui.Layers.ShowAll();
        user.Visitor.Frames(10);
        Rest(user);
        return
        [
            .. SavedRoomTests.Seen(user),
            .. user
                .Products.Select(product => ($"{product.Name} costs {ProductPrice.Of(product).Amount:0.##}", Vector3.Zero))
                .OrderBy(price => price.Item1),
        ];
    }

    /// <summary>
    /// Null means alike. The looks must agree in order and number, which is what allows the two
    /// lists to be paired by position afterwards. Shifts up to 0.01 are let through: 0.008 passes,
    /// 0.02 is reported.
    /// </summary>
    static string? Difference(List<(string Look, Vector3 At)> expected, List<(string Look, Vector3 At)> actual)
    {
        var (before, now) = (expected.Select(part => part.Look), actual.Select(part => part.Look));
        if (!before.SequenceEqual(now))
            return $"{string.Join("; ", before.Except(now).Take(5))} became {string.Join("; ", now.Except(before).Take(5))}";
        var moved = expected.Zip(actual).Where(pair => Vector3.Distance(pair.First.At, pair.Second.At) > 0.01f).ToArray();
        var first = moved.Take(3).Select(pair => $"{pair.First.Look} from {pair.First.At} to {pair.Second.At}");
        return moved.Length == 0 ? null : $"{moved.Length} parts moved, as {string.Join("; ", first)}";
    }

    /// <summary>
    /// Play compares the account of a step with Again to tell a redo from a new step, so the entry
    /// in inRoom must return exactly this text.
    /// </summary>
    const string Back = "taken back",
        Again = "done again";

    /// <summary>
    /// In an empty room Next(0) gives 0 and ElementAtOrDefault gives null, so only a step for the
    /// whole room is left. Otherwise both kinds are equally likely.
    /// </summary>
    static string Do(Furnisher user, Random random)
    {
        var product = user.Products.ElementAtOrDefault(random.Next(user.Products.Length));
        if (product is null || random.Next(2) == 0)
            return inRoom[random.Next(inRoom.Length)](user, random);
        // Of a set that was taken apart its members are touched.
        var members = product.Children.Where(part => part.Tag == PlacedProducts.Tag).ToArray();
        // A disabled collider on the set is the sign that it was taken apart.
        if (members.Length > 0 && product.Get<BoxCollider>() is { Enabled: false })
            product = members[random.Next(members.Length)];
        user.Touch.Select(product);
        return $"{product.Name} {withProduct[random.Next(withProduct.Length)](user, product, random)}";
    }

    /// <summary>Each as often as it stands here.</summary>
    static readonly Func<Furnisher, SceneObject, Random, string>[] withProduct =
    [
        Drag,
        Drag,
        Type,
        Type,
        Group,
        Configure,
        (user, _, _) => Say("turned", () => user.Gui.Hand.Turn(45)),
        (user, _, _) => Say("mirrored", user.Gui.Steps.MirrorSelectedObject),
        (user, _, _) => Say("tilted", user.Gui.Steps.Lean),
        (user, _, _) => Say("deleted", user.Gui.Hand.DeleteObject),
        (user, _, random) => Copy(user, random),
        (user, _, random) => Say("a step aside", () => user.Gui.Steps.Step(random.Next(-1, 2), random.Next(-1, 2))),
        PutBeside,
    ];

    /// <summary>
    /// Each entry is equally likely, so Place, which stands twice, comes in 2 of 18 draws. Changes
    /// to the plan draw their numbers only when Plan calls them. Upper bounds are exclusive:
    /// heights run from 2.30 to 3.49.
    /// </summary>
    static readonly Func<Furnisher, Random, string>[] inRoom =
    [
        MoveWall,
        Dress,
        Paint,
        Place,
        Place,
        (user, random) => Plan(user, plan => plan.Walls[0].SetSize($"{random.Next(250, 700)}")),
        (user, random) => Plan(user, plan => MoveWalls(plan, random)),
        (user, random) => Plan(user, plan => plan.Walls[random.Next(plan.Walls.Count)].CornerMove(plan.Corners[0] + Somewhere(random))),
        (user, random) => Plan(user, plan => plan.Apartment.height = random.Next(230, 350) / 100f),
        (user, random) => Plan(user, plan => Draw(plan, random.Next(3, 8), random.Next(3, 6), random.Next(3))),
        (user, random) => Say("a layer hidden or shown", () => user.Gui.Layers.Toggle($"{random.Next(6)}")),
        (user, _) => Say("the floor turned", user.Gui.Floor.RotateFloor),
        (user, _) => Say("products may overlap, or no more", () => user.Gui.Settings.Collision.On ^= true),
        (user, _) => Say("all walls are dressed together, or no more", () => user.Gui.Settings.AllWalls.On ^= true),
        (user, _) => Say("another language for a while", () => ReadEnglish(user)),
        (user, _) => Say("saved", () => user.Gui.Saving.Save()),
        (user, _) => Say(Back, user.Gui.Bench.History.Undo),
        (user, _) => Say(Again, user.Gui.Bench.History.Redo),
    ];

    static readonly string[] products =
    [
        Article.Armchair,
        Article.JugWithBranches,
        Article.RoundTable,
        Article.Rug,
        Article.DiningSet,
        Article.ThreeMoonsPendant,
        Article.RoundMirror,
        Article.FormsPrint,
        Article.DoubleWindow,
        Article.FlushDoor,
        Article.RollerBlind,
        Article.BaseCabinet80,
        Article.DrawerCabinet80,
        Article.WallCabinet80,
        Article.SteelHood,
        Article.CornerCabinet,
        Article.LarderCabinet,
    ];

    static readonly string[] textures =
    [
        Article.WalnutPanel,
        Article.NaturalOakPlanks,
        Article.PetrolVelvet,
        Article.SagePaint,
        Article.Calacatta,
    ];

    /// <summary>
    /// A picture of 2 by 1 pixels, encoded once and used whenever Paint takes a picture instead of
    /// a colour.
    /// </summary>
    static readonly byte[] photo = Pictures.EncodeJpeg(new Texture(2, 1, [40, 168, 72, 255, 90, 20, 72, 255]));

    static string Type(Furnisher user, SceneObject product, Random random)
    {
        var (tools, number) = (user.World.Find<ObjectFunctionalities>("SCRIPTS")!, $"{random.Next(20, 220)}");
        (string What, Func<string, string?> Enter)[] fields =
        [
            ("wide", tools.WidthMode),
            ("high", tools.HeightMode),
            ("deep", tools.DepthMode),
            ("above the floor", tools.GroundHeightMode),
            ("degrees", tools.RotateItem),
        ];
        var (what, enter) = fields[random.Next(fields.Length)];
        return $"{number} {what} {enter(number)}";
    }

    /// <summary>
    /// The second product is drawn from all of them, so it may be the same one again. The targets
    /// are counted before the group is moved.
    /// </summary>
    static string Group(Furnisher user, SceneObject product, Random random)
    {
        user.Gui.Group.Toggle();
        if (user.OnScreen(user.Products[random.Next(user.Products.Length)]) is var other && other != default)
            user.Click(other);
        return $"in a group of {user.Gui.Group.Targets.Count} "
            + (random.Next(2) == 0 ? Drag(user, product, random) : Say("turned", () => user.Gui.Hand.Turn(45)));
    }

    /// <summary>
    /// Works through the dialog as a user would and finds its buttons by their Turkish words. One
    /// to three choices are tried.
    /// </summary>
    static string Configure(Furnisher user, SceneObject product, Random random)
    {
        user.Visitor.Frames(2);
        if (!user.Visitor.Sees("Yapılandır"))
            return "has no choices";
        user.Visitor.Click("Yapılandır");
        List<string> chosen = [];
        for (var count = random.Next(1, 4); count > 0; count--)
        {
            // Of a set one part is opened first.
            Click("GroupObjectItem");
            if (Click("Words") is { } property)
                chosen.Add($"{property} {Click("Value")}");
        }
        user.Visitor.Click("Odaya uygula");
        return $"configured: {string.Join(", ", chosen)}";

        // Picks one of the interactable controls that have this name or a child with it. Its words
        // are read before the click, which may replace the list. Null means there was none, so for
        // a product without parts the first click does nothing.
        string? Click(string name)
        {
            Rest(user);
            var found = CatalogHandler
                .instance!.Canvas.All<Control>()
                .Where(control => control.Interactable)
                .Select(control => control.Object)
                .Where(item => item.Name == name || item.Child(name) is not null)
                .ToArray();
            if (found.Length == 0)
                return null;
            var one = found[random.Next(found.Length)];
            var words = string.Join(" ", one.All<Text>().Select(text => text.Content));
            user.World.Interface.Click(one);
            return words;
        }
    }

    /// <summary>All that was asked for has come: however long it took, the next step begins with the same.</summary>
    static void Rest(Furnisher user)
    {
        // One quiet moment may lie between two requests, so four checks in a row must find nothing
        // under way; any work in between sets the count back to 0.
        var quiet = 0;
        user.Visitor.Until(() => (quiet = Network.UnderWay > 0 || user.Session.IsSaving || user.Gui.Floor.IsBusy ? 0 : quiet + 1) > 3);
        user.Gui.Bench.Orbit.Arrive();
    }

    /// <summary>
    /// Gives the texture straight to a surface that takes it, while Paint clicks on a point that
    /// may hit anything.
    /// </summary>
    static string Dress(Furnisher user, Random random)
    {
        var texture = TextureProperties.Of(
            user.Session.VenmoraTextureLibraryTree.findTextureNodeURL(textures[random.Next(textures.Length)])!.Node!
        );
        var surfaces = user
            .World.Find("SceneObjects")!
            .All<MeshRenderer>()
            .Select(part => part.Object)
            .Where(part => SurfaceRules.Takes(part, texture))
            .ToArray();
        if (surfaces.Length == 0)
            return "nothing to dress";
        var (finishing, surface) = (user.World.All<Finishing>().Single(), surfaces[random.Next(surfaces.Length)]);
        finishing.ApplySelectedTexture(finishing.Together(surface), SurfaceTests.Fetch(user, texture.MaterialAddress!), texture);
        return $"{surface.Path} dressed in {texture.MaterialAddress}";
    }

    static string Paint(Furnisher user, Random random)
    {
        var (finishing, at) = (user.World.All<Finishing>().Single(), Anywhere(random));
        if (random.Next(2) == 0)
            finishing.Choose(Colour.Hex((uint)random.Next(0xFFFFFF)));
        else
            finishing.Choose(new OwnPicture { File = new PictureFile(Texture.FromFile(photo, SurfacePicture.Code), photo) });
        user.Click(at);
        return $"painted at {at}";
    }

    static string Place(Furnisher user, Random random)
    {
        var (code, at) = (products[random.Next(products.Length)], Anywhere(random));
        // The room must not fill up.
        if (user.Products.Length > 40)
            return "nothing placed";
        // A choice may be finished without a click, or be ready and wait for a place. Only the
        // second is still busy after the wait, and gets the click.
        user.Gui.Placing.Choose(user.Card(code));
        user.Visitor.Until(() => !user.Gui.Placing.IsBusy || user.Gui.Placing.IsReady);
        if (user.Gui.Placing.IsBusy)
            user.Click(at);
        // Where there is no room he is asked for a side, and thinks better of it.
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.DeleteColidedObject();
        return $"{code} placed at {at}";
    }

    /// <summary>
    /// The mode stays on after the push. The wall is let go when Seen ends the open modes, before
    /// Play counts the entries.
    /// </summary>
    static string MoveWall(Furnisher user, Random random)
    {
        var camera = user.World.Find("Main Camera")!;
        var wall = user.Room.walls3D![random.Next(user.Room.walls3D.Length)];
        var by = random.Next(-60, 60);
        user.Gui.WallMoving.Toggle();
        var hand = camera.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(wall, wall.Position);
        hand.Push(by);
        return $"wall {wall.Name} moved by {by}";
    }

    /// <summary>
    /// Opens the plan, changes it and returns to the room. If the plan is still shown after that,
    /// the change was refused; EditAppartment then brings the standing room back into the plan, so
    /// that the button can be used once more.
    /// </summary>
    static string Plan(Furnisher user, Action<AppBuilder> change)
    {
        user.Visitor.Click("Plan");
        change(user.Gui.Bench.Plan);
        if (user.Gui.Bench.Plan.Object.ShownInTree)
            user.Visitor.Click("3B");
        if (!user.Gui.Bench.Plan.Object.ShownInTree)
            return "another plan";
        // No room can be built from it, so he leaves the old one as it was.
        user.Gui.Bench.Plan.EditAppartment();
        user.Visitor.Click("3B");
        return "an impossible plan";
    }

    static Vector2 Somewhere(Random random) => new(random.Next(-300, 300), random.Next(-300, 300));

    /// <summary>Mostly two that lie opposite each other.</summary>
    static void MoveWalls(AppBuilder plan, Random random)
    {
        // The second wall is two further on, counted round: of four walls, 3 goes with 1. Both are
        // picked before the first is moved, and each gets its own shift of at most 75 on either
        // axis.
        var first = random.Next(plan.Walls.Count);
        foreach (var wall in (Wall[])[plan.Walls[first], plan.Walls[(first + 2) % plan.Walls.Count]])
            plan.MoveAcross(wall, wall.position + Somewhere(random) / 4);
    }

    /// <summary>
    /// Turkish must be set again at the end, because Configure looks for Turkish words.
    /// </summary>
    static void ReadEnglish(Furnisher user)
    {
        Translation.Choose("EN");
        user.Visitor.Frames(2);
        Translation.Choose("TR");
    }

    /// <summary>
    /// The reference may be the product itself. SimplePositioning tells whether a place was found,
    /// and the attempt is closed either way.
    /// </summary>
    static string PutBeside(Furnisher user, SceneObject product, Random random)
    {
        var tools = user.World.Find<ObjectFunctionalities>("SCRIPTS")!;
        tools.PositionObject();
        tools.SelectReferenceObject(user.Products[random.Next(user.Products.Length)]);
        var stands = tools.SimplePositioning(random.Next(1, 7));
        if (stands)
            tools.FinishInstantiate();
        else
            tools.DeleteColidedObject();
        return stands ? "put beside another one" : "not put beside another one";
    }

    /// <summary>
    /// Corners are in units of the room, one for a hundred on the plan. Width 5, depth 4 and slant
    /// 2 cut the corner off between (5, 3) and (3, 4). With slant 0 both points fall on (5, 4), and
    /// Distinct leaves a rectangle of four.
    /// </summary>
    static void Draw(AppBuilder plan, float width, float depth, float slant)
    {
        plan.StartNew();
        List<Vector3> corners =
        [
            new(0, 0, 0),
            new(width, 0, 0),
            new(width, 0, depth - slant / 2),
            new(width - slant, 0, depth),
            new(0, 0, depth),
        ];
        plan.Apartment.SetCorners([.. corners.Distinct()]);
        plan.UpdateWallsOn3DScene();
    }
}
