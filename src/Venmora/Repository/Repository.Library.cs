/*
 * Loads the product and texture libraries into trees in memory, from a copy on this device where
 * that is current and from the server otherwise. DownloadCategories compares versions, waits for
 * the catalogue cards and then runs one Load per needed library. Load falls back from the kept
 * copy to Download, and then to an outdated copy if there is no tree in memory. The cards have to
 * come first, because Take puts them into each tree and they are part of the origin that tells
 * whether a tree is up to date.
 */
using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Catalog;
using Venmora.Products;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>Nobody can furnish before the library is there, so a copy is taken sooner than others would give up.</summary>
    static readonly TimeSpan libraryPatience = TimeSpan.FromSeconds(20);

    /// <summary>
    /// An empty origin marks a placeholder that TreeOf has made, and "older" an outdated copy.
    /// Other origins come from OriginOf.
    /// </summary>
    readonly Dictionary<Library, (VenmoraTreeNode Tree, string Origin)> libraries = [];
    /// <summary>
    /// Number of the latest load. A load compares its own number with it after waiting and gives up
    /// when they differ.
    /// </summary>
    int libraryLoads;

    /// <summary>Trees are replaced whole: whoever holds one keeps a complete one.</summary>
    public VenmoraTreeNode VenmoraTextureLibraryTree => TreeOf(Library.Textures);
    public VenmoraTreeNode VenmoraObjectLibraryTree => TreeOf(Library.Objects);
    public VenmoraTreeNode VenmoraOtherObjectLibraryTree => TreeOf(Library.OtherObjects);

    /// <summary>There is a library to work with, be it an older one.</summary>
    public bool KatalogDownloadIsFinished { get; private set; }

    /// <summary>The last attempt brought nothing, and nothing was kept from earlier ones.</summary>
    public bool LibraryIsMissing { get; private set; }

    /// <summary>Raised when a load has replaced trees.</summary>
    public event Action? LibraryChanged;

    /// <summary>Raised after an attempt that brought nothing.</summary>
    public event Action? LibraryFailed;

    /// <summary>
    /// Asking for a library that has not been loaded stores an empty tree, so callers get a tree
    /// and not null.
    /// </summary>
    VenmoraTreeNode TreeOf(Library library)
    {
        if (!libraries.TryGetValue(library, out var known))
            libraries[library] = known = (new VenmoraTreeNode(""), "");
        return known.Tree;
    }

    /// <summary>Loads what has changed since the last time; a load that was begun later takes over.</summary>
    public IEnumerator DownloadCategories()
    {
        var load = ++libraryLoads;
        LibraryIsMissing = false;
        var server = VenmoraConfiguration.GetBaseURL();
        var version = HttpRequest.Get(server + "version.txt", patience: libraryPatience);
        var standard = HttpRequest.Get(CataloguePackage.ListOf(""), patience: libraryPatience);
        yield return version;
        // If a second call has raised the number from 1 to 2 meanwhile, the first stops here and
        // leaves the state and the events to the second.
        if (load != libraryLoads)
            yield break;
        // Without an answer the flags stay, so kept copies still count as current when there is no
        // connection.
        if (!version.Failed && version.Text != PreferenceStore.GetString("LibraryVersion"))
            Forget(version.Text);
        yield return LoadCards(standard);
        if (load != libraryLoads)
            yield break;

        // The offer scene loads the objects alone; the other two libraries stay as they are in
        // memory.
        Library[] needed = ModuleConfiguration.OFFER_Scene ? [Library.Objects] : [Library.Textures, Library.Objects, Library.OtherObjects];
        // All parts are started before the first is waited for, so they overlap.
        var parts = needed.Select(library => Run(Load(library, server, load))).ToList();
        foreach (var part in parts)
            yield return part;
        if (load != libraryLoads)
            yield break;
        // Placeholders have an empty origin and do not count, while one outdated library is
        // enough.
        KatalogDownloadIsFinished = libraries.Values.Any(library => library.Origin.Length > 0);
        LibraryIsMissing = !KatalogDownloadIsFinished;
        if (LibraryIsMissing)
            LibraryFailed?.Invoke();
    }

    static void Forget(string newVersion)
    {
        PreferenceStore.SetString("LibraryVersion", newVersion);
        // All three flags fall, even if this scene needs only one library, so the others are
        // fetched when a later scene wants them. The files stay as a fallback.
        foreach (var library in (Library[])[Library.Textures, Library.Objects, Library.OtherObjects])
            PreferenceStore.SetInt(library.KeptFlag, 0);
        PreferenceStore.Flush();
    }

    IEnumerator Load(Library library, string server, int load)
    {
        var origin = OriginOf(server);
        var path = DataFolder.Current.File(library.KeptAs);
        var isCurrent = PreferenceStore.GetInt(library.KeptFlag) == 1;
        // After a change of server, version or cards the origins differ, and the tree is built
        // again from the kept file without a download.
        if (isCurrent && libraries.TryGetValue(library, out var known) && known.Origin == origin)
            yield break;

        VenmoraTreeNode? tree = null;
        if (isCurrent)
        {
            var kept = Task.Run(() => ReadKept(library, path));
            yield return kept;
            // A server in trouble may have given an empty one, which would stay until its next version.
            tree = kept.Result is { Count: > 0 } whole ? whole : null;
        }
        if (tree is null)
        {
            var download = Run(Download(library, server + library.File, path));
            yield return download;
            // Download has already taken its tree, or a later load has made it obsolete.
            if (download.Result)
                yield break;
        }
        // A tree in memory is preferred to the outdated file.
        if (tree is null && TreeOf(library).Count == 0)
        {
            // An older library is better than none.
            var older = Task.Run(() => ReadKept(library, path));
            yield return older;
            tree = older.Result;
            // This equals no result of OriginOf, so the next load does not skip the library.
            origin = "older";
        }
        if (tree is null || load != libraryLoads)
            yield break;
        Take(library, tree, origin);
    }

    string OriginOf(string server) => $"{server} {PreferenceStore.GetString("LibraryVersion")} {cardsOf}";

    internal void Take(Library library, VenmoraTreeNode tree, string origin)
    {
        // The cards go in before the tree is published, so listeners of LibraryChanged find them
        // there.
        cards.AddTo(library, tree);
        libraries[library] = (tree, origin);
        LibraryChanged?.Invoke();
    }

    /// <summary>Fetches one library and keeps a copy. Tells whether there is a tree now.</summary>
    async Steps<bool> Download(Library library, string url, string path)
    {
        var load = libraryLoads;
        var request = HttpRequest.Get(url, patience: libraryPatience);
        await request;
        var tree = await Task.Run(() => request.Failed ? null : Read(library, request.Text)).InFrame();
        if (tree is not null && load == libraryLoads)
        {
            Keep(library, path, request.Text);
            Take(library, tree, OriginOf(VenmoraConfiguration.GetBaseURL()));
        }
        // Also true when a later load kept the tree from being taken; the caller then ends without
        // reading an older copy.
        return tree is not null;
    }

    // One more record for a tree that is there.
    public void TextureCategoryAnalyserJSON(Node obj) =>
        Library.Insert(VenmoraTextureLibraryTree, obj.Type, obj.parent, "textureItem", new VenmoraTreeNode(obj.ID, obj));

    /// <summary>
    /// Changes only the tree in memory; a load that replaces the tree drops the record unless its
    /// source has it too.
    /// </summary>
    public void ObjectCategoryAnalyserJSON(NodeObject obj) =>
        Library.Insert(VenmoraObjectLibraryTree, obj.Type, obj.parent, "item", new VenmoraTreeNode(obj.ID, obj));

    public void OtherObjectCategoryAnalyserJSON(NodeObject obj) =>
        Library.Insert(VenmoraOtherObjectLibraryTree, obj.Type, obj.parent, "item", new VenmoraTreeNode(obj.ID, obj));

    /// <summary>
    /// Null stands for a file that cannot be opened, is blank or holds broken JSON; Load then goes
    /// on to its next source.
    /// </summary>
    static VenmoraTreeNode? ReadKept(Library library, string path)
    {
        try
        {
            return Read(library, Files.ReadText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The kept library \"{path}\" cannot be opened: {error.Message}");
            return null;
        }
    }

    static VenmoraTreeNode? Read(Library library, string? text)
    {
        try
        {
            return string.IsNullOrWhiteSpace(text) ? null : library.Build(text);
        }
        catch (JsonException error)
        {
            Log.Warning($"The library \"{library.File}\" cannot be read: {error.Message}");
            return null;
        }
    }

    static void Keep(Library library, string path, string text)
    {
        try
        {
            Files.WriteText(path, text);
            // Set only once the file is written: after Forget, a failed write leaves 0 and the
            // next load downloads again.
            PreferenceStore.SetInt(library.KeptFlag, 1);
            PreferenceStore.Flush();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The library \"{library.File}\" was not kept: {error.Message}");
        }
    }
}
