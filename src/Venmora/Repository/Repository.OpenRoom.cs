using System.Collections;
using Engine;
using Venmora.RoomPlan;

namespace Venmora;

public sealed partial class Repository
{
    AppBuilder? plan;
    SceneObject? roomCreatePanel;

    /// <summary>The open designer's floor plan, once the session has handed the designer its room; those of closed designers do not count.</summary>
    public AppBuilder? AppBuilder { get => plan.OrNone(); set => plan = value; }

    public Appartment? Apartment => AppBuilder?.Apartment;

    /// <summary>Where a new room is made.</summary>
    public SceneObject? RoomCreatePanel { get => roomCreatePanel.OrNone(); set => roomCreatePanel = value; }
}
