namespace Engine;

/// <summary>What the drawer looks at: everything visible that is enabled, sorted by kind.</summary>
sealed class SceneContents
{
    public readonly List<Camera> Cameras = [];
    public readonly List<MeshRenderer> Meshes = [];
    public readonly List<Sun> Suns = [];
    public readonly List<Lamp> Lamps = [];
    public readonly List<SkyLight> Skies = [];
    public readonly List<ShadowProjector> Projectors = [];
    public readonly List<WorldText> Texts = [];

    static int last;

    /// <summary>Counts arrivals and departures; no two worlds ever have the same.</summary>
    public int Version { get; private set; } = ++last;

    public void Add(DrawnComponent component) => Change(component, arrives: true);

    public void Remove(DrawnComponent component) => Change(component, arrives: false);

    void Change(DrawnComponent component, bool arrives)
    {
        Version = ++last;
        switch (component)
        {
            case MeshRenderer mesh:
                Put(Meshes, mesh, arrives);
                break;
            case Camera camera:
                Put(Cameras, camera, arrives);
                break;
            case Sun sun:
                Put(Suns, sun, arrives);
                break;
            case Lamp lamp:
                Put(Lamps, lamp, arrives);
                break;
            case SkyLight sky:
                Put(Skies, sky, arrives);
                break;
            case ShadowProjector projector:
                Put(Projectors, projector, arrives);
                break;
            case WorldText text:
                Put(Texts, text, arrives);
                break;
        }
    }

    static void Put<T>(List<T> list, T item, bool arrives)
        where T : DrawnComponent
    {
        if (arrives)
        {
            item.Slot = list.Count;
            list.Add(item);
            return;
        }
        // The last one takes the free place: leaving a room must not cost the square of its size.
        var last = list[^1];
        list[item.Slot] = last;
        last.Slot = item.Slot;
        list.RemoveAt(list.Count - 1);
    }
}
