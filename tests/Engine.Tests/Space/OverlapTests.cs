/*
 * Checks which overlapping colliders are told of each other, and when. Thing builds an object with
 * a Record, which writes what it hears into the list of the test, and Step runs one frame of the
 * world, after which the list is read. Bodies made here are kinematic, so things stay where a test
 * puts them.
 */
using System.Numerics;

namespace Engine.Tests.Space;

public class OverlapTests
{
    readonly World world = new();
    readonly List<string> reports = [];

    void Step() => world.Frame(World.StepLength);

    class Record(List<string> reports) : Component, IOverlapping
    {
        public Action? WhenStaying;

        public void OverlapStays(BoxCollider other)
        {
            reports.Add($"{Object.Name} in {other.Object.Name}");
            // Called after the line is written, so a listener that destroys something here does
            // not lose its own report.
            WhenStaying?.Invoke();
        }

        public void OverlapEnds(BoxCollider other) => reports.Add($"{Object.Name} out of {other.Object.Name}");
    }

    SceneObject Thing(string name, float x, bool body = true, bool trigger = false, int layer = 8)
    {
        var item = new SceneObject(name, new BoxCollider { Size = Vector3.One, Trigger = trigger }, new Record(reports))
        {
            LocalPosition = new(x, 0, 0),
            Layer = layer,
        };
        if (body)
            item.Add(new Body { Kinematic = true });
        return world.Add(item);
    }

    [Fact]
    public void Both_are_told_at_each_step_and_once_when_it_is_over()
    {
        var wall = Thing("wall", 0, body: false);
        var sofa = Thing("sofa", 0.9f, trigger: true);
        // A disabled listener is still told: the lines that begin with "sofa" are expected all the
        // same.
        sofa.Need<Record>().Enabled = false;
        Step();
        Step();
        string[] both = ["wall in sofa", "sofa in wall"];
        Assert.Equal([.. both, .. both], reports);
        reports.Clear();
        // At a distance of 1 the two only touch, which already counts as over.
        sofa.LocalPosition = new(1, 0, 0);
        Step();
        Step();
        Assert.Equal(["wall out of sofa", "sofa out of wall"], reports);
        reports.Clear();
        sofa.LocalPosition = Vector3.Zero;
        Step();
        wall.Destroy();
        // Drops what the step before the destruction reported. Of the two, only the sofa is left
        // to hear of the end, and the second step must not repeat it.
        reports.Clear();
        Step();
        Step();
        Assert.Equal(["sofa out of wall"], reports);
    }

    /// <summary>
    /// In order: a body and a trigger suffice, even in one object; no body; no trigger; a body on
    /// one side with triggers on both; a helper layer; a pair of layers that is ignored. When told,
    /// both sides hear it, hence 2.
    /// </summary>
    [Theory]
    [InlineData(true, false, true, false, 8, true)]
    [InlineData(false, false, true, false, 8, false)]
    [InlineData(true, true, false, false, 8, false)]
    [InlineData(false, true, true, true, 8, true)]
    [InlineData(true, true, true, true, Layers.Helpers, false)]
    [InlineData(true, true, true, true, 21, false)]
    public void Only_triggers_report_and_only_for_bodies_on_layers_that_mind(
        bool bodyA,
        bool bodyB,
        bool triggerA,
        bool triggerB,
        int layerB,
        bool told
    )
    {
        // The first thing is on layer 8, so this silences just the row with layer 21.
        world.Space.Ignore(21, 8, true);
        Thing("a", 0, bodyA, triggerA);
        Thing("b", 0.5f, bodyB, triggerB, layerB);
        Step();
        Assert.Equal(told ? 2 : 0, reports.Count);
    }

    [Fact]
    public void A_part_reports_to_the_body_it_belongs_to_and_never_about_it()
    {
        var cabinet = Thing("cabinet", 0, trigger: true);
        cabinet.Children.Add(
            new SceneObject("door", new BoxCollider { Size = Vector3.One, Trigger = true }) { LocalPosition = new(0.9f, 0, 0) }
        );
        // Begins at 1.1, so it meets the door, which ends at 1.4, but not the cabinet, which ends
        // at 0.5. The cabinet hears of it in the door's place, while the chair is told of the door
        // itself. Door and cabinet overlap too, but belong to one body, so neither report nor
        // query mentions that.
        var chair = Thing("chair", 1.6f);
        Step();
        Assert.Equal(["cabinet in chair", "chair in door"], reports.Order());
        Assert.Equal([chair], world.Space.Overlapping(cabinet.Child("door")!.Need<BoxCollider>()).Select(found => found.Object));
    }

    [Fact]
    public void What_is_there_for_rays_alone_takes_up_no_space()
    {
        Thing("sofa", 0, trigger: true);
        var cushion = Thing("cushion", 0.5f, trigger: true).Need<BoxCollider>();
        // An exact collider takes no part in overlaps, neither in reports nor in queries. Turning
        // it back has to count from the next step.
        cushion.Exact = true;
        Step();
        Assert.Empty(reports);
        Assert.Empty(world.Space.Overlapping(cushion));
        cushion.Exact = false;
        Step();
        Assert.NotEmpty(reports);
    }

    [Fact]
    public void A_listener_may_destroy_what_it_hears_of()
    {
        var first = Thing("first", 0, trigger: true);
        var second = Thing("second", 0.2f);
        Thing("third", 0.4f);
        // Destroys the second thing in the middle of the reports. The same step still has to go on
        // to the third, and the second must hear nothing more.
        first.Need<Record>().WhenStaying = second.DestroyNow;
        Step();
        Assert.Contains("first in third", reports);
        Assert.DoesNotContain("second in first", reports);
    }

    [Fact]
    public void At_rest_nothing_is_allocated()
    {
        Thing("wall", 0, body: false, trigger: true);
        for (var i = 0; i < 20; i++)
            Thing("sofa", i * 0.3f);
        // Their reports build strings and would count as allocations. The list is made first
        // because destroying changes what All goes through.
        foreach (var record in world.All<Record>().ToList())
            record.Destroy();
        // Counts the bytes of this thread alone over 100 steps. Nothing moves, so each step finds
        // the same overlaps as the one before.
        long Allocated()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                Step();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // The runtime allocates for itself whenever it compiles a method anew; what the steps need, they need every time.
        Assert.Contains(0, Enumerable.Range(0, 5).Select(_ => Allocated()));
    }
}
