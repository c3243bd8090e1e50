using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Puts one product against another one, where the user says, alone or as the first of a row.</summary>
public sealed partial class ObjectFunctionalities(Workbench bench, ProductGroup group, ProductSteps steps) : Component
{
    /// <summary>In the order in which they follow each other clockwise, seen from above.</summary>
    static readonly Side[] around = [Side.Front, Side.Right, Side.Back, Side.Left];

    /// <summary>World units up to which furniture stands at the wall behind it.</summary>
    const float AtWall = 2.5f;

    readonly List<SceneObject> row = [];
    Side? side;
    AxisChoices axes = new();
    Pose home;
    float sideGap,
        turned;

    /// <summary>The product that is being put somewhere; hidden until it has a place.</summary>
    public SceneObject? InstantiatedObj { get; private set; }

    /// <summary>The one that it is put against.</summary>
    public SceneObject? ColidedObject { get; private set; }

    /// <summary>It stands where it can stay.</summary>
    public bool instantiated
    {
        get;
        private set
        {
            field = value;
            // One that stood in the room before stands there on trial.
            bench.History.Trying = value && Alignment;
        }
    }

    /// <summary>Why it cannot stay there, or why the row is shorter than it should be.</summary>
    public string? CollisionError { get; private set; }

    /// <summary>Metres left between the products, for the next place that is chosen.</summary>
    public float InstantiateText { get; set; }

    /// <summary>How many there will be in a row, the product itself among them.</summary>
    public int InstantiateCountText { get; set; } = 1;

    /// <summary>Its places along the axes of the other one.</summary>
    public AxisChoices Axes => axes;

    /// <summary>Raised when the two are other ones, and when the product has another place.</summary>
    public event Action? Changed;

    Action<SceneObject>? finished;

    /// <summary>A new product reaches into another one: the user says on which side it should stand.</summary>
    public void Ask(SceneObject product, SceneObject other, Action<SceneObject> finished)
    {
        (InstantiatedObj, ColidedObject, this.finished, home) = (product, other, finished, Pose.Of(product));
        (side, axes, turned, InstantiateText, InstantiateCountText, CollisionError) = (null, new AxisChoices(), 0, 0, 1, null);
        // Where every side is taken, the nearest free place is offered.
        product.Shown = true;
        instantiated = product.Shown =
            !Alignment
            && product.Get<OnWall>() is null
            && !Enumerable.Range(1, 4).Any(Fits)
            && Standing.StepAside(product, bench.Room, other);
        Changed?.Invoke();
    }

    /// <summary>
    /// Right 1, left 2, behind 3 or before 4 the other product, as the user sees it now; above 5 or below 6 it. On a wall 3 and 4 are above
    /// and below. False when there is no room: then he chooses again.
    /// </summary>
    public bool SimplePositioning(int button)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other || SideOf(button, product, other) is not { } chosen)
            return false;
        (side, turned, sideGap, InstantiateText) = (chosen, 0, InstantiateText * RoomSpace.Metre, 0);
        // Where it cannot stay it is not shown either.
        if (!Arrange())
            product.Shown = false;
        Changed?.Invoke();
        return instantiated;
    }

    /// <summary>Whether the product would fit on that side.</summary>
    public bool Fits(int button)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other || SideOf(button, product, other) is not { } wanted)
            return false;
        var (before, shown) = (Pose.Of(product), product.Shown);
        product.Shown = true;
        Beside.Put(product, wanted, other);
        Standing.KeepAboveFloor(product, bench.Room);
        var fits = Stands(product, other);
        before.Give(product);
        product.Shown = shown;
        return fits;
    }

    /// <summary>Nothing where the product cannot be: what hangs stays on its wall, and nothing hangs below furniture.</summary>
    static Side? SideOf(int button, SceneObject product, SceneObject other)
    {
        if (product.Get<OnWall>() is null)
            return button > 4 ? (Side)button : SideSeen(button, other);
        if (other.Get<OnWall>() is null)
            return button switch
            {
                1 => Side.Left,
                2 => Side.Right,
                _ => null,
            };
        return button switch
        {
            1 => Side.Right,
            2 => Side.Left,
            3 or 5 => Side.Above,
            _ => Side.Below,
        };
    }

    internal static Side SideSeen(int button, SceneObject other) =>
        around[((int)MathF.Round((SidePad.AngleOf(button) - other.WorldAngles.Y) / 90) % 4 + 4) % 4];

    /// <summary>Puts the product and its row where the choices say. False when the product itself has no room there.</summary>
    bool Arrange()
    {
        ClearRow();
        if (InstantiatedObj is not { } product || ColidedObject is not { } other)
            return false;
        product.Shown = true;
        home.Give(product);
        // A new product looks where the other one does, one that stood in the room before keeps its turn.
        if (side is not null || !Alignment)
            Beside.Face(product, Beside.FrontOf(other));
        product.Turn(new Vector3(0, turned, 0));
        if (side is { } chosen)
            Beside.Put(product, chosen, other, sideGap, turn: false);
        else
            axes.Put(product, other);
        Standing.KeepAboveFloor(product, bench.Room);
        if (side is < Side.Above || side is null && axes.HeightIndex < 0)
            Standing.PutOnto(product, other);
        instantiated = Stands(product, other);
        CollisionError =
            instantiated ? FillRow(product, other)
            : product.Get<OnWall>() is null && !Standing.IsInside(product, bench.Room)
                ? Texts.Of("Obje duvarın içine yerleştirildi, tekrar deneyiniz", "Object is placed inside a wall. Please try again.")
            : Texts.Of("Burada yer yok. Başka bir yer seçin.", "There is no room here. Choose another place.");
        return instantiated;
    }

    bool Stands(SceneObject product, SceneObject other) =>
        product.Get<OnWall>() is { } item
            ? HangsBeside(item, other)
            : (turned == 0 || Standing.KeepOffWalls(product))
                && Standing.IsFree(product, bench.Room)
                && !Standing.MeetsCeiling(product, bench.Room);

    /// <summary>Whether there is room on the wall of the other product, or on the one behind it.</summary>
    bool HangsBeside(OnWall item, SceneObject other)
    {
        var back = -Beside.FrontOf(other);
        var wall = other.Get<OnWall>() is { } hanging ? bench.Room.PlaceOf(hanging)?.Wall : null;
        if (
            wall is null
            && other.Get<BoxCollider>() is { } box
            && box.Middle + back * box.Reach(back) is var behind
            && bench.Room.NearestWall(behind) is { } near
            && Vector3.Distance(near.Point, behind) < AtWall
        )
            wall = near.Wall;
        return wall is not null
            && Vector3.Dot(wall.Object.Forward, back) > 0.99f
            && item.HangExactly(WallPlace.Of(wall, item.Object.Position), clear: true);
    }

    string? FillRow(SceneObject product, SceneObject other)
    {
        if (InstantiateCountText < 2)
            return null;
        if ((side is { } chosen ? (Beside.WayTo(other, chosen), sideGap) : axes.Row(other)) is not var (way, gap))
            return Texts.Of("Sıranın yönü için bir yer seçin.", "Choose a place that leads the row.");
        var (before, borne) = (product, side is < Side.Above || axes.HeightIndex < 0 ? Standing.IsBorne(product) : false);
        while (row.Count + 1 < InstantiateCountText)
        {
            var copy = ProductTwin.Of(product);
            product.Parent!.Children.Add(copy);
            copy.Position = before.Position;
            Beside.Set(copy, before, way, 1, gap + Beside.Clearance);
            if (!Stands(copy, other) || borne && !Standing.IsBorne(copy))
            {
                copy.DestroyNow();
                return Texts.Of(
                    $"{InstantiateCountText} üründen {row.Count + 1} tanesine yer var.",
                    $"There is room for {row.Count + 1} of {InstantiateCountText}."
                );
            }
            row.Add(before = copy);
        }
        return null;
    }

    void ClearRow()
    {
        foreach (var copy in row)
            if (copy.Exists())
                copy.DestroyNow();
        row.Clear();
    }

    /// <summary>Turns the product, with its row, where it stands, if it can turn there.</summary>
    public void RotateInstantiated()
    {
        if (InstantiatedObj is not { } product || !product.Shown || product.Get<OnWall>() is not null || side is null && axes.IsEmpty)
            return;
        var before = turned;
        turned = (turned + 45) % 360;
        if (!Arrange() && side is not null)
        {
            turned = before;
            Arrange();
            bench.SayNoRoom();
        }
        Changed?.Invoke();
    }

    /// <summary>The product stays where it stands now.</summary>
    public void FinishInstantiate()
    {
        if (!instantiated || InstantiatedObj is not { } product)
            return;
        var (finish, copies) = (finished, row.ToArray());
        row.Clear();
        Forget();
        bench.History.AsOne(() =>
        {
            finish?.Invoke(product);
            foreach (var copy in copies)
                bench.Products.TellPlaced(copy);
        });
    }

    /// <summary>The product is not wanted after all.</summary>
    public void DeleteColidedObject()
    {
        if (InstantiatedObj is not { } product)
            return;
        var stood = Alignment;
        Forget();
        if (!stood)
        {
            product.Destroy();
            return;
        }
        home.Give(product);
        product.Shown = true;
    }

    void Forget()
    {
        ClearRow();
        EndAlignment();
        (InstantiatedObj, ColidedObject, finished, instantiated) = (null, null, null, false);
        Changed?.Invoke();
    }
}
