using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;
using Xunit.Sdk;
using static Venmora.Tests.Designer.FurnishingTests;
using static Venmora.Tests.Designer.RandomFurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Somebody does in the demo's rooms whatever can be done there, in any order. Each step can be taken back and done again, and what he has saved is what he finds.</summary>
public sealed class RandomWorkTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>Other steps than usual.</summary>
    static readonly int Seed = int.TryParse(Environment.GetEnvironmentVariable("VENMORA_RANDOM_SEED"), out var seed) ? seed : 0;

    [Fact]
    public void What_was_done_comes_back_when_it_is_opened_and_is_gone_when_it_is_taken_back()
    {
        using var user = new Furnisher(demo);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var rooms = list.Result<List<ProjectSummary>>()!.SelectMany(project => SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
            .SelectMany(room => room.RoomDesigns!.Select(design => (Room: room, Design: design))).DistinctBy(room => room.Design.ImageUrl).ToList();
        List<string> wrong = [];
        foreach (var (i, (room, design)) in rooms.Index().Where(room => RandomFurnishingTests.Steps > 40 || room.Index % 4 == 0))
        {
            SavedRoomTests.Reopen(user, room, design);
            var project = SavingTests.NewProject(user, $"Ev {i}");
            if (Play(user, new Random(100 * Seed + i)) is { } fault) wrong.Add($"Room {i}: {fault}");
            var left = Seen(user);
            SavingTests.Save(user);
            SavingTests.Open(user, project);
            SavingTests.UntilOpen(user);
            if (Difference(left, Seen(user)) is { } difference) wrong.Add($"Room {i} is another one when it is opened: {difference}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n\n", wrong));
    }

    static string? Play(Furnisher user, Random random)
    {
        var history = user.Gui.Bench.History;
        // What was seen after so many steps, and what had been done last.
        var known = new Dictionary<int, (string Did, List<(string, Vector3)> Seen)> { [0] = ("opened", Seen(user)) };
        for (var i = 0; i < RandomFurnishingTests.Steps; i++)
        {
            var did = $"{i}, {Do(user, random)}";
            var seen = Seen(user);
            known[history.Done.Count()] = (did, seen);
        }
        var last = history.Done.Count();
        return Go(history.Undo, 0) ?? Go(history.Redo, last);

        string? Go(Action step, int to)
        {
            while (history.Done.Count() is var before && before != to)
            {
                step();
                var now = history.Done.Count();
                var did = $"Step {known.GetValueOrDefault(Math.Max(before, now)).Did}, {(now < before ? "taken back" : "done again")}";
                if (now == before) return $"{did}: refused, {user.Message}";
                if (known.TryGetValue(now, out var then) && Difference(then.Seen, Seen(user)) is { } difference) return $"{did}: {difference}";
            }
            return null;
        }
    }

    static List<(string, Vector3)> Seen(Furnisher user)
    {
        // A wall that is let go may leave products without a place, which he is then asked about.
        while (user.Gui.Bench.Modes.End()) { }
        user.Touch.DeselectObject();
        user.Gui.Layers.ShowAll();
        user.Visitor.Frames(10);
        return SavedRoomTests.Seen(user);
    }

    static string? Difference(List<(string Look, Vector3 At)> expected, List<(string Look, Vector3 At)> actual)
    {
        var (before, now) = (expected.Select(part => part.Look), actual.Select(part => part.Look));
        if (!before.SequenceEqual(now)) return $"{string.Join("; ", before.Except(now).Take(5))} became {string.Join("; ", now.Except(before).Take(5))}";
        try { SavedRoomTests.AssertSame(expected, actual); }
        catch (XunitException error) { return error.Message; }
        return null;
    }

    static string Do(Furnisher user, Random random)
    {
        var product = user.Products.ElementAtOrDefault(random.Next(user.Products.Length));
        if (product is null || random.Next(2) == 0) return inRoom[random.Next(inRoom.Length)](user, random);
        user.Touch.Select(product);
        return $"{product.Name} {withProduct[random.Next(withProduct.Length)](user, product, random)}";
    }

    /// <summary>Each as often as it stands here.</summary>
    static readonly Func<Furnisher, SceneObject, Random, string>[] withProduct =
    [
        Drag, Drag, Type, Type, Group, Configure,
        (user, _, _) => Say("turned", () => user.Gui.Hand.Turn(45)),
        (user, _, _) => Say("mirrored", user.Gui.Steps.MirrorSelectedObject),
        (user, _, _) => Say("tilted", user.Gui.Steps.Lean),
        (user, _, _) => Say("deleted", user.Gui.Hand.DeleteObject),
        (user, _, random) => Copy(user, random)
    ];

    static readonly Func<Furnisher, Random, string>[] inRoom =
    [
        MoveWall, Dress, Paint, Place, Place,
        (user, random) => Plan(user, plan => plan.Walls[0].SetSize($"{random.Next(250, 700)}")),
        (user, random) => Plan(user, plan => plan.Apartment.height = random.Next(230, 350) / 100f),
        (user, random) => Plan(user, plan => Draw(plan, random.Next(3, 8), random.Next(3, 6), random.Next(3))),
        (user, random) => Say("a layer hidden or shown", () => user.Gui.Layers.Toggle($"{random.Next(6)}")),
        (user, _) => Say("saved", () => user.Gui.Saving.Save()),
        (user, _) => Say("taken back", user.Gui.Bench.History.Undo),
        (user, _) => Say("done again", user.Gui.Bench.History.Redo)
    ];

    static readonly string[] products =
    [
        Article.Armchair, Article.JugWithBranches, Article.RoundTable, Article.Rug, Article.DiningSet, Article.ThreeMoonsPendant, Article.RoundMirror, Article.FormsPrint, Article.DoubleWindow,
        Article.FlushDoor, Article.RollerBlind, Article.BaseCabinet80, Article.DrawerCabinet80, Article.WallCabinet80, Article.SteelHood, Article.CornerCabinet, Article.LarderCabinet
    ];

    static readonly string[] textures = [Article.WalnutPanel, Article.NaturalOakPlanks, Article.PetrolVelvet, Article.SagePaint, Article.Calacatta];

    static readonly byte[] photo = Pictures.EncodeJpeg(new Texture(2, 1, [40, 168, 72, 255, 90, 20, 72, 255]));

    static string Type(Furnisher user, SceneObject product, Random random)
    {
        var (tools, number) = (user.World.Find<ObjectFunctionalities>("SCRIPTS")!, $"{random.Next(20, 220)}");
        (string What, Func<string, string?> Enter)[] fields =
            [("wide", tools.WidthMode), ("high", tools.HeightMode), ("deep", tools.DepthMode), ("above the floor", tools.GroundHeightMode), ("degrees", tools.RotateItem)];
        var (what, enter) = fields[random.Next(fields.Length)];
        return $"{number} {what} {enter(number)}";
    }

    static string Group(Furnisher user, SceneObject product, Random random)
    {
        user.Gui.Group.Toggle();
        if (user.OnScreen(user.Products[random.Next(user.Products.Length)]) is var other && other != default) user.Click(other);
        return $"in a group of {user.Gui.Group.Targets.Count} " + (random.Next(2) == 0 ? Drag(user, product, random) : Say("turned", () => user.Gui.Hand.Turn(45)));
    }

    static string Configure(Furnisher user, SceneObject product, Random random)
    {
        user.Visitor.Frames(2);
        if (!user.Visitor.Sees("Yapılandır")) return "has no choices";
        user.Visitor.Click("Yapılandır");
        var chosen = Click(button => button.Child("Words") is not null) && Click(button => button.Name == "Value");
        user.Visitor.Click("Odaya uygula");
        return $"configured: {chosen}";

        bool Click(Predicate<SceneObject> wanted)
        {
            SceneObject[] found = [];
            for (var tries = 0; found.Length == 0 && tries < 40; tries++)
            {
                user.Visitor.Stay(0.02);
                found = [.. CatalogHandler.instance!.Canvas.All<Button>().Where(button => button.Interactable && wanted(button.Object)).Select(button => button.Object)];
            }
            if (found.Length > 0) user.World.Interface.Click(found[random.Next(found.Length)]);
            return found.Length > 0;
        }
    }

    static string Dress(Furnisher user, Random random)
    {
        var texture = TextureProperties.Of(user.Session.VenmoraTextureLibraryTree.findTextureNodeURL(textures[random.Next(textures.Length)])!.Node!);
        var surfaces = user.World.Find("SceneObjects")!.All<MeshRenderer>().Select(part => part.Object).Where(part => SurfaceRules.Takes(part, texture)).ToArray();
        if (surfaces.Length == 0) return "nothing to dress";
        var (finishing, surface) = (user.World.All<Finishing>().Single(), surfaces[random.Next(surfaces.Length)]);
        finishing.ApplySelectedTexture(finishing.Together(surface), SurfaceTests.Fetch(user, texture.MaterialAddress!), texture);
        return $"{surface.Path} dressed in {texture.MaterialAddress}";
    }

    static string Paint(Furnisher user, Random random)
    {
        var (finishing, at) = (user.World.All<Finishing>().Single(), Anywhere(random));
        if (random.Next(2) == 0) finishing.Choose(Colour.Hex((uint)random.Next(0xFFFFFF)));
        else finishing.Choose(new OwnPicture { File = new PictureFile(Texture.FromFile(photo, SurfacePicture.Code), photo) });
        user.Click(at);
        return $"painted at {at}";
    }

    static string Place(Furnisher user, Random random)
    {
        var (code, at) = (products[random.Next(products.Length)], Anywhere(random));
        // The room must not fill up.
        if (user.Products.Length > 40) return "nothing placed";
        user.Gui.Placing.Choose(user.Card(code));
        user.Visitor.Until(() => !user.Gui.Placing.IsBusy || user.Gui.Placing.IsReady);
        if (user.Gui.Placing.IsBusy) user.Click(at);
        // Where there is no room he is asked for a side, and thinks better of it.
        user.World.Find<ObjectFunctionalities>("SCRIPTS")!.DeleteColidedObject();
        return $"{code} placed at {at}";
    }

    static string MoveWall(Furnisher user, Random random)
    {
        var (camera, wall, by) = (user.World.Find("Main Camera")!, user.Room.walls3D![random.Next(user.Room.walls3D.Length)], random.Next(-60, 60));
        user.Gui.WallMoving.Toggle();
        var hand = camera.Add(new WallMovementMainCamera { Room = user.Room });
        hand.Take(wall, wall.Position);
        hand.Push(by);
        return $"wall {wall.Name} moved by {by}";
    }

    static string Plan(Furnisher user, Action<AppBuilder> change)
    {
        user.Visitor.Click("Plan");
        change(user.Gui.Bench.Plan);
        if (user.Gui.Bench.Plan.Object.ShownInTree) user.Visitor.Click("3B");
        return "another plan";
    }

    static void Draw(AppBuilder plan, float width, float depth, float slant)
    {
        plan.StartNew();
        List<Vector3> corners = [new(0, 0, 0), new(width, 0, 0), new(width, 0, depth - slant / 2), new(width - slant, 0, depth), new(0, 0, depth)];
        plan.Apartment.SetCorners([.. corners.Distinct()]);
        plan.UpdateWallsOn3DScene();
    }
}
