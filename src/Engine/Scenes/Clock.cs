namespace Engine;

/// <summary>The program's time in seconds.</summary>
public sealed class Clock
{
    /// <summary>0 stops everything that counts with <see cref="Now"/> and <see cref="Delta"/>.</summary>
    public double Scale { get; set; } = 1;

    public double Now { get; private set; }
    public float Delta { get; private set; }
    public double RealNow { get; private set; }
    public float RealDelta { get; private set; }
    public long Frame { get; private set; }

    internal void Advance(double elapsed)
    {
        // A frame that follows a pause must not make everything jump.
        elapsed = Math.Clamp(elapsed, 0, 0.25);
        RealDelta = (float)elapsed;
        RealNow += elapsed;
        Delta = (float)(elapsed * Scale);
        Now += elapsed * Scale;
        Frame++;
    }
}
