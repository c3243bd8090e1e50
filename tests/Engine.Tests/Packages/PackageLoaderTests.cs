/*
 * Checks the package loader against a local TestServer: sharing one download, keeping packages on
 * disk, asking again, damaged replies, giving up and stalls. Each test has its own temporary
 * folder, and every Loader() call makes a fresh loader over it, so what a second loader finds
 * without the network must have come from that folder. Tests that need requests to overlap hold
 * the server's reply on an event and set it once the requests are in place. The last test joins a
 * loader to a World, where a routine waits for a package frame by frame.
 */
using System.Collections;
using Engine.Tests.Net;
using static Engine.Tests.Net.TestServer;

namespace Engine.Tests.Packages;

public sealed class PackageLoaderTests : IDisposable
{
    static readonly byte[] sofa = new Glb().Build(
        """{ "nodes": [{ "name": "sofa", "extras": { "tag": "SceneObject" } }], "materials": [{ "name": "oak" }] }"""
    );

    readonly string folder = Directory.CreateTempSubdirectory("packages").FullName;
    readonly World world = new();

    PackageLoader Loader() => new(folder, new ComponentTypes());

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Many_requests_share_one_download_and_later_ones_need_no_network()
    {
        using var go = new ManualResetEventSlim();
        using var server = new TestServer(_ =>
        {
            go.Wait();
            return Reply(200, sofa);
        });
        var loader = Loader();
        // The server holds its reply until go is set, so all twenty requests are made before the
        // first download can finish.
        var requests = Enumerable.Range(0, 20).Select(_ => loader.Load(server.Address + "/a/sofa.VN", 3)).ToList();
        go.Set();
        Assert.All(requests, request => Assert.Equal("", request.Finished().Error));
        Assert.Single(server.Requests);

        // Trees are each request's own, so that one user's changes and removals do not reach another.
        requests[0].Templates[0].Name = "changed";
        requests[0].Templates[0].DestroyNow();
        Assert.Equal("sofa", requests[1].Templates[0].Name);
        // Materials, unlike trees, are one instance for all requests, so they must not be changed
        // for one user alone.
        Assert.Same(requests[0].Materials[0], requests[1].Materials[0]);
        Assert.Equal([requests[1].Templates[0], requests[1].Materials[0]], requests[1].All);

        // The using statement disposes the server again at the end, so its Dispose has to bear a
        // second call.
        server.Dispose();
        // Another port with the same path and version 3 still finds the kept package. Version 4
        // below has no kept copy and needs the server, which is gone, so it fails.
        var kept = Loader().Load("http://127.0.0.1:1/a/sofa.VN", 3).Finished();
        Assert.Equal("", kept.Error);
        Assert.Equal("sofa", ((SceneObject)kept.Main!).Name);
        Assert.True(Loader().Load(server.Address + "/a/sofa.VN", 4).Finished().Failed);
    }

    [Fact]
    public void A_server_on_this_machine_is_asked_whether_it_has_made_a_package_anew()
    {
        var (name, made) = ("old", DateTime.UtcNow.AddHours(-1));
        // The handler reads name and made anew for each request, so the test changes the server's
        // answer by assigning to them.
        using var server = new TestServer(request =>
            Reply(
                200,
                request.Line.StartsWith("HEAD") ? [] : new Glb().Build($$"""{ "nodes": [{ "name": "{{name}}" }] }"""),
                $"Last-Modified: {made:R}"
            )
        );
        string Load() => Loader().Load(server.Address).Finished().Templates[0].Name;
        Assert.Equal("old", Load());
        name = "new";
        Assert.Equal("old", Load());
        // An hour ahead is later than the moment the package was kept, so the HEAD answer now
        // calls for a second GET. With the time an hour back, HEAD alone was enough.
        made = DateTime.UtcNow.AddHours(1);
        Assert.Equal("new", Load());
        Assert.Equal(["GET", "HEAD", "HEAD", "GET"], server.Requests.Select(request => request.Line.Split(' ')[0]));
    }

    [Fact]
    public void Only_whole_packages_are_kept_and_damaged_ones_are_fetched_again()
    {
        var reply = Reply(200, "<html>Please sign in to this network</html>");
        using var server = new TestServer(_ => reply);
        // The climbing path, escaped slash and query must not lead out of the folder: the kept
        // package is later expected directly inside it.
        var address = server.Address + "/../..%2Fsofa.VN?x=1";
        Assert.True(Loader().Load(address).Finished().Failed);
        // Cuts the last five bytes off a good reply, so the package arrives incomplete.
        reply = Reply(200, sofa)[..^5];
        Assert.True(Loader().Load(address).Finished().Failed);
        reply = Reply(404, "");
        Assert.StartsWith("404", Loader().Load(address).Finished().Error);
        Assert.Empty(Directory.GetFiles(folder));

        reply = Reply(200, sofa);
        Assert.Equal("", Loader().Load(address).Finished().Error);
        var kept = Assert.Single(Directory.GetFiles(folder));
        // Leaves 40 bytes of the kept package. The next load has to notice, fetch it again and
        // write it back at full length.
        File.WriteAllBytes(kept, sofa[..40]);
        Assert.Equal("", Loader().Load(address).Finished().Error);
        Assert.Equal(sofa.Length, new FileInfo(kept).Length);
        var unfinished = kept + ".part";
        File.WriteAllText(unfinished, "");
        Loader().Clear();
        Assert.False(Loader().IsKept(address));
        Assert.False(File.Exists(unfinished));
    }

    [Fact]
    public void A_package_that_the_disk_has_no_room_for_is_used_all_the_same()
    {
        using var server = new TestServer(_ => Reply(200, sofa));
        var loader = Loader();
        // With its folder gone the loader cannot write, which takes the place of a full disk.
        Directory.Delete(folder);
        Assert.Equal("sofa", loader.Load(server.Address).Finished().Templates.Single().Name);
        // Dispose deletes the folder and would throw if it were missing.
        Directory.CreateDirectory(folder);
    }

    [Fact]
    public void A_download_ends_when_the_last_who_waits_gives_up_and_can_start_again()
    {
        using var go = new ManualResetEventSlim();
        using var server = new TestServer(_ =>
        {
            go.Wait();
            return Reply(200, sofa);
        });
        var loader = Loader();
        var (first, second) = (loader.Load(server.Address), loader.Load(server.Address));
        // The first download must have reached the server before anyone gives up, or the count of
        // two at the end would not be certain.
        Assert.True(SpinWait.SpinUntil(() => server.Requests.Count == 1, 60_000));
        first.Release();
        Assert.True(first.Done && first.Failed);
        Assert.False(second.Done);
        // Nobody waits any longer, so the download ends, and the next Load has to start a new one
        // instead of joining it.
        second.Release();
        var again = loader.Load(server.Address);
        go.Set();
        Assert.Equal("", again.Finished().Error);
        Assert.Equal(2, server.Requests.Count);
    }

    [Fact]
    public void A_download_that_stands_still_is_given_up()
    {
        using var go = new ManualResetEventSlim();
        using var server = new TestServer(_ =>
        {
            go.Wait();
            return [];
        });
        var loader = Loader();
        loader.Patience = TimeSpan.FromMilliseconds(100);
        Assert.Contains("stands still", loader.Load(server.Address).Finished().Error);
        // Frees the handler from its wait before the server and then the event are disposed.
        go.Set();
    }

    class Owner : Component;

    [Fact]
    public void A_routine_waits_for_a_package_and_opens_its_scene()
    {
        using var server = new TestServer(_ =>
            Reply(
                200,
                new Glb().Build(
                    """{ "scene": 1, "scenes": [{ "name": "other", "nodes": [0] }, { "name": "Salon", "nodes": [1] }], "nodes": [{ "name": "a" }, { "name": "floor" }] }"""
                )
            )
        );
        var owner = new Owner();
        // The owner has to outlive the change of scene, because its routine still has a step to
        // run after OpenScene.
        world.KeepAcrossScenes(world.Add(new SceneObject("Controller", owner)));
        IEnumerator Open()
        {
            var request = Loader().Load(server.Address);
            yield return request;
            // The file names scene 1, "Salon", as its default, and it is expected first here
            // although "other" precedes it in the file.
            var scene = request.Scenes[0];
            // The request is let go before the world calls scene.Make in a later frame, so the
            // scene must still be buildable by then.
            request.Release();
            world.OpenScene(scene.Name, scene.Make);
            yield return Assets.ReleaseUnused();
        }
        owner.Run(Open());
        Assert.True(
            SpinWait.SpinUntil(
                () =>
                {
                    world.Frame(0.01);
                    return world.SceneName == "Salon";
                },
                60_000
            )
        );
        Assert.NotNull(world.Find("floor"));
        // A scene opened through a maker, without having been declared, has the number -1.
        Assert.Equal(-1, world.SceneNumber);
    }
}
