/*
 * Checks that the interface can be used by keyboard: the order of Tab, what Enter and Escape
 * reach, how dialogs hold the focus, and drop-downs. Buttons made by the helper Button add their
 * name to pressed, so one string shows what was pressed and in what order. Several tests let 30
 * frames pass before an Enter, because an Enter that follows another too closely is ignored after
 * something has opened or closed.
 */
namespace Engine.Tests.Interface;

public class KeyboardTests : InterfaceUser
{
    string pressed = "";

    /// <summary>
    /// Engine.Ui is written out because Ui alone means the inherited property with the running
    /// interface.
    /// </summary>
    SceneObject Button(string name, ButtonKind kind = ButtonKind.Secondary) =>
        Engine.Ui.Button(name, name, kind, clicked: () => pressed += name);

    [Fact]
    public void Tab_goes_left_to_right_and_top_to_bottom_past_what_cannot_be_used()
    {
        // Made in another order than they stand in.
        var right = Button("C");
        right.Rect.Pin(1, 1);
        var below = Button("D");
        below.Rect.Pin(0, 0);
        var row = Engine.Ui.Row("Row", 4, Button("A"), Button("Off"), Button("B"));
        row.Children[1].Need<Button>().Interactable = false;
        row.Rect.Pin(0, 1);
        Show(new SceneObject("Page") { Children = { below, right, row } }).Rect.Fill();
        Frame();
        // Five rounds press A, B, C, D and A again, passing by the button that is off. Shift and
        // Tab then step back from A to D, which Enter presses.
        for (var i = 0; i < 5; i++)
            Keys(Key.Tab, Key.Space);
        Keys(Key.LeftShift, Key.Tab);
        Keys(Key.Enter);
        Assert.Equal("ABCDAD", pressed);
        Assert.True(Ui.ShowsFocus);
    }

    [Fact]
    public void Tab_passes_by_a_page_that_lies_below_another_one()
    {
        static SceneObject Page(SceneObject content) =>
            new SceneObject("Page", new Image { Catches = true }) { Children = { content } }.Filling();
        // Both pages fill the panel and the later child lies on top, so A is covered and Tab goes
        // between B and C. Once the upper page is hidden, A can be reached.
        var panel = new SceneObject("Panel") { Children = { Page(Button("A")), Page(Button("B")) } };
        (panel.Rect.Width, panel.Rect.Height) = (200, 200);
        var beside = Button("C");
        beside.Rect.Pin(1, 0);
        Show(new SceneObject("Screen") { Children = { panel, beside } }).Rect.Fill();
        Frame();
        for (var i = 0; i < 4; i++)
            Keys(Key.Tab, Key.Space);
        Assert.Equal("BCBC", pressed);
        panel.Children[1].Shown = false;
        Keys(Key.Tab, Key.Space);
        Assert.Equal("BCBCA", pressed);
    }

    [Fact]
    public void Tab_goes_on_where_the_pressed_button_was()
    {
        var list = Engine.Ui.Column("List", 4, Button("B"), Button("C"));
        var details = Engine.Ui.Column("Details", 4, Button("D"), Button("E")).Hidden();
        Show(Engine.Ui.Column("Page", 4, Button("A"), Engine.Ui.Column("Drawer", 4, list, details), Button("F")));
        // Pressing C hides the list it stands in, so the focus loses its button. The next Tab must
        // go on to D, which took that place, and not back to A.
        list.Children[1].Need<Button>().Clicked += () => (list.Shown, details.Shown) = (false, true);
        Keys(Key.Tab, Key.Tab, Key.Tab, Key.Space);
        Keys(Key.Tab, Key.Space);
        Assert.Equal("CD", pressed);
        // Who clicks beside everything begins anew.
        Click(900, 600);
        Keys(Key.Tab, Key.Space);
        Assert.Equal("CDA", pressed);
    }

    [Fact]
    public void Letters_reach_the_field_that_was_clicked_in_the_same_frame_but_not_the_space_that_opened_it()
    {
        var field = Engine.Ui.Input("Search");
        var opener = Engine.Ui.Button("Open", "Open", clicked: () => Ui.Focus = field);
        Show(Engine.Ui.Column("Page", 4, field, opener));
        Ui.Focus = opener;
        // The space opens the field by pressing the button, and its text event comes right behind
        // it. If the field took it, the text at the end would be " so " and not "so ".
        Send(
            new InputEvent(InputKind.KeyDown) { Key = Key.Space },
            new InputEvent(InputKind.Text) { Text = " " },
            new InputEvent(InputKind.KeyUp) { Key = Key.Space }
        );
        Ui.Focus = null;
        var (corner, _) = Ui.PlaceOf(field);
        // Send takes places counted from the bottom, so this one is turned over by hand.
        var at = new System.Numerics.Vector2(corner.X + 20, 700 - corner.Y - 10);
        // The whole batch is queued at once: the letters must wait until the click has given the
        // field the focus, and here the space is an ordinary character.
        Send(
            new InputEvent(InputKind.Press) { Position = at },
            new InputEvent(InputKind.Release) { Position = at },
            new InputEvent(InputKind.Text) { Text = "so" },
            new InputEvent(InputKind.KeyDown) { Key = Key.Space },
            new InputEvent(InputKind.Text) { Text = " " }
        );
        Assert.Equal("so ", field.Need<TextInput>().Text);
    }

    [Fact]
    public void A_dialog_keeps_the_keyboard_answers_Enter_and_Escape_and_gives_it_back()
    {
        var field = Engine.Ui.Input("Name");
        Show(Engine.Ui.Column("Form", 4, field, Button("Page")));
        Ui.Focus = field;
        var answers = "";
        void Ask(bool danger) => Ui.Ask("Sure?", "Text", "No", "Yes", () => answers += "yes ", danger, () => answers += "no ");
        Ask(danger: false);
        Frame();
        // Three steps among two buttons go round at least once, so a way out to the page below
        // would show.
        for (var i = 0; i < 3; i++)
        {
            Keys(Key.Tab);
            Assert.Contains(Ui.Focus!.Name, new[] { "Safe", "Yes" });
        }
        // Even with no focus, Enter answers the dialog, and the field that had the focus before
        // gets it back.
        Ui.Focus = null;
        Keys(Key.Enter);
        Assert.Same(field, Ui.Focus);
        // With danger set, Enter gives the harmless answer, so the three dialogs end with yes, no
        // and no.
        Ask(danger: true);
        Frame(30);
        Keys(Key.Enter);
        Ask(danger: false);
        Keys(Key.Escape);
        Assert.Equal("yes no no ", answers);
        Assert.Equal("", pressed);
    }

    [Fact]
    public void A_second_Enter_does_not_reach_what_the_first_one_opened_or_came_back_to()
    {
        var answers = "";
        Show(Engine.Ui.Button("Delete", "Delete", clicked: () => Ui.Ask("Sure?", "Text", "No", "Yes", () => answers += "yes ")));
        Keys(Key.Tab, Key.Enter);
        // The dialog has just been opened by Enter, so this one must not confirm it.
        Keys(Key.Enter);
        Assert.Equal("", answers);
        Frame(30);
        Keys(Key.Enter);
        // The focus is back on Delete, and this Enter must not open the dialog again; TakesEscape
        // would then be true.
        Keys(Key.Enter);
        Assert.Equal("yes ", answers);
        Assert.False(Ui.TakesEscape);
        // Whoever uses another key in between knows where he is.
        Keys(Key.Tab, Key.Enter);
        // No waiting is needed here, as Tab came in between. Two steps among two buttons lead back
        // to the one that confirms.
        Keys(Key.Tab, Key.Tab, Key.Enter);
        Assert.Equal("yes yes ", answers);
    }

    [Fact]
    public void A_message_goes_with_what_its_action_needs()
    {
        var page = Show(new SceneObject("Page"));
        Ui.Toast("Not saved", action: "Again", owner: page);
        Frame(30);
        Assert.NotNull(Ui.Overlay.Child("Toast"));
        // The message was still there after 30 frames, so its going now is due to the owner and
        // not to time.
        page.Destroy();
        Frame(2);
        Assert.Null(Ui.Overlay.Child("Toast"));
    }

    [Fact]
    public void A_short_message_does_not_hold_the_keyboard()
    {
        Show(Engine.Ui.Row("Row", 4, Button("A"), Button("B")));
        // The message has a button of its own, but unlike a dialog it must not draw Tab away from
        // the row.
        Ui.Toast("Deleted", action: "Undo");
        Keys(Key.Tab, Key.Space);
        Keys(Key.Tab, Key.Space);
        Assert.Equal("AB", pressed);
    }

    [Fact]
    public void Enter_in_a_field_presses_the_main_button_of_its_form()
    {
        var field = Engine.Ui.Input("Mail");
        var form = Engine.Ui.Column("Form", 4, field, Engine.Ui.Row("Buttons", 4, Button("Cancel"), Button("Ok", ButtonKind.Primary)));
        form.Add(new InputForm());
        var search = Engine.Ui.Input("Search");
        Show(Engine.Ui.Column("Page", 4, Button("Other", ButtonKind.Primary), search, form));
        // The search field stands outside the form, so Enter there presses nothing, not even the
        // primary button beside it. In the form it presses Ok, until that is switched off.
        Click(search);
        Keys(Key.Enter);
        Click(field);
        Keys(Key.Enter);
        form.Child("Buttons/Ok")!.Need<Button>().Interactable = false;
        Keys(Key.Enter);
        Assert.Equal("Ok", pressed);
    }

    [Fact]
    public void Escape_closes_what_opened_last()
    {
        var closed = "";
        foreach (var name in new[] { "first", "second" })
        {
            // The variable has to exist before Close can refer to it. Close runs on Escape, when
            // Show has long returned the panel.
            SceneObject panel = null!;
            panel = Show(
                new SceneObject(
                    name,
                    new ClosesOnEscape
                    {
                        Close = () =>
                        {
                            closed += name + " ";
                            panel.Shown = false;
                        },
                    }
                )
            );
        }
        Keys(Key.Escape);
        Assert.True(Ui.TakesEscape);
        Keys(Key.Escape);
        Assert.False(Ui.TakesEscape);
        Assert.Equal("second first ", closed);
    }

    [Fact]
    public void A_drop_down_is_used_by_keyboard_alone()
    {
        var menu = new Dropdown { Options = ["Ankara", "İstanbul", "Isparta", "İzmir"] };
        var changes = new List<int>();
        menu.Changed += changes.Add;
        var item = Show(new SceneObject("City", menu));
        Keys(Key.Tab, Key.Enter);
        Assert.True(menu.IsOpen);
        // Down goes from the first entry to index 1, the first change in the list.
        Keys(Key.Down, Key.Enter);
        Assert.Equal("İstanbul", menu.Caption);
        Frame(30);
        Keys(Key.Enter);
        // The letters come in separate events and are put together: "i" alone would fit several
        // entries, "iz" leaves İzmir at index 3. The dotted capital has to match a plain i.
        Type("i");
        Type("z");
        Keys(Key.Enter);
        Assert.Equal("İzmir", menu.Caption);
        Frame(30);
        Keys(Key.Enter);
        // Escape closes without a change, so the list has no entry for it. Up on the closed menu
        // then steps from 3 to 2.
        Keys(Key.Escape);
        Assert.False(menu.IsOpen);
        Assert.Same(item, Ui.Focus);
        Keys(Key.Up);
        Assert.Equal([1, 3, 2], changes);
    }

    [Fact]
    public void Who_has_chosen_in_a_form_confirms_it_with_enter()
    {
        var menu = new Dropdown { Options = ["Ankara", "İstanbul"] };
        var send = Button("Send", ButtonKind.Primary);
        Show(new SceneObject("Form", new InputForm(), new Column()) { Children = { new SceneObject("City", menu), send } });
        Keys(Key.Tab, Key.Enter);
        Keys(Key.Down, Key.Enter);
        Frame(30);
        // The menu has the focus, and the same key opened it at first. After a choice it presses
        // the form's primary button instead.
        Keys(Key.Enter);
        Assert.Equal((false, "İstanbul", "Send"), (menu.IsOpen, menu.Caption, pressed));
    }

    /// <summary>
    /// With −1 nothing is marked and Down reaches the first entry; with 1 it goes on to index 2.
    /// </summary>
    [Theory]
    [InlineData(-1, "Ankara")]
    [InlineData(1, "Isparta")]
    public void In_a_drop_down_opened_with_the_mouse_the_first_arrow_goes_on_from_what_is_marked(int chosen, string next)
    {
        var menu = new Dropdown { Options = ["Ankara", "İstanbul", "Isparta", "İzmir"], Value = chosen };
        Click(Show(new SceneObject("City", menu)));
        Assert.True(menu.IsOpen);
        Keys(Key.Down, Key.Enter);
        Assert.Equal(next, menu.Caption);
    }
}
