using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <remarks>A product that stands in the room already is put beside another one.</remarks>
public sealed partial class ObjectFunctionalities
{
    Mode? choosing;
    SceneObject? toPosition;

    /// <summary>For the tools of the selected product.</summary>
    public ProductTool PositioningTool =>
        field ??= new ProductTool(
            Ui.IconButton("PositioningButton", "align", "", PositionObject)
                .Says("Başka bir ürüne göre yerleştir", "Place against another product")
        );

    /// <summary>The product had a place before, and goes back there when the user changes his mind.</summary>
    public bool Alignment { get; private set; }

    /// <summary>The next click says beside which product the selected one goes.</summary>
    public void PositionObject()
    {
        if (group.On || Grouped is not [var product])
            return;
        choosing ??= new Mode
        {
            Begun = () => { },
            Ended = () => toPosition = null,
            Tool = PositioningTool.Button.Need<Button>(),
            Pointer = CursorShape.Hand,
            LooksAround = true,
            Clicked = tap => SelectReferenceObject(tap.Over),
            Bar = Bars.Sentence(
                "PositioningHint",
                ("Hangi ürüne göre? O ürüne tıklayın.", "Against which product? Click that one."),
                ("Vazgeç", "Cancel"),
                () => bench.Modes.End(),
                icon: "close"
            ),
        };
        bench.Modes.Begin(choosing);
        toPosition = product;
    }

    public void SelectReferenceObject(SceneObject? reference)
    {
        if (toPosition.OrNone() is not { } product || reference is not { Tag: PlacedProducts.Tag } || reference == product)
            return;
        bench.Modes.End();
        // Its tools come back when it has its place.
        TouchControl.instance?.DeselectObject();
        bench.Products.Deleting += GiveUpWith;
        bench.History.Leaving += DeleteColidedObject;
        Alignment = true;
        var before = Pose.Of(product);
        Ask(product, reference, placed => bench.Products.TellMoved(placed, before));
    }

    void GiveUpWith(SceneObject deleted)
    {
        if (deleted == ColidedObject)
            DeleteColidedObject();
    }

    void EndAlignment()
    {
        if (!Alignment)
            return;
        Alignment = false;
        bench.Products.Deleting -= GiveUpWith;
        bench.History.Leaving -= DeleteColidedObject;
    }
}
