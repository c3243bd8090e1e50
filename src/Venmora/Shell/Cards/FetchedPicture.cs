using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Fetches a picture from the content server for the image beside it, which stays as it is when there is none.</summary>
public sealed class FetchedPicture(string? address) : Component
{
    protected override void OnEnabled()
    {
        if (!string.IsNullOrEmpty(address) && Need<Image>().Picture is null) Run(Load(address, Need<Image>()));
    }

    /// <summary>What the element shows stays when there is no picture.</summary>
    public static IEnumerator Load(string from, Image image)
    {
        var request = HttpRequest.GetPicture(ProjectConfiguration.URLAntiCacheRandomizer(from));
        yield return request;
        if (Of(request) is { } picture) (image.Picture, image.Colour) = (picture, Colour.White);
    }

    /// <summary>Servers that have no picture may answer with a tiny one.</summary>
    public static Texture? Of(HttpRequest request) => request.Picture is { Width: > 10 } picture ? picture : null;
}
