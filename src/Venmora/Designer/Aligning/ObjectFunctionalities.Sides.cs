using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>Places against another product, for those who know them by these names.</remarks>
public sealed partial class ObjectFunctionalities
{
    /// <summary>Against a side of another product, counted in that one's own directions.</summary>
    public void SimplePositioning_Snap(int side, SceneObject product, SceneObject other)
    {
        Beside.Put(product, (Side)side, other);
        if (product.Get<OnWall>() is { } item) HangsBeside(item, other);
    }

    /// <summary>Something for a wall beside something that stands before it.</summary>
    public void SimplePositioning_Snap_OnWallToNonOnWall(int side, SceneObject item, SceneObject other)
    {
        if (side is 1 or 2) SimplePositioning_Snap(side, item, other);
    }

    /// <summary>Shows with a box where a product would go.</summary>
    public void SimplePositioning_Snap_GreenBox(int side, SceneObject product, SceneObject box, SceneObject other)
    {
        var before = Pose.Of(product);
        SimplePositioning_Snap(side, product, other);
        if (product.Get<BoxCollider>() is { } taken) (box.Position, box.Rotation, box.LocalScale) = (taken.Middle, product.Rotation, taken.Size * product.LocalScale);
        before.Give(product);
        box.Shown = true;
    }

    public void SimplePositioning_Snap_OnWallToNonOnWall_Grenbox(int side, SceneObject item, SceneObject box, SceneObject other)
    {
        if (side is 1 or 2) SimplePositioning_Snap_GreenBox(side, item, box, other);
    }

    /// <summary>Left 1, right 2, behind 3 or before 4 another product, with the typed gap. The product keeps its turn.</summary>
    public void SimplePositioning_SnapFirst(int side, SceneObject product, SceneObject other)
    {
        var place = new AxisChoices();
        place.Choose(side, InstantiateText * RoomPlan.RoomSpace.Metre);
        place.Put(product, other);
        InstantiateText = 0;
    }

    /// <summary>A place along one level axis of the other product; 13 and 14 give one up. What was chosen for the other axis stays.</summary>
    public bool InstantiatedObject(int xy) => Align(() => axes.Choose(xy, InstantiateText * RoomPlan.RoomSpace.Metre));

    /// <summary>Puts the product there once more: its choices hold.</summary>
    public bool InstantiateObject(int xy) => xy < 0 ? Align(() => { }) : InstantiatedObject(xy);

    /// <summary>A height at the other product.</summary>
    public bool InstantiateObjectYAxis(int xy) => Align(() => axes.ChooseHeight(xy, InstantiateText * RoomPlan.RoomSpace.Metre));

    /// <summary>
    /// The number of a place that the user sees on a plan: from left to right, or from behind to the front, 0 outside, 1 on the face, 2 inside
    /// and 3 in the middle, and the same the other way round up to 6. Nothing where the product cannot go.
    /// </summary>
    internal int? PlaceSeen(int place, bool upright)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other) return null;
        if (upright && product.Get<OnWall>() is not null) return null;
        var near = place <= 3;
        if (SideOf(upright ? near ? 3 : 4 : near ? 2 : 1, product, other) is not { } seen) return null;
        var aside = seen is Side.Left or Side.Right;
        if (place == 3) return aside ? 14 : 13;
        return 4 * (near ? place : 6 - place) + seen switch { Side.Left => 1, Side.Right => 2, Side.Back => 3, _ => 4 };
    }

    /// <summary>The buttons for the places along each axis.</summary>
    internal AlignmentMap? Map { get; set; }

    public void ChangeButtonColorsX(SceneObject button) => AlignmentMap.Mark(Map?.XAxisButtons ?? [], button);
    public void ChangeButtonColorsY(SceneObject button) => AlignmentMap.Mark(Map?.YAxisButtons ?? [], button);
    public void ChangeButtonColorsZ(SceneObject button) => AlignmentMap.Mark(Map?.ZAxisButtons ?? [], button);

    bool Align(Action choose)
    {
        if (InstantiatedObj is null) return false;
        choose();
        (side, InstantiateText) = (null, 0);
        Arrange();
        Changed?.Invoke();
        return instantiated;
    }
}
