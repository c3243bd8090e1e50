/*
 * Furnishes rooms by feeding pointer events into a DemoWorld and prints what placing, dragging,
 * following the pointer and undoing a deletion cost. Run calls OpenRoom, fills the room through
 * Place, and measures with Move and Follow; Deleted comes last, since it empties the room. Choose,
 * At and Do are the steps beneath: pick a product, find its point on the screen, send one event
 * with one frame. Steps that fail to have their effect throw, so that no figure is printed for
 * work that was not done.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.Products;
using Venmora.Shell;

/// <summary>
/// Furnishing without a window, so without drawing: a product whose package lies on this device stands within 100 ms of processor time, and
/// a drag among 200 products costs less than 0.5 ms a frame. A deleted product is back within 5 ms, and 500 of them hold less than 20 MB.
/// </summary>
static class FurnishingBench
{
    /// <summary>
    /// Frames is the number of steps in Follow and hides the class of the same name in here.
    /// </summary>
    const int Products = 200,
        Frames = 600;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var world = demo.World;
        Repository.Begin(world);

        // The first round brings the packages onto this device, and is for the compiler.
        foreach (var said in (bool[])[false, true])
        {
            // As after a new start of the program.
            demo.ReadPackagesAnew();
            OpenRoom(world, 8);
            var (first, next) = (Place(world, Article.Sofa, 0, 0), Place(world, Article.Sofa, 2, 1.5f));
            if (said)
                Console.WriteLine(
                    $"placing: a sofa whose package is kept stands after {first:0} ms of processor time (at most 100), the next one after {next:0} ms"
                );
        }

        OpenRoom(world, 24);
        string[] codes = [Article.Pouf, Article.Armchair, Article.CoffeeTable, Article.BedsideTable, Article.FigTree];
        // Rows of 14: x runs from -10.4 to 10.4 in steps of 1.6, z from -10.5 in steps of 1.28.
        // The last product, number 199, stands in column 3 of row 14, at x = -5.6 and z = 7.42.
        for (var i = 0; i < Products; i++)
            Place(world, codes[i % codes.Length], i % 14 * 1.6f - 10.4f, i / 14 * 1.28f - 10.5f);
        var chair = world.Tagged(PlacedProducts.Tag)[Products / 2 + 1];
        TouchControl.instance!.DeselectObject();
        // The same pointer movement with nothing selected gives the price of a bare frame, which
        // is taken off the dragging below.
        var still = Move(world, chair);
        TouchControl.instance.Select(chair);
        // A tuple is evaluated from left to right, so place is the position before the drag. If it
        // is unchanged afterwards, nothing was dragged and the figure would mean nothing.
        var (place, dragged) = (chair.LocalPosition, Move(world, chair));
        if (chair.LocalPosition == place)
            throw new InvalidOperationException("The chair does not follow the pointer.");
        Console.WriteLine(
            $"dragging among {Products} products costs {dragged - still:0.00} ms a frame (at most 0.5) beside a pointer that drags nothing, whose frames take {still:0.00} ms"
        );
        TouchControl.instance.DeselectObject();
        Choose(world, Article.Armchair);
        var seen = 0;
        var following = Follow(world, At(world, new Vector3(0.4f, 0, 0)), () => seen += Gui(world).Placing.Seen is null ? 0 : 1);
        // The circle has to lead over both free and taken places. Seen in no frame or in all 600,
        // the product met just one kind, and the measurement would not cover what it claims.
        if (seen is 0 or Frames)
            throw new InvalidOperationException($"The new product was seen in {seen} of {Frames} frames.");
        // Ends the placing that Choose began and no click has finished, before Deleted starts to
        // work in the room.
        Gui(world).Bench.Modes.End();
        Console.WriteLine(
            $"a new product follows the pointer among them, over free and taken places, in frames of {following:0.00} ms (at most 0.5 more than those of a pointer that drags nothing)"
        );
        Deleted(world, codes);
    }

    /// <summary>What the history keeps of deleted products, and how fast they come back.</summary>
    static void Deleted(World world, string[] codes)
    {
        const int Kept = 500;
        var (gui, history) = (Gui(world), Gui(world).Bench.History);
        void DeleteAll()
        {
            // A copy is walked, because deleting takes products out of the tagged ones.
            foreach (var product in world.Tagged(PlacedProducts.Tag).ToArray())
                gui.Hand.DeleteObject(product);
        }
        DeleteAll();
        // Begins at 200, since the products of Run have just been deleted. The first pass places
        // 200 more and the second the last 100, each followed by DeleteAll, so 500 deletions are
        // made while at most 200 products stand at once, and the room ends empty.
        for (var placed = Products; placed < Kept; DeleteAll())
        for (var i = 0; i < Products && placed < Kept; i++, placed++)
            Place(world, codes[i % codes.Length], i % 14 * 1.6f - 10.4f, i / 14 * 1.28f - 10.5f);

        var start = Process.GetCurrentProcess().TotalProcessorTime;
        const int Back = 100;
        for (var i = 0; i < Back; i++)
            history.Undo();
        var spent = (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds / Back;
        // The room was empty, so 100 undone deletions must leave exactly 100 products.
        if (world.Tagged(PlacedProducts.Tag).Count != Back)
            throw new InvalidOperationException("Not all products came back.");
        // Deletes the 100 again, so that the history holds all 500 when the memory is read. What
        // Forget then sets free is the share of the history.
        for (var i = 0; i < Back; i++)
            history.Redo();
        world.Frame(1 / 60.0);
        var full = GC.GetTotalMemory(forceFullCollection: true);
        history.Forget();
        world.Frame(1 / 60.0);
        var held = (full - GC.GetTotalMemory(forceFullCollection: true)) / 1e6;
        Console.WriteLine(
            $"undoing a deletion takes {spent:0.00} ms of processor time (at most 5); {Kept} deleted products hold {held:0.0} MB (at most 20)"
        );
    }

    internal static GUIScript Gui(World world) => world.Find<GUIScript>("SCRIPTS")!;

    /// <summary>
    /// Lays out a square room with the given side, shows it from above and hides the bars that
    /// would catch clicks. The frame after OpenScene comes before the first use of Gui, which needs
    /// the scene's objects. The 200 frames at the end are a little over three seconds of the
    /// world's time.
    /// </summary>
    internal static void OpenRoom(World world, float side)
    {
        world.OpenScene(SceneNames.Designer);
        world.Frame(1 / 60.0);
        Gui(world).Room.SetCorners([new(0, 0, 0), new(side, 0, 0), new(side, 0, side), new(0, 0, side)]);
        Gui(world).Bench.Plan.UpdateWallsOn3DScene();
        Gui(world).Views.ShowFromAbove();
        // Products are put everywhere, also where bars float over the room.
        foreach (var bar in (string[])["RoomBar", "Views", "Zoom"])
            world.Find("InGameUI")!.Child($"RoomTools/{bar}")!.Shown = false;
        for (var i = 0; i < 200; i++)
            world.Frame(1 / 60.0);
    }

    /// <summary>
    /// Returns the processor time in milliseconds from the choice to the release, including the
    /// frames Choose runs until the product is ready; sleeping there costs nothing. Throws if no
    /// product was added, for example because the place is taken. Coordinates are those of the
    /// room's object.
    /// </summary>
    internal static double Place(World world, string code, float x, float z)
    {
        var before = world.Tagged(PlacedProducts.Tag).Count;
        var start = Process.GetCurrentProcess().TotalProcessorTime;
        Choose(world, code);
        if (TouchControl.instance!.IsObjectSelected)
            TouchControl.instance.DeselectObject();
        // The last product's lengths go with the next frame: until then they catch a click.
        world.Frame(1 / 60.0);
        var at = At(world, new Vector3(x, 0, z));
        Do(world, InputKind.Press, at);
        Do(world, InputKind.Release, at);
        var spent = (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds;
        return world.Tagged(PlacedProducts.Tag).Count > before
            ? spent
            : throw new InvalidOperationException($"{code} was not placed at {x}, {z}.");
    }

    /// <summary>Until it waits for its place.</summary>
    static void Choose(World world, string code)
    {
        Gui(world)
            .Placing.Choose(
                new ObjectProperties
                {
                    kodu = code,
                    urunSayfaURL = code,
                    objeninIsmi = code,
                }
            );
        // Ready means that the mode looks around and the hint shows its Turkish text, which relies
        // on the language DemoWorld sets. A missing hint yields null and counts as not yet. A
        // toast is taken as a failure and thrown with its words, as the loop has no other limit.
        while (
            Gui(world).Bench.Modes.Current is not { LooksAround: true }
            || world.Find("PlacingHint/Line")?.Get<Text>()?.Content.Contains("tıklayın") != true
        )
        {
            world.Frame(1 / 60.0);
            Thread.Sleep(1);
            if (world.Interface.Overlay.Child("Toast") is { } said)
                throw new InvalidOperationException($"{code}: {said.FirstBelow<Text>()!.Content}");
        }
    }

    /// <summary>
    /// Takes a place in the room to the world and on to the screen through the main camera; the
    /// depth is dropped. The result holds only as long as the camera stays where it is.
    /// </summary>
    static Vector2 At(World world, Vector3 place)
    {
        var seen = Camera.Main!.WorldToScreen(Gui(world).Room.Object.PointToWorld(place));
        return new(seen.X, seen.Y);
    }

    static void Do(World world, InputKind kind, Vector2 at)
    {
        // One frame per event, so that a press and its release are handled in different frames.
        world.Input.Add(new InputEvent(kind) { Position = at });
        world.Frame(1 / 60.0);
    }

    /// <summary>The middle of the frames in which the pointer is held and goes round.</summary>
    internal static double Move(World world, SceneObject product, Action? seen = null)
    {
        // Grips the product 0.4 above its origin. It should have been selected before if it is to
        // follow; unselected, the same movement serves as the baseline.
        var from = At(world, product.LocalPosition + new Vector3(0, 0.4f, 0));
        Do(world, InputKind.Press, from);
        var middle = Follow(world, from, seen);
        // Lets go where the circle ended and not where it began, so the release adds no further
        // jump.
        Do(world, InputKind.Release, world.Input.Pointer);
        return middle;
    }

    static double Follow(World world, Vector2 from, Action? seen = null)
    {
        var frames = new double[Frames];
        for (var i = 0; i < Frames; i++)
        {
            // A circle of radius 60 on the screen, a tenth of a radian per frame: the pointer
            // starts 60 to the right of from, moves about 6 each time and goes round some nine and
            // a half times in 600 frames.
            world.Input.Add(
                new InputEvent(InputKind.Move) { Position = from + new Vector2(MathF.Cos(i * 0.1f), MathF.Sin(i * 0.1f)) * 60 }
            );
            var start = Stopwatch.GetTimestamp();
            world.Frame(1 / 60.0);
            frames[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            // Called after the time is taken, so the caller's look at the world is not counted.
            seen?.Invoke();
        }
        // Number 300 of the 600 sorted times, the upper of the two middle ones; single slow frames
        // do not move it.
        return frames.Order().ElementAt(Frames / 2);
    }
}
