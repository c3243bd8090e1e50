/*
 * Holds the base on which groups such as Flow and Grid build: spacing, padding and a filtered walk
 * over the children. A changed setting goes through Set, which makes the layout stale. LayoutRect
 * then measures through WantedWidth and WantedHeight, and LayoutPass calls Arrange with the final
 * size.
 */
using System.Numerics;

namespace Engine;

public enum Align
{
    Start,
    Centre,
    End,
    Stretch,
}

/// <summary>The room a group leaves inside its edges.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public Insets(float all)
        : this(all, all, all, all) { }

    public Insets(float sides, float ends)
        : this(sides, ends, sides, ends) { }

    public float Across => Left + Right;
    public float Down => Top + Bottom;

    public static implicit operator Insets(float all) => new(all);

    /// <summary>
    /// Sides come first: (12, 8) gives 12 left and right, 8 above and below.
    /// </summary>
    public static implicit operator Insets((float Sides, float Ends) both) => new(both.Sides, both.Ends);
}

/// <summary>What rows, columns, grids and flows have in common: they place the children that are shown and not free.</summary>
public abstract class Group : Component, IMeasured, IArranges
{
    Insets padding;
    float spacing;

    public Insets Padding
    {
        get => padding;
        set => Set(ref padding, value);
    }
    public float Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    /// <summary>
    /// Equal values stop here, so that setting the same one again costs no layout; NaN counts as
    /// equal to NaN. Without an object there is no rect to tell yet, and only the field changes.
    /// </summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (HasObject)
            Object.Rect.Changed();
    }

    public abstract float WantedWidth();
    public abstract float WantedHeight(float width);
    public abstract void Arrange(Vector2 size, bool mirrored);

    /// <summary>What the children need in one line.</summary>
    protected float WidthSideBySide()
    {
        float total = Padding.Across,
            count = 0;
        foreach (var child in Placed)
        {
            total += child.WantedWidth();
            count++;
        }
        // Gaps lie only between children: widths 40, 50 and 60 with spacing 8 and no padding give
        // 166. Without children only the padding is left.
        return total + Math.Max(0, count - 1) * Spacing;
    }

    /// <summary>The children that the group places.</summary>
    protected Members Placed => new(Object.Children);

    protected readonly struct Members(ChildList children)
    {
        public MemberWalk GetEnumerator() => new(children.GetEnumerator());

        /// <summary>
        /// Walks the children anew at each call, so keep it in a local for loops.
        /// </summary>
        public int Count
        {
            get
            {
                var count = 0;
                foreach (var _ in this)
                    count++;
                return count;
            }
        }
    }

    protected struct MemberWalk(ChildList.Enumerator all)
    {
        public readonly LayoutRect Current => all.Current.Rect;

        public bool MoveNext()
        {
            // Free children are left out because LayoutPass places them by their anchors.
            while (all.MoveNext())
                if (all.Current.Shown && !all.Current.Rect.Free)
                    return true;
            return false;
        }
    }
}
