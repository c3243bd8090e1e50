using System.Numerics;

namespace Engine;

/// <summary>How one part moves: its places, turns or sizes at given times, in seconds.</summary>
public sealed record PartTrack(int Part, float[] Times)
{
    public Vector3[] Places { get; init; } = [];
    public Quaternion[] Turns { get; init; } = [];
    public Vector3[] Scales { get; init; } = [];
}

/// <summary>A movement by name, such as a door that opens.</summary>
public sealed record Movement(string Name, PartTrack[] Tracks)
{
    /// <summary>In English; empty in packages that have one name only.</summary>
    public string NameEN { get; init; } = "";

    public float Length { get; } = Tracks.Length == 0 ? 0 : Tracks.Max(track => track.Times[^1]);
}

/// <summary>Plays the movements that came with a product.</summary>
public sealed class MovingParts : Component, IUpdate
{
    Movement? playing;
    float time,
        speed;

    public Movement[] Movements { get; set; } = [];

    /// <summary>The objects that the tracks move, by their numbers.</summary>
    public SceneObject[] Parts { get; set; } = [];

    public bool Playing => playing is not null;

    /// <param name="pace">−1 plays backwards.</param>
    /// <param name="start">In seconds; a backward movement starts at its length.</param>
    public void Play(string name, float pace = 1, float start = 0)
    {
        if (Array.Find(Movements, movement => movement.Name == name) is { } found)
            Play(found, pace, start);
    }

    /// <summary>Members of a set may have movements of the same name.</summary>
    public void Play(Movement movement, float pace = 1, float start = 0)
    {
        (playing, speed, time) = (movement, pace, start);
        Show(playing, time);
    }

    public void Update()
    {
        if (playing is null)
            return;
        time += Object.World!.Clock.Delta * speed;
        Show(playing, time);
        if (time <= 0 && speed <= 0 || time >= playing.Length && speed >= 0)
            playing = null;
    }

    void Show(Movement movement, float at)
    {
        foreach (var track in movement.Tracks)
        {
            var part = Parts[track.Part];
            if (!part.Exists())
                continue;
            var next = Array.FindIndex(track.Times, known => known > at);
            var (from, to) = next < 0 ? (track.Times.Length - 1, track.Times.Length - 1) : (Math.Max(0, next - 1), next);
            var share = to == from ? 0 : Math.Clamp((at - track.Times[from]) / (track.Times[to] - track.Times[from]), 0, 1);
            if (track.Places.Length > 0)
                part.LocalPosition = Vector3.Lerp(track.Places[from], track.Places[to], share);
            if (track.Scales.Length > 0)
                part.LocalScale = Vector3.Lerp(track.Scales[from], track.Scales[to], share);
            if (track.Turns.Length > 0)
                part.LocalRotation = Quaternion.Slerp(track.Turns[from], track.Turns[to], share);
        }
    }
}
