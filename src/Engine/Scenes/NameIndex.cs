namespace Engine;

/// <summary>Objects by name and by tag, so that finds may run every frame.</summary>
sealed class NameIndex
{
    static readonly List<SceneObject> none = [];

    readonly Dictionary<string, List<SceneObject>> names = [];
    readonly Dictionary<string, List<SceneObject>> tags = [];

    public void Add(SceneObject item)
    {
        // Nobody finds what was destroyed, whatever it is named afterwards.
        if (item.Destroyed)
            return;
        Put(names, item.Name, item);
        if (item.Tag.Length > 0)
            Put(tags, item.Tag, item);
    }

    public void Remove(SceneObject item)
    {
        Take(names, item.Name, item);
        if (item.Tag.Length > 0)
            Take(tags, item.Tag, item);
    }

    // To be read only. As lists they are walked without taking memory, which counts in finds of every frame.
    public List<SceneObject> Named(string name) => names.GetValueOrDefault(name, none);

    public List<SceneObject> Tagged(string tag) => tags.GetValueOrDefault(tag, none);

    // Lists are kept in the order of creation.
    static void Put(Dictionary<string, List<SceneObject>> table, string key, SceneObject item)
    {
        if (!table.TryGetValue(key, out var list))
            table[key] = list = [];
        var at = list.Count;
        while (at > 0 && list[at - 1].Id > item.Id)
            at--;
        list.Insert(at, item);
    }

    static void Take(Dictionary<string, List<SceneObject>> table, string key, SceneObject item)
    {
        if (!table.TryGetValue(key, out var list))
            return;
        var at = list.BinarySearch(item, ById.Instance);
        if (at >= 0)
            list.RemoveAt(at);
        if (list.Count == 0)
            table.Remove(key);
    }

    sealed class ById : IComparer<SceneObject>
    {
        public static readonly ById Instance = new();

        public int Compare(SceneObject? a, SceneObject? b) => a!.Id.CompareTo(b!.Id);
    }
}
