using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Shows a picture that the server keeps, by the path that records hold, or that of a design on this device.</summary>
public sealed class ServerPicture : ArrivingPicture
{
    const int MostKept = 120,
        LargestFile = 8 << 20;

    // A stored picture never changes, so the latest ones are kept for the next time they are shown.
    static readonly OrderedDictionary<string, Texture> kept = [];

    protected override IEnumerator Fetch(string wanted)
    {
        if (DesignPictures.IsCard(wanted))
        {
            var own = Repository.Current.OwnPictures;
            var opening = Task.Run(() => own.Read(wanted) is { } file ? Pictures.TryKeep(file, wanted) : null);
            yield return opening;
            Show(opening.Result);
            yield break;
        }
        if (!kept.Remove(wanted, out var picture))
        {
            var request = QVSConnectionPool.Client.Download(wanted, LargestFile);
            yield return request;
            var reading = Task.Run(() => request.Failed ? null : Pictures.TryKeep(request.Bytes, wanted));
            yield return reading;
            picture = reading.Result;
        }
        if (kept.Count >= MostKept)
            kept.RemoveAt(0);
        if (picture is not null)
            kept[wanted] = picture;
        Show(picture);
    }
}
