using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>Opens a world's database, brings it up to date, and lets one transaction through at a time.</summary>
sealed class Database(SqliteConnection connection) : IDisposable
{
    const int Corrupt = 11, NotADatabase = 26;

    // PERF: copying is four times as fast as migrating, and tests make hundreds of worlds.
    static readonly Lazy<SqliteConnection> template = new(() => Migrated(Connect(":memory:")));

    readonly Lock gate = new();
    Db? running;

    public static Database InMemory()
    {
        var copy = Connect(":memory:");
        lock (template) template.Value.BackupDatabase(copy);
        return new(copy);
    }

    public static (Database Database, bool IsNew) Open(string file, bool mayBeginAnew)
    {
        bool isNew = !File.Exists(file) || new FileInfo(file).Length == 0;
        if (isNew) OwnFile.Write(file, []);
        SqliteConnection? opened = null;
        try
        {
            opened = Connect(file);
            new Db(opened).Script("pragma journal_mode = wal; pragma synchronous = full");
            if (new Db(opened).One<string>($"pragma quick_check") != "ok") throw new SqliteException($"{file} is damaged: restore it from a backup.", Corrupt);
            return (new(Migrated(opened)), isNew);
        }
        catch (SqliteException e) when (mayBeginAnew && !isNew && e.SqliteErrorCode is Corrupt or NotADatabase)
        {
            opened?.Dispose();
            SetAside(file);
            return Open(file, mayBeginAnew: false);
        }
    }

    static void SetAside(string file)
    {
        string aside = Enumerable.Range(1, int.MaxValue - 1).Select(number => $"{file}.damaged-{number}").First(name => !File.Exists(name));
        foreach (string ending in (string[])["", "-wal", "-shm"])
            if (File.Exists(file + ending)) File.Move(file + ending, aside + ending);
    }

    static SqliteConnection Connect(string source)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, ForeignKeys = true }.ToString());
        connection.Open();
        // For migrations, which find again by its hash or new spelling what was stored in the clear.
        connection.CreateFunction("hash", (string text) => World.Hash(text), isDeterministic: true);
        connection.CreateFunction("on_any_keyboard", (string text) => Typed.OnAnyKeyboard(text), isDeterministic: true);
        return connection;
    }

    static SqliteConnection Migrated(SqliteConnection connection)
    {
        using var transaction = connection.BeginTransaction();
        var db = new Db(connection);
        db.Script("""
            create table if not exists migrations (name text primary key);
            create table if not exists world (id integer primary key, seed integer not null, began integer not null)
            """);
        foreach (var migration in Features.All.SelectMany(feature => feature.Migrations))
            if (db.Run($"insert or ignore into migrations values ({migration.Name})") == 1) db.Script(migration.Sql);
        transaction.Commit();
        return connection;
    }

    public T Do<T>(Func<Db, T> work)
    {
        lock (gate)
        {
            if (running != null) return work(running);
            using var transaction = connection.BeginTransaction();
            try
            {
                var result = work(running = new(connection));
                transaction.Commit();
                return result;
            }
            finally { running = null; }
        }
    }

    /// <summary>Into a file that isn't there yet.</summary>
    public void CopyTo(string file)
    {
        OwnFile.Write(file, []);
        using var copy = Connect(file);
        lock (gate) connection.BackupDatabase(copy);
    }

    public void Dispose()
    {
        lock (gate) connection.Dispose();
    }
}
