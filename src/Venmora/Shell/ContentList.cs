using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>A list that lies as a JSON file on the content server, with a copy of the last one for when it cannot be fetched.</summary>
/// <param name="keptFlag">The preference that says whether there is a copy.</param>
public sealed class ContentList<T>(string file, string keptFlag)
{
    /// <summary>An empty list says that something went wrong on the server: the last one stays.</summary>
    public bool NeverEmpty { get; init; }

    /// <summary>Absent until it has been found anywhere.</summary>
    public List<T>? Items { get; private set; }

    public IEnumerator Load()
    {
        if (Reachability.IsReachable)
        {
            var request = HttpRequest.Get(ProjectConfiguration.URLAntiCacheRandomizer(ProjectConfiguration.baseURL + file));
            yield return request;
            if (request.Failed)
                Log.Warning($"{request.Error} ({request.Address})");
            else if (Read(request.Text, request.Address) is { } found)
            {
                Items = found;
                Keep(request.Text);
            }
        }
        if (Items is null && PreferenceStore.GetBool(keptFlag) && KeptFile.Read(file) is { } kept)
            Items = Read(kept, file);
    }

    List<T>? Read(string text, string from)
    {
        try
        {
            return RecordJson.ReadAnswer<List<T>>(text) is { } found && (found.Count > 0 || !NeverEmpty) ? found : null;
        }
        catch (JsonException error)
        {
            Log.Warning($"\"{from}\" cannot be read: {error.Message}");
            return null;
        }
    }

    void Keep(string text)
    {
        if (!KeptFile.Write(file, text))
            return;
        PreferenceStore.SetBool(keptFlag, true);
        PreferenceStore.Flush();
    }
}
