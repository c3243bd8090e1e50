/*
 * Keeps a parent's children in an array with spare room at its end and lets that array be changed
 * while somebody walks it. GetEnumerator hands out the current array with its count and marks it
 * as walked. Take and Move shift entries in place, so they first call Own, which swaps a walked
 * array for a clone and leaves the old one to the walk. Put writes behind the counts already
 * handed out and needs no clone. Add goes through the child's SetParent instead of touching the
 * array.
 */
using System.Collections;

namespace Engine;

/// <summary>
/// An object's children in order. Objects that are being destroyed have left it already. It may change while it is walked: the walk sees
/// the list as it was.
/// </summary>
public sealed class ChildList : IReadOnlyList<SceneObject>
{
    readonly SceneObject owner;
    SceneObject[] items = [];
    bool walked;

    internal ChildList(SceneObject owner) => this.owner = owner;

    public int Count { get; private set; }

    /// <summary>
    /// The cast turns a negative index into a huge number, so one comparison refuses both ends,
    /// spare slots included.
    /// </summary>
    public SceneObject this[int index] =>
        (uint)index < (uint)Count
            ? items[index]
            : throw new ArgumentOutOfRangeException(nameof(index), $"{owner.Path} has {Count} children.");

    public void Add(SceneObject child) => child.SetParent(owner);

    public int IndexOf(SceneObject child) => Array.IndexOf(items, child, 0, Count);

    internal void Put(SceneObject child)
    {
        // Appending leaves walks alone: they end at the count they began with.
        if (Count == items.Length)
            Array.Resize(ref items, Math.Max(4, Count * 2));
        items[Count++] = child;
    }

    internal void Take(SceneObject child)
    {
        var index = IndexOf(child);
        if (index < 0)
            return;
        Own();
        Array.Copy(items, index + 1, items, index, Count - index - 1);
        // Clearing the freed slot keeps the array from holding on to a child that has left.
        items[--Count] = null!;
    }

    /// <summary>
    /// The index is the child's final place: moving A to 2 in A B C D shifts B and C down and gives
    /// B C A D.
    /// </summary>
    internal void Move(SceneObject child, int index)
    {
        var from = IndexOf(child);
        index = Math.Clamp(index, 0, Count - 1);
        if (from < 0 || from == index)
            return;
        Own();
        if (from < index)
            Array.Copy(items, from + 1, items, from, index - from);
        else
            Array.Copy(items, index, items, index + 1, from - index);
        items[index] = child;
        if (owner.HasRect)
            owner.Rect.ContentChanged();
    }

    /// <summary>The interface elements that reach into a stretch, among children that lie below each other.</summary>
    internal (int From, int To) Between(float top, float bottom)
    {
        // Binary search for the first child whose chosen edge is at or below y, or Count if there
        // is none; it relies on both edges growing with the index.
        int First(float y, bool lowerEdge)
        {
            var (low, high) = (0, Count);
            while (low < high)
            {
                var middle = (low + high) / 2;
                var rect = items[middle].Rect;
                if (rect.Corner.Y + (lowerEdge ? rect.Size.Y : 0) < y)
                    low = middle + 1;
                else
                    high = middle;
            }
            return low;
        }
        // From is included, To is not. With rows 10 high at 0, 10 and 20, the stretch 12 to 20
        // gives (1, 2): the second row alone.
        return (First(top, lowerEdge: true), First(bottom, lowerEdge: false));
    }

    void Own()
    {
        if (walked)
            items = (SceneObject[])items.Clone();
        // No walk has seen the clone yet, so further changes go straight into it until the next
        // walk begins.
        walked = false;
    }

    public Enumerator GetEnumerator()
    {
        walked = true;
        return new Enumerator(items, Count);
    }

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public struct Enumerator : IEnumerator<SceneObject>
    {
        readonly SceneObject[] items;
        readonly int count;
        int next;

        internal Enumerator(SceneObject[] items, int count) => (this.items, this.count) = (items, count);

        public readonly SceneObject Current => items[next - 1];
        readonly object IEnumerator.Current => Current;

        public bool MoveNext() => next++ < count;

        public void Reset() => next = 0;

        public readonly void Dispose() { }
    }
}
