using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>A list that lies as a JSON file on the content server, with a copy of the last one for when it cannot be fetched.</summary>
/// <param name="keptFlag">The preference that says whether there is a copy.</param>
public sealed class ContentList<T>(string file, string keptFlag)
{
    /// <summary>Absent until it has been found anywhere.</summary>
    public List<T>? Items { get; private set; }

    string Copy => DataFolder.Current.File(file);

    public IEnumerator Load()
    {
        if (Reachability.IsReachable)
        {
            var request = HttpRequest.Get(ProjectConfiguration.URLAntiCacheRandomizer(ProjectConfiguration.baseURL + file));
            yield return request;
            if (request.Failed) Log.Warning($"{request.Error} ({request.Address})");
            else if (Read(request.Text, request.Address) is { } found)
            {
                Items = found;
                Keep(request.Text);
            }
        }
        Items ??= ReadCopy();
    }

    static List<T>? Read(string text, string from)
    {
        try { return RecordJson.Read<List<T>>(text); }
        catch (JsonException error)
        {
            Log.Warning($"\"{from}\" cannot be read: {error.Message}");
            return null;
        }
    }

    void Keep(string text)
    {
        try { Files.WriteText(Copy, text); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{Copy}\" was not kept: {error.Message}");
            return;
        }
        PreferenceStore.SetBool(keptFlag, true);
        PreferenceStore.Flush();
    }

    List<T>? ReadCopy()
    {
        try { return PreferenceStore.GetBool(keptFlag) && Files.ReadText(Copy) is { } text ? Read(text, Copy) : null; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"\"{Copy}\" cannot be opened: {error.Message}");
            return null;
        }
    }
}
