using System.Numerics;

namespace Engine;

/// <summary>
/// Cells of one size in rows. Give <see cref="SmallestCell"/> for as many columns as fit, which then share the width; or
/// <see cref="Columns"/>; or <see cref="CellWidth"/>.
/// </summary>
public sealed class Grid : Group
{
    float smallestCell, cellWidth, cellHeight, heightShare, rowSpacing = float.NaN;
    int columns, mostColumns = int.MaxValue;

    public float SmallestCell { get => smallestCell; set => Set(ref smallestCell, value); }
    public int Columns { get => columns; set => Set(ref columns, value); }
    public int MostColumns { get => mostColumns; set => Set(ref mostColumns, value); }
    public float CellWidth { get => cellWidth; set => Set(ref cellWidth, value); }

    /// <summary>0: as high as the highest cell of the row needs.</summary>
    public float CellHeight { get => cellHeight; set => Set(ref cellHeight, value); }

    /// <summary>A part of each cell's height that goes with its width, as pictures do.</summary>
    public float HeightShare { get => heightShare; set => Set(ref heightShare, value); }

    /// <summary>Between rows; the same as between columns unless it is set.</summary>
    public float RowSpacing { get => float.IsNaN(rowSpacing) ? Spacing : rowSpacing; set => Set(ref rowSpacing, value); }

    public override float WantedWidth() =>
        Padding.Across + (cellWidth > 0 ? cellWidth : smallestCell) * Math.Max(1, columns) + Math.Max(0, columns - 1) * Spacing;

    int ColumnsAt(float room)
    {
        if (columns > 0) return columns;
        var cell = cellWidth > 0 ? cellWidth : smallestCell;
        return cell <= 0 ? 1 : Math.Clamp((int)((room + Spacing + 0.01f) / (cell + Spacing)), 1, mostColumns);
    }

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var room = width - Padding.Across;
        var count = ColumnsAt(room);
        var cell = cellWidth > 0 ? cellWidth : (room - (count - 1) * Spacing) / count;
        float y = Padding.Top, rowHeight = 0;
        var column = 0;
        foreach (var child in Placed)
        {
            if (column == count)
            {
                y += rowHeight + RowSpacing;
                (column, rowHeight) = (0, 0);
            }
            var height = cellHeight > 0 || heightShare > 0 ? cellHeight + heightShare * cell : child.WantedHeight(cell);
            rowHeight = Math.Max(rowHeight, height);
            if (place is { } size) child.Place(Padding.Left + column * (cell + Spacing), y, cell, height, size, mirrored);
            column++;
        }
        return y + rowHeight + Padding.Bottom;
    }
}
