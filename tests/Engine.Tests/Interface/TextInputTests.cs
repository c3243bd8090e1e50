/*
 * Checks TextInput as a user meets it, through clicks, typed text, keys and composition events.
 * Field shows the shared input and clicks it, because keys and text need a focused field; tests
 * that need other settings build a TextInput of their own. The text is read from Text, while
 * Changed and Edited tell apart a change as it happens and an edit that has ended, by Enter or by
 * loss of focus.
 */
namespace Engine.Tests.Interface;

public class TextInputTests : InterfaceUser
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so no text or handler is
    /// carried over.
    /// </summary>
    readonly TextInput input = new();

    SceneObject Field()
    {
        var item = Show(new SceneObject("Field", input));
        Click(item);
        return item;
    }

    /// <summary>
    /// One press may remove several chars: the house is a surrogate pair, and e with its combining
    /// accent goes as one, leaving "caf". The family is typed as five separate runes, yet counts as
    /// one letter that two presses leave whole behind " a".
    /// </summary>
    [Theory]
    [InlineData("Şişli ığüöç İI", 3, "Şişli ığüöç")]
    [InlineData("ev 🏠", 1, "ev ")]
    [InlineData("👩‍👩‍👧 a", 2, "👩‍👩‍👧")]
    [InlineData("cafe\u0301", 1, "caf")]
    [InlineData("مرحبا", 2, "مرح")]
    public void Backspace_removes_what_people_see_as_one_letter(string typed, int times, string left)
    {
        Field();
        foreach (var rune in typed.EnumerateRunes())
            Type(rune.ToString());
        Assert.Equal(typed, input.Text);
        for (var i = 0; i < times; i++)
            Keys(Key.Backspace);
        Assert.Equal(left, input.Text);
    }

    [Fact]
    public void The_first_click_takes_a_whole_number_and_Escape_drops_what_was_typed()
    {
        var (number, taken) = (new TextInput { Whole = true, Text = "100" }, new List<string>());
        number.Edited += taken.Add;
        var field = Show(new SceneObject("Number", number));
        Click(field);
        // The click has selected the 100, so the typing replaces it instead of adding to it.
        Type("121");
        Assert.Equal("121", number.Text);
        Keys(Key.Escape);
        Ui.Focus = null;
        Assert.Equal(("100", 0), (number.Text, taken.Count));
        Click(field);
        Type("90");
        Keys(Key.Enter);
        // No click comes before this, and still the result is 85, not 9085: Enter reports the edit
        // and leaves the text ready to be replaced.
        Type("85");
        Ui.Focus = null;
        Assert.Equal(["90", "85"], taken);
    }

    [Fact]
    public void Escape_brings_back_what_stood_there_before_something_was_refused()
    {
        var (number, shown) = (new TextInput { Whole = true, Text = "100" }, new List<string>());
        // Refusal is told to the field by setting Wrong while Edited is being raised; any later
        // change of the text clears it here.
        number.Edited += text => number.Wrong = text.Length > 3;
        number.Changed += text => number.Wrong = false;
        var field = Show(new SceneObject("Number", number));
        foreach (var text in (string[])["120", "9999", "99999"])
        {
            Click(field);
            Type(text);
            Keys(Key.Enter);
            Ui.Focus = null;
        }
        Assert.Equal(("99999", true), (number.Text, number.Wrong));
        Click(field);
        Keys(Key.Escape);
        // Two refused texts came in a row, and Escape goes back past both to 120, the last one
        // accepted, not to 9999.
        Assert.Equal(("120", false), (number.Text, number.Wrong));
    }

    [Fact]
    public void A_selection_is_replaced_copied_and_brought_back()
    {
        Field();
        Type("Demirtaş");
        Type(" ");
        Type("Evi");
        // Selects back to the start of the word, so "Evi" is cut and the space before it stays.
        Keys(Key.LeftControl, Key.LeftShift, Key.Left);
        Keys(Key.LeftControl, Key.X);
        Assert.Equal(("Demirtaş ", "Evi"), (input.Text, TextInput.Clipboard.Text));
        // A line break becomes one space and the control character is dropped, as the field has
        // one line.
        TextInput.Clipboard.Text = "Ofis\r\nKatı\u0007";
        Keys(Key.LeftControl, Key.V);
        Assert.Equal("Demirtaş Ofis Katı", input.Text);
        // The first undo takes back the paste and the second the cut; the one redo below then
        // repeats the cut.
        Keys(Key.LeftControl, Key.Z);
        Keys(Key.LeftControl, Key.Z);
        Assert.Equal("Demirtaş Evi", input.Text);
        Keys(Key.LeftControl, Key.Y);
        Assert.Equal("Demirtaş ", input.Text);
    }

    [Fact]
    public void Only_the_users_edit_ends_and_only_when_it_changed_something()
    {
        var ends = new List<string>();
        input.Edited += ends.Add;
        var changes = 0;
        input.Changed += _ => changes++;
        var item = Field();
        // Code that sets the text raises Changed, but leaving the field afterwards raises no
        // Edited. So there are two changes, this one and the "!", and one ended edit.
        input.Text = "by code";
        Click(5, 5);
        Click(item);
        Type("!");
        Click(5, 5);
        Click(item);
        Click(5, 5);
        Assert.Equal(["by code!"], ends);
        Assert.Equal(2, changes);
    }

    [Fact]
    public void A_password_is_not_copied_and_the_longest_text_does_not_end_in_half_a_letter()
    {
        Field();
        input.Password = true;
        input.MostCharacters = 5;
        TextInput.Clipboard.Text = "before";
        // The emoji takes two chars, so the text has six. A cut at exactly five would keep half of
        // the pair, so the whole emoji is left out.
        Type("abcd😀");
        Assert.Equal("abcd", input.Text);
        Keys(Key.LeftControl, Key.A);
        Keys(Key.LeftControl, Key.C);
        Assert.Equal("before", TextInput.Clipboard.Text);
    }

    [Fact]
    public void The_arrows_follow_the_eye_in_text_that_is_read_from_right_to_left()
    {
        Field();
        Type("مرحبا");
        // The caret stands after the last letter, at the left end. Right therefore goes back one
        // letter in the text, and Backspace removes the fourth letter, not the fifth; Left then
        // returns to the end.
        Keys(Key.Right);
        Keys(Key.Backspace);
        Assert.Equal("مرحا", input.Text);
        Keys(Key.Left);
        Keys(Key.Backspace);
        Assert.Equal("مرح", input.Text);
    }

    [Fact]
    public void A_double_click_selects_a_word_and_a_copy_has_a_text_of_its_own()
    {
        var item = Field();
        Type("Meşe Sade");
        var (corner, _) = Ui.PlaceOf(item);
        // Both clicks fall inside the first word, so typing replaces "Meşe" and keeps the space
        // after it.
        for (var i = 0; i < 2; i++)
            Click(corner.X + 25, corner.Y + 18);
        Type("Ceviz");
        Assert.Equal("Ceviz Sade", input.Text);
        var copy = Show(item.Copy());
        copy.Need<TextInput>().Text = "other";
        Assert.Equal("Ceviz Sade", input.Text);
    }

    [Fact]
    public void Accents_in_the_making_are_shown_but_not_yet_part_of_the_text()
    {
        Field();
        Send(new InputEvent(InputKind.Composition) { Text = "´" });
        Assert.Equal("", input.Text);
        // The composition is emptied in the same batch that brings the finished letter, so the
        // accent does not stay beside it.
        Send(new InputEvent(InputKind.Composition) { Text = "" }, new InputEvent(InputKind.Text) { Text = "é" });
        Assert.Equal("é", input.Text);
    }
}
