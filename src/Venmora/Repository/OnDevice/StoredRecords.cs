using System.Buffers;
using System.Buffers.Binary;
using System.Collections;
using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>
/// The records of one file of this device's projects. Each stays text until somebody asks for it, and is written as it stood there when
/// nobody has: a save beside hundreds of projects touches one of them.
/// </summary>
public sealed class StoredRecords<T> : IReadOnlyList<T>
    where T : BaseDTO
{
    /// <summary>
    /// By the file: the ids of records that were read well before, by the mark of their text. Nobody needs to read them again to know that
    /// they are sound.
    /// </summary>
    static readonly ConcurrentDictionary<string, Dictionary<UInt128, Ids>> sound = [];

    List<Entry> items = [];

    /// <summary>
    /// What belongs to others, each with the place before which it stands. It is written as it stood there, and nothing else is done with
    /// it.
    /// </summary>
    readonly List<(int Before, Entry Item)> others = [];

    byte[]? text;

    readonly record struct Ids(int Project, int Own, Keeper? Keeper = null, int Rooms = 0, bool Ahead = false, Guid? KeptAs = null);

    readonly record struct Entry(T? Record, Range Text, Ids Ids);

    public int Count => items.Count;

    public T this[int place]
    {
        get
        {
            if (items[place].Record is not { } record)
                items[place] = new(record = Parse(items[place].Text)!, default, default);
            return record;
        }
        set => items[place] = new(value, default, default);
    }

    public void Add(T record) => items.Add(new(record, default, default));

    public void RemoveAt(int place)
    {
        items.RemoveAt(place);
        for (var i = 0; i < others.Count; i++)
            if (others[i].Before > place)
                others[i] = others[i] with { Before = others[i].Before - 1 };
    }

    /// <summary>The id of the project to which the record at a place belongs.</summary>
    public int OwnerAt(int place) => IdsAt(place).Project;

    public Keeper? KeeperAt(int place) => IdsAt(place).Keeper;

    /// <summary>Nobody finds, changes or removes the record at a place from now on.</summary>
    public void PutAside(int place)
    {
        var item = items[place];
        RemoveAt(place);
        others.Insert(others.FindIndex(other => other.Before >= place) is >= 0 and var at ? at : others.Count, (place, item));
    }

    /// <summary>The id of the last record of a project.</summary>
    public int? IdIn(int project) => LastOf(project) is >= 0 and var place ? IdsAt(place).Own : null;

    /// <summary>How many rooms the last record of a project has.</summary>
    public int RoomsIn(int project) => LastOf(project) is >= 0 and var place ? IdsAt(place).Rooms : 0;

    /// <summary>Whether the server lacks something of the last record of a project.</summary>
    public bool IsAhead(int project) => LastOf(project) is >= 0 and var place && IdsAt(place).Ahead;

    Ids IdsAt(int place) => items[place] is { Record: { } record } ? IdsOf(record) : items[place].Ids;

    /// <summary>The last place that belongs to one of some projects; −1 without one.</summary>
    public int LastOf(params ReadOnlySpan<int> projects)
    {
        for (var place = Count - 1; place >= 0; place--)
            if (projects.Contains(OwnerAt(place)))
                return place;
        return -1;
    }

    public Guid? KeptAt(int place) => IdsAt(place).KeptAs;

    /// <summary>The place of the same project, whatever its number is by now; −1 without it.</summary>
    public int PlaceOf(ProjectDTO project)
    {
        if (project.KeptAs is not { } own)
            return LastOf(project.Id);
        var place = Count - 1;
        while (place >= 0 && KeptAt(place) != own)
            place--;
        return place;
    }

    /// <summary>The last record of a project.</summary>
    public T? Of(int? project) => project is { } id && LastOf(id) is >= 0 and var place ? this[place] : null;

    /// <summary>
    /// Leaves one record for each project: the one at its place, else another one with its number where no other project has that, else a
    /// new one.
    /// </summary>
    public StoredRecords<T> Beside(StoredRecords<ProjectVM> projects, Func<ProjectVM, T> make)
    {
        items =
        [
            .. Enumerable
                .Range(0, projects.Count)
                .Select(place =>
                {
                    var owner = projects.OwnerAt(place);
                    var at =
                        place < Count
                        && OwnerAt(place) == owner
                        && (KeeperAt(place) ?? projects.KeeperAt(place)) == projects.KeeperAt(place)
                            ? place
                        : Enumerable.Range(0, projects.Count).Count(other => projects.OwnerAt(other) == owner) > 1 ? -1
                        : Enumerable.Range(0, Count).FirstOrDefault(at => OwnerAt(at) == owner, -1);
                    return at < 0 ? new Entry(make(projects[place]), default, default) : items[at];
                }),
        ];
        return this;
    }

    /// <summary>Absent when there is no such file, or when nothing stands in it, as after a power cut.</summary>
    /// <exception cref="Newtonsoft.Json.JsonException">The file is damaged.</exception>
    public static StoredRecords<T>? Read(string path)
    {
        var length = 0;
        // Other programs can replace the file again before its records are looked through.
        var text = Files.Read(path, file =>
        {
            var text = ArrayPool<byte>.Shared.Rent(length = checked((int)file.Length));
            file.ReadExactly(text, 0, length);
            return text;
        });
        if (text is null)
            return null;
        var records = new StoredRecords<T> { text = text };
        if (records.TryDivide(length))
        {
            records.LookThrough(path);
            return records;
        }
        // People may have edited it, with comments or in another encoding.
        return RecordJson.Read<List<T>>(new StreamReader(new MemoryStream(text, 0, length))) is { } list ? [.. list] : null;
    }

    public void Write(Stream file)
    {
        var to = new BufferedStream(file, 1 << 16);
        to.WriteByte((byte)'[');
        var (written, next) = (0, 0);
        void Put(Entry item)
        {
            if (written++ > 0)
                to.WriteByte((byte)',');
            if (item.Record is { } record)
                RecordJson.WritePlain(record, to);
            else
                to.Write(text.AsSpan(item.Text));
        }
        for (var place = 0; place <= Count; place++)
        {
            for (; next < others.Count && others[next].Before == place; next++)
                Put(others[next].Item);
            if (place < Count)
                Put(items[place]);
        }
        to.WriteByte((byte)']');
        to.Flush();
    }

    /// <summary>Gives the memory of the text back. What nobody has asked for cannot be read any more.</summary>
    public void Release()
    {
        if (text is not null)
            ArrayPool<byte>.Shared.Return(text);
        text = null;
    }

    bool TryDivide(int length)
    {
        try
        {
            var reader = new Utf8JsonReader(text.AsSpan(0, length));
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartArray)
                return false;
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
            {
                var start = (int)reader.TokenStartIndex;
                reader.Skip();
                items.Add(new(null, start..(int)reader.BytesConsumed, default));
            }
            return reader.TokenType == JsonTokenType.EndArray;
        }
        catch (System.Text.Json.JsonException)
        {
            return false;
        }
    }

    void LookThrough(string path)
    {
        var before = sound.GetValueOrDefault(path);
        var now = new Dictionary<UInt128, Ids>(Count);
        Span<byte> mark = stackalloc byte[SHA256.HashSizeInBytes];
        var found = new List<Entry>(Count);
        foreach (var item in items)
        {
            SHA256.HashData(text.AsSpan(item.Text), mark);
            var key = BinaryPrimitives.ReadUInt128LittleEndian(mark);
            if (before?.TryGetValue(key, out var ids) != true)
            {
                // A gap in the list, as null or an empty text.
                if (Parse(item.Text) is not { } record)
                    continue;
                ids = IdsOf(record);
            }
            found.Add(item with { Ids = now[key] = ids });
        }
        items = found;
        sound[path] = now;
    }

    T? Parse(Range part)
    {
        var (start, length) = part.GetOffsetAndLength(text!.Length);
        return RecordJson.Read<T>(new StreamReader(new MemoryStream(text, start, length)));
    }

    // Rooms and designs have ids of their own, or that of the project and no other.
    static Ids IdsOf(T record) =>
        record switch
        {
            ProjectDTO project => new(
                project.Id,
                project.Id,
                project.Keeper,
                project.CustomerRooms.Count,
                LocalProjects.IsAhead(project),
                project.KeptAs
            ),
            CustomerRoomDTO room => new(room.ProjectId == 0 ? room.Id : room.ProjectId, room.Id),
            RoomDesignDTO design => new(design.ProjectId == 0 ? design.Id : design.ProjectId, design.Id),
            _ => throw new NotSupportedException(),
        };

    public IEnumerator<T> GetEnumerator()
    {
        for (var place = 0; place < Count; place++)
            yield return this[place];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
