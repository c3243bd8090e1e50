/*
 * Shows that actions which another thread puts in the showroom's queue wait there until the
 * world's next frame and then run in the order they were added.
 */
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
        var done = new List<int>();
        var worker = new Thread(() =>
        {
            foreach (var number in (int[])[1, 2])
                lock (SceneUserInterface.ExecutionQueue) SceneUserInterface.ExecutionQueue.Enqueue(() => done.Add(number));
        });
        worker.Start();
        worker.Join();
        // The worker has ended by now, so an empty list proves that queuing alone runs nothing.
        Assert.Empty(done);
        visitor.Frames(1);
        Assert.Equal([1, 2], done);
    }
}
