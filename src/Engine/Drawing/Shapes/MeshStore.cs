/*
 * Keeps one GpuMesh for each Mesh and makes it anew when the mesh's version has changed. Of marks
 * what a picture uses, and Sweep, given the same time, frees what has gone or lies unused. Thin
 * hands copies to a background task, whose results wait in a queue until TakeThinned uploads them,
 * so that only the caller's thread touches gl.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The meshes in the graphics memory. Each goes when nobody holds its mesh any more.</summary>
sealed class MeshStore(GL gl) : IDisposable
{
    // What is hidden for a while is kept, unless it is this much.
    const long MostUnused = 16L << 20;

    sealed class Slot
    {
        public GpuMesh? Mesh;
        public int UsedAt;
    }

    readonly ConditionalWeakTable<Mesh, Slot> slots = [];
    /// <summary>
    /// Holds the slots strongly but the meshes weakly, so that the buffers of a collected mesh can
    /// still be found and deleted.
    /// </summary>
    readonly List<(WeakReference<Mesh> Key, Slot Slot)> held = [];
    readonly ConcurrentQueue<(Slot Slot, GpuMesh Mesh, ThinMesh Thinner)> thinned = [];
    Task thinning = Task.CompletedTask;

    public int Count => held.Count;

    /// <param name="time">Counts pictures.</param>
    public GpuMesh Of(Mesh mesh, int time)
    {
        if (!slots.TryGetValue(mesh, out var slot))
        {
            slots.Add(mesh, slot = new Slot());
            held.Add((new WeakReference<Mesh>(mesh), slot));
        }
        slot.UsedAt = time;
        if (slot.Mesh is { } known && known.Version == mesh.Version)
            return known;
        slot.Mesh?.Dispose();
        return slot.Mesh = new GpuMesh(gl, mesh);
    }

    /// <summary>
    /// Has the shapes that came since the last time thinned on another thread, for pictures in which they are seen small.
    /// </summary>
    public void Thin()
    {
        if (!thinning.IsCompleted)
            return;
        var waiting = new List<(Slot, GpuMesh, Mesh)>();
        foreach (var (key, slot) in held)
        {
            if (slot.Mesh is not { IsThinned: false } known || !key.TryGetTarget(out var mesh) || mesh.Version != known.Version)
                continue;
            // Set before the test, so that a mesh not worth thinning is not tested again. A
            // GpuMesh made anew starts unmarked.
            known.IsThinned = true;
            if (ThinMesh.IsWorthIt(mesh))
                waiting.Add((slot, known, mesh.AsItIs()));
        }
        if (waiting.Count == 0)
            return;
        thinning = Task.Run(() =>
        {
            var thinner = new MeshThinner();
            foreach (var (slot, known, mesh) in waiting)
                thinned.Enqueue((slot, known, ThinMesh.Of(mesh, thinner)));
        });
    }

    public void TakeThinned()
    {
        // A result whose GpuMesh has been replaced or freed meanwhile is dropped.
        while (thinned.TryDequeue(out var next))
            if (next.Slot.Mesh == next.Mesh)
                next.Mesh.TakeThinner(next.Thinner);
    }

    public void Sweep(int time)
    {
        var unused = 0L;
        foreach (var (_, slot) in held)
            if (slot.UsedAt < time)
                unused += slot.Mesh?.Bytes ?? 0;
        // Backwards, because entries are removed on the way. At 16 MiB unused, all unused meshes
        // go: 10 and 5 stay, 10 and 7 both go. A living mesh keeps its slot, and Of uploads it
        // again.
        for (var i = held.Count - 1; i >= 0; i--)
        {
            var (key, slot) = held[i];
            var gone = !key.TryGetTarget(out _);
            if (!gone && (slot.UsedAt == time || unused < MostUnused))
                continue;
            slot.Mesh?.Dispose();
            slot.Mesh = null;
            if (gone)
                held.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var (_, slot) in held)
            slot.Mesh?.Dispose();
        held.Clear();
    }
}
