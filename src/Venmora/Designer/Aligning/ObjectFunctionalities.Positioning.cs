using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <remarks>A product that stands in the room already is put beside another one.</remarks>
public sealed partial class ObjectFunctionalities
{
    Mode? choosing;
    SceneObject? toPosition;
    Pose standsAt;

    /// <summary>For the tools of the selected product. What hangs on a wall stays on it.</summary>
    public ProductTool PositioningTool => field ??= new ProductTool(
        Ui.IconButton("PositioningButton", "align", "", PositionObject).Says("Başka bir ürünün yanına koy", "Put beside another product"), product => product.Get<OnWall>() is null);

    /// <summary>The product had a place before, and goes back there when the user changes his mind.</summary>
    public bool Alignment { get; private set; }

    /// <summary>The next click says beside which product the selected one goes.</summary>
    public void PositionObject()
    {
        if (group.On || Grouped is not [var product] || product.Get<OnWall>() is not null) return;
        choosing ??= new Mode
        {
            Begun = () => { }, Ended = () => toPosition = null, Tool = PositioningTool.Button.Need<Button>(), Pointer = CursorShape.Hand, LooksAround = true, Clicked = tap => SelectReferenceObject(tap.Over),
            Bar = Bars.Sentence("PositioningHint", ("Hangi ürünün yanına? O ürüne tıklayın.", "Beside which product? Click that one."), ("Vazgeç", "Cancel"), () => bench.Modes.End(), icon: "close")
        };
        bench.Modes.Begin(choosing);
        toPosition = product;
    }

    public void SelectReferenceObject(SceneObject? reference)
    {
        if (toPosition.OrNone() is not { } product || reference is not { Tag: PlacedProducts.Tag } || reference == product) return;
        if (reference.Get<OnWall>() is not null)
        {
            Object.World!.Interface.Toast(Texts.Of("Yerde duran bir ürün seçin.", "Choose a product that stands on the floor."), "info");
            return;
        }
        bench.Modes.End();
        bench.Products.Deleting += GiveUpWith;
        bench.History.Leaving += DeleteColidedObject;
        (standsAt, Alignment) = (Pose.Of(product), true);
        var before = standsAt;
        Ask(product, reference, placed => bench.Products.TellMoved(placed, before));
        // Its tools come back when it has its place.
        TouchControl.instance?.DeselectObject();
    }

    void GiveUpWith(SceneObject deleted)
    {
        if (deleted == ColidedObject) DeleteColidedObject();
    }

    void EndAlignment()
    {
        if (!Alignment) return;
        Alignment = false;
        bench.Products.Deleting -= GiveUpWith;
        bench.History.Leaving -= DeleteColidedObject;
    }
}
