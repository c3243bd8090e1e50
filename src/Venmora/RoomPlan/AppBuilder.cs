using Engine;

namespace Venmora.RoomPlan;

/// <summary>The floor plan: a closed chain of walls from which the room is built.</summary>
public sealed partial class AppBuilder : Component
{
    /// <summary>The room that the plan is for.</summary>
    public required Appartment Apartment { get; set; }
}
