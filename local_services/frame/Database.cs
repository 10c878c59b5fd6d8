using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>Opens a world's database, brings it up to date, and lets one transaction through at a time.</summary>
sealed class Database(SqliteConnection connection) : IDisposable
{
    const int Corrupt = 11, NotADatabase = 26, MostPatienceMilliseconds = 30_000;

    // PERF: copying is four times as fast as migrating, and tests make hundreds of worlds.
    static readonly Lazy<SqliteConnection> template = new(() => Migrated(Connect(":memory:")));

    readonly Lock gate = new();
    Db? running;
    /// <summary>At work or waiting for it.</summary>
    int callers;

    public static Database InMemory()
    {
        var copy = Connect(":memory:");
        lock (template) template.Value.BackupDatabase(copy);
        return new(copy);
    }

    /// <param name="mayBegin">False: there was one before. Where it is missing nothing takes its place.</param>
    /// <param name="mayBeginAnew">A damaged one is set aside, instead of stopping the start.</param>
    /// <exception cref="IOException">It is missing, or a newer server has written it. Nothing has changed.</exception>
    public static (Database Database, bool IsNew) Open(string file, bool mayBegin, bool mayBeginAnew)
    {
        if (!File.Exists(file))
        {
            if (!mayBegin) throw Missing(file);
            OwnFile.Write(file, []);
        }
        var opened = Connect(file);
        try
        {
            var db = new Db(opened);
            bool isNew = !db.Any($"select 1 from sqlite_schema");
            if (isNew && !mayBegin) throw Missing(file);
            if (!isNew && IsFromNewerServer(db)) throw new IOException($"'{file}' was written by a newer server: update this one first.");
            db.Script("pragma journal_mode = wal; pragma synchronous = full");
            Check(db, file);
            return (new(Migrated(opened)), isNew);
        }
        catch (SqliteException e) when (mayBeginAnew && e.SqliteErrorCode is Corrupt or NotADatabase)
        {
            opened.Dispose();
            OwnFile.SetAside(file, "damaged", "-wal", "-shm", "-journal");
            return Open(file, mayBegin: true, mayBeginAnew: false);
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    static void Check(Db db, string file)
    {
        if (db.One<string>($"pragma quick_check") != "ok")
            throw new SqliteException($"'{file}' is damaged: put a backup in its place.", Corrupt);
    }

    static IOException Missing(string file) =>
        new($"'{file}' is missing or empty, but its key is there: put both back from a backup, or say --anew to begin without players.");

    /// <summary>Each form has its migration. An older server would refuse or lose what it doesn't know.</summary>
    static bool IsFromNewerServer(Db db) =>
        db.All<string>($"select name from migrations").Except(AllMigrations.Select(migration => migration.Name)).Any();

    static SqliteConnection Connect(string source)
    {
        var connection =
            new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, ForeignKeys = true }.ToString());
        connection.Open();
        // For migrations, which find again by its hash or new spelling what was stored in the clear.
        connection.CreateFunction("hash", (string text) => World.Hash(text), isDeterministic: true);
        connection.CreateFunction("on_any_keyboard", (string text) => Typed.OnAnyKeyboard(text), isDeterministic: true);
        return connection;
    }

    static IEnumerable<Migration> AllMigrations => Features.All.SelectMany(feature => feature.Migrations);

    static SqliteConnection Migrated(SqliteConnection connection)
    {
        using var transaction = connection.BeginTransaction();
        var db = new Db(connection);
        db.Script("""
            create table if not exists migrations (name text primary key);
            create table if not exists world (id integer primary key, seed integer not null, began integer not null)
            """);
        foreach (var migration in AllMigrations)
            if (db.Run($"insert or ignore into migrations values ({migration.Name})") == 1) db.Script(migration.Sql);
        transaction.Commit();
        return connection;
    }

    public T Do<T>(Func<Db, T> work)
    {
        Interlocked.Increment(ref callers);
        lock (gate)
        {
            try { return running != null ? work(running) : Commit(work); }
            finally
            {
                if (Interlocked.Decrement(ref callers) == 0) EmptyJournal();
            }
        }
    }

    /// <summary>Then who copies the file alone, or puts an older one in its place, has all of it.</summary>
    /// <remarks>PERF: only when nobody waits. With each transaction the server answers a third fewer.</remarks>
    void EmptyJournal()
    {
        try { new Db(connection).Script("pragma wal_checkpoint(truncate)"); }
        catch (SqliteException) { }  // What was done is safe in the journal, and the next caller tries again.
    }

    T Commit<T>(Func<Db, T> work)
    {
        using var transaction = connection.BeginTransaction();
        try
        {
            var result = work(running = new(connection));
            transaction.Commit();
            return result;
        }
        finally { running = null; }
    }

    /// <summary>Into a file that isn't there yet.</summary>
    public void CopyTo(string file)
    {
        lock (gate) Copy(connection, file);
    }

    /// <summary>Of one that a server may be writing to. What lies at <paramref name="to"/> is replaced once the copy is whole.</summary>
    public static void Copy(string file, string to)
    {
        if (!File.Exists(file)) throw new FileNotFoundException($"There is no '{file}'.");
        string half = to + ".new";
        try
        {
            using (var original = Connect(file))
            {
                new Db(original).Script($"pragma busy_timeout = {MostPatienceMilliseconds}");
                Copy(original, half);
            }
            // SQLite copies a damaged database without an error. Such a copy must not replace the last good one.
            using (var copy = Connect(half)) Check(new(copy), file);
            File.Move(half, to, overwrite: true);
        }
        catch
        {
            // Also after a full disk: nobody should take half a copy for a backup.
            foreach (string ending in (string[])["", "-journal", "-wal", "-shm"]) File.Delete(half + ending);
            throw;
        }
    }

    static void Copy(SqliteConnection from, string to)
    {
        OwnFile.Write(to, []);
        using var copy = Connect(to);
        from.BackupDatabase(copy);
    }

    public void Dispose()
    {
        lock (gate) connection.Dispose();
    }
}
