/*
 * Times the rebuilding of a room with many corners, the cutting of its floor, and the dragging of
 * one wall in its plan. Run prepares a data folder with an empty library file before Measure opens
 * the designer scene. Measure sets the outline and calls Drag for a small flat and for the large
 * star; Drag plays the pointer through world input and checks that the wall followed. Every figure
 * comes from Quick, which times its first action and runs the second one untimed before it.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;
using Venmora;
using Venmora.Designer;
using Venmora.RoomPlan;
using static Frames;

/// <summary>A room of 100 corners is to be built anew in under 5 ms, and a wall dragged in its plan to cost under 3 ms a frame.</summary>
static class PlanBench
{
    const int Corners = 100,
        Rounds = 60;

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("plan-bench").FullName;
        var data = new DataFolder(folder);
        _ = new Device(data);
        // Without any library the program asks whether to go back, and that question would lie over the plan.
        File.WriteAllText(data.File(Library.Objects.KeptAs), "[]");
        try
        {
            Measure();
        }
        finally
        {
            // Disposed before the folder is deleted, so that nothing it may still hold open stands
            // in the way.
            data.Values.Dispose();
            Directory.Delete(folder, recursive: true);
        }
    }

    static void Measure()
    {
        var world = new World { WindowSize = new Vector2(1440, 900) };
        world.DeclareScene(DesignerSceneTree.SceneName, DesignerSceneTree.Make);
        Repository.Begin(world).isPro = true;
        world.OpenScene(DesignerSceneTree.SceneName);
        DrawnFrame(world);
        var plan = world.Find<AppBuilder>("SketchAppartment")!;

        // A star with blunt points, so that no wall is like the next one.
        var outline = Enumerable
            .Range(0, Corners)
            .Select(i =>
            {
                // Corners lie 3.6 degrees apart, 5 from the middle for even i and 4.2 for odd.
                // Corner 25 is a quarter turn round, at about (0, 0, 4.2).
                var (angle, reach) = (i * MathF.Tau / Corners, i % 2 == 0 ? 5 : 4.2f);
                return new Vector3(MathF.Cos(angle) * reach, 0, MathF.Sin(angle) * reach);
            })
            .ToList();
        // The assignment is what is timed; the frame that follows from it runs as the untimed
        // action between two rounds.
        var build = Quick(() => plan.Apartment.wallSet = outline, () => world.Frame(World.StepLength));
        var floor = Quick(() => BuildInsideApp.GenFronXZ(outline), () => { });
        Console.WriteLine($"room of {Corners} corners built in {build:0.00} ms (at most 5), {floor:0.00} of them for cutting the floor");

        // Spread into a new collection, so that dragging a wall does not alter the shared shape.
        plan.Apartment.wallSet = [.. RoomShapes.T];
        Drag(world, plan, "a flat of 8 walls", "at most 3");
        plan.Apartment.wallSet = outline;
        Drag(world, plan, $"{Corners} walls", "for comparison");
    }

    static void Drag(World world, AppBuilder plan, string what, string limit)
    {
        plan.EditAppartment();
        plan.ShowAll();
        DrawnFrame(world);
        var wall = plan.Walls[1];
        var middle = (wall.position + wall.nextPoint) / 2;
        var way = Vector2.Normalize(wall.nextPoint - wall.position);
        // The wall's direction turned by a right angle, so the pointer pulls the wall sideways and
        // not along itself.
        var across = new Vector2(way.Y, -way.X);
        var (corner, _) = world.Interface.PlaceOf(plan.Paper);
        var step = 0;
        void Hand(InputKind kind)
        {
            // The press comes with step -5, and as the remainder keeps its sign the distance is 10
            // - 10 = 0, right on the wall. Moves then go 2, 4 and so on up to 48, and from there
            // jump back to 10. The release falls on step 66, at 10 + 2 * 6 = 22, so the wall ends
            // away from its start.
            var at = corner + plan.View.ToPaper(middle + across * (10 + 2 * (step++ % 20)));
            // Input counts the height from the opposite edge of the window, hence the subtraction.
            world.Input.Add(new InputEvent(kind) { Position = new Vector2(at.X, world.WindowSize.Y - at.Y) });
        }
        step = -5;
        Hand(InputKind.Press);
        DrawnFrame(world);
        // Adding the move event is left out of the time; handling it and drawing the picture are
        // in it.
        var time = Quick(() => DrawnFrame(world), () => Hand(InputKind.Move));
        Hand(InputKind.Release);
        DrawnFrame(world);
        if ((wall.position + wall.nextPoint) / 2 == middle)
            throw new InvalidOperationException("The wall has not moved: nothing was measured.");
        Console.WriteLine($"wall dragged in the plan of {what}: {time:0.00} ms a frame with its picture ({limit})");
    }

    /// <summary>One in four is faster: others work on this machine, too.</summary>
    static double Quick(Action work, Action between)
    {
        var times = new double[Rounds];
        for (var i = -10; i < Rounds; i++)
        {
            between();
            var start = Stopwatch.GetTimestamp();
            work();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        // Element 15 of 60 sorted times. The ten rounds with a negative number only warm up and
        // are not stored.
        return times[Rounds / 4];
    }
}
