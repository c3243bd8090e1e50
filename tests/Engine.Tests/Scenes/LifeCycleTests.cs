/*
 * Pins down the order in which a World creates, enables, starts, updates, disables and destroys
 * components, and how objects are found, moved, copied and kept across scenes. Probe components
 * write lines such as "a created" to one shared list, and most tests run frames and compare that
 * list with the expected order. Opening a scene only records a wish that a later frame carries
 * out, while adding or showing an object acts at once. The last tests cover poses and angles.
 */
namespace Engine.Tests.Scenes;

public class LifeCycleTests
{
    readonly World world = new();
    readonly List<string> calls = Probe.Calls;

    /// <summary>
    /// The list is static and outlives a test, and xUnit makes a new instance for each one, so it
    /// is emptied here.
    /// </summary>
    public LifeCycleTests() => calls.Clear();

    /// <summary>
    /// Runs one frame that lasts exactly one physics step.
    /// </summary>
    void Frame() => world.Frame(World.StepLength);

    [Fact]
    public void A_scene_is_created_whole_then_enabled_then_announced_then_started()
    {
        world.DeclareScene("First", () => [new SceneObject("A", new Probe("a")), new SceneObject("B", new Probe("b"))]);
        world.SceneLoaded += _ =>
        {
            calls.Add("loaded");
            // B is destroyed after it was enabled but before its first frame, so it is disabled
            // and destroyed without ever starting or updating.
            world.Find("B")!.Destroy();
            Assert.Null(world.Find("B"));
        };
        world.OpenScene("First");
        Frame();
        // Both objects are created before either is enabled. The space after "a first" precedes
        // the probe's Field, which is empty here.
        Assert.Equal(
            ["a created", "b created", "a enabled", "b enabled", "loaded", "b disabled", "b destroyed", "a first ", "a update"],
            calls
        );
    }

    [Fact]
    public void Of_two_wishes_the_last_scene_opens_and_one_that_arrives_may_lead_on()
    {
        // Throws if it is ever run, which shows that a replaced wish is not even built.
        world.DeclareScene("First", () => throw new InvalidOperationException("nobody sees it"));
        // The wish for Third is made while Second is being created. Second still gets its whole
        // frame, update included, and Third opens in the next one.
        world.DeclareScene("Second", () => [new SceneObject("A", new Probe("a") { WhenCreated = _ => world.OpenScene("Third") })]);
        world.DeclareScene("Third", () => [new SceneObject("B", new Probe("b"))]);
        world.OpenScene("First");
        world.OpenScene("Second");
        Frame();
        Assert.Equal(("Second", 1), (world.SceneName, world.Roots.Count));
        Frame();
        Assert.Equal("Third", world.SceneName);
        Assert.Equal("B", Assert.Single(world.Roots).Name);
        // Only the first six calls are compared, since those of B follow.
        Assert.Equal(["a created", "a enabled", "a first ", "a update", "a disabled", "a destroyed"], calls[..6]);
    }

    [Fact]
    public void A_component_added_while_another_is_created_gets_the_same_scenes_notice()
    {
        var heard = 0;
        // The late object is added while A is still being created. It must be created before
        // SceneLoaded is raised, or its handler would miss the notice, and it must hear it only
        // once.
        world.DeclareScene("First", () =>
            [
                new SceneObject(
                    "A",
                    new Probe("a")
                    {
                        WhenCreated = a =>
                            a.Object.World!.Add(
                                new SceneObject("Late", new Probe("late") { WhenCreated = _ => world.SceneLoaded += _ => heard++ })
                            ),
                    }
                ),
            ]
        );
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
        // Showing the parent creates and enables the child at once, without a frame. The
        // first-frame call waits for the next Frame, so a field set in between is already visible
        // to it.
        parent.Shown = true;
        Assert.Equal(["p created", "p enabled"], calls);
        probe.Field = "set later";
        Frame();
        Assert.Equal("p first set later", calls[2]);
    }

    [Fact]
    public void A_destroyed_object_is_gone_for_finds_at_once_but_readable_until_the_frame_ends()
    {
        var parent = world.Add(
            new SceneObject("Parent")
            {
                Children =
                {
                    new SceneObject("Wall") { Tag = "Wall", Children = { new SceneObject("Piece") } },
                },
            }
        );
        var wall = world.Find("Wall")!;
        // Destroy empties parent.Children at once, so the list is copied first to reach the wall
        // afterwards.
        var before = parent.Children.ToList();
        wall.Destroy();
        Assert.False(wall.Exists());
        Assert.False(wall.Children[0].Exists());
        Assert.Null(world.Find("Wall"));
        Assert.Empty(world.Tagged("Wall", hiddenToo: true));
        Assert.Empty(parent.Children);
        // No frame has run since Destroy, so the wall's own children can still be read.
        Assert.Equal("Piece", before[0].Children[0].Name);
    }

    [Fact]
    public void An_object_that_goes_in_its_first_frame_ends_once_and_works_no_more()
    {
        // Destroying the object in its first-frame call must suppress the update of that same
        // frame. The second Frame shows that the ending is not repeated.
        var probe = new Probe("p") { WhenStarted = p => p.Object.Destroy() };
        world.Add(new SceneObject("A", probe));
        Frame();
        Frame();
        Assert.Equal(["p created", "p enabled", "p first ", "p disabled", "p destroyed"], calls);
    }

    [Fact]
    public void An_object_moved_out_of_the_world_rests_and_works_once_a_frame_when_it_is_back()
    {
        var item = world.Add(new SceneObject("A", new Probe("p")));
        Frame();
        calls.Clear();

        // Store is not in the world, so taking the item as a child removes it from there. It is
        // disabled, not destroyed, and can come back.
        var store = new SceneObject("Store") { Children = { item } };
        Frame();
        Assert.Equal(["p disabled"], calls);
        Assert.Null(world.Find("A"));

        calls.Clear();
        world.Add(store);
        Frame();
        // Coming back brings neither a second creation nor a second first frame, and just one
        // update although the object entered the world twice.
        Assert.Equal(["p enabled", "p update"], calls);
    }

    [Fact]
    public void A_destroyed_object_stays_out_of_the_scene_whatever_is_done_to_it()
    {
        var other = world.Add(new SceneObject("Other"));
        var parent = world.Add(new SceneObject("Parent"));
        // Each step after this one could enter the object again under a name, tag, parent or kept
        // root, and none of them may.
        parent.Destroy();
        parent.Name = "Old";
        parent.Tag = "Wall";
        parent.SetParent(other);
        world.KeepAcrossScenes(parent);
        var late = new SceneObject("Late", new Probe("late"));
        // A child added to a destroyed parent shares its end when the frame closes.
        parent.Children.Add(late);
        Frame();

        Assert.Null(world.Find("Old"));
        Assert.Empty(world.Tagged("Wall", hiddenToo: true));
        Assert.Empty(other.Children);
        Assert.Empty(world.KeptRoots);
        Assert.False(late.Exists());
        Assert.Equal("late destroyed", calls[^1]);
    }

    [Fact]
    public void Of_what_there_is_only_one_the_first_stays_until_the_next_world()
    {
        Probe? only = null;
        var (first, second, next) = (new Probe("first"), new Probe("second"), new Probe("next"));
        var other = new World();
        foreach (var probe in (Probe[])[first, second])
            world.Add(new SceneObject("Only", probe));
        other.Add(new SceneObject("Only", next));
        // Tuple items are evaluated from left to right, so the calls run in this order: first
        // takes the empty place, second is refused and destroyed, and first asking again is still
        // accepted.
        Assert.Equal(
            (true, false, true),
            (world.KeepOnly(first, ref only), world.KeepOnly(second, ref only), world.KeepOnly(first, ref only))
        );
        Assert.Equal((first, true, false), (only, first.Exists(), second.Exists()));
        // A holder from another world does not count: next takes the place, and first stays alive
        // in its own world.
        Assert.True(other.KeepOnly(next, ref only) && only == next && first.Exists());
    }

    [Fact]
    public void What_is_kept_hears_of_changes_made_while_a_scene_is_put_together()
    {
        var kept = new SceneObject("Kept", new Probe("kept")) { Shown = false };
        world.KeepAcrossScenes(kept);
        world.Add(kept);
        world.DeclareScene("First", () =>
        {
            // Elsewhere showing an object creates and enables it in one go. While a scene is put
            // together, enabling waits until the scene's own objects are created too, hence three
            // "created" lines before the first "enabled".
            kept.Shown = true;
            kept.Add(new Probe("added"));
            return [new SceneObject("A", new Probe("a"))];
        });
        world.OpenScene("First");
        Frame();
        Assert.Equal(["kept created", "added created", "a created", "kept enabled", "added enabled", "a enabled"], calls[..6]);
    }

    [Fact]
    public void First_frames_come_before_input_also_where_frames_are_shorter_than_physics_steps()
    {
        world.HandlingInput += () => calls.Add("input");
        world.Add(new SceneObject("A", new Probe("p")));
        // A frame of length zero is too short for a physics step, yet the first-frame call must
        // still come before input and update.
        world.Frame(0);
        Assert.Equal(["p created", "p enabled", "p first ", "input", "p update"], calls);
    }

    [Fact]
    public void Copies_work_in_the_order_in_which_they_appear()
    {
        var first = world.Add(new SceneObject("A", new Probe("first")));
        // Puts forty objects between the original and its copy, so a copy that inherited the
        // original's place in the order would not come last.
        for (var i = 0; i < 40; i++)
            world.Add(new SceneObject("B", new Probe("between")));
        var copy = first.Copy();
        // The copy carries the name "first" too, so it is renamed to tell its calls apart.
        copy.Need<Probe>().Name = "copy";
        Frame();
        world.Add(copy);
        calls.Clear();
        Frame();
        Assert.Equal("copy update", calls[^1]);
    }

    [Fact]
    public void Copies_point_into_themselves_keep_outer_references_and_drop_handlers()
    {
        var outside = new SceneObject("Outside");
        var inner = new Probe("inner") { Field = "kept" };
        // Other points outside the template and Friend to a probe within it. The copy must keep
        // the first reference and turn the second to its own inner probe.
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
        // Neither template nor copy was ever in a world, so no life cycle call was made.
        Assert.Empty(calls);
    }

    [Fact]
    public void Finds_prefer_the_current_scene_and_see_only_what_is_shown()
    {
        // The kept Canvas is added first, so the other one must win by belonging to the current
        // scene and not by its age.
        var kept = world.Add(new SceneObject("Canvas"));
        world.KeepAcrossScenes(kept);
        var own = world.Add(new SceneObject("Canvas") { Children = { new SceneObject("Panel") { Shown = false } } });
        Assert.Same(own, world.Find("Canvas"));
        Assert.Null(world.Find("Canvas/Panel"));
        Assert.NotNull(own.Child("Panel"));
        // With the scene's own Canvas hidden, the search falls back to the kept one.
        own.Shown = false;
        Assert.Same(kept, world.Find("Canvas"));
    }

    [Fact]
    public void An_error_in_one_component_is_logged_with_its_path_and_the_frame_goes_on()
    {
        var said = new List<string>();
        void Listen(string line, Exception? error) => said.Add(line);
        Log.Written += Listen;
        world.Add(
            new SceneObject("Root") { Children = { new SceneObject("Bad", new Failing()), new SceneObject("Good", new Probe("good")) } }
        );
        Frame();
        // Log.Written is static, so the handler is taken off again to stop it collecting lines
        // from other tests.
        Log.Written -= Listen;
        Assert.Contains(said, line => line.Contains("Root/Bad") && line.Contains("broken"));
        Assert.Contains("good update", calls);
    }

    class Failing : Component, IUpdate
    {
        public void Update() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void Moving_under_another_parent_can_keep_the_place_in_the_world()
    {
        var scaled = world.Add(
            new SceneObject("Room")
            {
                LocalPosition = new(1, -3, 2),
                LocalScale = new(5),
                LocalAngles = new(0, 90, 0),
            }
        );
        var chair = world.Add(new SceneObject("Chair") { LocalPosition = new(2, 0, 4), LocalAngles = new(0, 270, 0) });
        // The chair's local values are worked out anew under the room: its turn becomes 270 - 90 =
        // 180, and its scale must shrink to 1 / 5 for a world scale of 1.
        chair.SetParent(scaled, keepWorldPose: true);
        Assert.Equal(2, chair.Position.X, 4);
        Assert.Equal(4, chair.Position.Z, 4);
        Assert.Equal(1, chair.WorldScale.X, 4);
        Assert.Equal(180, chair.LocalAngles.Y);
        Assert.Equal(270, chair.WorldAngles.Y);
    }

    /// <summary>
    /// At x = 90 the turns about y and z fall together and cannot be told apart, so that case uses
    /// z = 0. The case with 350 shows that angles come back as positive degrees and not as -10.
    /// </summary>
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
