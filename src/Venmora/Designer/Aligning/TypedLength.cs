/*
 * Wraps two labelled input fields, one for a length and one for a count, that show what is wrong
 * with the typed text in their own error line. Typing clears the message, and finishing an edit
 * checks the text again. Lengths are typed in centimetres but handed out in metres, so callers
 * never convert.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A field for a length in centimetres. Empty counts as none.</summary>
sealed class TypedLength
{
    readonly TextInput input;

    public TypedLength(string name, string turkish, string english)
    {
        input = new TextInput
        {
            Text = "0",
            Unit = "cm",
            Whole = true,
            Style = TextStyle.Body.Amount,
            MostCharacters = 7,
        };
        Object = Ui.Field("", new SceneObject(name, input) { Rect = { Height = Ui.Control } })
            .Says(turkish, english)
            .Sized(width: 10, grow: 1);
        input.Changed += _ => Object.Need<Field>().Error = "";
        // Read runs here just for the message it sets; its result is dropped.
        input.Edited += _ => Read();
    }

    public SceneObject Object { get; }

    public void SetQuietly(string text)
    {
        input.SetQuietly(text);
        Object.Need<Field>().Error = "";
    }

    /// <summary>In metres; nothing when it is no length, which the field then says.</summary>
    public float? Read()
    {
        // Empty or blank text gives 0 with no message, so a caller can't tell it from a typed 0.
        if (input.Text.Trim().Length == 0)
            return 0;
        // Typed 250 gives 2.5. A negative number falls through to the message, like text that is
        // no number.
        if (Numbers.TryRead(input.Text, out float centimetres) && centimetres >= 0)
            return centimetres / 100;
        Object.Need<Field>().Error = Texts.Of("0 veya daha büyük bir sayı yazın.", "Type 0 or more.");
        return null;
    }
}

/// <summary>A field for how many products there shall be. What was mistyped is said at once, and the number stays.</summary>
sealed class TypedCount
{
    /// <summary>
    /// Also the limit for the pieces of ProductCopies.Repeat.
    /// </summary>
    public const int Most = 99;

    public TypedCount(string name)
    {
        Object = Ui.Field("", Ui.Number(name, 1, 1, Most)).Says("Adet", "Count").Sized(width: 10, grow: 1);
        var input = Object.FirstBelow<TextInput>(hiddenToo: true)!;
        input.Changed += _ => Object.Need<Field>().Error = "";
        // 2.5 fails the comparison with its floor, and 100 the upper bound.
        input.Edited += typed =>
            Object.Need<Field>().Error =
                Numbers.TryRead(typed, out float number) && number is >= 1 and <= Most && number == MathF.Floor(number)
                    ? ""
                    : Texts.Of($"1 ile {Most} arasında bir sayı yazın.", $"Type a number from 1 to {Most}.");
    }

    public SceneObject Object { get; }

    public int Value
    {
        // Comes from the number field, not from the typed text, so it can differ from what is on
        // screen while a message shows.
        get => (int)Object.FirstBelow<NumberField>(hiddenToo: true)!.Value;
        set
        {
            Object.FirstBelow<NumberField>(hiddenToo: true)!.SetQuietly(value);
            Object.Need<Field>().Error = "";
        }
    }
}
