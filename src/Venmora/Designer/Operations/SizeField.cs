using System.Globalization;
using Engine;

namespace Venmora.Designer;

/// <summary>
/// One length of the selected product: to be typed where it can change, else to be read. The one that was used last can be counted up and
/// down.
/// </summary>
sealed class SizeField
{
    readonly Text fixedValue;
    readonly SceneObject minus,
        plus;
    bool changes;

    public SizeField(string name, SceneObject label, Action<string> typed, Action<int> counted)
    {
        Input = new TextInput
        {
            Whole = true,
            Inset = 3,
            Align = TextAlign.Centre,
            Style = TextStyle.Body.Amount,
            MostCharacters = 8,
        };
        Input.Edited += typed;
        LeaveWithEnter(Input);
        // Who types goes on with Tab from one length to the next.
        static SceneObject Count(string name, string icon, Action clicked)
        {
            var button = Ui.IconButton(name, icon, "", clicked, 24);
            button.Need<Button>().TakesFocus = false;
            return button;
        }
        minus = Count("Minus", "minus", () => counted(-1));
        plus = Count("Plus", "plus", () => counted(1));
        Object = new SceneObject(name, new Row { Spacing = 2 })
        {
            Rect = { Height = Ui.Small },
            Children =
            {
                label,
                minus,
                new SceneObject("Value", Input) { Rect = { Width = 48, Height = Ui.Small } },
                Ui.Label("Fixed", "", TextStyle.Body.Strong.Amount).Keep(out fixedValue),
                plus,
            },
        };
    }

    /// <summary>The keys belong to the room again then, so that the next one can take back what was typed.</summary>
    public static void LeaveWithEnter(TextInput input) =>
        input.Submitted += () =>
        {
            if (!input.Wrong)
                input.Object.World!.Interface.Focus = null;
        };

    public SceneObject Object { get; }
    public TextInput Input { get; }

    /// <param name="countable">It has buttons for less and more.</param>
    public void Show(float value, bool changeable, bool countable)
    {
        changes = changeable;
        (Input.Object.Shown, fixedValue.Object.Shown) = (changes, !changes);
        minus.Shown = plus.Shown = changes && countable && !float.IsNaN(value);
        var text = float.IsNaN(value) ? "" : (MathF.Round(value, 1) + 0f).ToString("0.#", CultureInfo.CurrentCulture);
        fixedValue.Content = text;
        if (Input.Wrong || Input.Object.World?.Interface.HasFocus(Input.Object) == true || Input.Text == text)
            return;
        Input.SetQuietly(text);
    }
}
