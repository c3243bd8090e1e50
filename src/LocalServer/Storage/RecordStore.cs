/*
 * Keeps records of all kinds in one table, as JSON under the name of their type and their key,
 * with an owner to look them up by; a second table counts ids and a third holds files. Queries go
 * through Scalar or Texts, which get their commands from Command. It begins no transaction itself:
 * Database.Run hands out a store within one and commits when the work returns. A changed record
 * has to be Put again to be kept.
 */
using LocalServer.Http;
using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>Reads and writes records, as JSON, and files within one transaction.</summary>
sealed class RecordStore(SqliteConnection connection)
{
    public T? Find<T>(object key)
        where T : IRecord => FindText<T>(key) is { } text ? Json.Read<T>(text) : default;

    /// <summary>
    /// The key column has no type, so SQLite converts nothing when it compares: the number 5 does
    /// not find the text "5". Pass the key in the type that the record's Key has; the same goes for
    /// owners.
    /// </summary>
    public string? FindText<T>(object key)
        where T : IRecord =>
        (string?)Scalar("SELECT body FROM record WHERE kind = $kind AND key = $key", ("$kind", typeof(T).Name), ("$key", key));

    /// <summary>In the order in which they were added.</summary>
    public List<T> All<T>()
        where T : IRecord =>
        Texts("SELECT body FROM record WHERE kind = $kind ORDER BY rowid", ("$kind", typeof(T).Name)).ConvertAll(Json.Read<T>);

    public List<T> Of<T>(object owner)
        where T : IRecord => TextsOf<T>(owner).ConvertAll(Json.Read<T>);

    /// <summary>
    /// Spares reading the JSON where the raw text or the count is enough.
    /// </summary>
    public List<string> TextsOf<T>(object owner)
        where T : IRecord =>
        Texts("SELECT body FROM record WHERE kind = $kind AND owner = $owner ORDER BY rowid", ("$kind", typeof(T).Name), ("$owner", owner));

    /// <summary>Returns the JSON that is now stored.</summary>
    public string Put<T>(T record)
        where T : IRecord
    {
        // The kind comes from T, not from the object's own type. A record that exists is updated
        // in its row and so keeps its place in All.
        var text = Json.Write(record);
        Scalar(
            """
            INSERT INTO record (kind, key, owner, body) VALUES ($kind, $key, $owner, $body)
            ON CONFLICT (kind, key) DO UPDATE SET owner = excluded.owner, body = excluded.body
            """,
            ("$kind", typeof(T).Name),
            ("$key", record.Key),
            ("$owner", record.Owner),
            ("$body", text)
        );
        return text;
    }

    /// <summary>
    /// Does nothing when there is no such record.
    /// </summary>
    public void Remove<T>(T record)
        where T : IRecord =>
        Scalar("DELETE FROM record WHERE kind = $kind AND key = $key", ("$kind", typeof(T).Name), ("$key", record.Key));

    /// <summary>Changes the JSON of all records.</summary>
    public void Rewrite(Func<string, string> change)
    {
        // SQLite calls the function for each row while the update runs. Kind, key and owner stay
        // as they are, so the change must not touch what they are taken from.
        connection.CreateFunction("rewritten", change);
        Scalar("UPDATE record SET body = rewritten(body)");
    }

    /// <summary>The first of so many new ids. An id is never given twice, as the program keeps copies of records under their ids.</summary>
    public int NextId<T>(int count = 1) =>
        Convert.ToInt32(
            Scalar(
                """
                INSERT INTO counter (kind, last) VALUES ($kind, $count)
                ON CONFLICT (kind) DO UPDATE SET last = last + $count RETURNING last
                """,
                ("$kind", typeof(T).Name),
                ("$count", count)
            )
        )
        - count
        + 1;

    /// <summary>A place for a file that is sent afterwards. Whoever knows the key may read the file, so it cannot be guessed.</summary>
    public string ReserveFile(string owner)
    {
        var key = Guid.NewGuid().ToString("N");
        Scalar("INSERT INTO file (key, owner) VALUES ($key, $owner)", ("$key", key), ("$owner", owner));
        return key;
    }

    /// <summary>
    /// A row comes back only if key and owner both match; otherwise nothing is written and the
    /// result is false. Filling again replaces the content.
    /// </summary>
    public bool FillFile(string key, string owner, byte[] content) =>
        Scalar(
            "UPDATE file SET content = $content WHERE key = $key AND owner = $owner RETURNING 1",
            ("$content", content),
            ("$key", key),
            ("$owner", owner)
        )
            is not null;

    /// <summary>
    /// Null for an unknown key and also for a place not yet filled, whose NULL arrives as DBNull
    /// and is no byte[].
    /// </summary>
    public byte[]? ReadFile(string key) => Scalar("SELECT content FROM file WHERE key = $key", ("$key", key)) as byte[];

    /// <summary>
    /// The first column of the first row, or null when there is no row.
    /// </summary>
    internal object? Scalar(string sql, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        using var command = Command(sql, parameters);
        return command.ExecuteScalar();
    }

    /// <summary>
    /// Reads to the end before it returns, so no reader stays open on the connection.
    /// </summary>
    List<string> Texts(string sql, params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        using var command = Command(sql, parameters);
        using var reader = command.ExecuteReader();
        var texts = new List<string>();
        while (reader.Read())
            texts.Add(reader.GetString(0));
        return texts;
    }

    /// <summary>
    /// The caller disposes of the command. Null has to become DBNull to be bound, as with a record
    /// that has no owner.
    /// </summary>
    SqliteCommand Command(string sql, ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        foreach (var (name, value) in parameters)
            command.Parameters.AddWithValue(name, value ?? DBNull.Value);
        return command;
    }
}
