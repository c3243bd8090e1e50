/*
 * Checks the ready-made controls, among them toolbars, toggles, number fields, panels, sliders and
 * menus, through what a user does and what their handlers hear. Each test shows one control,
 * clicks or types or sets a value, and compares state and reports. Reports are gathered in a
 * string, a list or a counter, so that a missing, doubled or misordered one is noticed. Frames are
 * run where layout or an animation has to catch up.
 */
using System.Numerics;

namespace Engine.Tests.Interface;

public class WidgetTests : InterfaceUser
{
    [Fact]
    public void Dividers_are_seen_only_between_tools_of_one_line()
    {
        static SceneObject Tool() => new("Tool") { Rect = { Width = 40, Height = 40 } };
        var bar = new SceneObject("Bar", new Flow { Align = Align.Centre }).With(
            Tool(),
            Engine.Ui.Divider(),
            Tool(),
            Engine.Ui.Divider(),
            Tool()
        );
        Show(bar);
        // At 200 all stands on one line. At 100 and 90 the third tool wraps, so the second divider
        // has no tool beside it on one side, and at 50 each tool has its own line. The last 200
        // shows that hidden dividers come back.
        foreach (var (width, seen) in new[] { (200, "11"), (100, "10"), (90, "10"), (50, "00"), (200, "11") })
        {
            bar.Rect.Width = width;
            Frame(2);
            // Opacity is written out as text, so a divider that is half faded would not pass as 0
            // or 1.
            Assert.Equal(seen, string.Concat(bar.Children.Where(item => item.Name == "Divider").Select(item => item.Rect.Opacity)));
        }
    }

    [Fact]
    public void Of_a_group_one_is_on_and_a_click_on_it_is_reported_again()
    {
        var heard = "";
        var group = new ToggleGroup();
        var row = new SceneObject("Row", group, new Row());
        foreach (var name in new[] { "a", "b" })
        {
            var item = Engine.Ui.Toggle(name, ToggleKind.Segment, name, on => heard += name + (on ? "+" : "-"));
            item.Need<Toggle>().Group = group;
            row.Children.Add(item);
        }
        Show(row);
        Click(row.Children[0]);
        Click(row.Children[0]);
        Click(row.Children[1]);
        // The second click leaves "a" on and reports it once more. At the third, the one that goes
        // off is reported before the one that comes on.
        Assert.Equal("a+a+a-b+", heard);
        // "b" is already on, so setting it reports nothing. SetQuietly then moves the choice to
        // "a" without a report, and the group still knows it.
        row.Children[1].Need<Toggle>().On = true;
        group.Members[0].SetQuietly(true);
        Assert.Equal("a+a+a-b+", heard);
        Assert.Same(group.Members[0], group.Chosen);

        // A copy has a group of its own and none of the handlers.
        var copy = Show(row.Copy());
        Frame(30);
        Click(copy.Children[1]);
        Assert.True(row.Children[0].Need<Toggle>().On && copy.Children[1].Need<Toggle>().On && !copy.Children[0].Need<Toggle>().On);
        Assert.Equal("a+a+a-b+", heard);
    }

    /// <summary>
    /// Comma, point and Arabic digits are read alike, and what lies outside 0 to 120 is brought to
    /// the nearer bound. What is no number, or nothing at all, brings back the old 60 and counts as
    /// no change.
    /// </summary>
    [Theory]
    [InlineData("12,5", 12.5)]
    [InlineData("12.5", 12.5)]
    [InlineData("١٢٫٥", 12.5)]
    [InlineData("500", 120)]
    [InlineData("-3", 0)]
    [InlineData("abc", 60)]
    [InlineData("", 60)]
    public void A_typed_number_is_checked_when_the_field_is_left(string typed, double expected)
    {
        var changes = 0;
        var item = Show(Engine.Ui.Number("Width", 60, 0, 120, _ => changes++, decimals: 1));
        var number = item.Need<NumberField>();
        Click(item.Child("Value")!);
        Keys(Key.LeftControl, Key.A);
        Keys(Key.Backspace);
        Type(typed);
        // While the user types, the value stays as it was; the click outside is what has the text
        // checked.
        Assert.Equal(60, number.Value);
        Click(5, 5);
        Assert.Equal(expected, number.Value);
        Assert.Equal(expected, double.Parse(item.Child("Value")!.Need<TextInput>().Text));
        Assert.Equal(expected == 60 ? 0 : 1, changes);
        Click(item.Child("Plus")!);
        // Plus adds 1 and stops at the upper bound: 12.5 becomes 13.5, while 120 stays 120.
        Assert.Equal(Math.Min(120, expected + 1), number.Value);
    }

    [Fact]
    public void A_panel_comes_to_rest_exactly_where_its_state_says()
    {
        var panel = new PanelAnimation
        {
            States = { ["Open"] = new(new Vector2(0, 3)), ["Closed"] = new(new Vector2(-185, 3), Shown: false) },
        };
        var item = Show(new SceneObject("Panel", panel));
        var ended = "";
        panel.Play("Closed", () => ended += "closed ");
        // After five frames the panel is still on its way, so it must have left 0 and not yet
        // reached -185.
        Frame(5);
        Assert.InRange(item.Rect.Position.X, -184, -1);
        Frame(20);
        Assert.Equal((new Vector2(-185, 3), false), (item.Rect.Position, item.Shown));
        panel.Play("Open", () => ended += "open");
        Frame(20);
        Assert.Equal((new Vector2(0, 3), true, "closed open"), (item.Rect.Position, item.Shown, ended));

        // Switched off, it opens when it is switched on.
        panel.Set("Closed");
        panel.Enabled = false;
        panel.Play("Open");
        Frame(20);
        Assert.Equal(-185, item.Rect.Position.X);
        panel.Enabled = true;
        Frame(20);
        Assert.Equal(0, item.Rect.Position.X);
    }

    [Fact]
    public void Setting_a_slider_is_reported_only_when_it_differs_and_the_mouse_moves_it_the_way_people_read()
    {
        var slider = new Slider { Most = 100, WholeNumbers = true };
        var heard = new List<float>();
        slider.Changed += heard.Add;
        var item = Show(new SceneObject("Slider", slider) { Rect = { Width = 218 } });
        slider.Value = 40;
        // Rounds to 40, which the slider already has, so it is not reported.
        slider.Value = 40.3f;
        var (corner, _) = Ui.PlaceOf(item);
        // Of the 218 pixels, 9 at each end are not part of the way, which leaves 200 for 0 to 100.
        // So 50 pixels are worth 25, and the same place counts from the right, 75, when mirrored.
        Click(corner.X + 9 + 50, corner.Y + 16);
        Ui.Mirrored = true;
        Click(corner.X + 9 + 50, corner.Y + 16);
        Assert.Equal([40, 25, 75], heard);
    }

    [Fact]
    public void While_something_loads_nothing_in_it_can_be_clicked()
    {
        var clicked = 0;
        var loading = new Loading();
        var panel = Show(
            new SceneObject("Panel", loading, new Column()) { Children = { Engine.Ui.Button("Go", "Go", clicked: () => clicked++) } }
        );
        // The button keeps its handler all the while; Busy on the parent is enough to keep the
        // click from it.
        loading.Busy = true;
        Click(panel.Children[0]);
        Assert.Equal(0, clicked);
        loading.Busy = false;
        Click(panel.Children[0]);
        Assert.Equal(1, clicked);
    }

    [Fact]
    public void A_menu_for_several_choices_stays_open_and_shows_what_holds()
    {
        var chosen = new HashSet<int>();
        var opener = Show(Engine.Ui.Button("Opener", "Filter"));
        // The choices come from a function, not a finished list, because Chosen has to be worked
        // out anew after each choice while the menu stays open.
        var menu = Ui.OpenChoices(opener, () => [
                .. Enumerable
                    .Range(0, 3)
                    .Select(i => new MenuItem($"{i}", () =>
                    {
                        if (!chosen.Remove(i))
                            chosen.Add(i);
                    }) { Chosen = chosen.Contains(i) }),
            ]);
        Frame();
        // Enter takes option 0, two steps down and Enter take 2, and two steps up and Enter drop 0
        // again, so 2 remains.
        foreach (var key in (Key[])[Key.Enter, Key.Down, Key.Down, Key.Enter, Key.Up, Key.Up, Key.Enter])
            Keys(key);
        Assert.Equal([2], chosen);
        // Only a chosen option has an icon, so the places of the icons tell which ones are shown
        // as chosen.
        Assert.Equal([2], menu.All<Icon>().Select(check => check.Object.Parent!.Index));
        Keys(Key.Escape);
        Assert.False(menu.Exists());
    }
}
