using System.Buffers.Binary;
using System.Text;

namespace Venmora.Browsing;

/// <summary>
/// What travels between the program and a showroom's PC: a kind and a length, two bytes each with the higher one first, then a text.
/// </summary>
readonly record struct NetworkMessage(ushort Kind, string Text = "")
{
    /// <summary>The PC says these two when somebody has come and before it goes.</summary>
    public const ushort Connect = 32,
        Disconnect = 33;

    public byte[] ToBytes()
    {
        var text = Encoding.UTF8.GetBytes(Text);
        var bytes = new byte[4 + text.Length];
        BinaryPrimitives.WriteUInt16BigEndian(bytes, Kind);
        BinaryPrimitives.WriteUInt16BigEndian(bytes.AsSpan(2), checked((ushort)text.Length));
        text.CopyTo(bytes, 4);
        return bytes;
    }

    /// <exception cref="EndOfStreamException">The other side has gone.</exception>
    public static async Task<NetworkMessage> Read(Stream from, CancellationToken cancel)
    {
        var head = new byte[4];
        await from.ReadExactlyAsync(head, cancel);
        var text = new byte[BinaryPrimitives.ReadUInt16BigEndian(head.AsSpan(2))];
        await from.ReadExactlyAsync(text, cancel);
        return new NetworkMessage(BinaryPrimitives.ReadUInt16BigEndian(head), Encoding.UTF8.GetString(text));
    }
}
