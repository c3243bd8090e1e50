using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

/// <summary>Shows a picture that the server keeps, on the image beside it. It is fetched when the element is shown.</summary>
public sealed class ServerPicture : Component
{
    const int MostKept = 120, LargestFile = 8 << 20;

    // A stored picture never changes, so the latest ones are kept for the next time they are shown.
    static readonly OrderedDictionary<string, Texture> kept = [];

    string? path;

    /// <summary>Raised when the server does not give the picture.</summary>
    public event Action? Missing;

    /// <summary>As records hold it.</summary>
    public string? Path
    {
        get => path;
        set
        {
            if (path == value) return;
            path = value;
            (Need<Image>().Picture, Need<Image>().Colour) = (null, Colour.Clear);
            StopRoutines();
            if (Object.ShownInTree) Begin();
        }
    }

    protected override void OnEnabled() => Begin();

    void Begin()
    {
        if (string.IsNullOrEmpty(path) || Need<Image>().Picture is not null) return;
        if (kept.Remove(path, out var known)) Show(path, known);
        else Run(Load(path));
    }

    IEnumerator Load(string wanted)
    {
        var request = QVSConnectionPool.Client.Download(wanted, LargestFile);
        yield return request;
        var reading = Task.Run(() => request.Failed ? null : Pictures.TryKeep(request.Bytes, wanted));
        yield return reading;
        if (reading.Result is { } picture) Show(wanted, picture);
        else Missing?.Invoke();
    }

    void Show(string shown, Texture picture)
    {
        if (kept.Count >= MostKept) kept.RemoveAt(0);
        kept[shown] = picture;
        (Need<Image>().Picture, Need<Image>().Colour) = (picture, Colour.White);
    }
}
