using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Dynamic resolution: finds the size at which pictures come fast enough while something moves.</summary>
sealed class Pace(GL gl, bool frugal)
{
    // The interface and the display need their share of a frame, too.
    const double LongestFrugal = 0.0115,
        Longest = 0.022;
    readonly float least = frugal ? 0.4f : 0.5f;

    double last = double.NegativeInfinity;
    long begun;

    /// <summary>The picture's width and height as a part of the whole.</summary>
    public float Scale { get; private set; } = frugal ? 0.7f : 1;

    public void Begin() => begun = Stopwatch.GetTimestamp();

    public void End(double now)
    {
        double took;
        if (frugal)
        {
            // Drawing in software takes the processor's time anyway, so waiting for it costs nothing.
            gl.Finish();
            took = Stopwatch.GetElapsedTime(begun).TotalSeconds;
        }
        else
        {
            // Fast graphics work beside the program: how often pictures come tells how long they take.
            took = now - last;
            last = now;
            if (took > 0.2)
                return;
        }
        Take(took);
    }

    /// <summary>Learns how long a picture has taken.</summary>
    internal void Take(double took)
    {
        var longest = frugal ? LongestFrugal : Longest;
        if (took > longest)
            Scale = Math.Max(least, Scale * (float)Math.Max(0.85, Math.Sqrt(longest / took)));
        else if (took < longest * 0.9)
            Scale = Math.Min(1, Scale * 1.04f);
    }
}
