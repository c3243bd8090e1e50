using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>
/// A handle before the selected product by which the mouse turns it to any angle, as two fingers do. It catches where the product is in line
/// with a wall, or half-way between, and tells the degrees.
/// </summary>
public sealed class TurnHandle : Component, ILateUpdate, IPointer
{
    const float Size = 32, Catch = 4, Away = 1.2f;

    /// <summary>Pixels that it keeps from the middle of a product, so that small ones can still be touched.</summary>
    const float Apart = 72;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly Text told;
    Pose? before;

    public TurnHandle(Workbench bench, TouchControl touch)
    {
        (this.bench, this.touch) = (bench, touch);
        _ = new SceneObject("TurnHandle", this, new Image { Colour = Palette.Surface, Radius = Size / 2, Elevation = 2, Catches = true }, new Row { Align = Align.Centre, Justify = Align.Centre })
        {
            Rect = { Height = Size, MinWidth = Size },
            Children = { Ui.Icon("rotate-right", 18, Palette.Ink), Ui.Label("Degrees", "", TextStyle.Body.Amount).Keep(out told).Hidden() }
        }.Hidden();
        Object.Add(new Tooltip { Text = Texts.Of("Döndürmek için sürükleyin", "Drag to turn") });
        touch.Changed += Follow;
        bench.ToolsRested += Follow;
        bench.Modes.Changed += Follow;
    }

    void Follow() => Object.Shown = touch.selectedObject.OrNone() is { } product && product.Get<OnWall>() is null && product.Get<TBTwistToRotate>() is not null && !bench.ToolsRest && bench.Modes.Current is null;

    public override int Order => 10;

    void ILateUpdate.LateUpdate()
    {
        if (Camera.Main is not { } camera || touch.selectedObject.OrNone() is not { } product || product.Get<BoxCollider>() is not { } box) return;
        var foot = box.Middle with { Y = product.Position.Y } + Beside.FrontOf(product) * (box.Reach(Beside.FrontOf(product)) + Away);
        var (seen, centre) = (camera.WorldToScreen(foot), camera.WorldToScreen(box.Middle));
        var ui = Object.World!.Interface;
        var (at, view) = (ui.ToElement(Object.Parent!, new Vector2(seen.X, seen.Y)), Object.Parent!.Rect.Size);
        var off = at - ui.ToElement(Object.Parent!, new Vector2(centre.X, centre.Y));
        if (off.Length() is > 0 and < Apart) at += off * (Apart / off.Length() - 1);
        Object.Rect.Opacity = seen.Z > 0 ? 1 : 0;
        var corner = Vector2.Clamp(at - new Vector2(Size / 2), new Vector2(76, 12), view - new Vector2(12 + Size, 72 + Size));
        Object.Rect.Pin(0, 1, MathF.Round(ui.Mirrored ? view.X - corner.X - Object.Rect.Size.X : corner.X), -MathF.Round(corner.Y));
    }

    void IPointer.OnPointer(PointerEvent happened)
    {
        if (touch.selectedObject.OrNone() is not { } product || Camera.Main is not { } camera) return;
        if (happened.Kind == PointerKind.BeginDrag) before = Pose.Of(product);
        if (before is not { } from) return;
        if (happened.Kind is PointerKind.Drag) TurnTo(product, from, camera.ScreenRay(happened.Position));
        if (happened.Kind is PointerKind.BeginDrag or PointerKind.Drag) happened.Handled = true;
        told.Object.Shown = happened.Kind == PointerKind.Drag;
        if (happened.Kind != PointerKind.EndDrag) return;
        before = null;
        bench.Products.TellMoved(product, from);
    }

    void TurnTo(SceneObject product, Pose from, Ray ray)
    {
        var last = Pose.Of(product);
        from.Give(product);
        var middle = product.Need<BoxCollider>().Middle with { Y = product.Position.Y };
        if (ray.Direction.Y > -0.01f) return;
        var way = ray.At((middle.Y - ray.Origin.Y) / ray.Direction.Y) - middle;
        var wanted = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        var wall = bench.Room.NearestWall(middle)?.Wall.Object.WorldAngles.Y ?? 0;
        var steps = MathF.Round((wanted - wall) / 45) * 45;
        wanted = Math.Abs(wanted - wall - steps) < Catch ? wall + steps : MathF.Round(wanted);
        product.TurnAround(middle, Vector3.UnitY, wanted - product.WorldAngles.Y);
        if (!Standing.Settle(product, bench.Room)) last.Give(product);
        told.Content = $"{MathF.Round(((product.WorldAngles.Y - wall) % 360 + 360) % 360):0}°";
    }
}
