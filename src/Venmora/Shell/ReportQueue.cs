using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>Records of one kind on their way to the backend. Those that it did not take outlast the program in a file.</summary>
/// <param name="name">Of the file, and of the preference that says whether it holds anything.</param>
sealed class ReportQueue<T>(string name, string endpoint)
{
    int kept;

    /// <summary>Somebody else holds the file at the moment. What stands there must not be written over.</summary>
    bool isHeld;

    public List<T> Records { get; } = [];

    string FileName => name + ".txt";

    /// <summary>Takes back what an earlier run could not report.</summary>
    public void Recall()
    {
        if (Records.Count > 0 && !isHeld || !PreferenceStore.GetBool(name))
            return;
        string? text;
        try
        {
            text = Files.ReadText(DataFolder.Current.File(FileName));
            isHeld = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isHeld = true;
            return;
        }
        try
        {
            if (text is { Length: > 0 } && RecordJson.Read<List<T>>(text) is { Count: > 0 } found)
            {
                Records.InsertRange(0, found);
                kept = found.Count;
                return;
            }
        }
        catch (JsonException error)
        {
            Log.Warning($"\"{FileName}\" is of no use: {error.Message}");
        }
        Mark(false);
    }

    /// <summary>Sends what is there now; what is added meanwhile waits for the next time.</summary>
    public IEnumerator Upload()
    {
        var (count, batch) = (Records.Count, RecordJson.WriteCompact(Records));
        var request = LoginConfiguration.Client.PostJson(endpoint, batch);
        yield return request;
        if (!request.Failed)
        {
            Log.Info($"{name} Success : {request.Result<object>()}");
            Records.RemoveRange(0, count);
            if (kept > 0 && KeptFile.Write(FileName, ""))
                Mark(false);
            kept = 0;
        }
        // While the server is away, only what is new is worth a line and a file.
        else if (count != kept && !isHeld)
        {
            Log.Warning($"{name} Error : {request.Error}");
            if (KeptFile.Write(FileName, batch))
                Mark(true);
            kept = count;
        }
    }

    void Mark(bool on)
    {
        PreferenceStore.SetBool(name, on);
        PreferenceStore.Flush();
    }
}
