/*
 * Builds a form of size fields from a table of edges and keeps a sketch in step with them.
 * Rectangle and L supply the letters, usual sizes, outline and wall numbers to the private
 * constructor, which wires the fields to the sketch and to the create action. The form decides
 * nothing about which sizes are valid: its owner reads Texts, passes a test to Refuses or sets
 * Error, and makes the room itself. For the sketch alone, an L's a is cut to x and its b to y, so
 * half-typed sizes can still be drawn; Texts gives what was typed.
 */
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

/// <summary>Fields for a room's sizes, in centimetres, with a drawing that follows them.</summary>
public sealed class SizesForm : Component
{
    /// <summary>
    /// In the order of the edges, so for an L the indices 0 to 3 are x, y, a and b. Owners pick
    /// sizes out of Texts by these positions.
    /// </summary>
    readonly TextInput[] fields;
    readonly Text error = new("", TextStyle.Compact, Palette.Danger) { Lines = 0 };
    /// <summary>
    /// Null when the form cannot mirror; Mirrored is then false.
    /// </summary>
    readonly Toggle? mirror;

    /// <param name="edges">A letter for each size, and what it usually is.</param>
    /// <param name="shape">The outline from the sizes in metres.</param>
    /// <param name="letters">Which wall has which letter.</param>
    SizesForm(
        string name,
        (string Turkish, string English) title,
        (string Letter, string Usual)[] edges,
        Func<float[], bool, List<Vector3>> shape,
        Func<bool, (int, string)[]> letters,
        bool canMirror,
        Action back,
        Action create
    )
    {
        fields =
        [
            .. edges.Select(edge => new TextInput
            {
                Unit = "cm",
                Whole = true,
                Placeholder = edge.Usual,
                MostCharacters = 8,
            }),
        ];
        // Used for the sketch only. "350" gives 3.5, while "0" or anything else that does not read
        // as more than zero falls back to the usual size, so the drawing keeps an outline while a
        // field is being edited.
        float Metres(int i) =>
            Numbers.ReadFloat(fields[i].Text) is > 0 and var typed ? typed / 100 : Numbers.ReadFloat(edges[i].Usual) / 100;
        // Both functions look at the fields and the mirror switch whenever the sketch draws, so a
        // Refresh is enough after a change, and the switch may be created later in this
        // constructor.
        var sketch = new RoomSketch
        {
            Outline = () => shape([.. edges.Select((_, i) => Metres(i))], Mirrored),
            Letters = () => letters(Mirrored),
        };
        var grid = new SceneObject("Edges", new Grid { Columns = 2, Spacing = 12 });
        foreach (var ((letter, usual), field) in edges.Zip(fields))
        {
            // The form opens with the usual sizes as real text, ready to be submitted. After Clear
            // the same numbers remain as placeholders, and Texts then holds empty strings.
            field.SetQuietly(usual);
            // Typing takes the mark off this field but removes the message for the whole form;
            // other marked fields keep theirs until the next Refuses.
            field.Changed += _ => (field.Wrong, Error) = (false, "");
            field.Changed += _ => sketch.Refresh();
            field.Submitted += create;
            grid.Children.Add(Ui.Field(letter, new SceneObject(letter, field) { Rect = { Height = 36 } }));
        }
        var sizes = Ui.Column("Sizes", 12, grid);
        var drawing = new SceneObject("Sketch", sketch);
        // In a tall window they stand side by side.
        foreach (var part in (SceneObject[])[drawing, sizes])
            (part.Rect.Grow, part.Rect.MinWidth) = (1, 200);
        var content = new SceneObject("Content", new Column { Padding = 20, Spacing = 12 })
        {
            Children =
            {
                Ui.Row(
                    "Head",
                    8,
                    Ui.IconButton("Back", "back", "", back).Says("Geri", "Back"),
                    Ui.Label("Title", "", TextStyle.Heading).Says(title.Turkish, title.English)
                ),
                Ui.Flow("Room", 12, drawing, sizes),
            },
        };
        if (canMirror)
        {
            var turned = Ui.Toggle("Mirror", ToggleKind.Switch, "Aynala");
            mirror = turned.FirstBelow<Toggle>(hiddenToo: true)!;
            mirror.Changed += _ => sketch.Refresh();
            sizes.Children.Add(turned.Says("Aynala", "Mirror"));
        }
        // Whatever the window's height, these stay in sight.
        var end = new SceneObject("End", new Column { Padding = new Insets(20, 8, 20, 20), Spacing = 12 })
        {
            Children =
            {
                new SceneObject("Error", error),
                Ui.Button("Create", "", ButtonKind.Primary, "cube", create, Ui.Large).Says("Odayı oluştur", "Create the room"),
            },
        };
        var view = new SceneObject("View", new ScrollView { KeepsBarShown = true }) { Rect = { Grow = 1 }, Children = { content } };
        // The new object needs no variable: this form is one of its components and reaches it
        // through Object, as its owners do.
        _ = new SceneObject(
            name,
            this,
            new Image { Colour = Palette.Surface, Catches = true },
            new FirstField { Field = fields[0] },
            new ClosesOnEscape { Close = back }
        )
        {
            Children = { new SceneObject("Form", new Column()) { Children = { view, end } }.Filling() },
        };
    }

    /// <summary>A rectangle by its two edges, the one across first.</summary>
    public static SizesForm Rectangle(string name, Action back, Action create) =>
        new(
            name,
            ("Dikdörtgen oda", "Rectangular room"),
            [("x", "400"), ("y", "300")],
            (edges, _) => RoomShapes.Rectangle(edges[0], edges[1]),
            _ => [(0, "x"), (1, "y")],
            canMirror: false,
            back,
            create
        );

    /// <summary>An L by its two full edges, and the two that begin at the missing corner.</summary>
    public static SizesForm L(string name, Action back, Action create, bool canMirror) =>
        new(
            name,
            ("L şeklinde oda", "L-shaped room"),
            [("x", "500"), ("y", "400"), ("a", "250"), ("b", "180")],
            (edges, mirrored) => RoomShapes.L(edges[0], edges[1], Math.Min(edges[2], edges[0]), Math.Min(edges[3], edges[1]), mirrored),
            mirrored => mirrored ? [(0, "x"), (5, "y"), (4, "a"), (3, "b")] : [(0, "x"), (1, "y"), (2, "a"), (3, "b")],
            canMirror,
            back,
            create
        );

    public bool Mirrored => mirror is { On: true };

    /// <summary>Why the sizes were not taken.</summary>
    public string Error
    {
        get => error.Content;
        set => error.Content = value;
    }

    /// <summary>Marks the sizes that are not taken and says why; the first of them gets the keyboard.</summary>
    public bool Refuses(Func<string, bool> isWrong, string why)
    {
        // Every field is tested anew, so marks from an earlier test disappear. When nothing is
        // wrong the message is emptied too, which lets an owner chain several tests with && and
        // keep the message of the one that failed.
        foreach (var field in fields)
            field.Wrong = isWrong(field.Text);
        var first = Array.Find(fields, field => field.Wrong);
        Error = first is null ? "" : why;
        // Needs the form to be in a world, but only when a size is refused.
        if (first is not null)
            Object.World!.Interface.Focus = first.Object;
        return first is not null;
    }

    /// <summary>
    /// A new list on each read, with the raw strings; later typing does not change a list already
    /// taken.
    /// </summary>
    public IReadOnlyList<string> Texts => [.. fields.Select(input => input.Text)];

    /// <summary>
    /// Fills from the first field on. Fewer texts leave the remaining fields alone; more texts than
    /// fields throw.
    /// </summary>
    public void Type(params ReadOnlySpan<string> texts)
    {
        for (var i = 0; i < texts.Length; i++)
            fields[i].Text = texts[i];
    }

    /// <summary>
    /// Leaves Error and the marks alone, so TakeSizes can set its message first and empty the
    /// fields afterwards.
    /// </summary>
    public void Clear()
    {
        foreach (var field in fields)
            field.SetQuietly("");
    }
}
