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
        try
        {
            yield return Wait.Seconds(CheckLength);
        }
        finally
        {
            positioned = true;
        }
    }

    // A new product goes off the walls that it reaches into. Later on only steps move it: whoever takes them back finds all where it stood.
    void IOverlapping.OverlapStays(BoxCollider other)
    {
        if (positioned || PlacedProducts.Current is null)
            return;
        if (this is OnWall || other.Object.Tag != "Wall" || Object.Tag != PlacedProducts.Tag)
            return;
        // The wall is in a hand: what it has met finds its place when it is let go.
        if (other.Object.Nearest<Appartment>() is { GridMode: true })
            return;
        // The members of a set keep their places in it, also while it hangs at the pointer.
        if (Object.Parent?.Get<ObjectProperties>() is not null || Repository.CurrentOrNone is { IsLoadProject: true })
            return;
        Standing.KeepOffWalls(Object);
    }

    void IOverlapping.OverlapEnds(BoxCollider other) { }
}
