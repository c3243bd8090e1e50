/*
 * Shows the drawer in which a product's place against another one is chosen, and passes each
 * choice to ObjectFunctionalities. The constructor builds the tree once; from then on the
 * placing's Changed event drives everything through Follow, which opens or closes the drawer and
 * sets it up anew for another product. A chosen side goes from Choose through Read, which hands
 * over gap and count, to SimplePositioning, and the answer decides which button is marked. The
 * detailed view shares the typed numbers, as its map is given Read too.
 */
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// Asks in the drawer where a product shall be against another one: on one of its sides, or at a place along each axis. It comes by itself
/// when a new product has no room where it was put.
/// </summary>
public sealed class ColidedObjectPanel : Component
{
    readonly Place drawer;
    readonly ObjectFunctionalities placing;
    readonly SceneObject product,
        finish,
        noRoom,
        against,
        delete,
        cancel,
        simple,
        levels,
        turn,
        views;
    readonly TypedCount count = new("InstantiateCountText");
    readonly TypedLength gap = new("InstantiateText", "Aralık", "Gap");
    readonly SidePad sides;
    readonly Button above,
        below;
    readonly AlignmentMap map;
    readonly Text problem;
    /// <summary>
    /// The first is the object that wears the outline now, the second the product that the drawer
    /// was last set up for. Follow compares them with the placing's state, so that a repeated
    /// Changed does not start the choice over.
    /// </summary>
    SceneObject? marked,
        asked;

    public ColidedObjectPanel(Place drawer, ObjectFunctionalities placing)
    {
        (this.drawer, this.placing) = (drawer, placing);
        product = new SceneObject("Product", new Row { Spacing = 12 });
        sides = new SidePad(Choose);
        map = new AlignmentMap(placing, Read);
        finish = Ui.Button("Finish", "", ButtonKind.Soft, "check", placing.FinishInstantiate).Says("Tamam", "Done");
        noRoom = DrawerHead.Make("Burada yer yok", "There is no room here", placing.DeleteColidedObject);
        against = DrawerHead.Make("Yanına yerleştir", "Put beside", placing.DeleteColidedObject);
        delete = Ui.Button("Delete", "", ButtonKind.Quiet, clicked: placing.DeleteColidedObject).Says("Sil", "Delete");
        cancel = Ui.Button("Cancel", "", ButtonKind.Quiet, clicked: placing.DeleteColidedObject).Says("Vazgeç", "Cancel");
        levels = Ui.Row(
            "Levels",
            8,
            Ui.Space(),
            Ui.Button("Above", "", clicked: () => Choose(5)).Says("Üstüne", "On top").Keep(out above),
            Ui.Button("Below", "", clicked: () => Choose(6)).Says("Altına", "Below").Keep(out below),
            Ui.Space()
        );
        simple = Ui.Column(
            "SimplePanel",
            16,
            Ui.Label("Question", "", TextStyle.Compact, Palette.Ink2, lines: 0)
                .Says("Seçtiğiniz referans ürünün hangi tarafına yerleşim yapalım ?", "Which direction do you want to place the object."),
            sides.Object,
            levels
        );
        views = Ui.Segments("Views", view => SimpleView = view == 0, 0, "Basit", "Ayrıntılı");
        // The same small width and the same share of growth make both segments equally wide,
        // however long their labels are in either language.
        foreach (var part in views.Children)
            part.Sized(width: 10, grow: 1);
        views.Children[0].Says("Basit", "Simple");
        views.Children[1].Says("Ayrıntılı", "Detailed");
        _ = new SceneObject("ColidedObjectPanel", this, new Column())
        {
            Children =
            {
                noRoom,
                against,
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
                                views,
                                new SceneObject("Numbers", new Row { Spacing = 12, Align = Align.Start })
                                {
                                    Children = { count.Object, gap.Object },
                                },
                                simple,
                                map.Object,
                                Ui.Label("CollisionError", "", TextStyle.Compact, Palette.Danger, lines: 0).Keep(out problem).Hidden(),
                            },
                        },
                    },
                },
                Ui.Line(),
                new SceneObject("Buttons", new Row { Padding = 12, Spacing = 8 })
                {
                    Children =
                    {
                        Ui.IconButton("Rotate", "rotate-right", "", placing.RotateInstantiated)
                            .Says("45° çevir", "Turn by 45°")
                            .Keep(out turn),
                        Ui.Space(),
                        delete,
                        cancel,
                        finish,
                    },
                },
            },
        }.Filling();
        // Only after the tree is built, as the setter reaches into the simple part, the map and
        // the segments.
        SimpleView = true;
        placing.Changed += Follow;
    }

    /// <summary>Sides to choose from, or a place along each axis.</summary>
    public bool SimpleView
    {
        get;
        set
        {
            // Exactly one of the two parts is shown. The segment is set quietly because its own
            // handler sets this property, and because the value also comes from elsewhere: from
            // Follow, and from GUIScript, which flips it.
            field = value;
            (simple.Shown, map.Object.Shown) = (value, !value);
            views.Children[value ? 0 : 1].Need<Toggle>().SetQuietly(true);
        }
    }

    /// <summary>Takes over what was typed; false when that is no number.</summary>
    bool Read()
    {
        // Nothing is handed over unless the gap is a number, so the placing keeps its former gap
        // and count together.
        if (gap.Read() is not { } metres)
            return false;
        (placing.InstantiateText, placing.InstantiateCountText) = (metres, count.Value);
        return true;
    }

    /// <summary>
    /// An unreadable gap leaves product and marking as they are. Otherwise the side is tried, and a
    /// refusal clears the marking: Choose(5) marks "On top" when SimplePositioning agrees, and no
    /// side when it does not.
    /// </summary>
    void Choose(int side)
    {
        if (Read())
            Mark(placing.SimplePositioning(side) ? side : 0);
    }

    /// <summary>
    /// Takes the numbers of Side, or 0 for no side. With 6 "Below" becomes active and "On top" does
    /// not; with 2 or 0 neither is.
    /// </summary>
    void Mark(int side)
    {
        sides.Chosen = side;
        (above.Active, below.Active) = (side == 5, side == 6);
    }

    /// <summary>
    /// Answers every Changed of the placing. It needs both a product and one that it is against;
    /// when either is missing, the drawer closes.
    /// </summary>
    void Follow()
    {
        // Before the early return, so that the outline also goes when there is no other product
        // any more.
        Mark(placing.ColidedObject);
        if (placing.InstantiatedObj is not { } item || placing.ColidedObject is not { } other)
        {
            // Forgotten on closing, so that even the same product starts with fresh choices when
            // the drawer opens again.
            asked = null;
            drawer.Close(Object);
            return;
        }
        // Alignment tells the two occasions apart: without it the product found no room and can be
        // deleted, with it the user is placing beside something and can cancel. Only heading and
        // button differ; both buttons call DeleteColidedObject.
        noRoom.Shown = !placing.Alignment;
        against.Shown = placing.Alignment;
        delete.Shown = !placing.Alignment;
        cancel.Shown = placing.Alignment;
        finish.Need<Button>().Interactable = placing.instantiated;
        (problem.Content, problem.Object.Shown) = (placing.CollisionError ?? "", placing.CollisionError is not null);
        // The gap returns to 0 with every change, whereas count and view are reset only for
        // another product.
        gap.SetQuietly("0");
        if (asked != item)
        {
            asked = item;
            count.Value = 1;
            SimpleView = true;
            Offer(item, other);
        }
        map.Show();
        drawer.Open(Object, placing.DeleteColidedObject);
    }

    /// <summary>
    /// Fits decides which sides can be chosen. What hangs gets neither the level buttons nor the
    /// turn button; for what stands, the level buttons disappear only when neither above nor below
    /// fits.
    /// </summary>
    void Offer(SceneObject item, SceneObject other)
    {
        var hangs = item.Get<OnWall>() is not null;
        sides.Offer(placing.Fits);
        // The marking still belongs to the previous product.
        Mark(0);
        (above.Interactable, below.Interactable) = (placing.Fits(5), placing.Fits(6));
        (levels.Shown, turn.Shown) = (!hangs && (above.Interactable || below.Interactable), !hangs);
        // Goes through a copy, as destroying children may change the list that is being walked.
        foreach (var old in product.Children.ToArray())
            old.Destroy();
        var (record, its) = (item.Need<ObjectProperties>(), other.Need<ObjectProperties>());
        product.With(
            PreviewPicture.Make("Picture", record.PreviewURL).Sized(width: 56, height: 42),
            Ui.Column(
                    "Names",
                    2,
                    Ui.Label("Name", record.ShownName, TextStyle.Body.Strong),
                    Ui.Label("Other", Texts.Of($"Yanında: {its.ShownName}", $"Beside: {its.ShownName}"), TextStyle.Small, Palette.Ink3)
                )
                .Sized(grow: 1)
        );
        sides.Show(its, hangs);
    }

    /// <summary>
    /// Moves the outline from the last object to this one; null only takes it away. Either may have
    /// been destroyed meanwhile, hence both are checked before they are touched.
    /// </summary>
    void Mark(SceneObject? other)
    {
        if (marked == other)
            return;
        if (marked.Exists())
            ProductMark.Outline(marked, Colour.Clear);
        if (other.Exists())
            ProductMark.Outline(other, Palette.Ink2);
        marked = other;
    }
}
