using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Fetches a picture from the content server for the image beside it, which stays as it is when there is none.</summary>
public sealed class FetchedPicture(string? address) : Component
{
    protected override void OnEnabled()
    {
        if (!string.IsNullOrEmpty(address) && Need<Image>().Picture is null) Run(Fetch(address));
    }

    IEnumerator Fetch(string from)
    {
        var request = HttpRequest.GetPicture(ProjectConfiguration.URLAntiCacheRandomizer(from));
        yield return request;
        if (request.Picture is { } picture) (Need<Image>().Picture, Need<Image>().Colour) = (picture, Colour.White);
    }
}
