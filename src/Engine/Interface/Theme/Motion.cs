namespace Engine;

/// <summary>How long things take to move, in seconds, and along which curve.</summary>
public static class Motion
{
    public const float Hover = 0.12f,
        Panel = 0.2f,
        Camera = 0.45f;

    /// <summary>For people who get dizzy: things fade and no longer slide.</summary>
    public static bool Reduced { get; set; }

    /// <summary>Starts quickly and comes to rest gently.</summary>
    public static float Ease(float time) => Curve(Math.Clamp(time, 0, 1), 0.2f, 0, 0, 1);

    /// <summary>For what leaves.</summary>
    public static float EaseAway(float time) => Curve(Math.Clamp(time, 0, 1), 0.4f, 0, 1, 1);

    static float Curve(float time, float x1, float y1, float x2, float y2)
    {
        // The curve gives x and y by its own parameter: find the parameter whose x is the time.
        float low = 0,
            high = 1,
            t = time;
        for (var i = 0; i < 16; i++)
        {
            if (Part(t, x1, x2) < time)
                low = t;
            else
                high = t;
            t = (low + high) / 2;
        }
        return Part(t, y1, y2);
    }

    static float Part(float t, float a, float b) => 3 * (1 - t) * (1 - t) * t * a + 3 * (1 - t) * t * t * b + t * t * t;
}

/// <summary>A value on its way to another one; drawn frame by frame as long as it moves.</summary>
public struct Transition(float value)
{
    float from = value,
        to = value;
    double started = -1;
    float length;

    public readonly float Target => to;

    public void Go(float target, float seconds, double now)
    {
        if (target == to)
            return;
        from = At(now);
        to = target;
        started = now;
        length = seconds;
    }

    public void Set(float value) => (from, to, started) = (value, value, -1);

    public readonly bool Moving(double now) => started >= 0 && now < started + length;

    public readonly float At(double now) => !Moving(now) ? to : from + (to - from) * Motion.Ease((float)((now - started) / length));
}
