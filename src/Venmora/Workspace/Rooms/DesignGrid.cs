using System.Numerics;
using Engine;

namespace Venmora.Workspace;

/// <summary>
/// The designs of a room: the first one large, the others beside it and then below. In a small window all are alike, in a tall one the
/// first takes the whole width.
/// </summary>
public sealed class DesignGrid : Group
{
    /// <summary>A small card's picture as a part of its width, and the height of the words below.</summary>
    const float PictureShare = 0.46f,
        Words = 58;

    /// <summary>The picture of a room's only design.</summary>
    const float AlonePictureShare = 0.52f;

    /// <summary>The rows that the first card takes.</summary>
    const int LargeRows = 3;

    public override float WantedWidth() => 0;

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        if (Placed.Count == 1)
            return PlaceAlone(width, place, mirrored);
        var shape = Object.World?.Interface.Shape ?? WindowShape.Wide;
        var columns = shape == WindowShape.Small ? 2 : 3;
        var (across, down) = shape switch
        {
            WindowShape.Wide => (2, LargeRows),
            WindowShape.Tall => (3, LargeRows),
            _ => (1, 1),
        };
        var cell = new Vector2((width - Padding.Across - (columns - 1) * Spacing) / columns, 0);
        cell.Y = MathF.Round(cell.X * PictureShare) + Words;
        if (shape == WindowShape.Small)
            cell.Y += 34;

        var (index, bottom) = (0, 0);
        foreach (var child in Placed)
        {
            var first = index == 0;
            // The cells beside the first card come next, then whole rows below it.
            var beside = (columns - across) * down;
            var (column, row) =
                first ? (0, 0)
                : index <= beside ? (across + (index - 1) % (columns - across), (index - 1) / (columns - across))
                : ((index - 1 - beside) % columns, down + (index - 1 - beside) / columns);
            var (wide, high) = first ? (across, down) : (1, 1);
            if (place is { } size)
                child.Place(
                    Padding.Left + column * (cell.X + Spacing),
                    Padding.Top + row * (cell.Y + Spacing),
                    wide * (cell.X + Spacing) - Spacing,
                    high * (cell.Y + Spacing) - Spacing,
                    size,
                    mirrored
                );
            bottom = Math.Max(bottom, row + high);
            index++;
        }
        return Padding.Down + Math.Max(0, bottom * (cell.Y + Spacing) - Spacing);
    }

    float PlaceAlone(float width, Vector2? place, bool mirrored)
    {
        var room = width - Padding.Across;
        var height = MathF.Round(room * AlonePictureShare) + DesignCard.LatestWords;
        foreach (var child in Placed)
            if (place is { } size)
                child.Place(Padding.Left, Padding.Top, room, height, size, mirrored);
        return Padding.Down + height;
    }
}
