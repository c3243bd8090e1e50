using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>Lets distances be typed where they are written: a click on one opens a field in its place.</summary>
sealed class LengthEntry : Component, ILateUpdate
{
    static readonly Dictionary<string, float> metresIn = new()
    {
        ["cm"] = 0.01f,
        ["m"] = 1,
        ["ft"] = 0.3048f,
        ["in"] = 0.0254f,
    };

    const float Width = 112;

    readonly List<LengthLabel> labels = [];
    readonly TextInput input = new()
    {
        Whole = true,
        Inset = 6,
        Align = TextAlign.Centre,
        Style = TextStyle.Compact.Amount,
        MostCharacters = 7,
    };
    readonly SceneObject field;
    Dimension open;
    SceneObject? remark;
    bool stays;

    public LengthEntry()
    {
        input.Edited += Take;
        SizeField.LeaveWithEnter(input);
        field = new SceneObject("TypedLength", input, new ClosesOnEscape { Close = () => Object.World!.Interface.Focus = null })
        {
            Rect = { Width = Width, Height = Ui.Small },
        }.Hidden();
        // The room is not turned with the direction of reading.
        _ = new SceneObject("LengthEntry", this) { Rect = { FixedDirection = true } }.Filling();
    }

    public Func<Dimension, float, string?>? Typed { get; set; }

    /// <param name="lengths">The middle and the size of each label.</param>
    public void Show((Vector2 Middle, Vector2 Size, Dimension Length)[] lengths)
    {
        while (labels.Count < lengths.Length)
        {
            var label = new LengthLabel { Clicked = Open };
            labels.Add(label);
            Object.Children.Add(label.Object);
            label.Object.Index = 0;
        }
        for (var i = 0; i < labels.Count; i++)
        {
            labels[i].Object.Shown = i < lengths.Length;
            if (i >= lengths.Length)
                continue;
            labels[i].Length = lengths[i].Length;
            var (item, size) = (labels[i].Object, lengths[i].Size);
            var corner = lengths[i].Middle - size / 2;
            item.Rect.Pin(0, 1, MathF.Round(corner.X), -MathF.Round(corner.Y));
            (item.Rect.Width, item.Rect.Height) = (size.X, size.Y);
        }
    }

    void Open(LengthLabel label)
    {
        open = label.Length;
        var (number, unit) = (open.Text.Split(' ')[0], open.Text.Split(' ')[^1]);
        var ui = Object.World!.Interface;
        (input.Unit, input.Wrong, field.Shown) = (unit, false, true);
        input.SetQuietly(number);
        // It floats with the bars, so that none of them covers it.
        var view = Object;
        while (view.Get<Floating>() is null)
            view = view.Parent!;
        if (field.Parent != view)
            view.Children.Add(field);
        view.Need<Floating>().FollowOverMarks(field, ui.ToElement(view, Object.World.Input.Pointer) - new Vector2(Width, Ui.Small) / 2);
        ui.Focus = field;
        input.SelectAll();
    }

    void Take(string typed)
    {
        if (remark.Exists())
            remark.Destroy();
        if (!Numbers.TryRead(typed, out float number) || number < 0)
            Refuse(Texts.Of("0 veya daha büyük bir sayı yazın.", "Type 0 or more."));
        else if (Typed?.Invoke(open, number * metresIn[input.Unit]) is { } refused)
            Refuse(refused);
        else
            input.Wrong = false;
    }

    /// <remarks>
    /// The field stays, and the reason with it: keys that are to mend the number must not reach the product, which Backspace deletes.
    /// </remarks>
    void Refuse(string why)
    {
        var ui = Object.World!.Interface;
        input.Wrong = true;
        input.SelectAll();
        stays = ui.HasFocus(field);
        remark = ui.Toast(why, "warning", error: true, seconds: stays ? double.PositiveInfinity : null);
    }

    void ILateUpdate.LateUpdate()
    {
        if (field.Shown && !Object.World!.Interface.HasFocus(field))
            Close();
    }

    /// <remarks>The same click may end the selection, and with it the lengths.</remarks>
    protected override void OnDisabled() => Close();

    void Close()
    {
        field.Shown = false;
        if (stays && remark.Exists())
            remark.Destroy();
    }
}

/// <summary>The part of the view that one written distance takes up.</summary>
sealed class LengthLabel : Component, IPointer, IShowsCursor
{
    public LengthLabel() =>
        _ = new SceneObject(
            "Length",
            this,
            new Image { Colour = Colour.Clear, Catches = true },
            new Tooltip { Text = Texts.Of("Yazmak için tıklayın", "Click to type") }
        );

    public Dimension Length { get; set; }
    public required Action<LengthLabel> Clicked { get; init; }

    CursorShape? IShowsCursor.Cursor => CursorShape.Text;

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened.Kind != PointerKind.Click)
            return;
        happened.Handled = true;
        Clicked(this);
    }
}
