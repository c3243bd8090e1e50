/*
 * Compares the processor time of opening a showcase with that of reopening a design of the same
 * title from a project. After the sign-in, the last showcase of the list is taken and the projects
 * are searched for its design. Each round then opens the design and the showcase in turn, both
 * through Cost, which begins from an empty scene and ends when the designer is open. Waiting for
 * requests and scenes always means running frames.
 */
using System.Diagnostics;
using LocalServer;
using Venmora;
using Venmora.Backend;
using Venmora.Backend.Showcases;
using Venmora.Shell;
using Venmora.Showcases;

/// <summary>
/// Opening a showcase from its card costs at most 1.1 times the processor time of reopening the design that it was made from, which comes
/// with its project. Both without drawing.
/// </summary>
static class ShowcaseBench
{
    const int Rounds = 21;

    public static void Run()
    {
        using var demo = new DemoWorld();
        var (world, session) = (demo.World, Repository.Begin(demo.World));
        // An empty scene to return to, so that nothing of the previous opening remains while the
        // next is prepared.
        world.DeclareScene("Nothing", () => []);
        var account = Server.DemoAccounts.First(account => account.IsStaff);
        QVSConnectionPool.AccessToken = Ask(QVSConnectionPool.Client.SignIn(account.User, account.Password)).AccessToken()!;
        var scene = Ask(QVSConnectionPool.Client.GetPublic(QVS_URL.GET_SHOWCASELIST)).Result<List<SceneList>>()![^1];
        // Asks for the projects one by one and stops at the first with a matching design; without
        // one, First throws. Find casts its pair to a nullable, so that no match gives null and
        // not an empty pair.
        var project = Ask(QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL))
            .Result<List<ProjectDTO>>()!
            .First(row => Find(row.Id) is not null)
            .Id;

        var (showcases, designs) = (new List<double>(), new List<double>());
        // The first rounds bring the packages onto this device, and are for the compiler.
        for (var round = -2; round < Rounds; round++)
        {
            // Find requests the project again inside the timed action, since the design comes with
            // it. The showcase likewise fetches its data within its own cost.
            var reopened = Cost(() =>
            {
                var (room, design) = Find(project)!.Value;
                session.Select(new ProjectVM { Id = -1 }, room, design);
                world.OpenScene(SceneNames.Designer);
            });
            var opened = Cost(() => session.Run(Open(scene.Id)));
            if (round < 0)
                continue;
            designs.Add(reopened);
            showcases.Add(opened);
        }
        // Takes the lower quartile, index 5 of 21 sorted figures, on both sides, as disturbances
        // mostly add time.
        var (middle, other) = (showcases.Order().ElementAt(Rounds / 4), designs.Order().ElementAt(Rounds / 4));
        Console.WriteLine(
            $"opening the showcase \"{scene.Title}\" takes {middle:0} ms of processor time, {middle / other:0.00} times (at most 1.1) the {other:0} ms of its design"
        );

        // The room can be opened only after the fetch, so the routine waits for it first.
        System.Collections.IEnumerator Open(int id)
        {
            var arriving = new ShowcaseRequest(id);
            yield return arriving.Fetch((_, _) => { });
            session.OpenShowCase(arriving);
        }

        double Cost(Action open)
        {
            // As after a new start of the program, from a place where nothing moves.
            world.OpenScene("Nothing");
            // Waits until the old designer is gone; otherwise the loop after open() would take it
            // for the new one and end at once.
            while (world.SceneName != "Nothing" || session.Designer is not null)
                Frame();
            demo.ReadPackagesAnew();
            // Collects what earlier rounds left, so that it is not charged to this opening.
            GC.Collect();
            var start = Process.GetCurrentProcess().TotalProcessorTime;
            open();
            while (session.Designer is not { IsOpen: true })
                Frame();
            return (Process.GetCurrentProcess().TotalProcessorTime - start).TotalMilliseconds;
        }

        void Frame()
        {
            world.Frame(1 / 60.0);
            Thread.Sleep(1);
        }

        Engine.HttpRequest Ask(Engine.HttpRequest request)
        {
            while (!request.Done)
                Frame();
            return request;
        }

        (CustomerRoomDTO Room, RoomDesignDTO Design)? Find(int project) =>
            (
                from room in Ask(QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={project}"))
                    .Result<Project>()!
                    .CustomerRooms!
                from design in room.RoomDesigns ?? []
                where design.Title == scene.Title
                select ((CustomerRoomDTO, RoomDesignDTO)?)(room, design)
            ).FirstOrDefault();
    }
}
