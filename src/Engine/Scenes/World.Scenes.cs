namespace Engine;

public sealed partial class World
{
    readonly List<(string Name, Func<IEnumerable<SceneObject>> Make)> scenes = [];
    (string Name, Func<IEnumerable<SceneObject>> Make)? requested;

    /// <summary>Everything of the new scene exists and is enabled, but has not had its first frame.</summary>
    public event Action<string>? SceneLoaded;

    /// <summary>While a scene is being put together, the objects whose components hear of it when it is whole.</summary>
    internal List<SceneObject>? Arriving { get; private set; }

    public string SceneName { get; private set; } = "";

    /// <summary>The place of the current scene among those that were declared, −1 for one that came with a package.</summary>
    public int SceneNumber => scenes.FindIndex(scene => scene.Name == SceneName);

    /// <summary>Whether a scene was declared: what would lead to a missing one is not offered.</summary>
    public bool HasScene(string name) => scenes.Exists(scene => scene.Name == name);

    public void DeclareScene(string name, Func<IEnumerable<SceneObject>> make) => scenes.Add((name, make));

    /// <summary>Asks for another scene. The caller's frame goes on to its end, then the new scene takes the old one's place.</summary>
    public void OpenScene(string name)
    {
        var found = scenes.Find(scene => scene.Name == name);
        if (found.Make is null)
            throw new ArgumentException($"There is no scene named \"{name}\".");
        requested = found;
    }

    public void OpenScene(int number) => requested = scenes[number];

    /// <summary>Opens a scene that is not among the declared ones, as showroom packages bring them.</summary>
    public void OpenScene(string name, Func<IEnumerable<SceneObject>> make) => requested = (name, make);

    void TakeRequestedScene()
    {
        if (requested is not { } scene)
            return;
        requested = null;
        foreach (var root in roots.ToArray())
            root.Destroy();
        Interface.EndDialogs();
        Bury();
        SceneName = scene.Name;
        RequestDraw();

        var arrived = Arriving = [];
        var whole = Guard(
            () =>
            {
                foreach (var root in scene.Make().ToArray())
                    Add(root);
            },
            $"scene {scene.Name}"
        );
        Arriving = null;
        SceneObject.TellComponents(arrived);
        if (!whole)
            return;
        foreach (var listener in Delegate.EnumerateInvocationList(SceneLoaded))
            Guard(() => listener(scene.Name));
        Bury();
    }
}
