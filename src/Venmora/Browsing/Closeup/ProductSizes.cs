/*
 * Keeps a width and a height in step with two text fields. Numbers come in from the panel through
 * Show, which writes them to the fields, or from typing through Enter, which checks them first.
 * Only Enter calls changed, so whoever calls Show has to bring the stage up to date afterwards.
 */
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>Width and height of what is on the stage, in centimetres. What cannot be is refused, and the last size stays.</summary>
sealed class ProductSizes
{
    /// <summary>
    /// Both ends are allowed, and only typed numbers are held to them; Show takes its size
    /// unchecked.
    /// </summary>
    const float Least = 1,
        Most = 1000;

    readonly TextInput width,
        height;
    readonly SceneObject turn;
    readonly Action changed;

    /// <param name="turned">Lays the product on its side, or puts it up again.</param>
    public ProductSizes(Action changed, Action turned)
    {
        this.changed = changed;
        turn = Ui.Field(
            " ",
            Ui.IconButton("ModelRotation", "rotate-right", " ", turned, Ui.Large)
                .Says("Yan yatır ya da dik tut", "Lay it on its side or put it up")
        );
        Object = Ui.Row(
            "Sizes",
            12,
            Field("Width", "Genişlik", "Width", out width),
            Field("Height", "Yükseklik", "Height", out height),
            turn
        );
        Object.Need<Row>().Align = Align.Start;
    }

    public SceneObject Object { get; }
    public System.Numerics.Vector2 Size { get; private set; }

    SceneObject Field(string name, string turkish, string english, out TextInput made)
    {
        var input = Ui.Input(name, height: Ui.Large).Keep(out made);
        (made.Unit, made.MostCharacters, made.Whole) = ("cm", 8, true);
        // A lambda cannot capture an out parameter, so the handler finds the TextInput again
        // through input.
        made.Mendable().Edited += text => Enter(input.Need<TextInput>(), text);
        var field = Ui.Field(" ", input).Sized(grow: 1);
        field.Children[0].Says(turkish, english);
        return field;
    }

    /// <param name="lies">What lies on the ground is long, not high.</param>
    /// <param name="mayTurn">It is used upright and on its side.</param>
    public void Show(System.Numerics.Vector2 size, bool lies, bool mayTurn)
    {
        // Relies on Field putting the label first and the input beside it under one parent.
        var label = height.Object.Parent!.Children[0].Need<SpokenText>();
        if (lies)
            label.Change(-1, "Uzunluk", "Length");
        else
            label.Change(-1, "Yükseklik", "Height");
        turn.Shown = mayTurn;
        Show(size);
    }

    public void Show(System.Numerics.Vector2 size)
    {
        Size = size;
        foreach (var (input, value) in new[] { (width, size.X), (height, size.Y) })
        {
            input.Accept();
            input.SetQuietly(Numbers.Write(value));
        }
    }

    void Enter(TextInput input, string text)
    {
        // 0 or 1001 is refused and Size stays as it was; 1 and 1000 pass.
        if (!Numbers.TryRead(text, out float value) || value is not (>= Least and <= Most))
        {
            input.Refuse(Texts.Of($"{Least} ile {Most} cm arasında bir sayı yazın.", $"Enter a number from {Least} to {Most} cm."));
            return;
        }
        input.Accept();
        // With 100 by 210 on the stage, 90 typed as width gives 90 by 210.
        var wanted = input == width ? Size with { X = value } : Size with { Y = value };
        if (wanted == Size)
            return;
        // Must come before changed, whose handler reads Size to build the new piece.
        Size = wanted;
        changed();
    }
}
