/*
 * Builds PNG files byte by byte for the picture tests. Pack compresses the rows, and Png joins the
 * signature and the three chunks that Part wraps.
 */
using System.Buffers.Binary;
using System.IO.Compression;

namespace Engine.Tests.Storage;

/// <summary>PNG files that no painting program would write.</summary>
static class PictureFile
{
    /// <summary>Black and white, as large as it says; its rows may be anything.</summary>
    public static byte[] Png(int side, ReadOnlySpan<byte> packedRows)
    {
        var head = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, side);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), side);
        // One bit for each pixel; the bytes after it stay 0, which means greyscale and no
        // interlacing.
        head[8] = 1;
        return [0x89, .. "PNG\r\n\x1a\n"u8, .. Part("IHDR"u8, head), .. Part("IDAT"u8, packedRows), .. Part("IEND"u8, [])];
    }

    public static byte[] Pack(byte[] rows)
    {
        var packed = new MemoryStream();
        // Closed before the bytes are read, because the end of the compressed data is written only
        // then.
        using (var stream = new ZLibStream(packed, CompressionLevel.Optimal))
            stream.Write(rows);
        return packed.ToArray();
    }

    static byte[] Part(ReadOnlySpan<byte> name, ReadOnlySpan<byte> content)
    {
        byte[] checkedPart = [.. name, .. content];
        // The extra 8 bytes are the length in front and the checksum at the end. The length counts
        // the content alone, the checksum covers the name too.
        var part = new byte[checkedPart.Length + 8];
        BinaryPrimitives.WriteInt32BigEndian(part, content.Length);
        checkedPart.CopyTo(part, 4);
        BinaryPrimitives.WriteUInt32BigEndian(part.AsSpan(part.Length - 4), Crc(checkedPart));
        return part;
    }

    static uint Crc(byte[] bytes)
    {
        var crc = uint.MaxValue;
        foreach (var item in bytes)
        {
            crc ^= item;
            // One round for each bit; the product is the polynomial if the lowest bit is set,
            // otherwise 0.
            for (var i = 0; i < 8; i++)
                crc = crc >> 1 ^ (crc & 1) * 0xEDB88320;
        }
        return ~crc;
    }
}
