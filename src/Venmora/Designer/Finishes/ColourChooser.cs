/*
 * Keeps one colour in step across a wheel for hue and strength, a slider for brightness and three
 * number fields. Wheel and slider go through Follow, which rewrites the numbers; typed numbers go
 * through RGBUygula, which moves wheel and slider by way of Show. Both end by raising Chosen,
 * while Show called from outside does not. Colour is set in Write alone.
 */
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>A colour wheel with its brightness, and the same colour as three numbers.</summary>
public sealed class ColourChooser
{
    readonly ColourWheel wheel = new();
    readonly Slider brightness = new();
    readonly TextInput[] parts = new TextInput[3];

    public ColourChooser()
    {
        wheel.Changed += Follow;
        brightness.Changed += _ => Follow();
        var round = new SceneObject("ColourWheel", wheel) { Rect = { Width = 176, Height = 176 } };
        var fields = Ui.Row("Numbers", 8);
        foreach (
            var (i, name, turkish, english) in ((int, string, string, string)[])
                [(0, "Red", "Kırmızı", "Red"), (1, "Green", "Yeşil", "Green"), (2, "Blue", "Mavi", "Blue")]
        )
        {
            // The index ties a field to its part: 0 is red, 1 green and 2 blue, the order that
            // Write and RGBUygula rely on.
            var field = Ui.Field("", Ui.Input(name).Keep(out parts[i]));
            field.Children[0].Says(turkish, english);
            parts[i].Whole = true;
            parts[i].Mendable().Submitted += RGBUygula;
            fields.Children.Add(field.Sized(width: 10, grow: 1));
        }
        Object = Ui.Column(
            "ColourChooser",
            14,
            Ui.Row("Wheel", 0, Ui.Space(), round, Ui.Space()),
            Ui.Column("Brightness", 2, Ui.Label("Text", "").Says("Parlaklık", "Brightness"), new SceneObject("Slider", brightness)),
            fields,
            Ui.Row(
                "Apply",
                0,
                Ui.Space(),
                Ui.Button("ApplyNumbers", "", clicked: RGBUygula, height: Ui.Small).Says("Sayıları uygula", "Use these numbers")
            )
        );
        // Comes last because Write needs all three fields.
        Show(Colour.White);
    }

    public SceneObject Object { get; }
    public Colour Colour { get; private set; }

    /// <summary>Raised when the user has chosen another colour.</summary>
    public event Action<Colour>? Chosen;

    public void Show(Colour colour)
    {
        wheel.Show(colour);
        // The wheel's colours have 1 as their largest part, so the largest part here is the
        // brightness: (0.2, 0.4, 0.1) gives 0.4.
        brightness.SetQuietly(Math.Max(colour.R, Math.Max(colour.G, colour.B)));
        Write(colour);
    }

    void Write(Colour colour)
    {
        Colour = colour;
        foreach (var (field, part) in parts.Zip([colour.R, colour.G, colour.B]))
        {
            // Only the text is rounded, Colour keeps the exact value: 0.56 is 142.8 and reads 143.
            field.SetQuietly($"{MathF.Round(part * 255):0}");
            field.Accept();
        }
    }

    void Follow()
    {
        // The result is not shown to the wheel again. At brightness 0 it is black, and the wheel's
        // Show would move the mark to the middle and lose the hue.
        var (full, share) = (wheel.Colour, brightness.Value);
        Write(new Colour(full.R * share, full.G * share, full.B * share));
        Chosen?.Invoke(Colour);
    }

    /// <summary>Takes the typed numbers. One that is none, or that no colour has, changes nothing.</summary>
    public void RGBUygula()
    {
        var read = new byte[parts.Length];
        var wrong = false;
        for (var i = 0; i < parts.Length; i++)
        {
            // Parsing as a byte sets the range: empty text, -1 and 256 all fail. The loop goes on
            // after a failure, so each wrong field is marked at once.
            if (byte.TryParse(parts[i].Text.Trim(), out read[i]))
                continue;
            parts[i].Refuse(Texts.Of("0 ile 255 arası", "From 0 to 255"));
            wrong = true;
        }
        if (wrong)
            return;
        Show(new Colour(read[0] / 255f, read[1] / 255f, read[2] / 255f));
        Chosen?.Invoke(Colour);
    }
}
