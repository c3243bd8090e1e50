using System.Buffers;
using System.Numerics;

namespace Engine;

/// <summary>
/// Cells of one size in rows. Give <see cref="SmallestCell"/> for as many columns as fit, which then share the width; or
/// <see cref="Columns"/>; or <see cref="CellWidth"/>.
/// </summary>
public sealed class Grid : Group
{
    float smallestCell,
        cellWidth,
        cellHeight,
        heightShare,
        rowSpacing = float.NaN;
    int columns,
        mostColumns = int.MaxValue,
        expected;

    public float SmallestCell
    {
        get => smallestCell;
        set => Set(ref smallestCell, value);
    }
    public int Columns
    {
        get => columns;
        set => Set(ref columns, value);
    }
    public int MostColumns
    {
        get => mostColumns;
        set => Set(ref mostColumns, value);
    }
    public float CellWidth
    {
        get => cellWidth;
        set => Set(ref cellWidth, value);
    }

    /// <summary>0: as high as the highest cell of the row needs.</summary>
    public float CellHeight
    {
        get => cellHeight;
        set => Set(ref cellHeight, value);
    }

    /// <summary>A part of each cell's height that goes with its width, as pictures do.</summary>
    public float HeightShare
    {
        get => heightShare;
        set => Set(ref heightShare, value);
    }

    /// <summary>Cells that are still to be made: room is kept for them after the others. All cells need the same set height then.</summary>
    public int Expected
    {
        get => expected;
        set => Set(ref expected, value);
    }

    /// <summary>Between rows; the same as between columns unless it is set.</summary>
    public float RowSpacing
    {
        get => float.IsNaN(rowSpacing) ? Spacing : rowSpacing;
        set => Set(ref rowSpacing, value);
    }

    public override float WantedWidth() =>
        Padding.Across + (cellWidth > 0 ? cellWidth : smallestCell) * Math.Max(1, columns) + Math.Max(0, columns - 1) * Spacing;

    int ColumnsAt(float room)
    {
        if (columns > 0)
            return columns;
        var cell = cellWidth > 0 ? cellWidth : smallestCell;
        return cell <= 0 ? 1 : Math.Clamp((int)((room + Spacing + 0.01f) / (cell + Spacing)), 1, mostColumns);
    }

    /// <summary>How many cells begin above this height; only for cells of a set height.</summary>
    public int CellsDownTo(float y)
    {
        var room = Object.Rect.Size.X - Padding.Across;
        if (room <= 0)
            return 0;
        var count = ColumnsAt(room);
        return count * (int)MathF.Ceiling(Math.Max(0, y - Padding.Top) / RowLength(room, count));
    }

    /// <summary>Shared widths are whole pixels, or pictures in a row would differ in height.</summary>
    float CellAt(float room, int count)
    {
        var pixels = Object.World?.Interface.Scale ?? 1;
        return cellWidth > 0 ? cellWidth : MathF.Floor((room - (count - 1) * Spacing) / count * pixels + 0.01f) / pixels;
    }

    float RowLength(float room, int count) => cellHeight + heightShare * CellAt(room, count) + RowSpacing;

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var room = width - Padding.Across;
        var count = ColumnsAt(room);
        var cell = CellAt(room, count);
        var step = cellWidth > 0 || count == 1 ? cell + Spacing : (room - cell) / (count - 1);
        var row = ArrayPool<LayoutRect>.Shared.Rent(count);
        float y = Padding.Top - RowSpacing;
        var filled = 0;
        foreach (var child in Placed)
        {
            row[filled++] = child;
            if (filled < count)
                continue;
            y = PlaceRow(row.AsSpan(0, filled), y + RowSpacing, cell, step, place, mirrored);
            filled = 0;
        }
        if (filled > 0)
            y = PlaceRow(row.AsSpan(0, filled), y + RowSpacing, cell, step, place, mirrored);
        ArrayPool<LayoutRect>.Shared.Return(row, clearArray: true);
        if (expected > 0)
            y = Padding.Top + (Placed.Count + expected + count - 1) / count * RowLength(room, count) - RowSpacing;
        if (place is not null)
            Object.Rect.InOrder = Placed.Count == Object.Children.Count && RowSpacing >= 0;
        return Math.Max(y, Padding.Top) + Padding.Bottom;
    }

    float PlaceRow(Span<LayoutRect> row, float y, float cell, float step, Vector2? place, bool mirrored)
    {
        var height = cellHeight + heightShare * cell;
        if (height <= 0)
            foreach (var child in row)
                height = Math.Max(height, child.WantedHeight(cell));
        if (place is { } size)
            for (var i = 0; i < row.Length; i++)
                row[i].Place(Padding.Left + i * step, y, cell, height, size, mirrored);
        return y + height;
    }
}
