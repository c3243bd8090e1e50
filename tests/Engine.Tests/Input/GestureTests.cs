/*
 * Plays mouse, wheel and finger events into a World and checks which gestures the recognisers
 * tell, to whom and in what order. The constructor sets up a camera, an object called tools that
 * takes the recognisers, and a chair with parts that can be hit. Both objects carry a Listener
 * that writes into the one list heard, so the order of its lines is the order of the calls. Tests
 * send events through Frame, which runs one step, and Heard returns the new lines and empties the
 * list.
 */
namespace Engine.Tests.Input;

public class GestureTests
{
    readonly World world = new() { WindowSize = new(1000, 1000) };
    readonly List<string> heard = [];
    readonly SceneObject tools;
    readonly SceneObject chair;

    /// <summary>
    /// Writes each call down as text with the name of its object in front. Taps and one-finger
    /// drags are also kept in Last, for tests that look into the gesture itself.
    /// </summary>
    class Listener(List<string> heard) : Component, ITapped, IDoubleTapped, IDragged, IDraggedWithTwoFingers, IPinched, ITwisted
    {
        /// <summary>
        /// A start and an end get a word of their own and a step in between gets none. The end of a
        /// tap is left out, so it reads "tools tap".
        /// </summary>
        void Add(string what, Gesture gesture) =>
            heard.Add(
                $"{Object.Name} {what}{gesture.State switch { GestureState.Started => " starts", GestureState.Ended when gesture is not TapGesture => " ends", _ => "" }}"
            );

        public Gesture? Last;

        public void OnTap(TapGesture tap)
        {
            Add("tap", tap);
            Last = tap;
        }

        public void OnDoubleTap(TapGesture tap) => Add("double tap", tap);

        public void OnDrag(DragGesture drag)
        {
            Add($"drag {drag.Movement.X:0} {drag.Movement.Y:0}", drag);
            Last = drag;
        }

        public void OnTwoFingerDrag(DragGesture drag) => Add($"pan {drag.Movement.X:0} {drag.Movement.Y:0}", drag);

        public void OnPinch(PinchGesture pinch) => Add($"pinch {pinch.Change:0.0}", pinch);

        public void OnTwist(TwistGesture twist) => Add($"twist {twist.Change:0}", twist);
    }

    public GestureTests()
    {
        // ParallelSize is half the height of the view, so 1000 pixels show 10 units: pixel 500 is
        // x = 0 and pixel 800 is x = 3.
        world.Add(new SceneObject("Main Camera", new Camera { Parallel = true, ParallelSize = 5 }));
        // This listener is switched off, and the tests still expect it to hear the recognisers on
        // its object.
        tools = world.Add(new SceneObject("tools", new Listener(heard) { Enabled = false }));
        // The seat stands 2 nearer to the camera than the chair, so it is hit first in the middle.
        // The button lies 3 to the right, outside the chair's own box.
        chair = world.Add(
            new SceneObject("chair", new Listener(heard), new BoxCollider { Size = new(2, 2, 1) })
            {
                Tag = "SceneObject",
                LocalPosition = new(0, 0, 5),
                Children =
                {
                    new SceneObject("seat", new BoxCollider())
                    {
                        LocalPosition = new(0, 0, -2),
                        Children = { new SceneObject("button", new BoxCollider()) { LocalPosition = new(3, 0, 0) } },
                    },
                },
            }
        );
        Frame();
    }

    /// <summary>
    /// The events are queued together before a single step runs, so what must fall into different
    /// steps needs different calls. Without arguments, time just passes.
    /// </summary>
    void Frame(params InputEvent[] events)
    {
        foreach (var item in events)
            world.Input.Add(item);
        world.Frame(World.StepLength);
    }

    static InputEvent Press(float x, float y, MouseButton button = MouseButton.Left) =>
        new(InputKind.Press) { Position = new(x, y), Button = button };

    static InputEvent Release(float x, float y, MouseButton button = MouseButton.Left) =>
        new(InputKind.Release) { Position = new(x, y), Button = button };

    static InputEvent Move(float x, float y) => new(InputKind.Move) { Position = new(x, y) };

    /// <summary>
    /// The phase is Moved unless stated, even for a finger that was not down before; the tests
    /// expect that to count as putting it down.
    /// </summary>
    static InputEvent Finger(int finger, float x, float y, TouchPhase phase = TouchPhase.Moved) =>
        new(InputKind.Touch) { Touch = new Touch(finger, new(x, y), default, phase) };

    void Tap(float x, float y)
    {
        Frame(Press(x, y));
        Frame(Release(x, y));
    }

    /// <summary>
    /// The list is copied and then cleared, not replaced, because both listeners hold the same one.
    /// </summary>
    string[] Heard()
    {
        string[] all = [.. heard];
        heard.Clear();
        return all;
    }

    [Fact]
    public void A_tap_reaches_the_fixed_object_with_what_it_hit()
    {
        world.Add(new SceneObject("picker", new ScreenPicker()));
        tools.Add(new TapRecogniser());
        Tap(500, 500);
        Assert.Equal(["tools tap"], Heard());
        var tap = (TapGesture)tools.Need<Listener>().Last!;
        Assert.Equal(("seat", "chair"), (tap.Hit?.Object.Name, tap.Over?.Name));
        Tap(10, 10);
        Assert.Null(tools.Need<Listener>().Last!.Hit);
        Heard();
        // The pointer is released where it was pressed, but having been 20 pixels away in between
        // spoils the tap.
        Frame(Press(500, 500));
        Frame(Move(520, 500));
        Frame(Release(500, 500));
        Assert.Empty(heard);
    }

    class Reaction(Action react) : Component, IPinched
    {
        public void OnPinch(PinchGesture pinch) => react();
    }

    /// <summary>
    /// One turn of the wheel concerns both recognisers in the same step. The first tells tools,
    /// where Reaction switches the second off, so "chair pinch 1.0" must be missing.
    /// </summary>
    [Fact]
    public void A_recogniser_that_was_just_switched_off_tells_nothing()
    {
        var second = new PinchRecogniser { Target = chair };
        tools.Add(new PinchRecogniser());
        tools.Add(new Reaction(() => second.Enabled = false));
        tools.Add(second);
        Frame(new InputEvent(InputKind.Wheel) { Wheel = new(0, 1) });
        Assert.Equal(["tools pinch 1.0"], Heard());
    }

    /// <summary>
    /// At 100 pixels to a unit, 590 is x = 0.9, near the edge of the chair's box, 800 is the
    /// button, 200 is the vase on the shelf and 950 is x = 4.5, where nothing stands.
    /// </summary>
    [Theory]
    [InlineData(500, "chair")]
    [InlineData(590, "chair")]
    [InlineData(800, "chair")]
    [InlineData(200, "shelf")]
    [InlineData(950, null)]
    public void A_part_counts_for_the_thing_that_it_belongs_to(float x, string? picked)
    {
        world.Add(new SceneObject("shelf") { LocalPosition = new(-3, 0, 5), Children = { new SceneObject("vase", new BoxCollider()) } });
        var picker = world.Add(new SceneObject("picker", new ScreenPicker())).Need<ScreenPicker>();
        Assert.Equal(picked, picker.Pick(new(x, 500), out _)?.Name);
        picker.Enabled = false;
        Assert.Null(world.Gestures.Pick(new(x, 500), out var hit));
        Assert.Null(hit);
    }

    [Fact]
    public void A_set_is_picked_whole_until_its_box_is_switched_off()
    {
        var picker = world.Add(new SceneObject("picker", new ScreenPicker())).Need<ScreenPicker>();
        // The box lies at (9, 9, 9), away from the pointer, so it is not what the pick hits. Being
        // switched on is enough for the set to be returned in place of the chair inside it.
        var box = new BoxCollider { Size = new(1, 1, 1), Centre = new(9, 9, 9) };
        world.Add(new SceneObject("set", box) { Tag = "SceneObject" }).Children.Add(chair);
        Assert.Equal("set", picker.Pick(new(500, 500), out _)?.Name);
        box.Enabled = false;
        Assert.Equal("chair", picker.Pick(new(500, 500), out _)?.Name);
    }

    [Fact]
    public void A_drag_stays_with_the_object_it_started_on()
    {
        world.Add(new SceneObject("picker", new ScreenPicker()));
        tools.Add(new DragRecogniser { Tells = Picked.Start });
        // Two pixels are not yet a drag, ten are. The start carries no movement and counting goes
        // on from 510, so 900 gives 390. The empty frame tells nothing, and the release brings
        // both the last 10 and the end.
        Frame(Press(500, 500));
        Frame(Move(502, 500));
        Frame(Move(510, 500));
        Frame(Move(900, 520));
        Frame();
        Frame(Release(910, 520));
        Assert.Equal(
            ["chair drag 0 0 starts", "chair drag 390 20", "chair drag 10 0", "chair drag 0 0 ends"],
            Heard().Where(text => text.StartsWith("chair"))
        );
        // At 910 nothing lies under the pointer, though the chair was still told.
        Assert.Null(((DragGesture)chair.Need<Listener>().Last!).Over);
    }

    [Fact]
    public void Two_taps_in_quick_succession_make_one_double_tap()
    {
        tools.Add(new TapRecogniser { Double = true });
        // The second tap is used up by the double tap, so the third finds no partner.
        for (var i = 0; i < 3; i++)
            Tap(500, 500);
        Assert.Equal(["tools double tap"], Heard());
        // The wait makes the third tap too old to pair with the next one. The two that follow are
        // 200 pixels apart and make no pair either.
        for (var i = 0; i < 30; i++)
            Frame();
        Tap(500, 500);
        Tap(700, 500);
        Assert.Empty(heard);
    }

    [Fact]
    public void The_mouse_pinches_pans_and_twists()
    {
        tools.Add(new DragRecogniser());
        tools.Add(new DragRecogniser { Fingers = 2 });
        tools.Add(new PinchRecogniser());
        tools.Add(new TwistRecogniser());
        Frame(new InputEvent(InputKind.Wheel) { Wheel = new(0, 2) });
        Assert.Equal(["tools pinch 2.0"], Heard());

        // The right button acts like two fingers, so the recogniser for one finger stays silent.
        // The 10 pixels that set the pan off are not counted.
        Frame(Press(500, 500, MouseButton.Right));
        Frame(Move(510, 500));
        Frame(Move(510, 530));
        Frame(Release(510, 530, MouseButton.Right));
        Assert.Equal(["tools pan 0 0 starts", "tools pan 0 30", "tools pan 0 0 ends"], Heard());

        // With Control held, the middle button twists by half a unit for a pixel: 20 to the right
        // give 10, the way back −10. Unlike the pan, the twist brings its first movement along
        // with the start.
        Frame(new InputEvent(InputKind.KeyDown) { Key = Key.LeftControl }, Press(500, 500, MouseButton.Middle));
        Frame(Move(520, 500));
        Frame(Move(500, 500));
        Frame(Release(500, 500, MouseButton.Middle));
        Assert.Equal(["tools twist 10 starts", "tools twist -10", "tools twist 0 ends"], Heard());
    }

    [Fact]
    public void Fingers_pinch_and_twist_and_leave_no_drag_behind()
    {
        tools.Add(new DragRecogniser());
        tools.Add(new PinchRecogniser());
        tools.Add(new TwistRecogniser());
        // The fingers stand 200 apart. At 240 the pinch starts with 0.0, and 20 more pixels make
        // 1.0.
        Frame(Finger(0, 400, 500), Finger(1, 600, 500));
        Frame(Finger(1, 640, 500));
        Frame(Finger(1, 660, 500));
        Assert.Equal(["tools pinch 0.0 starts", "tools pinch 1.0"], Heard());
        // Finger 1 goes a quarter of the way round finger 0 and stays 260 away, so there is a
        // twist of 90 and no line from the pinch.
        Frame(Finger(1, 400, 760));
        Assert.Equal(["tools twist 90 starts"], Heard());
        Frame(Finger(1, 400, 760, TouchPhase.Ended));
        Assert.Equal(["tools pinch 0.0 ends", "tools twist 0 ends"], Heard());
        // The finger that is still down moves far, but the rest of a pinch must not become a drag.
        Frame(Finger(0, 700, 700));
        Frame(Finger(0, 700, 700, TouchPhase.Ended));
        Assert.Empty(heard);
    }

    [Fact]
    public void A_second_finger_ends_an_exclusive_drag()
    {
        tools.Add(new DragRecogniser());
        Frame(Finger(0, 400, 500));
        Frame(Finger(0, 450, 500));
        Frame(Finger(1, 600, 500));
        Frame(Finger(0, 500, 500));
        Assert.Equal(["tools drag 0 0 starts", "tools drag 0 0 ends"], Heard());
    }

    [Fact]
    public void What_begins_on_the_interface_never_reaches_the_scene()
    {
        tools.Add(new TapRecogniser());
        tools.Add(new DragRecogniser());
        tools.Add(new PinchRecogniser());
        var panel = new SceneObject("panel", new Image { Catches = true });
        // The panel leaves 700 free on the right, so 200 lies on it, and 400 and 600 lie beside
        // it. Its place has to be worked out before the first press, and Frame does not call
        // Arrange itself.
        panel.Rect.Fill(right: 700);
        world.Add(new SceneObject("canvas", new Canvas()) { Children = { panel } });
        world.Interface.Arrange();
        Frame(Press(200, 500));
        Frame(Move(600, 500));
        Frame(Release(600, 500));
        Tap(200, 500);
        Frame(new InputEvent(InputKind.Wheel) { Position = new(200, 500), Wheel = new(0, 1) });
        Assert.Empty(heard);
        // The place of the press decides: a drag begun beside the panel goes on over it.
        Frame(Press(400, 500));
        Frame(Move(200, 500));
        Assert.Equal(["tools drag 0 0 starts"], Heard());
        Frame(Release(200, 500));
        Heard();

        // The panel hides during the press, so the release finds the bare scene below. That must
        // not pass for a tap.
        panel.Add(new ClosesOnPress());
        Tap(200, 500);
        Assert.False(panel.Shown);
        Assert.Empty(heard);
    }

    class ClosesOnPress : Component, IPointer
    {
        public void OnPointer(PointerEvent happened) => Object.Shown &= happened.Kind != PointerKind.Press;
    }

    [Fact]
    public void Where_the_pointer_goes_after_the_release_belongs_to_no_drag_even_in_a_slow_frame()
    {
        tools.Add(new DragRecogniser());
        Frame(Press(400, 500), Move(450, 500));
        Frame();
        // All three events come in one step. The drag started at 450 and is released at 480, which
        // makes 30; the jump to 900 comes later and must not be added.
        Frame(Move(470, 500), Release(480, 500), Move(900, 900));
        Assert.Equal(["tools drag 0 0 starts", "tools drag 30 0", "tools drag 0 0 ends"], Heard());
    }

    [Fact]
    public void Switching_touches_off_ends_gestures_and_lets_none_begin()
    {
        var manager = world.Add(new SceneObject("EventSystem", new GestureManager())).Need<GestureManager>();
        tools.Add(new TapRecogniser());
        tools.Add(new DragRecogniser());
        Frame(Press(400, 500));
        Frame(Move(450, 500));
        manager.TouchEnabled = false;
        Frame();
        Assert.Equal(["tools drag 0 0 starts", "tools drag 0 0 ends"], Heard());
        Frame(Release(450, 500));
        // This press happens while touches are off, so its move and release tell nothing even
        // after they are back on. The next tap starts afresh and counts.
        Frame(Press(450, 500));
        manager.TouchEnabled = true;
        Frame(Move(500, 500));
        Frame(Release(500, 500));
        Assert.Empty(heard);
        Tap(400, 500);
        Assert.Equal(["tools tap"], Heard());
    }

    [Fact]
    public void A_recogniser_switched_off_lets_go()
    {
        var drags = tools.Add(new DragRecogniser());
        Frame(Press(400, 500));
        Frame(Move(450, 500));
        // Switching off in the middle of a drag still has to bring its end, and the move to 500
        // must not be told.
        drags.Enabled = false;
        Frame(Move(500, 500));
        Assert.Equal(["tools drag 0 0 starts", "tools drag 0 0 ends"], Heard());
    }
}
