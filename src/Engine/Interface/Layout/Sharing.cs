namespace Engine;

/// <summary>One child's wishes along the direction of its row or column, and in the end its size.</summary>
struct Part
{
    public float Size,
        Least,
        Most,
        Grow;
    public bool Yields;
    public readonly bool GivesWayFirst => Yields || Grow > 0;
}

static class Sharing
{
    /// <summary>
    /// Makes the parts fill their room. What grows does so in proportion, but nothing becomes smaller than it wants to be; where there is
    /// too little room, first the growing and the yielding parts give way, then all that may. Returns what is left over.
    /// </summary>
    public static float Fill(Span<Part> parts, float room)
    {
        float used = 0,
            growing = 0;
        foreach (ref var part in parts)
        {
            used += part.Size;
            growing += part.Grow;
        }
        var free = room - used;
        if (free > 0 && growing > 0)
            return Grow(parts, free);
        if (free >= -0.01f)
            return free;
        free += Shrink(parts, -free, onlyFirst: true);
        if (free < -0.01f)
            free += Shrink(parts, -free, onlyFirst: false);
        return free;
    }

    static float Grow(Span<Part> parts, float free)
    {
        // Whoever wants or may have another size than its share keeps that; the others share the rest anew.
        Span<bool> settled = parts.Length <= 256 ? stackalloc bool[parts.Length] : new bool[parts.Length];
        while (true)
        {
            float room = free,
                growing = 0;
            for (var i = 0; i < parts.Length; i++)
            {
                if (parts[i].Grow <= 0 || settled[i])
                    continue;
                room += parts[i].Size;
                growing += parts[i].Grow;
            }
            if (growing <= 0)
                return free;
            var unit = room / growing;
            var again = false;
            for (var i = 0; i < parts.Length; i++)
            {
                ref var part = ref parts[i];
                var share = part.Grow * unit;
                if (part.Grow <= 0 || settled[i] || share >= part.Size && share <= part.Most)
                    continue;
                if (share > part.Most)
                {
                    free -= part.Most - part.Size;
                    part.Size = part.Most;
                }
                settled[i] = again = true;
            }
            if (again)
                continue;
            for (var i = 0; i < parts.Length; i++)
                if (parts[i].Grow > 0 && !settled[i])
                    parts[i].Size = parts[i].Grow * unit;
            return 0;
        }
    }

    static float Shrink(Span<Part> parts, float missing, bool onlyFirst)
    {
        var slack = 0f;
        foreach (ref var part in parts)
            if (!onlyFirst || part.GivesWayFirst)
                slack += Math.Max(0, part.Size - part.Least);
        if (slack <= 0)
            return 0;
        var share = Math.Min(1, missing / slack);
        foreach (ref var part in parts)
            if (!onlyFirst || part.GivesWayFirst)
                part.Size -= share * Math.Max(0, part.Size - part.Least);
        return share * slack;
    }
}
