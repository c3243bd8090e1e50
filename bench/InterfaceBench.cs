using System.Diagnostics;
using System.Numerics;
using Engine;

/// <summary>What the interface costs: a window at rest, a hovered card, a whole picture, and a list of 5,000 rows.</summary>
static class InterfaceBench
{
    const int Rows = 5000;

    static World world = null!;

    public static void Run()
    {
        world = new World { WindowSize = new Vector2(1440, 900) };
        var clock = Stopwatch.StartNew();
        var list = MakeList();
        Report($"make a list of {Rows} rows", clock.Elapsed.TotalMilliseconds, "ms");
        clock.Restart();
        world.Add(new SceneObject("Screen", new Canvas(), new Image { Colour = Palette.Page }) { Children = { list } });
        list.Rect.Fill(left: 300);
        Report("add it", clock.Elapsed.TotalMilliseconds, "ms");
        Frame();
        Report("add it and show it", clock.Elapsed.TotalMilliseconds, "ms");

        world.Input.Add(new InputEvent(InputKind.Move) { Position = new Vector2(900, 400) });
        for (var i = 0; i < 200; i++) Frame();
        Measure("at rest", 600, () => { });
        Measure("pointer moves over cards", 300, () => world.Input.Add(new InputEvent(InputKind.Move) { Position = new Vector2(900, 100 + world.Clock.Frame * 23 % 700) }));
        Measure("scrolls by wheel", 300, () =>
        {
            if (world.Clock.Frame % 4 == 0) world.Input.Add(new InputEvent(InputKind.Wheel) { Wheel = new Vector2(0, -1) });
        });
        var view = list.Need<ScrollView>();
        Measure("jumps to another place", 100, () => view.Offset = world.Clock.Frame * 7919 % 100_000);
        Measure("draws the whole window", 100, () => world.Interface.Scale = world.Interface.Scale == 1 ? 1.0001f : 1);
    }

    static void Frame()
    {
        world.Frame(1 / 60.0);
        if (!world.NeedsDrawing) return;
        world.BeginDrawing();
        world.Interface.Draw();
    }

    static void Measure(string what, int frames, Action act)
    {
        for (var i = 0; i < 20; i++)
        {
            act();
            Frame();
        }
        var times = new double[frames];
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
        {
            act();
            var start = Stopwatch.GetTimestamp();
            Frame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        allocated = GC.GetAllocatedBytesForCurrentThread() - allocated;
        Array.Sort(times);
        Report(what, times[frames / 2], $"ms a frame (one in ten above {times[frames * 9 / 10]:0.00}), {allocated / frames} bytes");
    }

    static void Report(string what, double value, string unit) => Console.WriteLine($"  {what,-34} {value,8:0.000} {unit}");

    static SceneObject MakeList()
    {
        var rows = new SceneObject("Rows", new Column { Spacing = 8, Padding = 16 });
        var pictures = Enumerable.Range(0, 20).Select(MakePicture).ToArray();
        for (var i = 0; i < Rows; i++) rows.Children.Add(MakeRow(i, pictures[i % pictures.Length]));
        return new SceneObject("List", new ScrollView()) { Children = { rows } };
    }

    static SceneObject MakeRow(int number, Texture picture) => new("Row", new Button { Kind = ButtonKind.Row }, new Row { Padding = 8, Spacing = 12 })
    {
        Rect = { Height = 72 },
        Children =
        {
            new SceneObject("Picture", new Image { Picture = picture, Radius = 8 }) { Rect = { Width = 56, Height = 56 } },
            Ui.Column("Words", 2, Ui.Label("Name", $"Çekmeceli alt dolap {number}", TextStyle.Body.Medium), Ui.Label("Size", "80 × 86 × 58", TextStyle.Small, Palette.Ink2)).Sized(grow: 1),
            Ui.Badge("State", "Yeni", Palette.Accent, Palette.AccentTint),
            Ui.Label("Price", $"{number}.450,00 TRY", TextStyle.Body.Strong),
            Ui.IconButton("Delete", "trash", "Sil")
        }
    };

    static Texture MakePicture(int seed)
    {
        var pixels = new byte[120 * 120 * 4];
        for (var i = 0; i < pixels.Length; i++) pixels[i] = i % 4 == 3 ? (byte)255 : (byte)(i * (seed + 3) / 300 & 255);
        return new Texture(120, 120, pixels);
    }
}
