namespace LocalServer.Http;

public enum FaultKind
{
    /// Answers with an error status.
    Fails,

    /// Answers as always, but after the delay.
    Late,

    /// Answers with success and a text that means nothing.
    Nonsense,
}

/// Makes every address that contains the path, whatever its letter case, misbehave, to try out how the program takes it.
public sealed record Fault(string Path, FaultKind Kind, int Status = 500, TimeSpan Delay = default);
