using System.Collections;

namespace Engine;

/// <summary>An object's components in the order they were added.</summary>
public sealed class ComponentList : IReadOnlyList<Component>
{
    readonly SceneObject owner;
    Component[] items = [];

    internal ComponentList(SceneObject owner) => this.owner = owner;

    public int Count => items.Length;
    public Component this[int index] => items[index];

    /// <summary>Adds a component; on an object that is shown it is created and enabled before the call returns.</summary>
    public void Add(Component component)
    {
        if (component.HasObject)
            throw new InvalidOperationException($"A {component.GetType().Name} belongs to {component.Object.Path} already.");
        items = [.. items, component];
        component.Attach(owner);
        if (!owner.ShownInTree)
            return;
        if (owner.World is { Arriving: { } later })
        {
            later.Add(owner);
            return;
        }
        component.Create();
        component.Refresh();
    }

    internal void Take(Component component) => items = Array.FindAll(items, item => item != component);

    // The array is replaced, never changed, so a walk may add and remove components.
    public Enumerator GetEnumerator() => new(items);

    IEnumerator<Component> IEnumerable<Component>.GetEnumerator() => ((IEnumerable<Component>)items).GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => items.GetEnumerator();

    public struct Enumerator
    {
        readonly Component[] items;
        int next;

        internal Enumerator(Component[] items) => this.items = items;

        public readonly Component Current => items[next - 1];

        public bool MoveNext() => next++ < items.Length;
    }
}
