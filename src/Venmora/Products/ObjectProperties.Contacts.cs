using System.Collections;
using Engine;
using Venmora.Designer;
using Venmora.RoomPlan;

namespace Venmora.Products;

public partial class ObjectProperties : IOverlapping
{
    /// <summary>For how long a new product is not final.</summary>
    const double CheckLength = 1.75;

    /// <summary>While it lasts the design is not saved. A drag ends it.</summary>
    public IEnumerator CheckForCollision()
    {
        positioned = false;
        try { yield return Wait.Seconds(CheckLength); }
        finally { positioned = true; }
    }

    // However a product got into a wall, by being turned, resized or met by a wall that moves: it does not stay there.
    void IOverlapping.OverlapStays(BoxCollider other)
    {
        if (this is OnWall || other.Object.Tag != "Wall" || Object.Tag != PlacedProducts.Tag || PlacedProducts.Current is null) return;
        // The wall is in a hand: what it has met finds its place when it is let go.
        if (other.Object.Nearest<Appartment>() is { GridMode: true }) return;
        if (IsHeldBySet || Repository.CurrentOrNone is { IsLoadProject: true }) return;
        Standing.KeepOffWalls(Object);
    }

    void IOverlapping.OverlapEnds(BoxCollider other) { }

    /// <summary>The members of a set that is moved as a whole keep their places in it.</summary>
    bool IsHeldBySet => Object.Parent is { Tag: PlacedProducts.Tag } set && set.Get<BoxCollider>() is { Enabled: true };
}
