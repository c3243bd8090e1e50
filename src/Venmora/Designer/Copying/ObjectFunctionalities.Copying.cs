using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <remarks>Copying for those who know it by these names.</remarks>
public sealed partial class ObjectFunctionalities
{
    public required ProductCopies Copies { get; init; }
    public required CopyPanel CopyPanel { get; init; }

    public IReadOnlyList<SceneObject> copiedObjects => Copies.Made;

    public void CopySelectedObject() => CopyPanel.Open();

    /// <summary>A product is copied to its own left, right, back or front; a group along the room: right, left, away and closer.</summary>
    public string? CopyButtons(int xy, float gap = 0, int count = 1)
    {
        if (Grouped is not [var first, ..]) return null;
        var way = xy switch { 1 => -Vector3.UnitX, 2 => Vector3.UnitX, 3 => -Vector3.UnitZ, _ => Vector3.UnitZ };
        return Copies.Make(Grouped.Count > 1 ? -way : first.DirectionToWorld(way), gap, count);
    }

    /// <summary>To the right 1 or left 2.</summary>
    public string? CopyButtonsOnWall(int xy, float gap = 0, int count = 1) =>
        Grouped is [var item] && item.Get<OnWall>() is not null ? Copies.Make(xy == 1 ? item.Right : -item.Right, gap, count) : null;

    /// <summary>In metres.</summary>
    public string? repeatObject(float length, float overlap = 0) => Copies.Repeat(length, overlap);
}
