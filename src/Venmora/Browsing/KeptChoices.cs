using System.Collections;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Browsing;

/// <summary>A drop-down of what the catalogue backend names. The last list is kept and serves while the backend cannot be asked.</summary>
public sealed class KeptChoices : Component
{
    sealed record Choice(int Id, string? Name);

    List<Choice> choices = [];

    /// <summary>Names the copy, and the preference that says whether there is one.</summary>
    public required string Key { get; init; }
    public required Func<HttpRequest> Ask { get; init; }

    /// <summary>So many of the first records are no choices, unless there are no others.</summary>
    public int Before { get; init; }

    Dropdown List => Need<Dropdown>();

    /// <summary>0 while nothing is chosen.</summary>
    public int Id => List.Value < 0 ? 0 : choices[List.Value].Id;

    protected override void OnCreated()
    {
        List.Placeholder = Texts.Of("Seçin", "Choose");
        List.Opening += () =>
        {
            if (choices.Count == 0)
                Run(Load());
        };
        List.Changed += _ =>
        {
            if (Object.Parent?.Get<Field>() is { } field)
                field.Error = "";
        };
    }

    /// <summary>Asks for the list anew; what is chosen stays.</summary>
    public IEnumerator Load()
    {
        var request = Ask();
        yield return request;
        if (request.Result<List<Choice>>() is { Count: > 0 } found)
        {
            Take(found);
            // The preference promises a file.
            if (!KeptFile.Write(Key + ".txt", request.Text))
                yield break;
            PreferenceStore.SetBool(Key, true);
            PreferenceStore.Flush();
        }
        else if (PreferenceStore.GetBool(Key) && Recall() is { } kept)
            Take(kept);
    }

    void Take(List<Choice> found)
    {
        var chosen = Id;
        choices = found.Count > Before ? found[Before..] : found;
        List.Options = [.. choices.Select(choice => Texts.Known(StoredText.Of(choice.Name)))];
        List.SetQuietly(choices.FindIndex(choice => choice.Id == chosen));
    }

    List<Choice>? Recall()
    {
        try
        {
            return KeptFile.Read(Key + ".txt") is { } text ? RecordJson.ReadMember<List<Choice>>(text, "Result") : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
