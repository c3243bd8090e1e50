namespace Engine;

/// <summary>
/// The components that take part in one phase of the frame, in their order. A component that fails is logged and the rest go on.
/// </summary>
sealed class ComponentPhase<T>(Action<T> call)
    where T : class
{
    readonly List<Component?> items = [];
    readonly List<Component> arrived = [];
    bool holes;

    public void Add(Component component)
    {
        if (component is T)
            arrived.Add(component);
    }

    public void Remove(Component component)
    {
        if (component is not T || arrived.Remove(component))
            return;
        // The phase may be under way: leave a hole, it is closed before the next run.
        var at = items.IndexOf(component);
        if (at < 0)
            return;
        items[at] = null;
        holes = true;
    }

    public void Run()
    {
        if (holes)
        {
            items.RemoveAll(item => item is null);
            holes = false;
        }
        if (arrived.Count > 0)
        {
            items.AddRange(arrived);
            arrived.Clear();
            items.Sort((a, b) => World.ByOrder(a!, b!));
        }
        for (var i = 0; i < items.Count; i++)
        {
            var component = items[i];
            if (!component.Exists() || !component.Started)
                continue;
            try
            {
                call((T)(object)component);
            }
            catch (Exception error)
            {
                Log.Error(component, error);
            }
        }
    }
}
