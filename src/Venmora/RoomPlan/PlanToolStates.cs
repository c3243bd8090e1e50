using Engine;

namespace Venmora.RoomPlan;

/// <summary>Shows which of the plan's tools are in use, and lets keys do the same as the buttons.</summary>
public sealed class PlanToolStates : Component, IUpdate
{
    public required AppBuilder Plan { get; init; }
    public required Button Draw { get; init; }
    public required Button Choose { get; init; }
    public required Button RightAngles { get; init; }
    public required Button TakeBack { get; init; }
    public required Action<bool> UseDrawMode { get; init; }

    protected override void OnEnabled()
    {
        Plan.Changed += Refresh;
        Refresh();
    }

    protected override void OnDisabled() => Plan.Changed -= Refresh;

    void Refresh()
    {
        Draw.Active = Plan.building && Plan.DrawMode;
        Choose.Active = !Draw.Active;
        RightAngles.Active = Plan.PerpendicularMode;
        TakeBack.Interactable = Plan.blocks.Count > 0;
    }

    void IUpdate.Update()
    {
        var world = Object.World!;
        var input = world.Input;
        if (input.Typing || input.Control || Plan.currentWall is not null) return;
        if (input.Pressed(Key.R)) Plan.SetPerpendicularMode();
        else if (input.Pressed(Key.D)) UseDrawMode(true);
        else if (input.Pressed(Key.V)) UseDrawMode(false);
        else if (input.Pressed(Key.Backspace)) Plan.DeleteLastWall();
    }
}
