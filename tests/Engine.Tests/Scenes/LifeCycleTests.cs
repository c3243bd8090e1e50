using System.Collections;

namespace Engine.Tests.Scenes;

public class LifeCycleTests
{
    readonly World world = new();
    static readonly List<string> calls = [];

    public LifeCycleTests() => calls.Clear();

    void Frame() => world.Frame(World.StepLength);

    class Probe(string name) : Component, IUpdate
    {
        public Action<Probe>? WhenCreated;
        public string Field = "";
        public SceneObject? Other;
        public Probe? Friend;
        public event Action? Happened;
        public void Raise() => Happened?.Invoke();
        protected override void OnCreated() { calls.Add(name + " created"); WhenCreated?.Invoke(this); }
        protected override void OnEnabled() => calls.Add(name + " enabled");
        protected override void OnFirstFrame() => calls.Add($"{name} first {Field}");
        protected override void OnDisabled() => calls.Add(name + " disabled");
        protected override void OnDestroyed() => calls.Add(name + " destroyed");
        public void Update() => calls.Add(name + " update");
    }

    [Fact]
    public void A_scene_is_created_whole_then_enabled_then_announced_then_started()
    {
        world.DeclareScene("First", () => [new SceneObject("A", new Probe("a")), new SceneObject("B", new Probe("b"))]);
        world.SceneLoaded += _ =>
        {
            calls.Add("loaded");
            world.Find("B")!.Destroy();
            Assert.Null(world.Find("B"));
        };
        world.OpenScene("First");
        Frame();
        Assert.Equal(["a created", "b created", "a enabled", "b enabled", "loaded", "b disabled", "b destroyed", "a first ", "a update"], calls);
    }

    [Fact]
    public void A_component_added_while_another_is_created_gets_the_same_scenes_notice()
    {
        var heard = 0;
        world.DeclareScene("First", () => [new SceneObject("A", new Probe("a")
        {
            WhenCreated = a => a.Object.World!.Add(new SceneObject("Late", new Probe("late") { WhenCreated = _ => world.SceneLoaded += _ => heard++ }))
        })]);
        world.OpenScene("First");
        Frame();
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_hidden_object_is_created_when_first_shown_and_sees_fields_set_before_its_first_frame()
    {
        var parent = world.Add(new SceneObject("Parent") { Shown = false });
        var probe = new Probe("p");
        parent.Children.Add(new SceneObject("Child", probe));
        Frame();
        Assert.Empty(calls);
        parent.Shown = true;
        Assert.Equal(["p created", "p enabled"], calls);
        probe.Field = "set later";
        Frame();
        Assert.Equal("p first set later", calls[2]);
    }

    [Fact]
    public void A_destroyed_object_is_gone_for_finds_at_once_but_readable_until_the_frame_ends()
    {
        var parent = world.Add(new SceneObject("Parent") { Children = { new SceneObject("Wall") { Tag = "Wall", Children = { new SceneObject("Piece") } } } });
        var wall = world.Find("Wall")!;
        var before = parent.Children.ToList();
        wall.Destroy();
        Assert.False(wall.Exists());
        Assert.False(wall.Children[0].Exists());
        Assert.Null(world.Find("Wall"));
        Assert.Empty(world.Tagged("Wall", hiddenToo: true));
        Assert.Empty(parent.Children);
        Assert.Equal("Piece", before[0].Children[0].Name);
    }

    [Fact]
    public void Copies_point_into_themselves_keep_outer_references_and_drop_handlers()
    {
        var outside = new SceneObject("Outside");
        var inner = new Probe("inner") { Field = "kept" };
        var probe = new Probe("outer") { Other = outside, Friend = inner };
        var raised = 0;
        probe.Happened += () => raised++;
        var template = new SceneObject("Card", probe) { Tag = "SceneObject", Children = { new SceneObject("Inner", inner) } };

        var copy = template.Copy();

        var twin = copy.Need<Probe>();
        Assert.Equal("Card(Clone)", copy.Name);
        Assert.Same(outside, twin.Other);
        Assert.Same(copy.Children[0].Need<Probe>(), twin.Friend);
        Assert.Equal("kept", twin.Friend!.Field);
        twin.Raise();
        Assert.Equal(0, raised);
        Assert.Empty(calls);
    }

    [Fact]
    public void Finds_prefer_the_current_scene_and_see_only_what_is_shown()
    {
        var kept = world.Add(new SceneObject("Canvas"));
        world.KeepAcrossScenes(kept);
        var own = world.Add(new SceneObject("Canvas") { Children = { new SceneObject("Panel") { Shown = false } } });
        Assert.Same(own, world.Find("Canvas"));
        Assert.Null(world.Find("Canvas/Panel"));
        Assert.NotNull(own.Child("Panel"));
        own.Shown = false;
        Assert.Same(kept, world.Find("Canvas"));
    }

    [Fact]
    public void An_error_in_one_component_is_logged_with_its_path_and_the_frame_goes_on()
    {
        var said = new List<string>();
        void Listen(string line, Exception? error) => said.Add(line);
        Log.Written += Listen;
        world.Add(new SceneObject("Root") { Children = { new SceneObject("Bad", new Failing()), new SceneObject("Good", new Probe("good")) } });
        Frame();
        Log.Written -= Listen;
        Assert.Contains(said, line => line.Contains("Root/Bad") && line.Contains("broken"));
        Assert.Contains("good update", calls);
    }

    class Failing : Component, IUpdate
    {
        public void Update() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void A_routine_takes_its_first_step_at_once_and_ends_when_its_object_is_hidden()
    {
        var probe = new Probe("p");
        var item = world.Add(new SceneObject("A", probe));
        var steps = 0;
        IEnumerator Steps()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
        var routine = probe.Run(Steps());
        Assert.Equal(1, steps);
        Frame();
        Assert.Equal(2, steps);
        item.Shown = false;
        Frame();
        Assert.True(routine.Stopped);
        Assert.Equal(2, steps);
    }

    [Fact]
    public void Stopping_a_routine_stops_what_it_waits_for_and_what_waits_for_it()
    {
        var probe = new Probe("p");
        world.Add(new SceneObject("A", probe));
        var after = false;
        Routine? inner = null;
        IEnumerator Inner() { while (true) yield return null; }
        IEnumerator Outer()
        {
            inner = probe.Run(Inner());
            yield return inner;
            after = true;
        }
        var outer = probe.Run(Outer());
        outer.Stop();
        Assert.True(inner!.Stopped);

        outer = probe.Run(Outer());
        inner!.Stop();
        Frame();
        Assert.True(outer.Stopped);
        Assert.False(after);
    }

    [Fact]
    public void A_routine_that_hides_its_own_object_finishes_its_step()
    {
        var probe = new Probe("p");
        var panel = world.Add(new SceneObject("Panel", probe));
        var told = new List<string>();
        IEnumerator Steps()
        {
            var found = "project";
            try
            {
                yield return null;
                panel.Shown = false;
                told.Add(found);
                yield return null;
                told.Add("goes on");
            }
            finally { told.Add("end"); }
        }
        probe.Run(Steps());
        Frame();
        Frame();
        Assert.Equal(["project", "end"], told);
    }

    [Fact]
    public void Moving_under_another_parent_can_keep_the_place_in_the_world()
    {
        var scaled = world.Add(new SceneObject("Room") { LocalPosition = new(1, -3, 2), LocalScale = new(5), LocalAngles = new(0, 90, 0) });
        var chair = world.Add(new SceneObject("Chair") { LocalPosition = new(2, 0, 4), LocalAngles = new(0, 270, 0) });
        chair.SetParent(scaled, keepWorldPose: true);
        Assert.Equal(2, chair.Position.X, 4);
        Assert.Equal(4, chair.Position.Z, 4);
        Assert.Equal(1, chair.WorldScale.X, 4);
        Assert.Equal(180, chair.LocalAngles.Y);
        Assert.Equal(270, chair.WorldAngles.Y);
    }

    [Theory]
    [InlineData(0, 90, 0)]
    [InlineData(89, 270, 45)]
    [InlineData(90, 30, 0)]
    [InlineData(350, 359, 12.5f)]
    public void Angles_read_back_as_they_were_set(float x, float y, float z)
    {
        var back = Angles.Of(Angles.Rotation(x, y, z));
        Assert.Equal(x, back.X, 3);
        Assert.Equal(y, back.Y, 3);
        Assert.Equal(z, back.Z, 3);
    }
}
