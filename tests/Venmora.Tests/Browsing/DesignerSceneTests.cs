/*
 * Walks a visitor through the designer scene's series list, and tests the routine queue in a small
 * world of its own. The first test opens a series, searches in it and goes back, counting the
 * finder's results on the way. In the second, routines write letters into one shared string, whose
 * order tells which ran when.
 */
using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.Shell;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Browsing;

public sealed class DesignerSceneTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void A_series_is_opened_searched_and_left()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.World.OpenScene(DesignerSceneTree.SceneName);
        visitor.Until(() => visitor.World.Find<GUIScript>("SCRIPTS") is not null);
        var gui = visitor.World.Find<GUIScript>("SCRIPTS")!;
        gui.Library.Open();
        gui.Library.Panel.Open(gui.designerScene.Tree);
        var scene = gui.designerScene;
        visitor.Until(() => scene.Tree.Root.Count > 0);
        gui.Library.Panel.Open(scene.Tree.Root.First(series => series.ID == "11"));
        Assert.Equal(13, scene.Tree.Finder.Found.Count);
        gui.Library.Panel.Find("balıksırtı");
        Assert.Equal(3, scene.Tree.Finder.Found.Count);
        gui.Library.Panel.Find("");
        gui.Library.Panel.GoBack();
        Assert.Equal(scene.Tree.Root, gui.Library.Panel.Node);
    }

    [Fact]
    public void Queued_routines_run_one_after_the_other_until_the_queue_is_cleared()
    {
        var world = new World();
        var owner = new Tooltip();
        world.Add(new SceneObject("Owner", owner));
        var (queue, heard) = (new RoutineQueue(owner), "");
        IEnumerator Say(string name)
        {
            heard += name;
            // The capital comes one step after the small letter, so routines running side by side
            // would give "ab" where "aA" is expected.
            yield return null;
            heard += name.ToUpperInvariant();
        }
        IEnumerator Fail()
        {
            heard += "!";
            yield return null;
            throw new InvalidOperationException("on purpose");
        }
        Log.Quiet = true;
        foreach (var routine in (IEnumerator[])[Say("a"), Fail(), Say("b")])
            queue.Enqueue(routine);
        Assert.Equal("", heard);
        for (var i = 0; i < 12; i++)
            world.Frame(1 / 60.0);
        // The routine that throws leaves its "!" and does not keep b from running.
        Assert.Equal("aA!bB", heard);

        foreach (var name in (string[])["c", "d"])
            queue.Enqueue(Say(name));
        // Stops while c is halfway. Clear must then drop the rest of c as well as the waiting d,
        // so neither "C" nor "d" is heard, and e still runs.
        while (!heard.EndsWith('c'))
            world.Frame(1 / 60.0);
        queue.Clear();
        queue.Enqueue(Say("e"));
        for (var i = 0; i < 8; i++)
            world.Frame(1 / 60.0);
        Assert.Equal("aA!bBceE", heard);
    }
}
