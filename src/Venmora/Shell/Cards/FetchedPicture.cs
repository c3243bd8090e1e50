using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Fetches a picture from the content server for the image beside it, which stays as it is when there is none.</summary>
public sealed class FetchedPicture(string? address) : Component
{
    /// <summary>The preview for what has no picture at its address, or is out of reach.</summary>
    public string? Otherwise { get; init; }

    protected override void OnEnabled()
    {
        if (Need<Image>().Picture is null)
            Run(Fetch());
    }

    IEnumerator Fetch()
    {
        if (!string.IsNullOrEmpty(address))
            yield return Load(address, Need<Image>());
        if (Need<Image>().Picture is null && !string.IsNullOrEmpty(Otherwise) && Get<PreviewPicture>() is null)
            Object.Add(new PreviewPicture { Path = Otherwise });
    }

    /// <summary>What the element shows stays when there is no picture.</summary>
    public static IEnumerator Load(string from, Image image)
    {
        var request = HttpRequest.GetPicture(ProjectConfiguration.URLAntiCacheRandomizer(from));
        yield return request;
        if (Of(request) is { } picture)
            (image.Picture, image.Colour) = (picture, Colour.White);
    }

    /// <summary>Servers that have no picture may answer with a tiny one.</summary>
    public static Texture? Of(HttpRequest request) => request.Picture is { Width: > 10 } picture ? picture : null;
}
