namespace Engine;

/// <summary>A field to type in: one line, or several that wrap.</summary>
public sealed partial class TextInput : Control, ITextTarget, IMeasured, ISetsInk
{
    TextEdit edit = new();
    string placeholder = "",
        composition = "",
        icon = "",
        unit = "";
    bool wrong,
        hidden,
        readOnly,
        lines,
        framed = true;
    TextStyle style = TextStyle.Body;
    TextAlign align;
    float roomAtEnd,
        inset = 12;
    TextLayout? layout;
    float layoutWidth,
        scroll;
    string before = "",
        accepted = "";
    bool entered;
    double caretMoved;

    /// <summary>Raised when the text has changed, by the user or by code.</summary>
    public event Action<string>? Changed;

    /// <summary>The user has left the field or pressed Enter after changing it. Code that sets the text does not raise it.</summary>
    public event Action<string>? Edited;

    /// <summary>Enter was pressed. Without a handler it presses the primary button of the <see cref="InputForm"/>.</summary>
    public event Action? Submitted;

    public string Text
    {
        get => edit.Text;
        set
        {
            value ??= "";
            if (edit.Text == value)
                return;
            SetQuietly(value);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Sets the text without telling anybody.</summary>
    public void SetQuietly(string value)
    {
        edit.Set(value);
        before = accepted = value;
        layout = null;
        ShowCaret();
    }

    /// <summary>Something was typed that <see cref="Edited"/> has not told yet.</summary>
    public bool IsBeingEdited => edit.Text != before;

    public string Placeholder
    {
        get => placeholder;
        set => Change(ref placeholder, value);
    }

    /// <summary>Dots stand for what is typed, and it cannot be copied.</summary>
    public bool Password
    {
        get => hidden;
        set => ChangeText(ref hidden, value);
    }
    public bool ReadOnly
    {
        get => readOnly;
        set => Change(ref readOnly, value);
    }
    public bool Wrong
    {
        get => wrong;
        set => Change(ref wrong, value);
    }

    /// <summary>Whether Enter begins a new line.</summary>
    public bool Lines
    {
        get => lines;
        set => ChangeText(ref lines, value);
    }
    public int MostCharacters { get; set; } = 500;

    /// <summary>The first click and Enter take the whole text, so that what is typed replaces it: for numbers and suggestions.</summary>
    public bool Whole { get; set; }

    public string Icon
    {
        get => icon;
        set => Change(ref icon, value);
    }

    /// <summary>What stands behind a number.</summary>
    public string Unit
    {
        get => unit;
        set => Change(ref unit, value);
    }
    public TextStyle Style
    {
        get => style;
        set => ChangeText(ref style, value);
    }
    public TextAlign Align
    {
        get => align;
        set => Change(ref align, value);
    }

    /// <summary>Whether the field has an outline of its own.</summary>
    public bool Framed
    {
        get => framed;
        set => Change(ref framed, value);
    }

    /// <summary>Room between the field's edges and its text.</summary>
    public float Inset
    {
        get => inset;
        set => Change(ref inset, value);
    }

    /// <summary>Room left free at the end, as for a button that lies in the field.</summary>
    public float RoomAtEnd
    {
        get => roomAtEnd;
        set => Change(ref roomAtEnd, value);
    }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Text : null;
    Colour? ISetsInk.Ink => Interactable ? null : Palette.InkOff;

    float IMeasured.WantedWidth() => 200;

    float IMeasured.WantedHeight(float width) =>
        lines ? style.Line * 4 + 16
        : style.Size >= 15 ? 44
        : 36;

    void ChangeText<T>(ref T field, T value)
    {
        layout = null;
        Change(ref field, value, resizes: true);
    }

    void TextChanged()
    {
        layout = null;
        ShowCaret();
        Changed?.Invoke(edit.Text);
    }

    void ShowCaret()
    {
        if (!HasObject || Object.World is not { } world)
            return;
        caretMoved = world.Clock.RealNow;
        world.RequestDraw();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
        {
            (before, entered) = (edit.Text, true);
            if (Object.World!.Interface.ShowsFocus)
                edit.SelectAll();
            ShowCaret();
            return;
        }
        composition = "";
        layout = null;
        edit.MoveTo(edit.Caret, select: false);
        EndEdit();
    }

    void EndEdit()
    {
        if (before == edit.Text)
            return;
        before = edit.Text;
        Edited?.Invoke(edit.Text);
        if (!wrong)
            accepted = edit.Text;
    }

    protected internal override void OnCopied()
    {
        base.OnCopied();
        var text = edit.Text;
        edit = new TextEdit();
        edit.Set(text);
        (layout, composition) = (null, "");
    }
}
