/*
 * Mirrors the plan's state onto four buttons at each change and deletes the last wall on
 * Control+Z.
 */
using Engine;

namespace Venmora.RoomPlan;

/// <summary>Shows which of the plan's tools are in use, and takes walls back by key.</summary>
public sealed class PlanToolStates : Component, IUpdate
{
    public required AppBuilder Plan { get; init; }
    public required Button Draw { get; init; }
    public required Button Choose { get; init; }
    public required Button RightAngles { get; init; }
    public required Button TakeBack { get; init; }
    public required WallEntry Entry { get; init; }

    protected override void OnEnabled()
    {
        Plan.Changed += Refresh;
        // Changes made while this was disabled were not heard, so the buttons are brought up to
        // date at once.
        Refresh();
    }

    protected override void OnDisabled() => Plan.Changed -= Refresh;

    void Refresh()
    {
        Draw.Active = Plan.building && Plan.DrawMode;
        // Also lit when DrawMode is on but the plan is no longer being built.
        Choose.Active = !Draw.Active;
        RightAngles.Active = Plan.PerpendicularMode;
        TakeBack.Interactable = Plan.blocks.Count > 0 || Plan.Begun is not null;
    }

    void IUpdate.Update()
    {
        var input = Object.World!.Input;
        // The key does nothing while a wall is current or the entry has been touched.
        if (input.Control && input.Pressed(Key.Z) && Plan.building && Plan.currentWall is null && Entry.IsUntouched) Plan.DeleteLastWall();
    }
}
