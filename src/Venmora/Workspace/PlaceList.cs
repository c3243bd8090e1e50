using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>A drop-down of countries, cities or counties. They are asked for when it is first opened, and again after it was emptied.</summary>
public sealed class PlaceList : Component
{
    sealed record Place(int Id, string? Name);

    List<Place> places = [];
    HttpRequest? running;

    public required Func<HttpRequest> Ask { get; init; }

    /// <summary>What the list holds.</summary>
    public required (string Turkish, string English) Places { get; init; }

    /// <summary>What the list says while it is empty.</summary>
    public required (string Turkish, string English) Hint { get; init; }

    /// <summary>Raised when the user has chosen.</summary>
    public event Action? Chosen;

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

    protected override void OnDisabled()
    {
        Translation.Changed -= SayHint;
        running = null;
    }

    void SayHint() => List.Placeholder = Texts.Of(Hint.Turkish, Hint.English);

    /// <summary>What the list depends on has changed.</summary>
    public void Clear()
    {
        (places, running, List.Options) = ([], null, []);
        SayHint();
    }

    void Load()
    {
        if (places.Count == 0 && running is null) Run(Fetch());
    }

    IEnumerator Fetch()
    {
        var request = running = Ask();
        List.Placeholder = Texts.Of("Yükleniyor…", "Loading…");
        yield return request;
        // Emptied meanwhile: the places belong to something that is not chosen any more.
        if (running != request) yield break;
        running = null;
        if (request.Result<List<Place>>() is not { Count: > 0 } found)
        {
            SayHint();
            Object.World!.Interface.Toast(Texts.Of($"{Places.Turkish} Yüklenemedi", $"Loading {Places.English} Failed"), "warning", error: true);
            yield break;
        }
        places = found;
        List.Options = [.. found.Select(place => place.Name ?? "")];
        SayHint();
        List.Open();
    }
}
