/*
 * Holds one node: its type, its named texts in defined and its free lines in data. Every value is
 * kept as text, and the typed readers parse it on each call, in the invariant culture, so that the
 * device's language does not change a decimal point. Missing or unreadable values come back as an
 * empty text, zero or the identity rotation instead of an exception. CML fills nodes through Set,
 * AddToData and ProcessCombinedFields, and writes them with ToString.
 */
using System.Drawing;
using System.Globalization;
using System.Numerics;
using System.Text;
using Engine;

namespace Venmora.SignInKit;

/// <summary>A node of a <see cref="CML"/> document: named texts in the order in which they were set, and free lines.</summary>
public sealed class cmlData
{
    /// <summary>
    /// Goes through the ID property, so a new node has "id" as its first field, "0" unless told
    /// otherwise.
    /// </summary>
    public cmlData(int id = 0) => ID = id;

    public string data_type { get; set; } = "";
    public OrderedDictionary<string, string> defined { get; } = [];
    public List<string> data { get; } = [];

    /// <summary>
    /// Lives among the other fields, so Clear removes it too, and it then reads as 0.
    /// </summary>
    public int ID
    {
        get => Int("id");
        set => Seti("id", value);
    }

    public string this[string name]
    {
        get => String(name);
        set => Set(name, value);
    }

    /// <summary>
    /// Lets a node be tested as a condition: true for anything but null, even a node without
    /// fields.
    /// </summary>
    public static implicit operator bool(cmlData? node) => node is not null;

    public void Set(string name, string value) => defined[name] = value;

    public void Seti(string name, int value) => Set(name, value.ToString(CultureInfo.InvariantCulture));

    public void Setf(string name, float value) => Set(name, value.ToString("G7", CultureInfo.InvariantCulture));

    public bool Remove(string name) => defined.Remove(name);

    /// <summary>
    /// Null, not an empty array, when there are no fields; callers must check.
    /// </summary>
    public string[]? Keys() => defined.Count > 0 ? [.. defined.Keys] : null;

    public string[]? Values() => defined.Count > 0 ? [.. defined.Values] : null;

    public void AddToData(string line) => data.Add(line);

    public void Clear()
    {
        defined.Clear();
        data.Clear();
    }

    /// <summary>Takes "name=value" pieces between semicolons; a piece without "=" becomes a free line.</summary>
    public void ProcessCombinedFields(string text)
    {
        if (text.Length == 0)
            return;
        // "Version=2; note" sets Version to "2" and adds the line "note".
        foreach (var piece in text.Split(';'))
        {
            var parts = piece.Split('=');
            if (parts.Length == 1)
                AddToData(piece.Trim());
            else
                Set(parts[0].Trim(), parts[1].Trim());
        }
    }

    public string String(string name) => defined.GetValueOrDefault(name, "");

    public int Int(string name) =>
        int.TryParse(String(name), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public float Float(string name) => TryFloat(String(name), out var number) ? number : 0;

    /// <summary>
    /// True for "true" in any case and for whole numbers above 0, so "1" is true while "0", "-1"
    /// and "yes" are false.
    /// </summary>
    public bool Bool(string name) => String(name).Trim().Equals("true", StringComparison.OrdinalIgnoreCase) || Int(name) > 0;

    /// <summary>
    /// The shortest text that can hold three numbers, "(1,2,3)", has seven characters, hence more
    /// than 6. For four numbers, "(0,0,0,1)" has nine.
    /// </summary>
    public Vector3 Vector(string name) =>
        Numbers(String(name), longerThan: 6, count: 3) is [var x, var y, var z] ? new Vector3(x, y, z) : Vector3.Zero;

    public Quaternion Quat(string name) =>
        Numbers(String(name), longerThan: 8, count: 4) is [var x, var y, var z, var w] ? new Quaternion(x, y, z, w) : Quaternion.Identity;

    /// <summary>Each number stands behind its own name, as in "(x:1, y:2, width:3, height:4)".</summary>
    public RectangleF Rect4(string name)
    {
        var text = String(name);
        Log.Info($"A rectangle of {text.Length} letters: {text}");
        return Numbers(text, longerThan: 40, count: 4, named: true) is [var x, var y, var width, var height]
            ? new RectangleF(x, y, width, height)
            : default;
    }

    static float[]? Numbers(string text, int longerThan, int count, bool named = false)
    {
        if (text.Length <= longerThan)
            return null;
        // Cuts off the first and last character, the brackets, without looking at them. Spaces
        // behind the commas do no harm, as the number style allows them.
        var parts = text[1..^1].Split(',');
        if (parts.Length != count)
            return null;
        var numbers = new float[count];
        for (var i = 0; i < count; i++)
        {
            if (named)
                Log.Info(parts[i]);
            // For " width:3" the text behind the colon is parsed, "3". A part without a colon
            // gives an empty text, which fails, and one failure discards the whole result.
            if (!TryFloat(named ? parts[i].Split(':').ElementAtOrDefault(1) ?? "" : parts[i], out numbers[i]))
                return null;
        }
        return numbers;
    }

    static bool TryFloat(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);

    /// <summary>
    /// The new node already has the id "0" from its constructor. Depending on the mode, the
    /// source's id is replaced by the given one, taken over, or removed.
    /// </summary>
    public cmlData Copy(CMLCopyMode mode, string id)
    {
        var copy = new cmlData { data_type = data_type };
        foreach (var (name, value) in defined)
            if (name != "id")
                copy.Set(name, value);
            else if (mode == CMLCopyMode.no_id)
                copy.Remove(name);
            else
                copy.Set(name, mode == CMLCopyMode.new_id ? id : value);
        copy.data.AddRange(data);
        return copy;
    }

    public override string ToString() => ToString(include_id: false);

    public string ToString(bool include_id)
    {
        var text = new StringBuilder($"<{data_type}>");
        foreach (var (name, value) in defined)
            if (include_id || name != "id")
                text.Append($"\n\t[{name}]{value}");
        // Empty lines are left out, as parsing would skip them anyway.
        foreach (var line in data)
            if (line.Length > 0)
                text.Append($"\n\t{line}");
        return text.ToString();
    }
}
