/*
 * Builds glTF files in memory from a JSON text and binary data that tests add piece by piece. View
 * appends bytes to one shared buffer, Accessor describes them, and Floats, Order and Image join
 * such steps; each returns the index that the JSON has to use. Those calls must come before Build
 * or BuildText, which complete the JSON and pack it with the data.
 */
using System.Runtime.InteropServices;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Engine.Tests.Packages;

/// <summary>Puts small glTF files together: a description and the data behind its accessors and pictures.</summary>
sealed class Glb
{
    const int Short = 5123,
        Single = 5126;

    readonly MemoryStream data = new();
    readonly JArray views = [],
        accessors = [],
        images = [];

    /// <summary>
    /// Starts each view at a multiple of four, as the padding runs before the offset is taken:
    /// after a view of 6 bytes at 0, the next starts at 8.
    /// </summary>
    public int View(ReadOnlySpan<byte> bytes, int stride = 0)
    {
        while (data.Length % 4 != 0)
            data.WriteByte(0);
        var view = new JObject
        {
            ["buffer"] = 0,
            ["byteOffset"] = data.Length,
            ["byteLength"] = bytes.Length,
        };
        if (stride > 0)
            view["byteStride"] = stride;
        views.Add(view);
        data.Write(bytes);
        return views.Count - 1;
    }

    /// <summary>
    /// Without a view the accessor has no bufferView, as sparse data needs. The members of more are
    /// merged last and win over those set here.
    /// </summary>
    public int Accessor(string type, int component, int count, int? view, string more = "{}")
    {
        var accessor = new JObject
        {
            ["type"] = type,
            ["componentType"] = component,
            ["count"] = count,
        };
        if (view is not null)
            accessor["bufferView"] = view;
        accessor.Merge(JObject.Parse(more));
        accessors.Add(accessor);
        return accessors.Count - 1;
    }

    /// <summary>
    /// Width is the count of numbers in one element: nine values at width 3 make a VEC3 accessor
    /// with a count of 3.
    /// </summary>
    public int Floats(int width, params float[] values) =>
        Accessor(width == 1 ? "SCALAR" : "VEC" + width, Single, values.Length / width, View(MemoryMarshal.AsBytes(values.AsSpan())));

    public int Order(params ushort[] corners) => Accessor("SCALAR", Short, corners.Length, View(MemoryMarshal.AsBytes(corners.AsSpan())));

    public int Image(string name, byte[] file)
    {
        images.Add(
            new JObject
            {
                ["name"] = name,
                ["mimeType"] = "image/png",
                ["bufferView"] = View(file),
            }
        );
        return images.Count - 1;
    }

    /// <summary>
    /// Fills in only what the JSON leaves out, so a test can state its own broken buffers or
    /// accessors. An array that already belongs to an earlier description is copied by the JSON
    /// library, so one Glb can build several files.
    /// </summary>
    JObject Describe(string json)
    {
        var root = JObject.Parse(json);
        root["asset"] ??= new JObject { ["version"] = "2.0" };
        root["buffers"] ??= new JArray(new JObject { ["byteLength"] = data.Length });
        root["bufferViews"] ??= views;
        root["accessors"] ??= accessors;
        root["images"] ??= images;
        return root;
    }

    public byte[] Build(string json)
    {
        var description = Encoding.UTF8.GetBytes(Describe(json).ToString(Newtonsoft.Json.Formatting.None)).ToList();
        // JSON is padded with spaces, which a parser skips, and the data with zeros. Both chunks
        // must end at a multiple of four.
        while (description.Count % 4 != 0)
            description.Add(32);
        while (data.Length % 4 != 0)
            data.WriteByte(0);
        var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        // The total counts 28 bytes besides the two contents: 12 for the file header and 8 for the
        // head of each chunk.
        foreach (var number in new[] { 0x46546C67, 2, 28 + description.Count + (int)data.Length, description.Count, 0x4E4F534A })
            writer.Write(number);
        writer.Write([.. description]);
        writer.Write((int)data.Length);
        writer.Write(0x004E4942);
        writer.Write(data.ToArray());
        return file.ToArray();
    }

    /// <summary>The form that is all text, with the data as an address.</summary>
    public byte[] BuildText(string json)
    {
        var root = Describe(json);
        // Needs at least one buffer in the description; Describe adds one if the JSON has none.
        root["buffers"]![0]!["uri"] = "data:application/octet-stream;base64," + Convert.ToBase64String(data.ToArray());
        return Encoding.UTF8.GetBytes(root.ToString());
    }
}
