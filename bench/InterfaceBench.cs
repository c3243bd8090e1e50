/*
 * Builds a long list inside a canvas, then times several ways of using it and prints a line for
 * each. Run sets the static world first, because Frame reads it. Measure repeats an action and,
 * unless it is taking the baseline, lets Frame advance and draw the world after it. The baseline's
 * median returns to Run, which hands it to the later measurements to be printed as a share of it,
 * so the baseline has to come first. Limits are printed beside the results, not enforced.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;

/// <summary>
/// What a frame costs the processor, layout and drawing included, in a window with a list of 5,000 rows. The baseline draws the whole
/// window anew.
/// </summary>
static class InterfaceBench
{
    const int Rows = 5000,
        Frames = 300;

    static World world = null!;

    public static void Run()
    {
        world = new World { WindowSize = new Vector2(1440, 900) };
        var clock = Stopwatch.StartNew();
        var list = MakeList();
        var screen = world.Add(new SceneObject("Screen", new Canvas(), new Image { Colour = Palette.Page }) { Children = { list } });
        list.Rect.Fill(left: 300);
        Frame();
        Console.WriteLine($"a list of {Rows:N0} rows opens in {clock.Elapsed.TotalMilliseconds:0} ms");

        world.Input.Add(new InputEvent(InputKind.Move) { Position = new Vector2(900, 400) });
        // Gives whatever the opening and the pointer's arrival set going 200 frames to die down,
        // or it would count in the measurements below.
        for (var i = 0; i < 200; i++)
            Frame();
        var painter = new Painter();
        // NaN as the baseline tells Measure that there is nothing to compare with and that the
        // action draws by itself, so no Frame follows it. The picture is new in every round; only
        // the painter is shared.
        var whole = Measure("baseline: the whole window", 8, double.NaN, () =>
        {
            using var picture = new InterfacePicture(painter);
            picture.Update([screen], 1440, 900, 1, world.Clock.RealNow);
        });
        Frame();
        Measure("at rest", 0.1, whole, () => { });
        // The height runs from 100 to 799 in steps of 23. Rows are 72 high with 8 between them, so
        // the pointer reaches another row after three or four frames.
        Measure("the pointer goes over rows", 1, whole, () =>
            world.Input.Add(new InputEvent(InputKind.Move) { Position = new Vector2(900, 100 + world.Clock.Frame * 23 % 700) })
        );
        Measure("the wheel turns", 2, whole, () =>
        {
            if (world.Clock.Frame % 4 == 0)
                world.Input.Add(new InputEvent(InputKind.Wheel) { Wheel = new Vector2(0, -1) });
        });
        var view = list.Need<ScrollView>();
        // Each frame jumps 7919 further, about 99 rows of 80, so no row in view stays for the next
        // one. The remainder keeps the offset below 100,000, within a list some 400,000 high.
        Measure("other rows in every frame", double.NaN, whole, () => view.Offset = world.Clock.Frame * 7919 % 100_000);
    }

    static void Frame()
    {
        world.Frame(1 / 60.0);
        if (!world.NeedsDrawing)
            return;
        world.BeginDrawing();
        world.Interface.Draw();
    }

    static double Measure(string what, double most, double baseline, Action act)
    {
        var times = new double[Frames];
        var allocated = 0L;
        // Rounds -20 to -1 run in full but are not recorded, which keeps first-time costs such as
        // compiling out of the times and the allocations.
        for (var i = -20; i < Frames; i++)
        {
            if (i == 0)
                allocated = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            act();
            if (!double.IsNaN(baseline))
                Frame();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = (GC.GetAllocatedBytesForCurrentThread() - allocated) / Frames;
        Array.Sort(times);
        // The median, so a few disturbed frames do not shift the result.
        var middle = times[Frames / 2];
        Console.WriteLine(
            $"{what, -28}{middle, 8:0.000} ms a frame{(double.IsNaN(most) ? "" : $" (at most {most:0.#})"), -15}{(double.IsNaN(baseline) ? "" : $"{middle / baseline, 6:P0} of the baseline"), -24}{allocated, 8:N0} bytes"
        );
        return middle;
    }

    static SceneObject MakeList()
    {
        var rows = new SceneObject("Rows", new Column { Spacing = 8, Padding = 16 });
        var pictures = Enumerable.Range(0, 20).Select(MakePicture).ToArray();
        for (var i = 0; i < Rows; i++)
            rows.Children.Add(MakeRow(i, pictures[i % pictures.Length]));
        return new SceneObject("List", new ScrollView()) { Children = { rows } };
    }

    static SceneObject MakeRow(int number, Texture picture) =>
        new("Row", new Button { Kind = ButtonKind.Row }, new Row { Padding = 8, Spacing = 12 })
        {
            Rect = { Height = 72 },
            Children =
            {
                new SceneObject("Picture", new Image { Picture = picture, Radius = 8 }) { Rect = { Width = 56, Height = 56 } },
                Ui.Column(
                        "Words",
                        2,
                        Ui.Label("Name", $"Çekmeceli alt dolap {number}", TextStyle.Body.Medium),
                        Ui.Label("Size", "80 × 86 × 58", TextStyle.Small, Palette.Ink2)
                    )
                    .Sized(grow: 1),
                Ui.Badge("State", "Yeni", Palette.Accent, Palette.AccentTint),
                Ui.Amount("Price", $"{number}.450,00 TRY", TextStyle.Body.Strong),
                Ui.IconButton("Delete", "trash", "Sil"),
            },
        };

    static Texture MakePicture(int seed)
    {
        var pixels = new byte[120 * 120 * 4];
        // Every fourth byte is opaque alpha; the others climb at a pace set by the seed and wrap
        // at 256. With seed 0, byte 30,000 gives 30,000 * 3 / 300 = 300, stored as 44.
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = i % 4 == 3 ? (byte)255 : (byte)(i * (seed + 3) / 300 & 255);
        return new Texture(120, 120, pixels);
    }
}
