/*
 * Makes a GpuMesh when a mesh is first asked for, and anew once its Version has moved on; Sweep
 * frees those whose Mesh has been collected.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>The meshes in the graphics memory. Each goes when nobody holds its mesh any more.</summary>
sealed class MeshStore(GL gl) : IDisposable
{
    sealed class Slot
    {
        public GpuMesh? Mesh;
    }

    readonly ConditionalWeakTable<Mesh, Slot> slots = [];
    /// <summary>
    /// The slot is held here strongly and the mesh weakly, so that the GpuMesh can still be
    /// disposed of after its mesh is gone.
    /// </summary>
    readonly List<(WeakReference<Mesh> Key, Slot Slot)> held = [];

    public int Count => held.Count;

    public GpuMesh Of(Mesh mesh)
    {
        if (!slots.TryGetValue(mesh, out var slot))
        {
            slots.Add(mesh, slot = new Slot());
            held.Add((new WeakReference<Mesh>(mesh), slot));
        }
        if (slot.Mesh is { } known && known.Version == mesh.Version) return known;
        slot.Mesh?.Dispose();
        return slot.Mesh = new GpuMesh(gl, mesh);
    }

    public void Sweep()
    {
        // Runs backwards, so that removing an entry does not shift those still to be looked at.
        for (var i = held.Count - 1; i >= 0; i--)
        {
            if (held[i].Key.TryGetTarget(out _)) continue;
            held[i].Slot.Mesh?.Dispose();
            held.RemoveAt(i);
        }
    }

    public void Dispose()
    {
        foreach (var (_, slot) in held) slot.Mesh?.Dispose();
        held.Clear();
    }
}
