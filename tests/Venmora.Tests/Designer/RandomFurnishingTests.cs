/*
 * Opens the designs that the demo server lists, plays a set number of random steps with the
 * products of each, and collects the faults that were not there at the opening. Play does the
 * steps and holds what Faults finds after each one against what is already known; the test gathers
 * its lines over the designs and fails once at the end. The steps come from a seeded generator, so
 * the same list of designs leads to the same draws. The helpers that act return a short account
 * for the message, and RandomWorkTests uses them as well.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Tests.Workspace;
using Xunit.Abstractions;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Designer;

/// <summary>Somebody plays with the demo's rooms: whatever he does, nothing ends inside something else, in a wall or outside.</summary>
public sealed class RandomFurnishingTests(DemoServer demo, ITestOutputHelper output) : IClassFixture<DemoServer>
{
    /// <summary>For each room. More can be asked for when the rules of standing have changed.</summary>
    internal static readonly int Steps = int.TryParse(Environment.GetEnvironmentVariable("VENMORA_RANDOM_STEPS"), out var steps)
        ? steps
        : 40;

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
            // The seed is the number of designs seen so far, this one included: the first plays
            // with 1, the next with 2. Play is lazy, and AddRange runs it to its end before the
            // next design is opened.
            SavedRoomTests.Reopen(user, room, design);
            wrong.AddRange(Play(user, design.ImageUrl!, seen.Count));
        }
        // A list that came back short would otherwise pass with little or nothing played.
        Assert.Equal(12, seen.Count);
        Assert.True(wrong.Count == 0, $"{wrong.Count} faults:\n" + string.Join("\n", wrong.Take(60)));
    }

    IEnumerable<string> Play(Furnisher user, string name, int seed)
    {
        var random = new Random(seed);
        user.Gui.Views.ShowFromAbove();
        user.Visitor.Frames(100);
        // HashSet.Add is true only for a text that is new. So a fault from the opening is not
        // blamed on a step, and a lasting one is reported once.
        var known = Faults(user).ToHashSet();
        output.WriteLine($"{name}: {user.Products.Length} products; as it was opened: {string.Join("; ", known)}");
        var refused = 0;
        for (var step = 0; step < Steps; step++)
        {
            var product = user.Products[random.Next(user.Products.Length)];
            user.Touch.DeselectObject();
            user.Touch.Select(product);
            // The pose is read before the step, to count the steps that left the product as it
            // was. Of eight draws three drag, and the other actions get one each.
            var (what, before) = (random.Next(8), Pose.Of(product));
            var did = what switch
            {
                0 or 1 or 2 => Drag(user, product, random),
                3 => Say("turned", () => user.Gui.Hand.Turn(random.Next(2) == 0 ? 45 : -45)),
                4 => Say("mirrored", user.Gui.Steps.MirrorSelectedObject),
                5 => Say("sized", () =>
                    user.Gui.Steps.Resize(random.Next(2) * random.Next(40, 220), 0, random.Next(2) * random.Next(30, 150))
                ),
                6 => Say("tilted", user.Gui.Steps.Lean),
                _ => Copy(user, random),
            };
            user.Visitor.Frames(2);
            if (before == Pose.Of(product))
                refused++;
            foreach (var fault in Faults(user).Where(known.Add))
                yield return $"{name}, step {step}, {product.Get<ObjectProperties>()!.kodu} {did}: {fault}";
        }
        output.WriteLine($"   {refused} of {Steps} steps changed nothing; {user.Products.Length} products in the end");
    }

    internal static string Say(string what, Action act)
    {
        act();
        return what;
    }

    /// <summary>
    /// X and Y of the rectangle are its corner, Z and W its width and height: in (100, 0, 800, 600)
    /// the draws 0.5 and 0.25 give (500, 150).
    /// </summary>
    internal static Vector2 Anywhere(Random random)
    {
        var view = Camera.Main!.PixelRect;
        return new Vector2(view.X + view.Z * random.NextSingle(), view.Y + view.W * random.NextSingle());
    }

    internal static string Drag(Furnisher user, SceneObject product, Random random)
    {
        var grip = user.OnScreen(product);
        if (grip == default)
            return "could not be touched";
        var to = Anywhere(random);
        user.Drag(grip, to);
        return $"dragged from {grip} to {to}";
    }

    internal static string Copy(Furnisher user, Random random)
    {
        var copies = user.Gui.Copies;
        // The room must not fill up.
        if (user.Products.Length > 40)
            return "not copied";
        copies.Make(copies.WaySeen(random.Next(1, 5)), random.Next(3) * 0.1f, 1);
        copies.Keep();
        return "copied";
    }

    /// <summary>
    /// Two things on the same wall overlap when their middles are nearer than half the sum of their
    /// sizes on both axes. With widths 0.8 and 0.6 the limit is 0.7 less 0.002: 0.69 apart counts,
    /// 0.699 does not, so things may touch. Curtains are left out, and so are pairs where just one
    /// needs a hole.
    /// </summary>
    static bool Share(OnWall item, WallPlace place, OnWall other, Furnisher user) =>
        other != item
        && !item.IsCurtain
        && !other.IsCurtain
        && item.needHole == other.needHole
        && user.Room.PlaceOf(other) is { } there
        && there.Wall == place.Wall
        && Vector2.Abs(new(there.X - place.X, there.Y - place.Y)) is var apart
        && apart.X < (item.Extent.X + other.Extent.X) / 2 - 0.002f
        && apart.Y < (item.Extent.Y + other.Extent.Y) / 2 - 0.002f;

    static IEnumerable<string> Faults(Furnisher user)
    {
        foreach (var product in user.Products)
        {
            var name = $"{product.Get<ObjectProperties>()!.kodu} {product.Name}";
            if (product.Get<OnWall>() is { } item)
            {
                if (user.Room.PlaceOf(item) is not { } place)
                    yield return $"{name} hangs on no wall";
                else if (
                    user
                        .Products.Select(other => other.Get<OnWall>())
                        .OfType<OnWall>()
                        .FirstOrDefault(other => Share(item, place, other, user)) is
                    { } in_
                )
                    yield return $"{name} hangs in {in_.kodu} {in_.Object.Name}";
                // What hangs is judged by its wall alone; the rules for standing below are not
                // asked.
                continue;
            }
            if (!Standing.IsInside(product, user.Room))
                yield return $"{name} is in a wall or outside";
            if (Standing.Met(product) is { } other)
                yield return $"{name} is inside {other.Get<ObjectProperties>()?.kodu} {other.Name}";
            if (Standing.MeetsCabinet(product))
                yield return $"{name} is inside a cabinet";
        }
    }
}
