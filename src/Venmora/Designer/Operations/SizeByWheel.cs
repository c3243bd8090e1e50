/*
 * Runs a mode in which the wheel changes either the width or the height of the selected product.
 * Toggle picks the side and begins the mode, Begin hands the product to the orbit's
 * ObjectGestures, and Tell rewrites the hint on each Resized. The size is provisional meanwhile:
 * End notes it, restores the pose kept by Begin and has ProductSteps set the same size with its
 * check for room.
 */
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>The wheel, or two fingers, make the selected product wider or higher.</summary>
public sealed class SizeByWheel
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly ProductSteps steps;
    readonly Text line;
    readonly Mode mode;
    bool height;
    Pose before;

    public SizeByWheel(Workbench bench, TouchControl touch, ProductSteps steps)
    {
        (this.bench, this.touch, this.steps) = (bench, touch, steps);
        var bar = Bars.Sentence("SizeHint", null, ("Tamam", "Done"), () => bench.Modes.End());
        line = bar.Children[0].Need<Text>();
        mode = new Mode
        {
            Begun = Begin,
            Ended = End,
            Bar = bar,
            LooksAround = true,
            EndsInStep = true,
        };
        bench.Orbit.Resized += Tell;
        // Its new size belongs to the product that has it, not to the next one.
        touch.Changed += () =>
        {
            if (On && touch.selectedObject != Gestures.Resized)
                bench.Modes.End();
        };
    }

    public bool On => bench.Modes.Current == mode;

    ObjectGestures Gestures => bench.Orbit.Need<ObjectGestures>();

    /// <summary>The same side once more ends it.</summary>
    public void Toggle(bool height)
    {
        // Both sides of this comparison must be read before the mode ends. The new height is
        // stored only after that, because End resizes by the side that was being changed until
        // now.
        var again = On && this.height == height;
        bench.Modes.End();
        this.height = height;
        if (!again && touch.selectedObject.OrNone() is not null)
            bench.Modes.Begin(mode);
    }

    void Begin()
    {
        var product = touch.selectedObject!;
        // A tool would work on a size that is no step yet.
        bench.ToolsRest = true;
        before = Pose.Of(product);
        (Gestures.IsObjectSelected, Gestures.IsObjectHeight, Gestures.IsObjectWidth, Gestures.Resized) = (true, height, !height, product);
        if (product.Get<TBDragToMove>() is { } drag)
            drag.Enabled = false;
        Tell();
    }

    void Tell()
    {
        if (Gestures.Resized.OrNone() is not { } product)
            return;
        var size = ProductSize.Of(product);
        line.Content = height
            ? Texts.Of($"Tekerleği çevirin. Yükseklik {size.Y:0} cm", $"Turn the wheel. Height {size.Y:0} cm")
            : Texts.Of($"Tekerleği çevirin. Genişlik {size.X:0} cm", $"Turn the wheel. Width {size.X:0} cm");
    }

    /// <summary>What has no room in the end gets its old size back.</summary>
    void End()
    {
        // Taken from the gestures, not from the selection, which may be another product by now,
        // and read before the next line clears it.
        var product = Gestures.Resized.OrNone();
        (Gestures.IsObjectSelected, Gestures.IsObjectHeight, Gestures.IsObjectWidth, Gestures.Resized) = (false, false, false, null);
        bench.Orbit.ObjectSizeRatio = 0;
        bench.ToolsRest = false;
        if (product?.World is null)
            return;
        if (product.Get<TBDragToMove>() is { } drag)
            drag.Enabled = drag.selected;
        // Read before the old scale comes back, since it is what the wheel has reached.
        var size = ProductSize.Of(product);
        ProductSize.Scale(product, before.Scale);
        before.Give(product);
        // Width turned from 60 to 80 becomes Resize(product, 80, 0, 0), where 0 leaves a side
        // alone. An unchanged size skips the call, and a refused one leaves the product as it was
        // at the start.
        if (size != ProductSize.Of(product) && !steps.Resize(product, height ? 0 : size.X, height ? size.Y : 0, 0))
            product.World.Interface.Toast(ProductSteps.NoRoom, "warning", error: true);
    }
}
