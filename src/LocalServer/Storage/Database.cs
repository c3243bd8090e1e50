using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>
/// The one file that everything is kept in. Each piece of work is a transaction of its own and none runs beside another,
/// so a call that fails halfway, or a process that is killed, leaves nothing half done.
/// </summary>
sealed class Database : IDisposable
{
    const int Version = 2;

    /// <summary>SQLite's numbers for a file that is damaged, or none of its own, and for a disk that takes nothing.</summary>
    const int Corrupt = 11,
        NoDatabase = 26,
        NotWritten = 10,
        Full = 13;

    readonly SqliteConnection connection;
    readonly Lock turn = new();

    Database(string path)
    {
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false }.ToString());
        try
        {
            connection.Open();
            Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA busy_timeout = 5000");
            if (new RecordStore(connection).Scalar("PRAGMA quick_check(1)") is not "ok")
                throw new SqliteException("The check has found damage.", Corrupt);
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    /// <param name="reset">Nothing in the file is needed any more: a damaged one is put aside.</param>
    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static Database Open(string path, bool reset)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try
        {
            return OpenPrivate(path);
        }
        catch (SqliteException error) when (error.SqliteErrorCode is Corrupt or NoDatabase)
        {
            if (!reset)
                throw new InvalidDataException(
                    $"The local server's data in {path} is damaged. Start with --reset: the file is put aside and the demo comes back.",
                    error
                );
            foreach (var part in (string[])["", "-wal", "-shm"])
                if (File.Exists(path + part))
                    File.Move(path + part, $"{path}.broken{part}", overwrite: true);
            return OpenPrivate(path);
        }
        catch (SqliteException error) when (IsFull(error))
        {
            throw new IOException($"The local server cannot write to {path}. The disk may be full.", error);
        }
    }

    /// <summary>The disk takes nothing more.</summary>
    public static bool IsFull(SqliteException error) => error.SqliteErrorCode is Full or NotWritten;

    /// <summary>It holds people's addresses: what lies beside it gets the same rights.</summary>
    static Database OpenPrivate(string path)
    {
        if (!OperatingSystem.IsWindows())
        {
            File.Open(path, FileMode.OpenOrCreate).Dispose();
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        }
        return new Database(path);
    }

    /// <summary>
    /// Calls fill when the file is new, or when everything in it is to be thrown away, and upgrade when an earlier version has written it;
    /// each happens whole or not at all.
    /// </summary>
    public void Prepare(bool reset, Action<RecordStore> fill, Action<RecordStore> upgrade) =>
        Run(store =>
        {
            var version = Convert.ToInt32(store.Scalar("PRAGMA user_version"));
            if (version > Version)
                throw new InvalidOperationException("The data folder was written by a newer version of the program.");
            if (version > 0 && !reset)
            {
                if (version < Version)
                    upgrade(store);
                Execute($"PRAGMA user_version = {Version}");
                return;
            }

            Execute(
                $"""
                DROP TABLE IF EXISTS record;
                DROP TABLE IF EXISTS counter;
                DROP TABLE IF EXISTS file;
                CREATE TABLE record (kind TEXT NOT NULL, key NOT NULL, owner, body TEXT NOT NULL, UNIQUE (kind, key));
                CREATE INDEX record_by_owner ON record (kind, owner);
                CREATE TABLE counter (kind TEXT PRIMARY KEY, last INTEGER NOT NULL) WITHOUT ROWID;
                CREATE TABLE file (key TEXT PRIMARY KEY, owner TEXT NOT NULL, content BLOB);
                PRAGMA user_version = {Version};
                PRAGMA application_id = {Random.Shared.Next()}
                """
            );
            fill(store);
        });

    /// <summary>Another one whenever numbers begin anew.</summary>
    public string Mark => $"{Run(store => store.Scalar("PRAGMA application_id"))}";

    public void Run(Action<RecordStore> work) =>
        Run(store =>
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
