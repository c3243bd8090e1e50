using Engine;
using Venmora.RoomPlan;

namespace Venmora.Designer;

/// <summary>Which kinds of products stop each other. Walls and floor stop them all.</summary>
static class ContactRules
{
    /// <summary>Layers of whole products.</summary>
    public const int Seats = 6,
        Tables = 7,
        Usual = 8,
        Loose = 23,
        Sets = 24;

    /// <summary>Whether the user lets products go through each other.</summary>
    public static bool Rest(Space space) => space.Ignores(Usual, Usual);

    public static void Set(Space space)
    {
        // Chairs go under tables, but no table grows through a chair.
        space.Ignore(Seats, Tables, true);
        space.Nests = (Seats, Tables);
        for (var other = 0; other < 32; other++)
        {
            if (other is RoomObjects.WallLayer or RoomObjects.FloorLayer)
                continue;
            // Rugs lie under things and vases stand on them; of a set its members stop others, not the box around it.
            space.Ignore(Loose, other, true);
            space.Ignore(Sets, other, true);
        }
    }
}
