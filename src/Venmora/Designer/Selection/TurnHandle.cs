/*
 * Follow decides on events whether the handle is shown at all; LateUpdate then places it in front
 * of the selected product and makes it transparent where it would mislead. A left drag arrives in
 * OnPointer, which begins the turn, aims it at the floor point under the pointer and ends it. The
 * angle and whether a turn is on are kept by the shared FreeTurning, not here.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// A handle before the selected product by which the mouse turns it, or its group, as two fingers do. It tells the degrees meanwhile.
/// </summary>
public sealed class TurnHandle : Component, ILateUpdate, IPointer
{
    const float Size = 32,
        Away = 1.2f,
        TooFar = 120;

    /// <summary>Pixels that it keeps from the middle of a product, so that small ones can still be touched.</summary>
    const float Apart = 72;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly ProductGroup group;
    readonly FreeTurning turning;
    readonly Text told;

    public TurnHandle(Workbench bench, TouchControl touch, ProductGroup group, FreeTurning turning)
    {
        (this.bench, this.touch, this.group, this.turning) = (bench, touch, group, turning);
        _ = new SceneObject(
            "TurnHandle",
            this,
            new Image
            {
                Colour = Palette.Surface,
                Radius = Size / 2,
                Elevation = 2,
                Catches = true,
            },
            new Row { Align = Align.Centre, Justify = Align.Centre }
        )
        {
            Rect = { Height = Size, MinWidth = Size },
            Children = { Ui.Icon("rotate-right", 18, Palette.Ink), Ui.Label("Degrees", "", TextStyle.Body.Amount).Keep(out told).Hidden() },
        }.Hidden();
        Object.Add(new Tooltip { Text = Texts.Of("Döndürmek için sürükleyin", "Drag to turn") });
        touch.Changed += Follow;
        bench.ToolsRested += Follow;
        bench.Modes.Changed += Follow;
        bench.Endings.Add(Ending.Carried, turning.GiveUp);
    }

    /// <summary>
    /// An open mode hides the handle unless the group is on. What hangs on a wall or has no
    /// TBTwistToRotate gets none.
    /// </summary>
    void Follow() =>
        Object.Shown =
            touch.selectedObject.OrNone() is { } product
            && product.Get<OnWall>() is null
            && product.Get<TBTwistToRotate>() is not null
            && !bench.ToolsRest
            && (bench.Modes.Current is null || group.On);

    public override int Order => 10;

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera || touch.selectedObject.OrNone() is not { } product || product.Get<BoxCollider>() is not { } box)
            return;
        var foot = box.Middle with { Y = product.Position.Y } + Beside.FrontOf(product) * (box.Reach(Beside.FrontOf(product)) + Away);
        var (seen, centre) = (camera.WorldToScreen(foot), camera.WorldToScreen(box.Middle));
        var ui = Object.World!.Interface;
        var at = ui.ToElement(Object.Parent!, new Vector2(seen.X, seen.Y));
        var off = at - ui.ToElement(Object.Parent!, new Vector2(centre.X, centre.Y));
        // Too near the middle, it is pushed out in the same direction to exactly Apart: an offset
        // of 24 grows by 72 / 24 - 1 = 2 times itself, to 72. Zero is left out, as it has no
        // direction and would be divided by.
        if (off.Length() is > 0 and < Apart)
            at += off * (Apart / off.Length() - 1);
        at -= new Vector2(Size / 2);
        // Where bars keep it far from the product nobody would know what it turns.
        var (corner, view) = ui.PlaceOf(Object.Parent!);
        // The wanted corner is clamped to the view first, so that stopping at the edge of the view
        // does not count as lost, only ending up more than TooFar from there.
        var lost = Vector2.Distance(ui.PlaceOf(Object).Corner, corner + Vector2.Clamp(at, Vector2.Zero, view - new Vector2(Size))) > TooFar;
        Object.Rect.Opacity = seen.Z > 0 && !group.IsDragged && !lost ? 1 : 0;
        Object.Parent!.Need<Floating>().Follow(Object, new Vector2(MathF.Round(at.X), MathF.Round(at.Y)));
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (happened is { Kind: PointerKind.BeginDrag, Button: MouseButton.Left })
            turning.Begin();
        // A drag with another button begins no turn and stops here, as does the rest of a drag
        // whose turn is no longer on.
        if (!turning.On)
            return;
        if (happened.Kind is PointerKind.BeginDrag or PointerKind.Drag)
            happened.Handled = true;
        if (happened.Kind is PointerKind.Drag && OnFloor(happened.Position) is { } place)
            turning.Towards(place);
        told.Object.Shown = happened.Kind == PointerKind.Drag;
        told.Content = $"{turning.Degrees:0}°";
        if (happened.Kind == PointerKind.EndDrag)
            turning.End();
    }

    Vector3? OnFloor(Vector2 pointer)
    {
        // Level or rising rays never meet the floor ahead, and nearly level ones would meet it
        // very far away.
        if (touch.selectedObject.OrNone() is not { } product || Camera.Main?.ScreenRay(pointer) is not { Direction.Y: < -0.01f } ray)
            return null;
        // From a height of 1.6 with Direction.Y at -0.5 and the product at 0, the distance is -1.6
        // / -0.5 = 3.2.
        return ray.At((product.Position.Y - ray.Origin.Y) / ray.Direction.Y);
    }
}
