/*
 * Reads the numbers of a glTF file's accessors into arrays, as floats or as whole corner numbers.
 * Rows and Indices take the same path: Describe checks kind, width and count, the budget is
 * charged, the array is made, Bytes finds the dense data, and Sparse then names single rows to
 * overwrite. A new array is all zeros, which is the right content where an accessor has no dense
 * data. Whole and Float each decode one number from little-endian bytes.
 */
using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Engine;

sealed partial class GltfFile
{
    const int SignedByte = 5120,
        Byte = 5121,
        Short = 5122,
        UnsignedShort = 5123,
        UnsignedInt = 5125,
        Single = 5126;

    /// <summary>
    /// Bytes taken by one number. Describe calls this only for its exception, so that an unknown
    /// kind is refused even where no data is read.
    /// </summary>
    static int SizeOf(int component) =>
        component switch
        {
            SignedByte or Byte => 1,
            Short or UnsignedShort => 2,
            UnsignedInt or Single => 4,
            _ => throw new PackageException($"The package is damaged: there is no kind of number {component}."),
        };

    static int WidthOf(string type) =>
        type switch
        {
            "SCALAR" => 1,
            "VEC2" => 2,
            "VEC3" => 3,
            "VEC4" or "MAT2" => 4,
            "MAT3" => 9,
            "MAT4" => 16,
            _ => throw new PackageException($"The package is damaged: there is no type \"{type}\"."),
        };

    /// <summary>Whether an accessor has values of its own: without any, all are 0.</summary>
    public bool HasData(int index) =>
        At(accessors, index, "accessor") is var accessor && (accessor.Has("bufferView") || accessor.Has("sparse"));

    /// <summary>How many numbers stand in one row.</summary>
    public int Width(int index) => WidthOf(At(accessors, index, "accessor").Text("type"));

    /// <summary>Rows of numbers as vectors or single numbers; normalised ones become fractions.</summary>
    public T[] Rows<T>(int index)
        where T : unmanaged
    {
        var accessor = At(accessors, index, "accessor");
        var (component, width, count) = Describe(accessor);
        // T is taken to consist of floats, so its size over 4 is the width it can hold: a Vector3
        // has 12 bytes and fits rows of 3. With another width the cast below would split the rows
        // in the wrong places.
        if (width != Unsafe.SizeOf<T>() / 4)
            throw new PackageException($"The package is damaged: accessor {index} has rows of {width} numbers.");
        Budget.Spend((long)count * width * 4);
        var vectors = new T[count];
        // The same memory seen as single floats: what is written to values lands in vectors, with
        // row r starting at r * width.
        var values = MemoryMarshal.Cast<T, float>(vectors.AsSpan());
        var normalised = accessor.Flag("normalized");
        if (accessor.Has("bufferView"))
        {
            var rows = Bytes(accessor, component, width, count, out var stride);
            // Floats without gaps, in the machine's own byte order, are copied in one go. Gaps
            // between rows, another kind of number or a big-endian machine need the loop.
            if (component == Single && stride == width * 4 && BitConverter.IsLittleEndian)
                MemoryMarshal.Cast<byte, float>(rows)[..values.Length].CopyTo(values);
            else
                for (var row = 0; row < count; row++)
                for (var i = 0; i < width; i++)
                    values[row * width + i] = Float(rows[(row * stride + i * SizeOf(component))..], component, normalised);
        }
        // Sparse rows replace dense ones, so they must come second; the other way round the dense
        // copy would wipe them out.
        if (accessor.Has("sparse"))
            foreach (var (row, bytes) in Sparse(accessor.Get("sparse"), component, width, count))
                for (var i = 0; i < width; i++)
                    values[row * width + i] = Float(bytes.Span[(i * SizeOf(component))..], component, normalised);
        // Float data can hold NaN or infinity. Looking once, after both sources, covers replaced
        // rows too.
        foreach (var value in values)
            if (!float.IsFinite(value))
                throw new PackageException("The package is damaged: it holds numbers that are none.");
        return vectors;
    }

    /// <summary>Corner numbers.</summary>
    public int[] Indices(int index)
    {
        var accessor = At(accessors, index, "accessor");
        var (component, width, count) = Describe(accessor);
        // Refuses signed and float kinds before Whole would meet them, and also where the accessor
        // has no data to read.
        if (width != 1 || component is not (Byte or UnsignedShort or UnsignedInt))
            throw new PackageException("The package is damaged: corners are not numbered.");
        Budget.Spend((long)count * 4);
        var values = new int[count];
        if (accessor.Has("bufferView"))
        {
            var rows = Bytes(accessor, component, 1, count, out var stride);
            for (var i = 0; i < count; i++)
                values[i] = Whole(rows[(i * stride)..], component);
        }
        if (accessor.Has("sparse"))
            foreach (var (row, bytes) in Sparse(accessor.Get("sparse"), component, 1, count))
                values[row] = Whole(bytes.Span, component);
        return values;
    }

    (int Component, int Width, int Count) Describe(JsonElement accessor)
    {
        // The limit below is 33,554,431 rows. Times the largest row, 16 numbers of 4 bytes, that
        // makes 2,147,483,584, which still fits an int. The count stays a long until it has
        // passed.
        var (component, width, count) = (accessor.Index("componentType"), WidthOf(accessor.Text("type")), accessor.Whole("count", 0));
        // Also keeps the products below within 32 bits.
        if (count > int.MaxValue / 64)
            throw new PackageException("The package needs too much memory.");
        _ = SizeOf(component);
        return (component, width, (int)count);
    }

    /// <summary>
    /// Gives the bytes from the accessor's first row to the end of its view, and the distance from
    /// one row to the next. Row i starts at i * stride, and other data may lie between the rows.
    /// </summary>
    ReadOnlySpan<byte> Bytes(JsonElement accessor, int component, int width, int count, out int stride)
    {
        var index = accessor.Index("bufferView");
        var rows = View(index).Span;
        var size = SizeOf(component) * width;
        // Without a byteStride the rows follow each other directly. The call of View above has
        // already refused an index outside views.
        stride = (int)views[index].Whole("byteStride", size);
        var start = accessor.Whole("byteOffset", 0);
        // The last row needs its own size, not a whole stride: 3 rows of 12 bytes at stride 16
        // need 2 * 16 + 12 = 44 bytes after start. A stride above 252 passes only if it equals the
        // row size. With no rows start is not compared with the length, which is why the empty
        // case below does not slice.
        if (stride < size || stride > 252 && stride != size || count > 0 && start + (long)stride * (count - 1) + size > rows.Length)
            throw new PackageException("The package is damaged: data lies outside it.");
        return count == 0 ? [] : rows[(int)start..];
    }

    /// <summary>
    /// Pairs each replaced row's number with its new bytes, which lie packed without gaps. The
    /// bytes are slices of the buffer, still to be decoded by the caller with the accessor's own
    /// kind of number.
    /// </summary>
    List<(int Row, ReadOnlyMemory<byte> Bytes)> Sparse(JsonElement sparse, int component, int width, int rows)
    {
        var count = sparse.Whole("count", 0);
        var (places, values) = (sparse.Get("indices"), sparse.Get("values"));
        var placeKind = places.Index("componentType");
        var placeBytes = View(places.Index("bufferView"))[(int)Math.Min(int.MaxValue, places.Whole("byteOffset", 0))..];
        var valueBytes = View(values.Index("bufferView"))[(int)Math.Min(int.MaxValue, values.Whole("byteOffset", 0))..];
        var size = SizeOf(component) * width;
        // Comparing count with rows comes first and bounds it, so the products after it and the
        // casts to int below cannot overflow.
        if (count > rows || count * SizeOf(placeKind) > placeBytes.Length || count * size > valueBytes.Length)
            throw new PackageException("The package is damaged: data lies outside it.");
        Budget.Spend(count * 32);
        var found = new List<(int, ReadOnlyMemory<byte>)>((int)count);
        for (var i = 0; i < count; i++)
        {
            var row = Whole(placeBytes.Span[(i * SizeOf(placeKind))..], placeKind);
            // Callers write to row * width without looking again, so a row outside the array has
            // to stop here.
            if ((uint)row >= (uint)rows)
                throw new PackageException("The package is damaged: data lies outside it.");
            found.Add((row, valueBytes.Slice(i * size, size)));
        }
        return found;
    }

    /// <summary>
    /// Numbers too large for an int are held at its maximum instead of turning negative: 4294967295
    /// becomes 2147483647, which the range checks in Sparse and GltfMeshes then refuse.
    /// </summary>
    static int Whole(ReadOnlySpan<byte> bytes, int component) =>
        component switch
        {
            Byte => bytes[0],
            UnsignedShort => BinaryPrimitives.ReadUInt16LittleEndian(bytes),
            UnsignedInt => (int)Math.Min(int.MaxValue, BinaryPrimitives.ReadUInt32LittleEndian(bytes)),
            _ => throw new PackageException("The package is damaged: rows are not numbered."),
        };

    /// <summary>
    /// Normalised numbers are divided by the largest value of their kind, so an unsigned byte of
    /// 255 gives 1. Signed kinds reach one step further down: −128 / 127 is about −1.008 and is
    /// raised to −1. Floats and 32-bit whole numbers ignore the flag.
    /// </summary>
    static float Float(ReadOnlySpan<byte> bytes, int component, bool normalised) =>
        component switch
        {
            Single => BinaryPrimitives.ReadSingleLittleEndian(bytes),
            Byte => normalised ? bytes[0] / 255f : bytes[0],
            SignedByte => normalised ? Math.Max((sbyte)bytes[0] / 127f, -1) : (sbyte)bytes[0],
            UnsignedShort => BinaryPrimitives.ReadUInt16LittleEndian(bytes) / (normalised ? 65535f : 1),
            Short => normalised
                ? Math.Max(BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32767f, -1)
                : BinaryPrimitives.ReadInt16LittleEndian(bytes),
            _ => BinaryPrimitives.ReadUInt32LittleEndian(bytes),
        };
}
