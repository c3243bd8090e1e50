using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>
/// The one file that everything is kept in. Each piece of work is a transaction of its own and none runs beside another,
/// so a call that fails halfway, or a process that is killed, leaves nothing half done.
/// </summary>
sealed class Database : IDisposable
{
    const int Version = 1;

    readonly SqliteConnection connection;
    readonly Lock turn = new();

    public Database(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        connection.Open();
        Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA busy_timeout = 5000");
    }

    /// <summary>Calls fill when the file is new, or when everything in it is to be thrown away; both happen whole or not at all.</summary>
    public void Prepare(bool reset, Action<RecordStore> fill) => Run(store =>
    {
        var version = Convert.ToInt32(store.Scalar("PRAGMA user_version"));
        if (version > Version) throw new InvalidOperationException("The data folder was written by a newer version of the program.");
        if (version == Version && !reset) return;

        Execute($"""
            DROP TABLE IF EXISTS record;
            DROP TABLE IF EXISTS counter;
            DROP TABLE IF EXISTS file;
            CREATE TABLE record (kind TEXT NOT NULL, key NOT NULL, owner, body TEXT NOT NULL, UNIQUE (kind, key));
            CREATE INDEX record_by_owner ON record (kind, owner);
            CREATE TABLE counter (kind TEXT PRIMARY KEY, last INTEGER NOT NULL) WITHOUT ROWID;
            CREATE TABLE file (key TEXT PRIMARY KEY, owner TEXT NOT NULL, content BLOB);
            PRAGMA user_version = {Version}
            """);
        fill(store);
    });

    public void Run(Action<RecordStore> work) => Run(store =>
    {
        work(store);
        return true;
    });

    public T Run<T>(Func<RecordStore, T> work)
    {
        lock (turn)
        {
            using var transaction = connection.BeginTransaction();
            var result = work(new RecordStore(connection));
            transaction.Commit();
            return result;
        }
    }

    void Execute(string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    public void Dispose()
    {
        lock (turn)
            connection.Dispose();
    }
}
