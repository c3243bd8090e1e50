/*
 * Packs a mesh's corners and triangle lists into two OpenGL buffers under one vertex array and
 * draws them part by part. The constructor makes the first upload and takes what it needs to know
 * of the shape, such as facings and texture spreads, from MeshMaths. Bind must come before
 * DrawPart, which does not bind for itself. TakeThinner may later swap the index buffer for one
 * that also holds coarser versions, among which DrawPart chooses by size on screen. MeshStore
 * makes, replaces and disposes these objects.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>A mesh in the graphics memory.</summary>
sealed class GpuMesh : IDisposable
{
    /// <summary>
    /// The attribute pointers in the constructor rest on this layout: position at byte 0, normal at
    /// 12, tangent at 20, texture coordinates at 28, colour at 36, 40 bytes in all. Whoever adds,
    /// moves or resizes a field must change them too.
    /// </summary>
    [StructLayout(LayoutKind.Sequential, Pack = 4)]
    struct Corner
    {
        public Vector3 Position;
        public ShortVector Normal;
        public ShortVector Tangent;
        public Vector2 Uv;
        public uint Colour;
    }

    /// <summary>Parts from −1 to 1 in half the space.</summary>
    readonly struct ShortVector(Vector3 value, float w = 0)
    {
        readonly short x = Short(value.X),
            y = Short(value.Y),
            z = Short(value.Z),
            w = Short(w);

        /// <summary>
        /// Clamped first, as a part beyond 1 would not fit into a short. 1 becomes 32767 and −1
        /// becomes −32767, which the normalised attributes turn back into 1 and −1.
        /// </summary>
        static short Short(float part) => (short)MathF.Round(Math.Clamp(part, -1, 1) * short.MaxValue);
    }

    readonly GL gl;
    readonly uint vertices;
    readonly uint buffer;
    readonly uint indices;

    public readonly int Version;
    public long Bytes { get; private set; }
    public readonly (int Start, int Count)[] Parts;
    public readonly Bounds[] PartBounds;

    /// <summary>How long a unit of the texture coordinates is on each part.</summary>
    public readonly float[] Spreads;

    /// <summary>A rectangle without gaps, seen from one side.</summary>
    public readonly bool IsRectangle;

    public readonly bool HasColours;

    /// <summary>Where a surface without a back faces, like a wall; zero for bodies.</summary>
    public readonly Vector3 Facing;

    /// <summary>Where each part faces, if it is flat; zero for the others.</summary>
    public readonly Vector3[] Ways;

    /// <summary>Brings equal meshes together when they are drawn.</summary>
    public readonly uint Id = ++last;
    /// <summary>
    /// A plain count without a lock, so ids are distinct only while meshes are made on one thread.
    /// The first gets 1.
    /// </summary>
    static uint last;
    readonly int cornerCount;
    (float Off, (int Start, int Count)[] Parts)[] thin = [];

    public unsafe GpuMesh(GL gl, Mesh mesh)
    {
        this.gl = gl;
        Version = mesh.Version;
        Facing = MeshMaths.Facing(mesh);
        HasColours = mesh.Colours.Length > 0;
        var positions = mesh.Positions;
        var normals = mesh.Normals.Length == positions.Length ? mesh.Normals : MeshMaths.Normals(mesh);
        var tangents = MeshMaths.Tangents(mesh, normals);
        var corners = new Corner[positions.Length];
        // Short lists are filled up: a corner without texture coordinates gets zero, one without a
        // colour gets opaque white, all bits set.
        for (var i = 0; i < corners.Length; i++)
        {
            corners[i] = new Corner
            {
                Position = positions[i],
                Normal = new ShortVector(normals[i]),
                Tangent = new ShortVector(new Vector3(tangents[i].X, tangents[i].Y, tangents[i].Z), tangents[i].W),
                Uv = i < mesh.Uvs.Length ? mesh.Uvs[i] : default,
                Colour = i < mesh.Colours.Length ? Pack(mesh.Colours[i]) : uint.MaxValue,
            };
        }

        PartBounds = [.. mesh.Parts.Select(part => BoundsOf(part, positions))];
        Ways = [.. mesh.Parts.Select(part => WayOf(part, normals))];
        Spreads = [.. mesh.Parts.Select(part => MeshMaths.Spread(mesh, part))];
        // The count is tested first because MeshMaths.IsRectangle looks at the first part only,
        // and PartBounds[0] must exist.
        IsRectangle = mesh.Parts.Length == 1 && MeshMaths.IsRectangle(mesh, PartBounds[0].Size);
        cornerCount = positions.Length;
        var numbers = new CornerNumbers(cornerCount, mesh.Parts.Sum(part => part.Length));
        Parts = [.. mesh.Parts.Select(part => numbers.Add(part))];

        vertices = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        indices = gl.GenBuffer();
        gl.BindVertexArray(vertices);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, corners, BufferUsageARB.StaticDraw);
        // The vertex array remembers its index buffer, so this has to happen while it is bound.
        // Bind and TakeThinner rely on that and name no buffer.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        gl.BufferData<byte>(BufferTargetARB.ElementArrayBuffer, numbers.Bytes, BufferUsageARB.StaticDraw);
        var stride = (uint)sizeof(Corner);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, stride, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Short, true, stride, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.Short, true, stride, (void*)20);
        gl.VertexAttribPointer(3, 2, VertexAttribPointerType.Float, false, stride, (void*)28);
        gl.VertexAttribPointer(4, 4, VertexAttribPointerType.UnsignedByte, true, stride, (void*)36);
        for (var i = 0u; i < 5; i++)
            gl.EnableVertexAttribArray(i);
        gl.BindVertexArray(0);
        Bytes = (long)corners.Length * stride + numbers.Bytes.Length;
        // AddMemoryPressure throws on zero, so an empty mesh reports nothing; Dispose makes the
        // same test.
        if (Bytes > 0)
            GC.AddMemoryPressure(Bytes);
    }

    static Bounds BoundsOf(int[] part, Vector3[] positions)
    {
        var bounds = Bounds.None;
        foreach (var corner in part)
            if ((uint)corner < (uint)positions.Length)
                bounds = bounds.With(positions[corner]);
        return bounds;
    }

    /// <summary>Shapes with fewer triangles have been asked for.</summary>
    public bool IsThinned { get; set; }

    /// <summary>Takes shapes with fewer triangles, the finest first, that stand in where this one is seen small.</summary>
    public void TakeThinner(ThinMesh thinner)
    {
        // The growth over the full triangles uploaded by the constructor; zero means that no
        // coarser version came. It is reckoned from Parts, so it holds for one call on each mesh.
        var more = thinner.Numbers.Bytes.Length - Parts.Sum(part => part.Count) * CornerNumbers.SizeFor(cornerCount);
        if (more == 0)
            return;
        Bytes += more;
        GC.AddMemoryPressure(more);
        // Binding the vertex array also selects its index buffer, which is then replaced whole.
        // Parts keeps its ranges, so the new numbers must hold the full triangles at the same
        // places as before.
        gl.BindVertexArray(vertices);
        gl.BufferData<byte>(BufferTargetARB.ElementArrayBuffer, thinner.Numbers.Bytes, BufferUsageARB.StaticDraw);
        gl.BindVertexArray(0);
        thin = thinner.Versions;
    }

    static Vector3 WayOf(int[] part, Vector3[] normals)
    {
        // Each normal is compared with the first that is not zero, and one more than 0.0001 away
        // makes the part not flat. Corners out of range are skipped, and a part without corners
        // gives zero.
        var way = Vector3.Zero;
        foreach (var corner in part)
        {
            if ((uint)corner >= (uint)normals.Length)
                continue;
            if (way == Vector3.Zero)
                way = normals[corner];
            else if (Vector3.DistanceSquared(way, normals[corner]) > 1e-8f)
                return Vector3.Zero;
        }
        return way;
    }

    public void Bind() => gl.BindVertexArray(vertices);

    /// <param name="pixels">How many pixels a unit of the mesh takes up, if differences of less than one may be left out.</param>
    public unsafe void DrawPart(int part, float pixels = float.PositiveInfinity)
    {
        var (start, count) = Parts[part];
        // Goes from fine to coarse and keeps the last version whose error on screen is small
        // enough, so the list must be in rising order of Off. At 100 pixels a unit, an Off of
        // 0.002 is 0.2 pixels. With the default of infinitely many pixels, an Off above zero ends
        // the loop at once.
        foreach (var (off, parts) in thin)
        {
            if (off * pixels > ThinMesh.Unseen)
                break;
            (start, count) = parts[part];
        }
        if (count == 0)
            return;
        // OpenGL wants the offset in bytes, while start counts corner numbers: a start of 6 is
        // byte 12 with short numbers and byte 24 with long ones.
        if (CornerNumbers.SizeFor(cornerCount) == 2)
            gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedShort, (void*)(start * 2));
        else
            gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(start * 4));
    }

    /// <summary>
    /// To be called once, where gl may be used: a second call would take the memory pressure away
    /// again.
    /// </summary>
    public void Dispose()
    {
        gl.DeleteVertexArray(vertices);
        gl.DeleteBuffer(buffer);
        gl.DeleteBuffer(indices);
        if (Bytes > 0)
            GC.RemoveMemoryPressure(Bytes);
    }

    /// <summary>
    /// Red goes into the lowest byte, so that on little-endian machines the bytes lie in memory as
    /// red, green, blue, alpha, the order attribute 4 reads. (1, 0.5, 0, 1) gives 0xFF0080FF, since
    /// 0.5 × 255 + 0.5 is 128.
    /// </summary>
    static uint Pack(Colour colour)
    {
        static uint Byte(float part) => (uint)(Math.Clamp(part, 0, 1) * 255 + 0.5f);
        return Byte(colour.R) | Byte(colour.G) << 8 | Byte(colour.B) << 16 | Byte(colour.A) << 24;
    }
}
