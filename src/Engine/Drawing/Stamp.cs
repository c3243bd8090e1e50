namespace Engine;

/// <summary>One number for many counters: it differs when any of them does.</summary>
struct Stamp(ulong start)
{
    public ulong Value { get; private set; } = start;

    public Stamp(int start)
        : this((ulong)start) { }

    // The order of adding counts, so changes cannot cancel each other out.
    public void Add(ulong part) => Value = (Value ^ part) * 0x9E3779B97F4A7C15 + (Value >> 29);

    public void Add(int part) => Add((ulong)part);

    public void Add(int one, int other)
    {
        Add(one);
        Add(other);
    }
}
