using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>
/// A drop-down of places or other records that the backend keeps. They are asked for when it is first opened, and again after it was
/// emptied.
/// </summary>
public sealed class PlaceList : Component
{
    sealed record Place(int Id, string? Name, string? Title = null)
    {
        public string Words => Texts.Known(Name ?? Title);
    }

    List<Place> places = [];
    HttpRequest? running;
    bool complete;

    public required Func<HttpRequest> Ask { get; init; }

    /// <summary>What the list holds.</summary>
    public required (string Turkish, string English) Places { get; init; }

    /// <summary>What the list says while it is empty.</summary>
    public required (string Turkish, string English) Hint { get; init; }

    /// <summary>Raised when the user has chosen.</summary>
    public event Action? Chosen;

    /// <summary>The backend has none to choose from.</summary>
    public bool HasNone => complete && places.Count == 0;

    /// <summary>0 while nothing is chosen.</summary>
    public int Id => List.Value < 0 ? 0 : places[List.Value].Id;

    Dropdown List => Need<Dropdown>();

    protected override void OnCreated()
    {
        List.Opening += Load;
        List.Changed += _ => Chosen?.Invoke();
    }

    protected override void OnEnabled()
    {
        Translation.Changed += SayHint;
        SayHint();
    }

    protected override void OnDisabled() => Translation.Changed -= SayHint;

    void SayHint() => List.Placeholder = HasNone ? Texts.Of("Yok", "None") : Texts.Of(Hint.Turkish, Hint.English);

    /// <summary>What the list depends on has changed.</summary>
    public void Clear()
    {
        (running, complete) = (null, false);
        Take([], chosen: 0);
        SayHint();
    }

    /// <summary>Shows a record's choice, by its name where the list has not arrived yet.</summary>
    public void Show(int? id, string? name)
    {
        if (id is { } chosen && !places.Exists(place => place.Id == chosen))
            places = [.. complete ? places : [], new Place(chosen, name)];
        Take(places, id ?? 0);
    }

    void Take(List<Place> found, int chosen)
    {
        places = found;
        List.Options = [.. found.Select(place => place.Words)];
        List.SetQuietly(found.FindIndex(place => place.Id == chosen));
    }

    void Load()
    {
        if (!complete && running is null)
            Run(Fetch());
    }

    IEnumerator Fetch()
    {
        var (request, known, chosen) = (running = Ask(), places, Id);
        // One name alone is no choice.
        List.Options = [];
        List.Placeholder = Texts.Of("Yükleniyor…", "Loading…");
        // Emptied meanwhile: the places belong to something that is not chosen any more.
        var isWanted = false;
        try
        {
            yield return request;
        }
        finally
        {
            // The list may also be hidden before the answer.
            isWanted = running == request;
            if (isWanted)
            {
                running = null;
                SayHint();
                Take(known, chosen);
            }
        }
        if (!isWanted)
            yield break;
        if (request.Result<List<Place>>() is not { } found)
        {
            Object.World!.Interface.Toast(
                request.Failure($"{Places.Turkish} Yüklenemedi.", $"Loading {Places.English} Failed."),
                "warning",
                error: true
            );
            yield break;
        }
        complete = true;
        Take(found, chosen);
        if (HasNone)
            SayHint();
        else
            List.Open();
    }
}
