using Engine;
using GameFramework.Kestrav;
using Microsoft.Data.Sqlite;

namespace LocalServer.Storage;

/// <summary>
/// The SQLite file that keeps accounts and roles. Only one server can have it open. Values written into a statement between
/// braces travel as parameters, so no text can change its meaning. Safe to use from any thread.
/// </summary>
public sealed class Database : IDisposable
{
    /// <summary>What has been done to the file since its first version, in order. Add to the end, never change a step.</summary>
    private static readonly string[] Steps =
    [
        """
        CREATE TABLE account (
            id INTEGER PRIMARY KEY,
            name TEXT NOT NULL UNIQUE COLLATE NOCASE,
            password TEXT NOT NULL,
            last_server INTEGER NOT NULL DEFAULT 0);
        CREATE TABLE role (
            id INTEGER PRIMARY KEY AUTOINCREMENT,
            account INTEGER NOT NULL REFERENCES account,
            server INTEGER NOT NULL,
            name TEXT NOT NULL COLLATE NOCASE,
            created INTEGER NOT NULL,
            last_active INTEGER NOT NULL,
            UNIQUE (server, name));
        CREATE INDEX role_account ON role (account);
        CREATE TABLE role_state (
            role INTEGER NOT NULL REFERENCES role,
            name TEXT NOT NULL,
            value TEXT NOT NULL,
            PRIMARY KEY (role, name)) WITHOUT ROWID;
        """,
        """
        CREATE TABLE state (
            owner TEXT NOT NULL,
            name TEXT NOT NULL,
            value TEXT NOT NULL,
            PRIMARY KEY (owner, name)) WITHOUT ROWID;
        INSERT INTO state SELECT 'role ' || role, name, value FROM role_state;
        DROP TABLE role_state;
        """,
    ];

    private readonly Lock gate = new();
    private readonly SqliteConnection connection;
    private readonly string copy;
    private SqliteTransaction? transaction;

    /// <exception cref="ServerException">The file is in use, damaged, or not to be written.</exception>
    /// <param name="waitsForDisk">Whether what is stored outlives a power cut, which costs some milliseconds each time.</param>
    public Database(string path, bool waitsForDisk)
    {
        copy = path + ".copy";
        connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            SaveCopyFromNewWorld(path);
            connection.Open();
            Open(path, waitsForDisk);
        }
        catch (SqliteException error)
        {
            connection.Dispose();
            throw new ServerException(Explain(error, path, copy), error) { MayPass = IsTaken(error), Fault = GetFault(error) };
        }
        catch (Exception error)
        {
            connection.Dispose();
            if (error is IOException or UnauthorizedAccessException)
                throw new ServerException($"{path} can't be written: {error.Message}", error) { Fault = OwnServerFault.Unwritable };
            throw;
        }
    }

    /// <summary>When the copy beside the file was made; long ago when there is none.</summary>
    public DateTime CopiedAt => File.GetLastWriteTimeUtc(copy);

    public static bool IsUnwritable(SqliteException error) => GetFault(error) == OwnServerFault.Unwritable;

    public int Execute(FormattableString statement)
    {
        lock (gate)
        {
            using var command = Prepare(statement);
            return command.ExecuteNonQuery();
        }
    }

    public List<T> Query<T>(FormattableString statement, Func<SqliteDataReader, T> read)
    {
        lock (gate)
        {
            using var command = Prepare(statement);
            using var rows = command.ExecuteReader();
            var results = new List<T>();
            while (rows.Read())
                results.Add(read(rows));
            return results;
        }
    }

    /// <summary>Stores everything that <paramref name="work"/> writes, or nothing of it when it fails.</summary>
    public T Transaction<T>(Func<T> work)
    {
        lock (gate)
        {
            if (transaction is not null)
                return work();
            using var current = transaction = connection.BeginTransaction(deferred: true);
            try
            {
                var result = work();
                current.Commit();
                return result;
            }
            finally
            {
                transaction = null;
            }
        }
    }

    /// <summary>Puts a copy of everything beside the file, in place of the last one.</summary>
    public void Copy(DateTime now)
    {
        string unfinished = copy + ".new";
        File.Delete(unfinished);
        Execute($"VACUUM INTO {unfinished}");
        File.SetLastWriteTimeUtc(unfinished, now);
        File.Move(unfinished, copy, overwrite: true);
    }

    /// <summary>Waits for what is being stored: the last lines may end while the server does.</summary>
    public void Dispose()
    {
        lock (gate)
            connection.Dispose();
    }

    /// <summary>
    /// Without the file everything begins anew, and the copy of the day would soon be one of an empty world. So the last good one gets a
    /// name that nothing overwrites. An empty file beside a copy was cut off.
    /// </summary>
    private void SaveCopyFromNewWorld(string path)
    {
        if (!File.Exists(copy))
            return;
        if (File.Exists(path))
        {
            if (new FileInfo(path).Length == 0)
                throw new SqliteException("it is empty", SQLitePCL.raw.SQLITE_CORRUPT);
            return;
        }
        string kept = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{path}.{CopiedAt:yyyy-MM-dd}");
        for (int i = 2; File.Exists(kept); i++)
            kept = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{path}.{CopiedAt:yyyy-MM-dd}-{i}");
        File.Move(copy, kept);
        Log.Warning($"{path} is gone, so nobody has played here yet. To go on from the last copy, stop the game and give {kept} that name.");
    }

    private void Open(string path, bool waitsForDisk)
    {
        // The first write takes the file for as long as we run. Every commit waits for the disk: a role outlives a pulled plug.
        Run($"PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = {(waitsForDisk ? "FULL" : "OFF")}; PRAGMA foreign_keys = ON; BEGIN EXCLUSIVE; COMMIT;");
        string health = Query($"PRAGMA quick_check(1)", row => row.GetString(0))[0];
        if (health != "ok")
            throw new SqliteException(health, SQLitePCL.raw.SQLITE_CORRUPT);

        long version = Query($"PRAGMA user_version", row => row.GetInt64(0))[0];
        if (version < 0)
            throw new SqliteException($"its version is {version}", SQLitePCL.raw.SQLITE_CORRUPT);
        if (version > Steps.Length)
            throw new ServerException($"{path} was written by a newer version of the game.");
        for (; version < Steps.Length; version++)
            Run($"BEGIN; {Steps[version]} PRAGMA user_version = {version + 1}; COMMIT;");
    }

    private static bool IsTaken(SqliteException error) => error.SqliteErrorCode is SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED;

    private static OwnServerFault GetFault(SqliteException error) => error.SqliteErrorCode switch
    {
        SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB => OwnServerFault.Damaged,
        SQLitePCL.raw.SQLITE_READONLY or SQLitePCL.raw.SQLITE_CANTOPEN or SQLitePCL.raw.SQLITE_FULL or SQLitePCL.raw.SQLITE_IOERR => OwnServerFault.Unwritable,
        _ => OwnServerFault.Other,
    };

    private static string Explain(SqliteException error, string path, string copy) => error.SqliteErrorCode switch
    {
        _ when IsTaken(error) => $"Another server is running already with {path}.",
        SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB => $"{path} is damaged and was left as it is. "
            + (File.Exists(copy) ? $"Put {copy} in its place to go on from there, or move it away to begin anew." : "Move it away to begin anew."),
        _ => $"{path} can't be opened: {error.Message}",
    };

    private void Run(string statements)
    {
        using var command = connection.CreateCommand();
        command.CommandText = statements;
        command.ExecuteNonQuery();
    }

    private SqliteCommand Prepare(FormattableString statement)
    {
        var command = connection.CreateCommand();
        command.Transaction = transaction;
        object[] names = new object[statement.ArgumentCount];
        for (int i = 0; i < names.Length; i++)
        {
            names[i] = "@" + i;
            command.Parameters.AddWithValue("@" + i, statement.GetArgument(i) ?? DBNull.Value);
        }
        command.CommandText = string.Format(System.Globalization.CultureInfo.InvariantCulture, statement.Format, names);
        return command;
    }
}
