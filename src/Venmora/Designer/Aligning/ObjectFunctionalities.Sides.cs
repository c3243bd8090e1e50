using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>Places against another product, for those who know them by these names.</remarks>
public sealed partial class ObjectFunctionalities
{
    /// <summary>
    /// A place along one level axis of the other product; 13 and 14 give one up. What was chosen for the other axis stays.
    /// </summary>
    public bool InstantiatedObject(int xy) => Align(() => axes.Choose(xy, InstantiateText * RoomPlan.RoomSpace.Metre));

    /// <summary>A height at the other product.</summary>
    public bool InstantiateObjectYAxis(int xy) => Align(() => axes.ChooseHeight(xy, InstantiateText * RoomPlan.RoomSpace.Metre));

    /// <summary>
    /// The number of a place that the user sees on a plan: from left to right, or from behind to the front, 0 outside, 1 on the face, 2
    /// inside and 3 in the middle, and the same the other way round up to 6. Nothing where the product cannot go.
    /// </summary>
    internal int? PlaceSeen(int place, bool upright)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other)
            return null;
        if (upright && product.Get<OnWall>() is not null)
            return null;
        var near = place <= 3;
        if (
            SideOf(
                upright
                    ? near
                        ? 3
                        : 4
                    : near
                        ? 2
                        : 1,
                product,
                other
            )
            is not { } seen
        )
            return null;
        var aside = seen is Side.Left or Side.Right;
        if (place == 3)
            return aside ? 14 : 13;
        return 4 * (near ? place : 6 - place)
            + seen switch
            {
                Side.Left => 1,
                Side.Right => 2,
                Side.Back => 3,
                _ => 4,
            };
    }

    /// <summary>Whether it stands at the place of that number. Beside the other one both backs are in line.</summary>
    internal bool IsAt(int number) =>
        side switch
        {
            null => number == axes.VerticalIndex || number == axes.HorizontalIndex,
            Side.Left => number is 1 or 11,
            Side.Right => number is 2 or 11,
            Side.Back => number == 3,
            Side.Front => number == 4,
            _ => false,
        };

    /// <summary>The number of its height at the other one; −1 is none.</summary>
    internal int HeightNow =>
        side switch
        {
            null => axes.HeightIndex,
            Side.Above => 7,
            Side.Below => 2,
            _ => -1,
        };

    bool Align(Action choose)
    {
        if (InstantiatedObj is null)
            return false;
        choose();
        (side, InstantiateText) = (null, 0);
        Arrange();
        Changed?.Invoke();
        return instantiated;
    }
}
