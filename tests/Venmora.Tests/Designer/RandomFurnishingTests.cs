using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Xunit.Abstractions;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Somebody plays with the demo's rooms: whatever he does, nothing ends inside something else, in a wall or outside.</summary>
public sealed class RandomFurnishingTests(DemoServer demo, ITestOutputHelper output) : IClassFixture<DemoServer>
{
    /// <summary>For each room. More can be asked for when the rules of standing have changed.</summary>
    static readonly int Steps = int.TryParse(Environment.GetEnvironmentVariable("VENMORA_RANDOM_STEPS"), out var steps) ? steps : 40;

    [Fact]
    public void Nothing_ends_inside_something_else()
    {
        using var user = new Furnisher(demo);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var (seen, wrong) = (new HashSet<string>(), new List<string>());
        foreach (var project in list.Result<List<ProjectSummary>>()!)
            foreach (var room in SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
                foreach (var design in room.RoomDesigns!.Where(design => seen.Add(design.ImageUrl!)))
                {
                    SavedRoomTests.Reopen(user, room, design);
                    wrong.AddRange(Play(user, design.ImageUrl!, seen.Count));
                }
        Assert.Equal(12, seen.Count);
        Assert.True(wrong.Count == 0, $"{wrong.Count} faults:\n" + string.Join("\n", wrong.Take(60)));
    }

    /// <summary>He also moves walls, paints, draws the plan anew and takes steps back. What he leaves with is what he finds again, and what he takes back is as it was.</summary>
    [Fact]
    public void What_was_done_comes_back_when_it_is_opened_and_is_gone_when_it_is_taken_back()
    {
        using var user = new Furnisher(demo);
        var list = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        user.Visitor.Until(() => list.Done);
        var rooms = list.Result<List<ProjectSummary>>()!.SelectMany(project => SavingTests.Ask(user, int.Parse(project.Id!)).CustomerRooms!)
            .SelectMany(room => room.RoomDesigns!.Select(design => (Room: room, Design: design))).DistinctBy(room => room.Design.ImageUrl).ToList();
        List<string> wrong = [];
        foreach (var (seed, (room, design)) in rooms.Index().Where(room => Steps > 40 || room.Index % 4 == 0))
        {
            SavedRoomTests.Reopen(user, room, design);
            var (random, first, done) = (new Random(seed), SavedRoomTests.Seen(user), new List<string>());
            for (var step = 0; step < Steps; step++) done.Add(DoAnything(user, random));
            user.Gui.Saving.LetWallsGo();
            user.Touch.DeselectObject();
            user.Visitor.Frames(120);
            var (last, saved) = (SavedRoomTests.Seen(user), SavedRoomTests.Saved(user, room, design));
            while (user.Gui.Bench.History.CanUndo) user.Gui.Bench.History.Undo();
            user.Touch.DeselectObject();
            user.Visitor.Frames(120);
            Compare("taken back", first);
            SavedRoomTests.Reopen(user, saved.Room, saved.Design);
            Compare("opened", last);

            void Compare(string when, List<(string, Vector3)> expected)
            {
                try { SavedRoomTests.AssertSame(expected, SavedRoomTests.Seen(user)); }
                catch (Exception error) { wrong.Add($"{design.ImageUrl} {when}: {error.Message}\nafter {string.Join(", ", done)}"); }
            }
        }
        Assert.True(wrong.Count == 0, string.Join("\n\n", wrong));
    }

    static string DoAnything(Furnisher user, Random random)
    {
        var (history, plan, walls) = (user.Gui.Bench.History, user.Gui.Bench.Plan, user.Room.walls3D!);
        var product = user.Products.ElementAtOrDefault(random.Next(user.Products.Length));
        var what = product is null ? 12 : random.Next(13);
        if (what < 7)
        {
            user.Touch.DeselectObject();
            user.Touch.Select(product!);
        }
        var name = product?.Get<ObjectProperties>()!.kodu;
        string did;
        switch (what)
        {
            case 0 or 1: did = $"{name} {Drag(user, product!, random)}"; break;
            case 2: user.Gui.Hand.Turn(45); did = $"{name} turned"; break;
            case 3: user.Gui.Steps.Mirror(); did = $"{name} mirrored"; break;
            case 4: user.Gui.Steps.Resize(random.Next(40, 220), 0, 0); did = $"{name} sized"; break;
            case 5: user.Gui.Hand.Delete(); did = $"{name} deleted"; break;
            case 6: did = $"{name} {Copy(user, random)}"; break;
            case 7 or 8:
                var wall = random.Next(walls.Length);
                var by = random.Next(-60, 60);
                if (!user.Gui.WallMoving.On) user.Gui.WallMoving.Toggle();
                var hand = user.World.Find("Main Camera")!.Get<WallMovementMainCamera>() ?? user.World.Find("Main Camera")!.Add(new WallMovementMainCamera { Room = user.Room });
                hand.Take(walls[wall], walls[wall].Position);
                hand.Push(by);
                did = $"wall {wall} moved by {by}";
                break;
            case 9:
                plan.EditAppartment();
                user.Visitor.Frames(5);
                var length = random.Next(250, 700);
                plan.Walls[0].SetSize($"{length}");
                plan.CreateApp();
                did = $"first wall {length} long in the plan";
                break;
            case 10: history.Undo(); did = "undone"; break;
            case 11: history.Redo(); did = "done again"; break;
            default:
                plan.StartNew();
                user.Visitor.Frames(5);
                var (width, depth) = (random.Next(3, 8), random.Next(3, 6));
                plan.Apartment.SetCorners([new(0, 0, 0), new(width, 0, 0), new(width, 0, depth), new(0, 0, depth)]);
                plan.UpdateWallsOn3DScene();
                did = "drawn anew";
                break;
        }
        user.Visitor.Frames(random.Next(1, 20));
        return did;
    }

    IEnumerable<string> Play(Furnisher user, string name, int seed)
    {
        var random = new Random(seed);
        user.Gui.Views.ShowFromAbove();
        user.Visitor.Frames(100);
        var known = Faults(user).ToHashSet();
        output.WriteLine($"{name}: {user.Products.Length} products; as it was opened: {string.Join("; ", known)}");
        var refused = 0;
        for (var step = 0; step < Steps; step++)
        {
            var product = user.Products[random.Next(user.Products.Length)];
            user.Touch.DeselectObject();
            user.Touch.Select(product);
            var (what, before) = (random.Next(8), Pose.Of(product));
            var did = what switch
            {
                0 or 1 or 2 => Drag(user, product, random),
                3 => Say("turned", () => user.Gui.Hand.Turn(random.Next(2) == 0 ? 45 : -45)),
                4 => Say("mirrored", user.Gui.Steps.Mirror),
                5 => Say("sized", () => user.Gui.Steps.Resize(random.Next(2) * random.Next(40, 220), 0, random.Next(2) * random.Next(30, 150))),
                6 => Say("tilted", user.Gui.Steps.Lean),
                _ => Copy(user, random)
            };
            user.Visitor.Frames(2);
            if (before == Pose.Of(product)) refused++;
            foreach (var fault in Faults(user).Where(known.Add)) yield return $"{name}, step {step}, {product.Get<ObjectProperties>()!.kodu} {did}: {fault}";
        }
        output.WriteLine($"   {refused} of {Steps} steps changed nothing; {user.Products.Length} products in the end");

        static string Say(string what, Action act)
        {
            act();
            return what;
        }
    }

    static string Drag(Furnisher user, SceneObject product, Random random)
    {
        var grip = user.OnScreen(product);
        if (grip == default) return "could not be touched";
        var view = Camera.Main!.PixelRect;
        var to = new Vector2(view.X + view.Z * random.NextSingle(), view.Y + view.W * random.NextSingle());
        user.Drag(grip, to);
        return $"dragged from {grip} to {to}";
    }

    static string Copy(Furnisher user, Random random)
    {
        var copies = user.Gui.Copies;
        // The room must not fill up.
        if (user.Products.Length > 40) return "not copied";
        copies.Make(copies.WaySeen(random.Next(1, 5)), random.Next(3) * 0.1f, 1);
        copies.Keep();
        return "copied";
    }

    static bool Share(OnWall item, WallPlace place, OnWall other, Furnisher user) => other != item && !item.IsCurtain && !other.IsCurtain && item.needHole == other.needHole && user.Room.PlaceOf(other) is { } there
        && there.Wall == place.Wall && Vector2.Abs(new(there.X - place.X, there.Y - place.Y)) is var apart && apart.X < (item.Extent.X + other.Extent.X) / 2 - 0.002f && apart.Y < (item.Extent.Y + other.Extent.Y) / 2 - 0.002f;

    static IEnumerable<string> Faults(Furnisher user)
    {
        foreach (var product in user.Products)
        {
            var name = $"{product.Get<ObjectProperties>()!.kodu} {product.Name}";
            if (product.Get<OnWall>() is { } item)
            {
                if (user.Room.PlaceOf(item) is not { } place) yield return $"{name} hangs on no wall";
                else if (user.Products.Select(other => other.Get<OnWall>()).OfType<OnWall>().FirstOrDefault(other => Share(item, place, other, user)) is { } in_) yield return $"{name} hangs in {in_.kodu} {in_.Object.Name}";
                continue;
            }
            if (!Standing.IsInside(product, user.Room)) yield return $"{name} is in a wall or outside";
            if (Standing.Met(product) is { } other) yield return $"{name} is inside {other.Get<ObjectProperties>()?.kodu} {other.Name}";
            if (Standing.MeetsCabinet(product)) yield return $"{name} is inside a cabinet";
        }
    }
}
