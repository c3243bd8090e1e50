/*
 * Opens a glTF file, keeps its JSON description and hands out the bytes it refers to. The
 * constructor separates text from binary data with Split, parses the text, refuses versions and
 * required extensions that are not handled, and keeps the lists that later calls index. Requests
 * then go from Image or View to Buffer, which takes the binary chunk or, through Inline, decodes a
 * base64 address. Buffers are looked at only on request, so a damaged one shows at its first use
 * and not on opening. Root can be read until Dispose.
 */
using System.Buffers.Binary;
using System.Text.Json;

namespace Engine;

/// <summary>
/// A glTF 2.0 file, binary or as text, with all its data inside. Everything it says about places and sizes is checked before it is
/// believed; addresses that lead out of the file are refused.
/// </summary>
sealed partial class GltfFile : IDisposable
{
    const uint Magic = 0x46546C67,
        JsonChunk = 0x4E4F534A,
        DataChunk = 0x004E4942;

    /// <summary>
    /// It is not in the list of known names, so a file that requires it is refused on opening.
    /// Buffer catches files that merely use it and bring no plain data.
    /// </summary>
    const string PackedViews = "EXT_meshopt_compression";

    /// <summary>
    /// Names that may stand in extensionsRequired. Being listed only lets a file through:
    /// KHR_materials_sheen, for one, changes nothing in GltfMaterials.
    /// </summary>
    static readonly string[] known =
    [
        "KHR_texture_transform",
        "KHR_mesh_quantization",
        "KHR_materials_unlit",
        "KHR_materials_emissive_strength",
        "KHR_materials_transmission",
        "KHR_materials_ior",
        "KHR_materials_specular",
        "KHR_materials_clearcoat",
        "KHR_materials_sheen",
        "KHR_materials_volume",
        "KHR_materials_variants",
        "KHR_materials_iridescence",
        "KHR_materials_anisotropy",
        "KHR_lights_punctual",
        "EXT_texture_webp",
    ];

    /// <summary>
    /// Reads from the memory it was parsed from for as long as it lives, so the file's bytes must
    /// not change before Dispose.
    /// </summary>
    readonly JsonDocument document;
    /// <summary>
    /// The binary chunk, which only buffer 0 may stand for; empty when the file is text.
    /// </summary>
    readonly ReadOnlyMemory<byte> data;
    /// <summary>
    /// Buffers already found and cut to length, so that a base64 address is decoded once however
    /// many views share it.
    /// </summary>
    readonly Dictionary<int, ReadOnlyMemory<byte>> buffers = [];
    readonly JsonElement[] bufferList,
        views,
        accessors,
        images;

    /// <summary>
    /// Commas and colons serve as a count of the values: {"a":1,"b":2} has 13 bytes and 3 such
    /// signs and costs 613. This is spent before parsing, so that a text too rich in values is
    /// stopped before its tree is built.
    /// </summary>
    public GltfFile(ReadOnlyMemory<byte> file, MemoryBudget budget)
    {
        Budget = budget;
        var (json, chunk) = Split(file);
        data = chunk;
        // The text is small beside what is made of each of its values.
        budget.Spend(json.Length + 200L * (json.Span.Count((byte)',') + json.Span.Count((byte)':')));
        try
        {
            document = JsonDocument.Parse(json);
        }
        catch (JsonException error)
        {
            throw new PackageException("The package is damaged: its description cannot be read.", error);
        }
        Root = document.RootElement;
        if (!Root.Get("asset").Text("version").StartsWith("2.", StringComparison.Ordinal))
            throw new PackageException("The package is no glTF 2.0 file.");
        // A version may be any 2.x, but a minVersion other than exactly 2.0 is refused.
        if (Root.Get("asset").Text("minVersion", "2.0") is not "2.0" and var newer)
            throw Lacking($"glTF {newer}");
        // GetString throws on a number, so the kind is tested first and such an entry is refused
        // like an unknown name.
        foreach (var feature in Root.Get("extensionsRequired").Items())
            if (feature.ValueKind != JsonValueKind.String || !known.Contains(feature.GetString()))
                throw Lacking(feature.ToString());
        bufferList = Root.Get("buffers").Items();
        views = Root.Get("bufferViews").Items();
        accessors = Root.Get("accessors").Items();
        images = Root.Get("images").Items();
    }

    public JsonElement Root { get; }
    public MemoryBudget Budget { get; }

    /// <summary>
    /// Tells the two forms apart by their first bytes. Text starts with a brace, after an optional
    /// byte order mark and blanks, which are cut off. A binary file without a JSON chunk gives
    /// empty text, which the parser then refuses.
    /// </summary>
    static (ReadOnlyMemory<byte> Json, ReadOnlyMemory<byte> Data) Split(ReadOnlyMemory<byte> file)
    {
        var bytes = file.Span;
        if (
            bytes.Length > 0
            && bytes.TrimStart([(byte)0xEF, (byte)0xBB, (byte)0xBF, (byte)' ', (byte)'\r', (byte)'\n', (byte)'\t']) is [(byte)'{', ..] text
        )
            return (file[^text.Length..], default);
        // The header takes 12 bytes and the start of the first chunk another 8, which makes 20.
        if (bytes.Length < 20 || Number(bytes, 0) != Magic)
            throw new PackageException("This is no package.");
        if (Number(bytes, 4) != 2)
            throw new PackageException("The package is no glTF 2.0 file.");
        // From here on the header's length rules, and bytes after it are ignored.
        var length = Number(bytes, 8);
        if (length > bytes.Length)
            throw new PackageException("The package is cut off.");
        ReadOnlyMemory<byte> json = default,
            data = default;
        // The position is a long, so adding a size of up to 4 billion cannot wrap. The casts to
        // int hold because length is at most bytes.Length.
        for (long at = 12; at + 8 <= length; )
        {
            var (size, kind) = (Number(bytes, (int)at), Number(bytes, (int)at + 4));
            at += 8;
            if (at + size > length)
                throw new PackageException("The package is cut off.");
            var chunk = file.Slice((int)at, (int)size);
            // The first chunk of a kind that is not empty counts; later ones and unknown kinds are
            // stepped over.
            if (kind == JsonChunk && json.IsEmpty)
                json = chunk;
            if (kind == DataChunk && data.IsEmpty)
                data = chunk;
            at += size;
        }
        return (json, data);
    }

    static uint Number(ReadOnlySpan<byte> bytes, int at) => BinaryPrimitives.ReadUInt32LittleEndian(bytes[at..]);

    ReadOnlyMemory<byte> Buffer(int index)
    {
        if (buffers.TryGetValue(index, out var found))
            return found;
        var buffer = At(bufferList, index, "buffer");
        // Such a buffer only says how large the unpacked data would be.
        if (buffer.Get("extensions").Get(PackedViews).Flag("fallback") && !buffer.Has("uri") && (index > 0 || data.IsEmpty))
            throw Lacking(PackedViews);
        // An address comes first; without one, buffer 0 is the binary chunk. Other buffers stay
        // empty and pass only with a byteLength of 0.
        found =
            buffer.Has("uri") ? Inline(buffer.Text("uri"))
            : index == 0 ? data
            : default;
        var length = buffer.Whole("byteLength", 0);
        if (length > found.Length)
            throw new PackageException("The package is damaged: data is missing.");
        // The chunk may be longer than the buffer says, and views must not reach into the rest.
        return buffers[index] = found[..(int)length];
    }

    /// <summary>The data of an address that holds it itself.</summary>
    ReadOnlyMemory<byte> Inline(string address)
    {
        // This is where the marker of 8 characters starts: in data:image/png;base64,AAAA it is 14,
        // and the data begins at 22.
        var comma = address.IndexOf(";base64,", StringComparison.Ordinal);
        if (!address.StartsWith("data:", StringComparison.OrdinalIgnoreCase) || comma < 0)
            throw new PackageException("The package refers to other files; everything must be inside it.");
        // Four characters give at most 3 bytes, so the address's length covers the decoded data.
        Budget.Spend(address.Length);
        try
        {
            return Convert.FromBase64String(address[(comma + 8)..]);
        }
        catch (FormatException error)
        {
            throw new PackageException("The package is damaged: data cannot be read.", error);
        }
    }

    ReadOnlyMemory<byte> View(int index)
    {
        var view = At(views, index, "buffer view");
        var buffer = Buffer(view.Index("buffer"));
        var (start, length) = (view.Whole("byteOffset", 0), view.Whole("byteLength", 0));
        // Subtracting avoids a sum that could overflow: in a buffer of 100 bytes a start of 90
        // leaves 10, and a length of 20 is refused.
        if (start > buffer.Length || length > buffer.Length - start)
            throw new PackageException("The package is damaged: data lies outside it.");
        return buffer.Slice((int)start, (int)length);
    }

    /// <summary>A picture's name and file.</summary>
    public (string Name, ReadOnlyMemory<byte> File) Image(int index)
    {
        var image = At(images, index, "picture");
        // An address is decoded again on each call, as only Buffer remembers what it decoded.
        var file = image.Has("uri") ? Inline(image.Text("uri")) : View(image.Index("bufferView"));
        // Each use compares it with the pictures that are known already.
        Budget.Spend(file.Length / 16);
        return (image.Text("name"), file);
    }

    public static PackageException Lacking(string feature) => new($"The package needs {feature}, which this program does not have.");

    /// <summary>
    /// The cast turns a negative index into a huge one, so one comparison covers both ends. Callers
    /// for whom −1 means "none" must test for it before they call.
    /// </summary>
    public static JsonElement At(JsonElement[] list, int index, string what) =>
        (uint)index < (uint)list.Length ? list[index] : throw new PackageException($"The package is damaged: there is no {what} {index}.");

    public void Dispose() => document.Dispose();
}
