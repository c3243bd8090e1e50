using Venmora;
using Venmora.Browsing;
using Venmora.Shell;

/// <summary>
/// A visitor in the real program without a display. Five rounds through all showrooms: from the third on, the memory after leaving does not
/// grow. And his home at rest, which is drawn only while its picture changes.
/// </summary>
static class VisitBench
{
    const int Rounds = 5,
        Second = 60;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            using var app = new App(
                new StartOptions
                {
                    DataFolder = data,
                    Offscreen = true,
                    Size = (800, 500),
                },
                new Settings()
            );
            Until(app, () => app.World.SceneName is not ("" or StartScene.Name));
            Translation.Choose("TR");
            app.World.OpenScene(SceneNames.Catalogue);
            Until(app, () => MainScript.mainScriptInstance is not null);
            var main = MainScript.mainScriptInstance!;
            main.GuestEntry();
            main.OpenImgMapSceneList();
            Until(app, () => main.Showrooms.Page.All<SceneProperties>().Count() == 3);
            for (var round = 1; round <= Rounds; round++)
            {
                foreach (var room in main.Showrooms.Page.All<SceneProperties>(hiddenToo: true).ToList())
                    Visit(app, room);
                Console.WriteLine($"After round {round}: {Memory()} MB");
            }
            main.BackToMainScreen();
            for (var i = 0; i < 3 * Second; i++)
                Step(app);
            var before = app.Loop.Pictures;
            for (var i = 0; i < 20 * Second; i++)
                Step(app);
            Console.WriteLine(
                $"Home at rest: {app.Loop.Pictures - before} pictures in {20 * Second} frames, of which about {5 * 0.8 * Second:0} blend to the next room"
            );
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static void Visit(App app, SceneProperties room)
    {
        var manager = ProjectManagement.projectInstance!;
        room.OpenSceneRoutine();
        Until(app, () => manager.IsInShowroom);
        // Until its pictures are there.
        for (var i = 0; i < 30; i++)
            Step(app);
        manager.LeaveShowroom();
        Until(app, () => !manager.IsInShowroom);
        // What is not used any more goes after a moment.
        for (var i = 0; i < 5 * Second; i++)
            Step(app);
    }

    static long Memory()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return Environment.WorkingSet >> 20;
    }

    static void Until(App app, Func<bool> condition)
    {
        while (!condition())
            Step(app);
    }

    static void Step(App app)
    {
        app.Loop.Step(1 / 60.0);
        Thread.Sleep(10);
    }
}
