using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// A number between two ends that can be typed or counted up and down. What was typed is checked when the field is left.
/// <see cref="Ui.Number"/> makes one.
/// </summary>
public sealed class NumberField : Graphic, IKeys, IUpdate
{
    double value,
        least = double.MinValue,
        most = double.MaxValue;
    TextInput? input;
    Button? minus,
        plus;
    double nextStep = double.MaxValue;

    /// <summary>Raised when the value has changed, by the user or by code.</summary>
    public event Action<double>? Changed;

    public double Least
    {
        get => least;
        set
        {
            least = value;
            SetQuietly(this.value);
        }
    }
    public double Most
    {
        get => most;
        set
        {
            most = value;
            SetQuietly(this.value);
        }
    }
    public double Step { get; set; } = 1;

    /// <summary>How many digits may stand behind the decimal mark.</summary>
    public int Decimals { get; set; }

    /// <summary>Setting it raises <see cref="Changed"/> only when it differs.</summary>
    public double Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetQuietly(value);
            if (this.value != before)
                Changed?.Invoke(this.value);
        }
    }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetQuietly(double to)
    {
        value = Math.Round(Math.Clamp(to, least, Math.Max(least, most)), Decimals, MidpointRounding.AwayFromZero);
        Show();
    }

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = true;

    protected override void OnCreated()
    {
        input = Object.Child("Value")!.Need<TextInput>();
        (minus, plus) = (Object.Child("Minus")!.Need<Button>(), Object.Child("Plus")!.Need<Button>());
        input.Edited += Check;
        Show();
    }

    void Show()
    {
        if (input is null)
            return;
        input.SetQuietly(value.ToString("0." + new string('#', Decimals), CultureInfo.CurrentCulture));
        input.Interactable = Interactable;
        minus!.Interactable = Interactable && value > least;
        plus!.Interactable = Interactable && value < most;
        Redraw();
    }

    void Check(string text)
    {
        // People write a comma or a point, whatever the device is set to.
        var plain = WrittenNumber.Plain(text).Replace(" ", "").Replace(',', '.');
        if (double.TryParse(plain, NumberStyles.Float, CultureInfo.InvariantCulture, out var typed) && double.IsFinite(typed))
            Value = typed;
        Show();
    }

    bool IKeys.OnKey(Key key, Input input)
    {
        if (key is not (Key.Up or Key.Down) || !Interactable)
            return false;
        Check(this.input!.Text);
        Value += key == Key.Up ? Step : -Step;
        return true;
    }

    /// <summary>A button that is held down goes on counting.</summary>
    void IUpdate.Update()
    {
        var direction =
            plus is { Held: true, Interactable: true } ? 1
            : minus is { Held: true, Interactable: true } ? -1
            : 0;
        var now = Object.World!.Clock.RealNow;
        if (direction == 0)
            nextStep = double.MaxValue;
        else if (nextStep == double.MaxValue)
        {
            nextStep = now + 0.4;
            Check(input!.Text);
            Value += direction * Step;
        }
        else if (now >= nextStep)
        {
            nextStep = now + 0.06;
            Value += direction * Step;
        }
    }

    protected internal override void Draw(Painter painter, Vector2 size)
    {
        var focused = input is not null && Object.World!.Interface.HasFocus(input.Object);
        painter.Rectangle(0, 0, size.X, size.Y, 8, Interactable ? Palette.Surface : Palette.InputOff);
        painter.Outline(
            0,
            0,
            size.X,
            size.Y,
            8,
            focused ? Palette.Accent
                : Interactable ? Palette.Edge
                : Palette.Line2,
            focused ? 2 : 1
        );
    }
}
