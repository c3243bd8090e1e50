using System.Collections;
using Engine;
using Venmora.Shell;
using Venmora.Showroom;
using Venmora.Tests.Workspace;

namespace Venmora.Tests.Showroom;

public sealed class SceneQueueTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void Work_from_other_threads_is_done_in_order_in_the_next_frames()
    {
        using var visitor = new Visitor(demo);
        visitor.Open(SceneNames.Catalogue);
        var (showroom, done) = (SceneUserInterface.Instance(), new List<int>());
        var worker = new Thread(() =>
        {
            showroom.Enqueue(() => done.Add(1));
            showroom.Enqueue(() => done.Add(2));
        });
        worker.Start();
        worker.Join();
        Assert.Empty(done);
        visitor.Frames(1);
        Assert.Equal([1, 2], done);

        var list = new SceneObject("List") { Children = { new SceneObject("Card") } };
        visitor.World.Add(list);
        showroom.EnqueueRoutine(Slow(3));
        showroom.EnqueueRoutine(Slow(4));
        visitor.Frames(3);
        Assert.Equal([1, 2, 3], done);
        showroom.ClearContent(list);
        visitor.Frames(10);
        Assert.Equal([1, 2, 3], done);
        Assert.Empty(list.Children);
        showroom.EnqueueRoutine(Slow(5));
        visitor.Frames(8);
        Assert.Equal([1, 2, 3, 5, -5], done);

        IEnumerator Slow(int number)
        {
            done.Add(number);
            for (var i = 0; i < 4; i++) yield return null;
            done.Add(-number);
        }
    }
}
