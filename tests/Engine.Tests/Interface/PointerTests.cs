/*
 * Checks which element hears a press, drag, click or hover, and when a second click counts. Tests
 * send input through helpers such as Press, MoveTo and Click, let time pass with Frame, and
 * compare the notes in heard or simple counters. Box makes elements that write down what reaches
 * them and can end an event's way to the parent. The helpers measure y from the top of the window,
 * while input events and Pin measure it upwards.
 */
using System.Numerics;

namespace Engine.Tests.Interface;

public class PointerTests : InterfaceUser
{
    readonly List<string> heard = [];

    /// <summary>
    /// The kinds get handlers that write a note as well, so a listed kind appears twice in heard,
    /// once from here and once from Notes. Without kinds no PointerHandlers is added.
    /// </summary>
    SceneObject Box(string name, bool handles, params PointerKind[] kinds)
    {
        var handlers = new PointerHandlers();
        foreach (var kind in kinds)
            handlers.Add(kind, _ => heard.Add($"{name} {kind}"));
        var item = new SceneObject(name, new Image { Catches = true }, new Notes(this, name, handles));
        if (kinds.Length > 0)
            item.Add(handlers);
        return item;
    }

    /// <summary>
    /// Enter and Leave are passed over, so hovering neither fills the list nor changes Handled.
    /// </summary>
    sealed class Notes(PointerTests test, string name, bool handles) : Component, IPointer
    {
        void IPointer.OnPointer(PointerEvent happened)
        {
            if (happened.Kind is PointerKind.Enter or PointerKind.Leave)
                return;
            test.heard.Add($"{name} {happened.Kind}");
            happened.Handled = handles;
        }
    }

    [Fact]
    public void A_press_on_a_wall_reaches_the_plan_while_the_wall_takes_the_drag()
    {
        // The wall leaves its events unhandled, so Press and Release go on to the plan. EndDrag
        // has no handler here and is therefore noted once, by Notes alone.
        var wall = Box("wall", false, PointerKind.BeginDrag, PointerKind.Drag);
        wall.Rect.Pin(0, 1, 100, -100);
        (wall.Rect.Width, wall.Rect.Height) = (50, 50);
        var plan = new SceneObject(
            "Plan",
            new Image { Catches = true },
            new PointerHandlers
            {
                Entries = { (PointerKind.Press, _ => heard.Add("plan Press")), (PointerKind.Release, _ => heard.Add("plan Release")) },
            }
        )
        {
            Children = { wall },
        };
        plan.Rect.Fill();
        Show(plan);
        Press(120, 120);
        MoveTo(400, 400);
        // The pointer is far from the wall by now, but the wall still gets the release because the
        // press began there.
        Release(400, 400);
        Assert.Equal(
            [
                "wall Press",
                "plan Press",
                "wall BeginDrag",
                "wall BeginDrag",
                "wall Drag",
                "wall Drag",
                "wall EndDrag",
                "wall Release",
                "plan Release",
            ],
            heard
        );
    }

    [Fact]
    public void A_button_that_moves_up_as_the_field_above_is_left_is_clicked_all_the_same()
    {
        var clicks = 0;
        var problem = new SceneObject("Problem") { Rect = { Height = 60 } };
        var field = Engine.Ui.Input("Field");
        // Hiding the problem takes 60 out of the column, so the button moves away from under the
        // pointer between its press and its release.
        field.Need<TextInput>().Edited += _ => problem.Shown = false;
        var button = Engine.Ui.Button("Go on", "Go on", clicked: () => clicks++);
        Show(new SceneObject("Form", new Column()) { Children = { field, problem, button } });
        Click(field);
        Type("2");
        Click(button);
        Assert.False(problem.Shown);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void The_explanation_of_what_was_pressed_comes_back_only_after_the_pointer_was_elsewhere()
    {
        foreach (var x in (ReadOnlySpan<float>)[0, 100])
        {
            var tool = new SceneObject("Tool", new Button(), new Image { Catches = true }, new Tooltip { Text = "text" })
            {
                Rect = { Width = 50, Height = 50 },
            };
            tool.Rect.Pin(0, 1, x);
            Show(tool);
        }
        // Moves twice so that the pointer also travels within the tool, then waits long enough for
        // an explanation to appear.
        bool IsExplained(float x)
        {
            MoveTo(x, 20);
            MoveTo(x + 1, 20);
            Frame(40);
            return Ui.Overlay.Children.Any(item => item.Name == "Tip");
        }
        Assert.True(IsExplained(20));
        Click(20, 20);
        // The pointer has stayed on the tool since the click, so waiting must not bring the text
        // back. The visit to the second tool is what allows it again.
        Assert.False(IsExplained(22));
        Assert.True(IsExplained(120));
        Assert.True(IsExplained(20));
    }

    [Fact]
    public void A_long_explanation_wraps()
    {
        var tool = new SceneObject(
            "Tool",
            new Image { Catches = true },
            new Tooltip { Text = string.Join(' ', Enumerable.Repeat("explanation", 20)) }
        )
        {
            Rect = { Width = 50, Height = 50 },
        };
        tool.Rect.Pin(0, 1);
        Show(tool);
        MoveTo(20, 20);
        Frame(40);
        var (_, tip) = Ui.PlaceOf(Ui.Overlay.Children.Single(item => item.Name == "Tip"));
        // The text has 20 * 11 letters and 19 spaces, far too many for one line of 400, so the
        // height must cover several lines.
        Assert.InRange(tip.X, 200, 400);
        Assert.InRange(tip.Y, 50, 200);
    }

    [Fact]
    public void The_scene_has_the_pointer_only_where_no_element_catches_it_and_keeps_it_while_it_is_held()
    {
        var bar = Box("bar", true);
        bar.Rect.Pin(0, 1);
        (bar.Rect.Width, bar.Rect.Height) = (200, 50);
        // The label lies over everything, the bar included, but doesn't catch the pointer. If it
        // did, the scene would never get it.
        var through = new SceneObject("Label", new Text("text"));
        through.Rect.Fill();
        Show(new SceneObject("Both") { Children = { bar, through } }).Rect.Fill();
        Frame();
        MoveTo(100, 20);
        Assert.True(Ui.HasPointer);
        MoveTo(100, 300);
        Assert.False(Ui.HasPointer);
        Press(100, 300);
        MoveTo(100, 20);
        // The press began in the scene, so the scene keeps the pointer even above the bar. Further
        // down the same holds the other way round for a press on the bar.
        Assert.False(Ui.HasPointer);
        Release(100, 20);
        MoveTo(100, 21);
        Press(100, 20);
        MoveTo(100, 300);
        Assert.True(Ui.HasPointer);
        Release(100, 300);
        Assert.Equal(["bar Press", "bar BeginDrag", "bar Drag", "bar EndDrag", "bar Release"], heard);
    }

    [Fact]
    public void Handlers_are_replaced_shared_and_switched_off_and_a_failing_one_is_written_down()
    {
        var one = new PointerHandlers { Entries = { (PointerKind.Press, _ => throw new InvalidOperationException("on purpose")) } };
        var other = new PointerHandlers();
        var row = Show(
            new SceneObject("Row", new Row())
            {
                Children =
                {
                    new SceneObject("One", new Image { Catches = true }, one) { Rect = { Width = 50, Height = 50 } },
                    new SceneObject("Other", new Image { Catches = true }, other) { Rect = { Width = 50, Height = 50 } },
                },
            }
        );
        Click(row.Children[0]);
        Assert.Contains(errors, error => error.Contains("Screen/Row/One") && error.Contains("on purpose"));
        // The new entries take the name from the event's target and not from a captured element,
        // so the same list can serve both elements and still tell them apart.
        one.Entries = [(PointerKind.Click, happened => heard.Add(happened.Target.Name))];
        other.Entries = one.Entries;
        Click(row.Children[0]);
        Click(row.Children[1]);
        other.Enabled = false;
        Click(row.Children[1]);
        // The third click finds its handlers switched off and adds nothing.
        Assert.Equal(["One", "Other"], heard);
    }

    [Fact]
    public void A_small_control_reacts_beside_its_edge_but_never_in_its_neighbours_place()
    {
        var small = Engine.Ui.Toggle("Small", ToggleKind.Checkbox, "");
        var card = new Card();
        card.Clicked += () => heard.Add("card");
        var item = Show(new SceneObject("Card", card) { Rect = { Width = 200, Height = 200 }, Children = { small } });
        item.Rect.Pin(0, 1);
        Frame();
        // The checkbox sits in the middle of the card at 100 and its edge is taken to be 9 further
        // on. A click 6 beyond that still switches it, while one 12 beyond goes to the card.
        Click(100 + 9 + 6, 100);
        Assert.True(small.Need<Toggle>().On);
        Click(100 + 9 + 12, 100);
        Assert.True(small.Need<Toggle>().On);
        Assert.Equal(["card"], heard);
    }

    [Fact]
    public void What_appears_under_a_resting_pointer_is_hovered_and_what_goes_lets_it_free()
    {
        var button = new Button();
        var item = new SceneObject("Button", button) { Shown = false };
        item.Rect.Fill();
        Show(item);
        MoveTo(500, 300);
        Assert.False(Ui.HasPointer);
        item.Shown = true;
        // The pointer doesn't move here: hovering has to be worked out anew because the elements
        // changed.
        Frame(2);
        Assert.True(button.Hovered && Ui.HasPointer);
        item.Destroy();
        Frame(2);
        Assert.False(Ui.HasPointer);
    }

    [Fact]
    public void Turned_and_scaled_elements_are_hit_where_they_are_seen()
    {
        var item = Box("turned", true);
        (item.Rect.Width, item.Rect.Height) = (200, 20);
        item.LocalAngles = new Vector3(0, 0, 90);
        item.LocalScale = new Vector3(2, 1, 1);
        Show(item);
        // Scaling makes the element 400 by 20 and turning it stands it upright, so around the
        // centre (500, 350) it covers x from 490 to 510 and y from 150 to 550. The point 90 to the
        // side would be hit only if the turn were ignored.
        Assert.Same(item, Ui.ElementAt(new Vector2(500, 350 + 190)));
        Assert.Null(Ui.ElementAt(new Vector2(500 + 90, 350)));
        var corners = item.Rect.Corners();
        // The first corner, at (-200, -10) from the centre before the turn, lands at (10, -200)
        // and so at (510, 150).
        Assert.Equal(510, corners[0].X, 0.01f);
        Assert.Equal(150, corners[0].Y, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_second_press_of_a_double_click_does_not_reach_what_the_first_one_opened(bool covers)
    {
        var opened = 0;
        SceneObject next = PinnedButton("Next", () => opened++),
            first = null!;
        // Both buttons have the same place. Depending on covers, the new one lies over the first
        // or replaces it, and the second press meets it either way.
        first = PinnedButton("First", () => (first.Shown, next.Shown) = (covers, true));
        next.Shown = false;
        var both = new SceneObject("Both") { Children = { first, next } };
        both.Rect.Fill();
        Show(both);
        Click(50, 18);
        Click(50, 18);
        Assert.Equal(0, opened);
        // After a pause a click is no longer part of the double click, so it must reach the
        // button.
        Frame(30);
        Click(50, 18);
        Assert.Equal(1, opened);
    }

    [Fact]
    public void A_card_that_is_double_clicked_is_chosen_once_and_a_button_twice()
    {
        var (cards, steps) = (0, 0);
        var card = new Card();
        card.Clicked += () => cards++;
        var item = new SceneObject("Card", card) { Rect = { Width = 100, Height = 100 } };
        var more = Engine.Ui.Button("More", "+", clicked: () => steps++);
        Show(Engine.Ui.Row("Row", 4, item, more));
        Click(item);
        Click(item);
        Frame(30);
        Keys(Key.Enter);
        Keys(Key.Enter);
        Click(more);
        Click(more);
        Keys(Key.Enter);
        Keys(Key.Enter);
        // Each quick pair on the card counts once, by pointer and by Enter alike, which makes 2.
        // The button counts each of its two clicks and two key presses, which makes 4.
        Assert.Equal((2, 4), (cards, steps));
    }

    [Theory]
    [InlineData(5.2, 1)]
    [InlineData(6, 2)]
    public void What_a_double_click_is_depends_on_the_hand_and_not_on_the_pace_of_the_frames(double second, int expected)
    {
        var (clicks, card) = (0, new Card());
        card.Clicked += () => clicks++;
        Show(new SceneObject("Card", card) { Rect = { Width = 100, Height = 100 } }).Rect.Pin(0, 1);
        Frame();
        // The presses lie 0.2 or 1 second apart by their own times. Many frames pass during the
        // short case and none are added in the long one, so counting frames would give the
        // opposite answers.
        foreach (var time in new[] { 5, second })
        {
            // The position counts from the bottom: 700 - 50 = 650 is the same point as the release
            // at 50 from the top.
            Send(new InputEvent(InputKind.Press) { Position = new(50, 650), Time = time });
            if (expected == 1)
                Frame(60);
            Release(50, 50);
        }
        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void A_double_click_on_a_tool_switches_it_once()
    {
        // The click handler uses this variable, which Keep fills in before anything is clicked.
        Button tool = null!;
        var item = Show(Engine.Ui.IconButton("Tool", "grid", "", () => tool.Active = !tool.Active).Keep(out tool));
        Click(item);
        Click(item);
        // If both clicks counted, the tool would be switched on and straight off again.
        Assert.True(tool.Active);
        Frame(30);
        Click(item);
        Assert.False(tool.Active);
    }

    static SceneObject PinnedButton(string name, Action clicked)
    {
        var button = Engine.Ui.Button(name, name, clicked: clicked);
        button.Rect.Pin(0, 1);
        return button;
    }
}
