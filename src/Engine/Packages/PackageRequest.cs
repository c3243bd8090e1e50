namespace Engine;

/// <summary>
/// A scene that came with a package, to be opened with <see cref="World.OpenScene(string, Func{IEnumerable{SceneObject}})"/>.
/// </summary>
public sealed record PackageScene(string Name, Func<IEnumerable<SceneObject>> Make);

/// <summary>
/// Somebody's wish for a package. Any number of them may ask for the same one at the same time. What was taken from a package lives on
/// when the request is released.
/// </summary>
public sealed class PackageRequest : IWait
{
    PackageLoad? load;
    SceneObject[]? templates;
    string error = "";

    internal PackageRequest(PackageLoad load) => this.load = load;

    public bool Done => load is null || load.Finished;

    /// <summary>The share that has arrived, from 0 to 1.</summary>
    public float Progress => load?.Progress ?? 1;

    /// <summary>Empty after success; it begins with the status number where the server refused.</summary>
    public string Error => load is { Finished: true } ? load.Error : error;
    public bool Failed => Error.Length > 0;

    /// <summary>Nobody could say whether there is such a package; otherwise asking again is of no use.</summary>
    public bool NotReached => load is { Finished: true, NotReached: true };

    /// <summary>
    /// The objects of the first scene in the package's order, outside the world. They are this request's own: changes show in copies made
    /// of them and nowhere else.
    /// </summary>
    public IReadOnlyList<SceneObject> Templates => templates ??= Content is { Scenes: [var first, ..] } ? Copies(first.Roots) : [];

    public IReadOnlyList<Material> Materials => Content?.Materials ?? [];

    /// <summary>Templates first, then materials.</summary>
    public IReadOnlyList<object> All => [.. Templates, .. Materials];

    /// <summary>The first of <see cref="All"/>: the product, or the material of a package that holds only materials.</summary>
    public object? Main => Templates.Count > 0 ? Templates[0] : Materials.FirstOrDefault();

    public IReadOnlyList<PackageScene> Scenes =>
        Content is not { } content ? [] : [.. content.Scenes.Select(scene => new PackageScene(scene.Name, () => Copies(scene.Roots)))];

    PackageContent? Content => load is { Finished: true } ? load.Content : null;

    /// <summary>The package is no longer needed. One that is still on its way is given up when nobody else waits for it.</summary>
    public void Release()
    {
        if (load is null)
            return;
        if (!load.Finished)
            error = "The download was cancelled.";
        load.Leave();
        (load, templates) = (null, null);
    }

    void IWait.Abandon() => Release();

    static SceneObject[] Copies(List<SceneObject> roots) =>
        [
            .. roots.Select(root =>
            {
                var copy = root.Copy();
                copy.Name = root.Name;
                return copy;
            }),
        ];
}
