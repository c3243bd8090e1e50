using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// What tools work on: the selected product or, while a group is put together, all its members as one thing. Members stand in the room like
/// all other products; "GroupedObjects" takes them up only while it moves.
/// </summary>
public sealed class ProductGroup : Component
{
    readonly Workbench bench;
    readonly TouchControl touch;
    readonly Mode mode;
    readonly Text line;
    readonly List<SceneObject> members = [];
    readonly List<(SceneObject Thing, SceneObject? Bearer, SceneObject Home, Pose Before)> taken = [];
    Pose takenAt;

    public ProductGroup(Workbench bench, TouchControl touch)
    {
        (this.bench, this.touch) = (bench, touch);
        Tool = new ProductTool(
            Ui.IconButton("GroupingButton", "group", "", Toggle)
                .Says("Başka ürünlerle grupla", "Group with other products")
                .Keep(out Button button),
            product => product.Get<OnWall>() is null
        );
        var bar = Bars.Sentence("GroupHint", null, ("Grubu dağıt", "Ungroup"), () => bench.Modes.End(), icon: "close");
        line = bar.Children[0].Need<Text>();
        Bar = new SceneObject("GroupBar", new Column { Align = Align.Centre, Spacing = 8 }) { Children = { bar } };
        mode = new Mode
        {
            WithTools = true,
            Begun = Begin,
            Ended = End,
            Bar = Bar,
            Tool = button,
            Clicked = tap => Join(tap.Over),
            Pointer = CursorShape.Hand,
            LooksAround = true,
        };
        _ = new SceneObject("GroupedObjects", this, new Body { Kinematic = true }, new TBDragToMove { selected = true });
        bench.Products.Deleting += Forget;
        bench.Endings.Add(Ending.Carried, GiveUp);
    }

    public ProductTool Tool { get; }

    /// <summary>What the lower bar shows while a group is put together.</summary>
    public SceneObject Bar { get; }

    public bool On => bench.Modes.Current == mode;

    /// <summary>The group's members; without one the selected product.</summary>
    public IReadOnlyList<SceneObject> Targets =>
        On ? members
        : touch.selectedObject.OrNone() is { } product ? [product]
        : [];

    public void Toggle()
    {
        // What hangs on a wall stays alone.
        if (touch.selectedObject.OrNone()?.Get<OnWall>() is null)
            bench.Modes.Toggle(mode);
    }

    void Begin()
    {
        Object.LocalRotation = Quaternion.Identity;
        Join(touch.selectedObject);
        Count();
    }

    void End()
    {
        PutDown();
        foreach (var member in members.ToArray())
            Forget(member);
    }

    void Join(SceneObject? product)
    {
        if (product is not { Tag: PlacedProducts.Tag } || product.Get<ObjectProperties>() is not { selectable: true })
            return;
        if (product.Get<OnWall>() is not null)
        {
            Object.World!.Interface.Toast(Texts.Of("Duvardaki ürünler gruplanamaz.", "Products on walls cannot be grouped."), "info");
            return;
        }
        if (!members.Contains(product))
        {
            members.Add(product);
            product.Add(new ObjectGrouped());
            if (product.Get<TBDragToMove>() is { } drag)
                drag.grouped = true;
        }
        touch.Select(product);
        Count();
    }

    void Forget(SceneObject member)
    {
        if (!members.Remove(member))
            return;
        member.Get<ObjectGrouped>()?.Destroy();
        if (member.Get<TBDragToMove>() is { } drag)
            drag.grouped = false;
        Count();
    }

    protected override void OnEnabled() => Translation.Changed += Count;

    protected override void OnDisabled() => Translation.Changed -= Count;

    void Count() =>
        line.Content = Texts.Of(
            $"{members.Count} ürün. Katmak için tıklayın.",
            members.Count == 1 ? "1 product. Click to add more." : $"{members.Count} products. Click to add more."
        );

    /// <summary>A drag on one member moves them all.</summary>
    public void Drag(DragGesture drag)
    {
        var hand = Need<TBDragToMove>();
        if (drag.State == GestureState.Started)
        {
            TakeUp();
            hand.Y_Axis_Move = touch.Y_AxisMovement;
            hand.MovementSpeed = members[0].Get<TBDragToMove>()?.MovementSpeed ?? hand.MovementSpeed;
            Need<Body>().Freeze = touch.Y_AxisMovement ? Freeze.PositionX | Freeze.PositionZ : Freeze.PositionY;
        }
        hand.HandleDrag(drag);
        if (!hand.dragging)
            PutDown();
    }

    /// <summary>It goes back to where the drag began. False when there is none.</summary>
    bool GiveUp()
    {
        if (!Need<TBDragToMove>().GiveUp())
            return false;
        PutDown(moved: false);
        return true;
    }

    /// <summary>
    /// Does something with the selected product, or with the whole group, as one step. When it returns false all is as before.
    /// </summary>
    public bool Change(Func<SceneObject, bool> how)
    {
        if (!On)
        {
            if (touch.selectedObject.OrNone() is not { } product)
                return false;
            var before = Pose.Of(product);
            if (how(product))
            {
                bench.Products.TellMoved(product, before);
                return true;
            }
            ProductSize.Scale(product, before.Scale);
            before.Give(product);
            return false;
        }
        TakeUp();
        Need<Body>().Freeze = Freeze.None;
        var done = how(Object);
        if (!done)
            takenAt.Give(Object);
        PutDown(done);
        return done;
    }

    /// <summary>Clears the walls and other products, and steps aside for that; false where it does not fit.</summary>
    public bool Fits(SceneObject thing)
    {
        if (thing != Object)
            return Standing.Settle(thing, bench.Room);
        if (IsFree(thing))
            return true;
        var parts = members.ToArray();
        var widest = parts.Max(member => member.Get<BoxCollider>()?.Bounds.Size.Length() ?? 0);
        return Standing.StepAside(Object, parts, bench.Room, widest);
    }

    /// <summary>Whether a product, or the group, can stay exactly where it stands.</summary>
    public bool IsFree(SceneObject thing) =>
        thing == Object
            ? members.TrueForAll(member => Standing.IsFree(member, bench.Room, with: Object))
            : Standing.IsFree(thing, bench.Room);

    /// <summary>What the tools work on is being dragged.</summary>
    public bool IsDragged =>
        (On ? Object : touch.selectedObject.OrNone()) is { } thing
        && (thing.Get<OnWall>()?.dragging ?? thing.Get<TBDragToMove>() is { dragging: true });

    Pose heldAt;
    Borne? borne;

    /// <summary>A hand takes hold of the selected product, or of the group as one thing, until it lets go.</summary>
    public SceneObject? TakeHold()
    {
        if (On)
            TakeUp();
        if ((On ? Object : touch.selectedObject.OrNone()) is not { } thing)
            return null;
        heldAt = Pose.Of(thing);
        borne = On ? null : new Borne(thing, heldAt);
        return thing;
    }

    /// <summary>What stands on the product comes along at once.</summary>
    public void Follow() => borne?.Follow();

    public void LetGo()
    {
        borne?.PutBack();
        borne = null;
        if (On)
            PutDown();
        else if (touch.selectedObject.OrNone() is { } product)
            bench.Products.TellMoved(product, heldAt);
    }

    void TakeUp()
    {
        PutDown();
        if (members.Count == 0)
            return;
        Object.Position = members.Aggregate(Vector3.Zero, (sum, member) => sum + member.Position) / members.Count;
        takenAt = Pose.Of(Object);
        // What stands on them comes along.
        var borne = members.SelectMany(member => new Borne(member, Pose.Of(member)).Items.Select(item => (item, (SceneObject?)member)));
        foreach (
            var (thing, bearer) in members
                .Select(member => (member, (SceneObject?)null))
                .Concat(borne)
                .DistinctBy(one => one.Item1)
                .ToArray()
        )
        {
            taken.Add((thing, bearer, thing.Parent!, Pose.Of(thing)));
            thing.SetParent(Object, keepWorldPose: true);
        }
    }

    void PutDown(bool moved = true)
    {
        if (taken.Count == 0)
            return;
        var entries = taken.ToArray();
        taken.Clear();
        bench.History.AsOne(() =>
        {
            foreach (var (thing, bearer, home, before) in entries)
            {
                thing.SetParent(home, keepWorldPose: true);
                if (!moved)
                    ProductSize.Scale(thing, before.Scale);
                // Going to and fro between parents rounds.
                if (!moved || IsSame(before, Pose.Of(thing)))
                {
                    before.Give(thing);
                    continue;
                }
                if (bearer is not null)
                    Borne.KeepInRoom(thing, bearer, bench.Room);
                bench.Products.TellMoved(thing, before);
            }
        });
    }

    static bool IsSame(Pose one, Pose other) =>
        Vector3.DistanceSquared(one.Position, other.Position) < 1e-9f
        && Math.Abs(Quaternion.Dot(one.Rotation, other.Rotation)) > 0.9999999f
        && Vector3.DistanceSquared(one.Scale, other.Scale) < 1e-9f;
}
