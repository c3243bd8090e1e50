/*
 * Measures and places news cards with one routine: WantedHeight runs Walk without a size, so
 * nothing is moved, and Arrange runs it with one. Because both take the same path, the height
 * asked for always fits the places given.
 */
using System.Numerics;
using Engine;

namespace Venmora.Browsing;

/// <summary>
/// Cards in columns that begin at different heights. Two plain cards in a row share a cell. A single column gives each card the height that
/// its picture asks for.
/// </summary>
sealed class StaggeredGrid : Group
{
    LandscapeSettings settings = new();
    IReadOnlyList<int> offsets = [0];

    public LandscapeSettings Settings
    {
        get => settings;
        set => Set(ref settings, value);
    }

    /// <summary>How much lower than others each column begins, in half pixels.</summary>
    public IReadOnlyList<int> Offsets
    {
        get => offsets;
        set => Set(ref offsets, value);
    }

    public override float WantedWidth() => settings.CellSize.X;

    public override float WantedHeight(float width) => Walk(width, null, false);

    public override void Arrange(Vector2 size, bool mirrored) => Walk(size.X, size, mirrored);

    float Walk(float width, Vector2? place, bool mirrored)
    {
        var (cell, space) = (settings.CellSize, settings.CellSpace);
        // With cells of 256 and gaps of 20, a width of 1084 gives 1104 / 276 = 4 columns. Offsets
        // needs at least one entry, as Clamp throws when its maximum is below 1.
        var columns = Math.Clamp((int)((width + space.X) / (cell.X + space.X)), 1, Math.Min(settings.ColumnCount, offsets.Count));
        var across = (width - (columns - 1) * space.X) / columns;
        var highest = offsets.Take(columns).Min();
        var (index, end) = (0, 0f);
        (NewsCard Card, Vector2 Place)? pending = null;
        foreach (var item in Object.Children)
        {
            if (item.Get<NewsCard>() is not { } card)
                continue;
            if (columns == 1)
            {
                var high = card.HeightAt(across);
                Put(card, new Vector2(0, end), across, high);
                end += high + space.Y;
                continue;
            }
            // Row positions are multiples of this height, so all cards of one grid need the same
            // WordsHeight.
            var height = cell.Y * across / cell.X + card.WordsHeight;
            if (card.IsPlain && pending is var (first, at))
            {
                var half = (across - space.X) / 2;
                Put(first, at, half, height);
                Put(card, at + new Vector2(half + space.X, 0), half, height);
                pending = null;
                continue;
            }
            var (column, row) = (index % columns, index / columns);
            // Taking off the smallest offset lets the highest column begin at 0; offsets of 10 and
            // 90 give 0 and 40.
            var corner = new Vector2(column * (across + space.X), row * (height + space.Y) + (offsets[column] - highest) / 2f);
            Put(card, corner, across, height);
            // A plain card first fills its cell; if the next card is plain too, both are put again
            // as halves and index stays.
            pending = card.IsPlain ? (card, corner) : null;
            end = Math.Max(end, corner.Y + height + space.Y);
            index++;
        }
        return Math.Max(0, end - space.Y);

        void Put(NewsCard card, Vector2 corner, float wide, float high)
        {
            if (place is { } size)
                card.Object.Rect.Place(corner.X, corner.Y, wide, high, size, mirrored);
        }
    }
}
