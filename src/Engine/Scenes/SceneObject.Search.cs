namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>The object's first component of this type or derived from it.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in Components)
            if (component is T found)
                return found;
        return null;
    }

    public T Need<T>()
        where T : class => Get<T>() ?? throw new InvalidOperationException($"{Path} has no {typeof(T).Name}.");

    /// <summary>Hands out a component while the tree is written down: the tree and the references into it stay one expression.</summary>
    public SceneObject Keep<T>(out T component)
        where T : class
    {
        component = Need<T>();
        return this;
    }

    public SceneObject Keep(out SceneObject self) => self = this;

    public T Add<T>(T component)
        where T : Component
    {
        Components.Add(component);
        return component;
    }

    /// <summary>A child by name, or a path of names; hidden ones are found too.</summary>
    public SceneObject? Child(string path)
    {
        var (head, rest) = path.IndexOf('/') is var cut and >= 0 ? (path[..cut], path[(cut + 1)..]) : (path, null);
        foreach (var child in Children)
        {
            if (child.name != head)
                continue;
            if (rest is null)
                return child;
            if (child.Child(rest) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All components of a type on this object and below it: self first, depth first in child order.</summary>
    public IEnumerable<T> All<T>(bool hiddenToo = false)
        where T : class
    {
        // One walk for the whole tree: it is asked for so often that a walk for each object would fill the memory.
        var rows = new Stack<ChildList.Enumerator>();
        for (var item = this; item is not null; item = Next(rows))
        {
            if (!hiddenToo && !(item.World is null ? item.shown : item.ShownInTree))
                continue;
            foreach (var component in item.Components)
                if (component is T found)
                    yield return found;
            if (item.Children.Count > 0)
                rows.Push(item.Children.GetEnumerator());
        }
    }

    static SceneObject? Next(Stack<ChildList.Enumerator> rows)
    {
        while (rows.TryPop(out var row))
        {
            if (!row.MoveNext())
                continue;
            rows.Push(row);
            return row.Current;
        }
        return null;
    }

    public T? FirstBelow<T>(bool hiddenToo = false)
        where T : class
    {
        if (!hiddenToo && !(World is null ? shown : ShownInTree))
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in Children)
            if (child.FirstBelow<T>(hiddenToo) is { } found)
                return found;
        return null;
    }

    /// <summary>The nearest component of a type on this object or an ancestor.</summary>
    public T? Nearest<T>()
        where T : class => Get<T>() ?? parent?.Nearest<T>();

    /// <summary>Whether it is this object or lies somewhere below it.</summary>
    public bool IsIn(SceneObject tree)
    {
        for (var item = this; item is not null; item = item.parent)
            if (item == tree)
                return true;
        return false;
    }

    /// <summary>This object and all below it, depth first.</summary>
    public IEnumerable<SceneObject> Tree(bool hiddenToo = true)
    {
        if (!hiddenToo && !shown)
            yield break;
        yield return this;
        foreach (var child in Children)
        foreach (var item in child.Tree(hiddenToo))
            yield return item;
    }
}
