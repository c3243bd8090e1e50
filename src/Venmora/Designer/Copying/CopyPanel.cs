/*
 * Builds the drawer for copying and passes what the user enters on to ProductCopies. Open fits it
 * to the selection: a product on a wall gets the fields for filling a length, anything else the
 * button for turning. Choosing a side makes a trial row that replaces the last one, and turning
 * remakes that row. Finish closes the drawer and keeps the copies; it is reached by closing, by a
 * change of selection and by leaving the history.
 */
using System.Globalization;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// In the drawer: how many copies of the selected product, or of the group, how far apart, and where to. The copies stay when it closes.
/// </summary>
public sealed class CopyPanel : Component
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly ProductGroup group;
    readonly ProductCopies copies;
    readonly SceneObject product,
        turning,
        filling;
    readonly TypedCount count = new("CopyCount");
    readonly TypedLength gap = new("CopyText", "Aralık", "Gap"),
        length = new("TekrarMiktari", "Uzunluk", "Length"),
        overlap = new("RepeatBackAmount", "Bindirme", "Overlap");
    readonly SidePad sides;
    readonly Text result;
    readonly Button button;

    public CopyPanel(Workbench bench, TouchControl touch, ProductGroup group, ProductCopies copies)
    {
        (this.bench, this.touch, this.group, this.copies) = (bench, touch, group, copies);
        Tool = new ProductTool(Ui.IconButton("CopyButton", "copy", "", Open).Says("Kopyala", "Copy").Keep(out button));
        product = new SceneObject("Product", new Row { Spacing = 12 });
        sides = new SidePad(side => Copy(side));
        turning = Ui.Row(
            "Turning",
            0,
            Ui.Space(),
            Ui.Button("RotateCopies", "", ButtonKind.Secondary, "rotate-right", Turn).Says("Kopyaları çevir", "Turn the copies"),
            Ui.Space()
        );
        filling = new SceneObject("Filling", new Column { Spacing = 12 })
        {
            Children =
            {
                Ui.Line(),
                Ui.Label("FillQuestion", "", TextStyle.Compact, Palette.Ink2, lines: 0)
                    .Says("Ya da sağa doğru bir uzunluğu eşit parçalarla doldurun.", "Or fill a length to the right with equal pieces."),
                new SceneObject("Lengths", new Row { Spacing = 12, Align = Align.Start }) { Children = { length.Object, overlap.Object } },
                Ui.Row("FillRow", 0, Ui.Button("Repeat", "", ButtonKind.Secondary, "", Repeat).Says("Doldur", "Fill")),
            },
        };
        // The new object isn't stored because this component reaches it through Object, which the
        // drawer is opened, asked and closed with.
        _ = new SceneObject("CopyPanel", this, new Column())
        {
            Children =
            {
                DrawerHead.Make("Kopyala", "Copy", Close),
                new SceneObject("Scroll", new ScrollView())
                {
                    Rect = { Grow = 1 },
                    Children =
                    {
                        new SceneObject("Content", new Column { Padding = new Insets(16, 4, 16, 16), Spacing = 16 })
                        {
                            Children =
                            {
                                product,
                                new SceneObject("Numbers", new Row { Spacing = 12, Align = Align.Start })
                                {
                                    Children = { count.Object, gap.Object },
                                },
                                Ui.Label("Question", "", TextStyle.Compact, Palette.Ink2, lines: 0)
                                    .Says(
                                        "Kopyaların dizileceği yönü seçin. Yeni yön öncekinin yerini alır.",
                                        "Choose where the row leads. A new direction replaces the one before."
                                    ),
                                sides.Object,
                                Ui.Label("Result", "", TextStyle.Compact, Palette.Danger, lines: 0).Keep(out result).Hidden(),
                                turning,
                                filling,
                            },
                        },
                    },
                },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12 })
                {
                    Children = { Ui.Space(), Ui.Button("Done", "", ButtonKind.Soft, "check", Close).Says("Tamam", "Done") },
                },
            },
        }.Filling();
        touch.Changed += Follow;
        // A row is only a trial until it is kept, so it is settled before the history is left.
        bench.History.Leaving += Finish;
    }

    public ProductTool Tool { get; }

    /// <summary>
    /// Asked of the drawer each time instead of being stored, so it can't disagree with what is
    /// shown. The guards in Open, Close, Finish and Follow rest on it.
    /// </summary>
    bool IsOpen => bench.Drawer.Has(Object);

    /// <summary>
    /// What was selected when the drawer opened. Follow compares against it to see whether the
    /// panel still belongs to the selection.
    /// </summary>
    SceneObject? copied;

    public void Open()
    {
        // Does nothing when already open, when nothing is selected, or when the first target
        // carries no ObjectProperties.
        if (IsOpen || group.Targets is not [var first, ..] || first.Get<ObjectProperties>() is not { } record)
            return;
        copied = touch.selectedObject;
        // The first target alone decides between the wall and the floor layout, also for a group.
        var hangs = record is OnWall;
        // Loops over an array, so that removing children can't disturb the loop.
        foreach (var old in product.Children.ToArray())
            old.Destroy();
        var name =
            group.Targets.Count > 1
                ? Texts.Of($"{group.Targets.Count} ürünlük grup", $"Group of {group.Targets.Count} products")
                : record.ShownName;
        product.With(
            PreviewPicture.Make("Picture", record.PreviewURL).Sized(width: 56, height: 42),
            Ui.Label("Name", name, TextStyle.Body.Medium, lines: 2).Sized(grow: 1)
        );
        sides.Show(record);
        (sides.OnlyAside, sides.Chosen, turning.Shown, filling.Shown) = (hangs, 0, !hangs, hangs);
        // There is nothing to turn until Copy has made a row.
        turning.FirstBelow<Button>(hiddenToo: true)!.Interactable = false;
        // Starts with the product's own width in whole centimetres, as the field takes them: 84.6
        // becomes 85.
        length.SetQuietly(hangs ? MathF.Round(ProductSize.Of(first).X).ToString("0", CultureInfo.CurrentCulture) : "0");
        Tell(null);
        // Finish sets this back, so every way of closing the panel has to go through it.
        bench.ToolsRest = true;
        bench.Drawer.Open(Object, Close);
    }

    /// <summary>The copies stay. What stands on the floor is no longer selected then.</summary>
    public void Close()
    {
        if (!IsOpen)
            return;
        // Comes before deselecting, so that a selection change raised by that finds the drawer
        // closed and Follow doesn't finish again.
        Finish();
        // A product on a wall stays selected. With no selected object the test holds too, and
        // deselecting is still called.
        if (touch.selectedObject.OrNone()?.Get<OnWall>() is null)
            touch.DeselectObject();
    }

    void Finish()
    {
        if (!IsOpen)
            return;
        // Closed before the copies are kept, so that a call coming back here meanwhile returns at
        // the guard above.
        bench.Drawer.Close(Object);
        copies.Keep();
        bench.ToolsRest = false;
    }

    void Follow()
    {
        // The same selection reported again leaves the panel open; another one, or none, ends it
        // and keeps the copies. The button below is updated either way.
        if (IsOpen && touch.selectedObject != copied)
            Finish();
        // Kitchens grow by the cards of their units.
        button.Interactable = touch.selectedObject.OrNone()?.Get<ObjectProperties>() is not { ActivateKitchenSystem: true };
        // The spoken name of a disabled button gives the reason instead of the action.
        var (turkish, english) = button.Interactable
            ? ("Kopyala", "Copy")
            : ("Mutfak dolapları kitaplıktan eklenir", "Kitchen units are added from the library");
        button.Need<SpokenText>().Change(-1, turkish, english);
    }

    /// <summary>Right 1, left 2, behind 3 and in front 4, as the user sees it.</summary>
    void Copy(int side)
    {
        // A gap that can't be read leaves the present row alone, and the field shows why. An empty
        // one counts as 0, so neighbours touch.
        if (gap.Read() is not { } metres)
            return;
        // A message doesn't mean that nothing was made: if 3 of 5 copies fit, those 3 stand, the
        // text says so, and the side stays marked.
        Tell(copies.Make(copies.WaySeen(side), metres, count.Value));
        // Read after Make, which has replaced the list. With no copies, 0 leaves no side marked.
        sides.Chosen = copies.Made.Count > 0 ? side : 0;
        turning.FirstBelow<Button>(hiddenToo: true)!.Interactable = copies.Made.Count > 0;
    }

    void Turn()
    {
        // Works from the gap and count the row was made with, not from what has been typed since.
        // On false the row has been put back at its former angle.
        if (!copies.RotateCopiedObjects())
            bench.SayNoRoom();
    }

    void Repeat()
    {
        // Read from left to right: if the length fails, the overlap isn't checked yet, so one
        // message shows at a time.
        if (length.Read() is not { } whole || overlap.Read() is not { } covered)
            return;
        // For 3 m with a product 0.8 m wide and no overlap, 3 whole pieces fit, and each is
        // stretched to 1 m.
        var refused = copies.Repeat(whole, covered);
        Tell(refused);
        // A refusal leaves the drawer open for another try. On success Repeat has already kept its
        // pieces as one step, so the Keep reached through Close finds none and returns.
        if (refused is null)
            Close();
    }

    void Tell(string? problem)
    {
        // Null empties and hides the label, so an old message doesn't outlast the next attempt.
        result.Content = problem ?? "";
        result.Object.Shown = problem is not null;
    }
}
