using System.Numerics;
using SkiaSharp;
using Topten.RichTextKit;

namespace Engine;

/// <summary>A field to type in: one line, or several that wrap.</summary>
public sealed partial class TextInput : Control, ITextTarget, IMeasured, ISetsInk
{
    const float Padding = 12;

    readonly TextEdit edit = new();
    string placeholder = "", composition = "", icon = "", unit = "";
    bool wrong, hidden, readOnly, lines, framed = true;
    int mostCharacters = 500;
    TextStyle style = TextStyle.Body;
    TextLayout? layout;
    float layoutWidth, scroll;
    string before = "";
    double caretMoved;

    /// <summary>Raised when the text has changed, by the user or by code.</summary>
    public event Action<string>? Changed;

    /// <summary>The user has left the field or pressed Enter after changing it. Code that sets the text does not raise it.</summary>
    public event Action<string>? Edited;

    /// <summary>Enter was pressed.</summary>
    public event Action? Submitted;

    public string Text
    {
        get => edit.Text;
        set
        {
            value ??= "";
            if (edit.Text == value) return;
            edit.Set(value);
            before = value;
            TextChanged();
        }
    }

    public string Placeholder { get => placeholder; set => Change(ref placeholder, value); }

    /// <summary>Dots stand for what is typed, and it cannot be copied.</summary>
    public bool Password { get => hidden; set { Change(ref hidden, value); layout = null; } }
    public bool ReadOnly { get => readOnly; set => Change(ref readOnly, value); }
    public bool Wrong { get => wrong; set => Change(ref wrong, value); }

    /// <summary>Whether Enter begins a new line.</summary>
    public bool Lines { get => lines; set => Change(ref lines, value, resizes: true); }
    public int MostCharacters { get => mostCharacters; set => mostCharacters = value; }
    public string Icon { get => icon; set => Change(ref icon, value); }

    /// <summary>What stands behind a number.</summary>
    public string Unit { get => unit; set => Change(ref unit, value); }
    public TextStyle Style { get => style; set { Change(ref style, value, resizes: true); layout = null; } }

    /// <summary>Whether the field has an outline of its own.</summary>
    public bool Framed { get => framed; set => Change(ref framed, value); }

    /// <summary>Room left free at the end, as for a button that lies in the field.</summary>
    public float RoomAtEnd { get; set; }

    protected override CursorShape? Cursor => Interactable ? CursorShape.Text : null;
    Colour? ISetsInk.Ink => Interactable ? null : Palette.InkOff;
    float IMeasured.WantedWidth() => 200;
    float IMeasured.WantedHeight(float width) => lines ? style.Line * 4 + 16 : style.Size >= 15 ? 44 : 36;

    public void SelectAll()
    {
        edit.SelectAll();
        Object.World?.RequestDraw();
    }

    void TextChanged()
    {
        layout = null;
        Redraw();
        Changed?.Invoke(edit.Text);
    }

    void Redraw()
    {
        if (!HasObject || Object.World is not { } world) return;
        caretMoved = world.Clock.RealNow;
        world.RequestDraw();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
        {
            before = edit.Text;
            if (Object.World!.Interface.ShowsFocus) edit.SelectAll();
            Redraw();
            return;
        }
        composition = "";
        edit.MoveTo(edit.Caret, select: false);
        EndEdit();
    }

    void EndEdit()
    {
        if (before == edit.Text) return;
        before = edit.Text;
        Edited?.Invoke(edit.Text);
    }

    void ITextTarget.OnText(string text)
    {
        composition = "";
        Insert(text);
    }

    void ITextTarget.OnComposition(string text)
    {
        composition = text;
        layout = null;
        Redraw();
    }

    void Insert(string text)
    {
        if (readOnly) return;
        if (!lines) text = text.ReplaceLineEndings(" ");
        var room = mostCharacters - edit.Text.Length + edit.SelectionLength;
        if (room <= 0) return;
        edit.Insert(text.Length > room ? text[..room] : text);
        TextChanged();
    }
}
