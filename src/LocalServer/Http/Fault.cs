namespace LocalServer.Http;

public enum FaultKind
{
    /// <summary>Answers with an error status.</summary>
    Fails,

    /// <summary>Answers as always, but after the delay; without one, when the fault is taken away.</summary>
    Late,

    /// <summary>Does what it is asked for, but the connection breaks before the answer.</summary>
    Unheard,

    /// <summary>Answers with success and a text that means nothing.</summary>
    Nonsense,

    /// <summary>Does what it is asked for, but the connection breaks in the middle of the answer.</summary>
    BreaksOff,

    /// <summary>Answers with what holds now, but only when the fault is taken away.</summary>
    Old,
}

/// <summary>Makes every address that contains the path, whatever its letter case, misbehave, to try out how the program takes it.</summary>
/// <param name="Once">Only the first request meets it.</param>
public sealed record Fault(string Path, FaultKind Kind, int Status = 500, TimeSpan Delay = default, bool Once = false);
