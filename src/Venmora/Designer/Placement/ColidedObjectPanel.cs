using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Asks in the drawer on which side of another product a new one shall stand that has no room where it was put.</summary>
public sealed class ColidedObjectPanel : Component
{
    readonly Place drawer;
    readonly ObjectFunctionalities placing;
    readonly SceneObject product, finish, noRoom, beside, delete, cancel;
    readonly SidePad sides;
    SceneObject? marked;

    public ColidedObjectPanel(Place drawer, ObjectFunctionalities placing)
    {
        (this.drawer, this.placing) = (drawer, placing);
        product = new SceneObject("Product", new Row { Spacing = 12 });
        sides = new SidePad(side => placing.SimplePositioning(side));
        finish = Ui.Button("Finish", "", ButtonKind.Soft, "check", placing.FinishInstantiate).Says("Tamam", "Done");
        noRoom = DrawerHead.Make("Burada yer yok", "There is no room here", placing.DeleteColidedObject);
        beside = DrawerHead.Make("Yanına yerleştir", "Put beside", placing.DeleteColidedObject);
        delete = Ui.Button("Delete", "", ButtonKind.Quiet, clicked: placing.DeleteColidedObject).Says("Sil", "Delete");
        cancel = Ui.Button("Cancel", "", ButtonKind.Quiet, clicked: placing.DeleteColidedObject).Says("Vazgeç", "Cancel");
        _ = new SceneObject("ColidedObjectPanel", this, new Column())
        {
            Children =
            {
                noRoom, beside,
                new SceneObject("Content", new Column { Padding = new Insets(16, 4, 16, 16), Spacing = 16 })
                {
                    Rect = { Grow = 1 },
                    Children =
                    {
                        product,
                        Ui.Label("Question", "", TextStyle.Compact, Palette.Ink2, lines: 0).Says("Ürün, bunun hangi yanında dursun?", "On which side of this one shall it stand?"),
                        sides.Object
                    }
                },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Spacing = 8 })
                {
                    Children =
                    {
                        Ui.IconButton("Rotate", "rotate-right", "", placing.RotateInstantiated).Says("45° çevir", "Turn by 45°"), Ui.Space(),
                        delete, cancel, finish
                    }
                }
            }
        }.Filling();
        placing.Changed += Follow;
    }

    void Follow()
    {
        Mark(placing.ColidedObject);
        if (placing.InstantiatedObj is not { } item || placing.ColidedObject is not { } other)
        {
            drawer.Close(Object);
            return;
        }
        (noRoom.Shown, beside.Shown, delete.Shown, cancel.Shown) = (!placing.Alignment, placing.Alignment, !placing.Alignment, placing.Alignment);
        finish.Need<Button>().Interactable = placing.instantiated;
        if (!placing.instantiated)
        {
            sides.Offer(placing.Fits);
            Show(item.Need<ObjectProperties>(), other.Need<ObjectProperties>());
        }
        drawer.Open(Object, placing.DeleteColidedObject);
    }

    void Show(ObjectProperties item, ObjectProperties other)
    {
        foreach (var old in product.Children.ToArray()) old.Destroy();
        product.With(
            PreviewPicture.Make("Picture", item.PreviewURL).Sized(width: 56, height: 42),
            Ui.Column("Names", 2,
                Ui.Label("Name", item.objeninIsmi ?? "", TextStyle.Body.Strong),
                Ui.Label("Other", Texts.Of($"Yanında: {other.objeninIsmi}", $"Beside: {other.objeninIsmi}"), TextStyle.Small, Palette.Ink3)).Sized(grow: 1));
        sides.Show(other);
    }

    void Mark(SceneObject? other)
    {
        if (marked == other) return;
        foreach (var (item, line) in ((SceneObject?, Colour)[])[(marked, Colour.Clear), (other, Palette.Ink2)])
            if (item.Exists())
                foreach (var part in item.All<MeshRenderer>(hiddenToo: true)) part.Outline = line;
        marked = other;
    }
}
