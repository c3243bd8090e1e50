using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer.Measure;

/// <summary>Thin lines that show with what something on a wall is in line, while it is moved or about to be hung there.</summary>
public sealed class GuideLines : Graphic, ILateUpdate
{
    readonly Func<OnWall?> held;
    readonly List<(Vector2 From, Vector2 To)> lines = [];

    /// <param name="held">What a hand moves along a wall now.</param>
    public GuideLines(Func<OnWall?> held)
    {
        this.held = held;
        _ = new SceneObject("GuideLines", this).Filling();
    }

    /// <summary>What is shown, from the view's upper left corner.</summary>
    internal IReadOnlyList<(Vector2 From, Vector2 To)> Lines => lines;

    public override int Order => 10;

    void ILateUpdate.LateUpdate()
    {
        var item = held();
        if (item is null && lines.Count == 0)
            return;
        lines.Clear();
        if (item is { app: { } room } && Camera.Main is { } camera)
            foreach (var (from, to) in room.LinesOf(item))
                if (OnScreen(camera, from) is { } start && OnScreen(camera, to) is { } end)
                    lines.Add((start, end));
        Redraw();
    }

    Vector2? OnScreen(Camera camera, Vector3 point) =>
        camera.WorldToScreen(point) is { Z: > 0 } at ? Object.World!.Interface.ToElement(Object, new Vector2(at.X, at.Y)) : null;

    protected override void Draw(Painter painter, Vector2 size)
    {
        foreach (var (from, to) in lines)
        {
            painter.Line(from, to, Colour.White.WithOpacity(0.75f), 3.5f);
            painter.Line(from, to, Palette.AccentLine, 1.5f);
        }
    }
}
