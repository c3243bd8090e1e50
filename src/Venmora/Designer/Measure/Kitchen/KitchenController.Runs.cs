using Engine;
using Venmora.Products;

namespace Venmora.Designer.Measure;

// The two runs of a kitchen are what stands and hangs in the room, so nothing has to be kept in step.
public sealed partial class KitchenController
{
    /// <summary>The units on the floor, in the order in which they came.</summary>
    public IReadOnlyList<SceneObject> UnderKitchenObjects => Units(hanging: false);

    /// <summary>The units on the walls, hoods among them.</summary>
    public IReadOnlyList<SceneObject> UpperKitchenObjects => Units(hanging: true);

    /// <summary>
    /// The next unit goes to the left, as one sees the kitchen from the room: to the right of the one that it joins, as that one stands.
    /// </summary>
    public bool isPlaceRight { get; private set; } = true;

    public event Action? SideChanged;

    public void PlaceObjectRightLeft()
    {
        isPlaceRight = !isPlaceRight;
        SideChanged?.Invoke();
    }

    static SceneObject[] Units(bool hanging) =>
        [
            .. World
                .Current.Tagged(PlacedProducts.Tag, hiddenToo: true)
                .Where(item => item.Get<ObjectProperties>() is { ActivateKitchenSystem: true } record && record is OnWall == hanging),
        ];

    /// <summary>The run that a unit belongs to; nothing for other products.</summary>
    public static IReadOnlyList<SceneObject> RunOf(SceneObject unit) =>
        unit.Get<ObjectProperties>() is { ActivateKitchenSystem: true } record ? Units(record is OnWall) : [];

    /// <summary>The units that look alike: a run, or a row of a ready kitchen that has not been taken apart.</summary>
    public static IReadOnlyList<SceneObject> RowOf(SceneObject unit) =>
        unit.Parent is { Layer: ContactRules.Sets } set && set.Get<BoxCollider>() is { Enabled: true } && HangsInKitchen(unit) is { } hangs
            ? [.. set.Children.Where(other => HangsInKitchen(other) == hangs)]
            : RunOf(unit);

    /// <summary>Members of a set know only their code. Nothing for what is no kitchen unit.</summary>
    static bool? HangsInKitchen(SceneObject member) =>
        Repository.CurrentOrNone?.VenmoraObjectLibraryTree.findNode(member.Get<ObjectProperties>()?.kodu)?.NodeObject is { } known
        && known.IsKitchenUnit()
            ? known.TextureField9 == "D"
            : null;

    /// <summary>Bodies, fronts, worktops and handles of a run look alike.</summary>
    public static bool SharesLook(SceneObject part) => Surfaces.KindOf(part) is (true, _) or (_, 11 or 12 or 13);
}
