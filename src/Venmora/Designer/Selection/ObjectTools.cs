using System.Numerics;
using Engine;

namespace Venmora.Designer;

/// <summary>A tool for the selected product. One that the product never needs is missing.</summary>
/// <param name="Needed">Whether a product needs it; all do when left out.</param>
public sealed record ProductTool(SceneObject Button, Func<SceneObject, bool>? Needed = null);

/// <summary>The bar with the tools of the selected product. It floats above the product, or below it where that is not free.</summary>
public sealed class ObjectTools : Component, ILateUpdate
{
    const float Away = 16;

    readonly Workbench bench;
    readonly TouchControl touch;
    readonly ProductTool[] tools;
    readonly Func<bool> moving;

    /// <param name="moving">Whether a hand is moving the product: the tools are out of the way then.</param>
    public ObjectTools(Workbench bench, TouchControl touch, Func<bool> moving, params ProductTool[] tools)
    {
        (this.bench, this.touch, this.moving, this.tools) = (bench, touch, moving, tools);
        Bars.Tools("ObjectTools", upright: false, [.. tools.Select(tool => tool.Button)]).Hidden().Add(this);
        touch.Changed += Follow;
        bench.ToolsRested += Follow;
        bench.Modes.Changed += Follow;
    }

    void Follow()
    {
        var product = touch.selectedObject.OrNone();
        if (product is not null)
            foreach (var tool in tools)
                tool.Button.Shown = tool.Needed?.Invoke(product) ?? true;
        Object.Shown = product is not null && !bench.ToolsRest && bench.Modes.Current is null or { WithTools: true };
    }

    public override int Order => 10;

    void ILateUpdate.LateUpdate()
    {
        if (
            Camera.Main is not { } camera
            || touch.selectedObject.OrNone() is not { } product
            || SeenOf(product, camera) is not var (low, high)
        )
            return;
        var ui = Object.World!.Interface;
        if (moving())
        {
            Object.Rect.Opacity = 0;
            return;
        }
        // Who clicks a tool several times finds it where it was.
        if (Object.Rect.Opacity == 1 && ui.IsHovered(Object))
            return;
        Object.Rect.Opacity = 1;
        // Both count from the upper left corner of what the tools float in.
        var top = ui.ToElement(Object.Parent!, new Vector2(low.X, high.Y));
        var bottom = ui.ToElement(Object.Parent!, new Vector2(high.X, low.Y));
        var (x, height) = (MathF.Round((top.X + bottom.X - Object.Rect.Size.X) / 2), Object.Rect.Size.Y);
        var (above, below) = (MathF.Round(top.Y - Away - height), MathF.Round(bottom.Y + Away));
        // Also past a length that is written there.
        Object
            .Parent!.Need<Floating>()
            .Follow(Object, new(x, above), new(x, below), new(x, above - Away - height), new(x, below + Away + height));
    }

    /// <summary>
    /// The part of the window that the product takes up, in pixels from the lower left; nothing when it is behind the camera.
    /// </summary>
    static (Vector2 Low, Vector2 High)? SeenOf(SceneObject product, Camera camera)
    {
        if (product.Get<BoxCollider>() is not { } box)
            return null;
        var (low, high, half) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), box.Size / 2);
        for (var i = 0; i < 8; i++)
        {
            var corner =
                box.Centre + new Vector3((i & 1) == 0 ? half.X : -half.X, (i & 2) == 0 ? half.Y : -half.Y, (i & 4) == 0 ? half.Z : -half.Z);
            var seen = camera.WorldToScreen(product.PointToWorld(corner));
            if (seen.Z <= 0)
                return null;
            (low, high) = (Vector2.Min(low, new(seen.X, seen.Y)), Vector2.Max(high, new(seen.X, seen.Y)));
        }
        return (low, high);
    }
}
