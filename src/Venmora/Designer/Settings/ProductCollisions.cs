using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Whether products stop at each other. Walls stop them in any case.</summary>
sealed class ProductCollisions : Component
{
    const int Layers = 25;

    /// <summary>Layers that stop each other, and do not for now.</summary>
    readonly List<(int One, int Other)> parted = [];
    (int, int)? nests;

    static IEnumerable<(int One, int Other)> Pairs =>
        from one in Enumerable.Range(0, Layers)
        from other in Enumerable.Range(0, Layers)
        where one != RoomObjects.WallLayer && other != RoomObjects.WallLayer
        select (one, other);

    // The next designer must find the rules as this one did.
    protected override void OnDestroyed() => Set(true);

    public void Set(bool on)
    {
        var space = Object.World!.Space;
        nests ??= space.Nests;
        space.Nests = on ? nests : null;
        if (!on)
            parted.AddRange(Pairs.Where(pair => !space.Ignores(pair.One, pair.Other)));
        foreach (var (one, other) in parted)
            space.Ignore(one, other, !on);
        if (on)
            parted.Clear();
    }
}
