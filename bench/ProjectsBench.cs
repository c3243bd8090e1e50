/*
 * Runs the program offscreen on a temporary data folder, signs in with a staff account of the demo
 * server, adds 2,000 projects over HTTP and times the project list. Measure runs first with 20
 * rows and then with 2,000, both cut from a reply to the same request, so that only the length of
 * the list differs. Nothing moves in the app unless this thread steps its loop, hence the steps
 * between all actions.
 */
using System.Diagnostics;
using Engine;
using LocalServer;
using Venmora;
using Venmora.Backend;
using Venmora.Shell;
using Venmora.Workspace;

/// <summary>
/// The list of 2,000 projects, in the real program without a display, beside one of 20: it opens within 300 ms of the reply.
/// </summary>
static class ProjectsBench
{
    const int Many = 2000,
        Few = 20,
        Frames = 150;

    public static void Run()
    {
        var data = Directory.CreateTempSubdirectory("venmora-bench").FullName;
        try
        {
            // Declared inside the try, the app is disposed before the finally block deletes the
            // folder it works in.
            using var app = new App(new StartOptions { DataFolder = data, Offscreen = true }, new Settings());
            // The start scene goes on when the local server serves.
            while (app.World.SceneName is "" or StartScene.Name)
                app.Loop.Step(1 / 60.0);
            PreferenceStore.SetString("Language", "TR");
            app.World.OpenScene(QVSLoginScene.Name);
            for (var i = 0; i < 5; i++)
                app.Loop.Step(1 / 60.0);
            var account = Server.DemoAccounts.First(account => account.IsStaff);
            var login = PanelHandler.Current!.Need<LoginScript>();
            var signingIn = login.Run(login.LoginToQVSSystem(account.User, account.Password));
            while (!signingIn.Done)
                Rest(app);
            AddProjects(Many);
            PanelHandler.Current!.OpenProjectPanel();
            // These frames let the panel settle, so that work left from opening it is not counted
            // in the first measurement.
            for (var i = 0; i < 200; i++)
                Rest(app);
            Measure(app, login, Few);
            Measure(app, login, Many);
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    static void Rest(App app)
    {
        app.Loop.Step(1 / 60.0);
        Thread.Sleep(1);
    }

    /// <summary>
    /// Sends one request at a time and stops at the first that fails, so a shorter list is never
    /// measured unnoticed. The 2,000 projects share 300 customers: projects 5 and 305 both belong
    /// to "Müşteri 5".
    /// </summary>
    static void AddProjects(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var request = QVSConnectionPool.Client.PostJson(
                QVS_URL.ADD_QUICK_PROJECT,
                new AddQuickProject
                {
                    ProjectName = $"Proje {i}",
                    CustomerName = $"Müşteri {i % 300}",
                    CustomerMail = $"m{i % 300}@venmora.example",
                    CustomerPhone = "05320001427",
                }.ToJSON()
            );
            while (!request.Done)
                Thread.Yield();
            if (request.Failed)
                throw new InvalidOperationException(request.Error);
        }
    }

    static void Measure(App app, LoginScript login, int count)
    {
        // One reply serves all seven openings. Its transfer is over before the clock starts, but
        // reading the projects out of it is part of each timed opening.
        var reply = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        while (!reply.Done)
            Thread.Yield();
        var view = login.Need<PanelHandler>().ProjectListPanel.Need<ScrollView>();
        var opened = new List<double>();
        for (var i = 0; i < 7; i++)
        {
            // The refresh and its frame stay outside the timing, which covers only filling the
            // list and the frame after it.
            login.RefreshProjectContent();
            app.Loop.Step(1 / 60.0);
            opened.Add(
                Time(() =>
                {
                    login.TakeProjects([.. ProjectOperations.ReadProjects(reply)!.Take(count)], reply);
                    app.Loop.Step(1 / 60.0);
                })
            );
        }
        var spent = Process.GetCurrentProcess().TotalProcessorTime;
        // Down and up again, so that a short list moves in every frame as a long one does.
        var frames = Enumerable
            .Range(0, Frames)
            .Select(i =>
                Time(() =>
                {
                    // Frames 0 to 4 add 60 each, frames 5 to 9 take it back, and so on.
                    view.Offset += i / 5 % 2 == 0 ? 60 : -60;
                    app.Loop.Step(1 / 60.0);
                })
            )
            .Order()
            .ToArray();
        // ToArray above has already run all the frames; with a lazy query they would run only
        // after this reading.
        spent = Process.GetCurrentProcess().TotalProcessorTime - spent;
        var searched = Time(() =>
        {
            login.Need<PanelHandler>().ProjectSearch.Text = "müşteri 12";
            app.Loop.Step(1 / 60.0);
        });
        // The next call of Measure has to begin without a search.
        login.Need<PanelHandler>().ProjectSearch.Text = "";
        // Index 3 is the median of seven openings, and sorting a copy leaves opened[0] the first
        // one. Of the 150 sorted frames, index 142 is the 95th percentile.
        Console.WriteLine(
            $"{count} projects: open {opened.Order().ElementAt(3):0} ms after the reply (at most 300), the first time {opened[0]:0} ms; "
                + $"scrolling takes {frames[Frames / 2]:0.0} ms a frame, {frames[Frames * 95 / 100]:0.0} ms in the slowest of 20, {spent.TotalMilliseconds / Frames:0.0} ms of processor time; a search {searched:0} ms"
        );
    }

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
