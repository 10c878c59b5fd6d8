using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>The SQLite database of a server. Runs the migrations that it needs, and one transaction at a time.</summary>
sealed class Database(SqliteConnection connection) : IDisposable
{
    // Error codes of SQLite.
    const int Corrupt = 11, NotADatabase = 26;

    const int MaxLockWaitMilliseconds = 30_000;

    // An empty database with all tables. PERF: tests make hundreds of databases, and copying this one is four times as fast as running all
    // migrations.
    static readonly Lazy<SqliteConnection> template = new(() => Migrate(Connect(":memory:")));

    readonly Lock gate = new();

    /// <summary>The open transaction. Null if there is none.</summary>
    Db? currentDb;

    /// <summary>How many calls of <see cref="InTransaction"/> are running or waiting.</summary>
    int callers;

    public static Database InMemory()
    {
        var copy = Connect(":memory:");
        lock (template) template.Value.BackupDatabase(copy);  // a connection can't be used by two threads at a time
        return new(copy);
    }

    /// <summary>Opens the database in a file.</summary>
    /// <param name="mayCreate">Whether a missing database is created. False if there must be one from an earlier start.</param>
    /// <param name="mayReplaceDamaged">Whether a damaged database is renamed and replaced by a new one. Otherwise opening it fails.</param>
    /// <exception cref="IOException">The database is missing, or a newer server has written it. The file is unchanged.</exception>
    public static (Database Database, bool IsNew) Open(string file, bool mayCreate, bool mayReplaceDamaged)
    {
        if (!File.Exists(file))
        {
            if (!mayCreate) throw MissingOrEmpty(file);
            PrivateFile.Write(file, []);  // if SQLite created the file, other users could read it
        }
        var opened = Connect(file);
        try
        {
            var db = new Db(opened);
            bool isNew = !db.Any($"select 1 from sqlite_schema");
            if (isNew && !mayCreate) throw MissingOrEmpty(file);
            if (!isNew && IsFromNewerServer(db)) throw new IOException($"'{file}' was written by a newer server: update this one first.");
            db.Script("pragma journal_mode = wal; pragma synchronous = full");
            CheckIntegrity(db, file);
            return (new(Migrate(opened)), isNew);
        }
        catch (SqliteException e) when (mayReplaceDamaged && IsDamage(e))
        {
            opened.Dispose();
            PrivateFile.SetAside(file, "damaged", "-wal", "-shm", "-journal");
            return Open(file, mayCreate: true, mayReplaceDamaged: false);
        }
        catch
        {
            opened.Dispose();
            throw;
        }
    }

    /// <summary>Whether the error means that the database's file is damaged.</summary>
    public static bool IsDamage(SqliteException e) => e.SqliteErrorCode is Corrupt or NotADatabase;

    static void CheckIntegrity(Db db, string file)
    {
        if (db.One<string>($"pragma quick_check") != "ok")
            throw new SqliteException($"'{file}' is damaged: put a backup in its place.", Corrupt);
    }

    static IOException MissingOrEmpty(string file) =>
        new($"'{file}' is missing or empty, but its key is there: put both back from a backup, or say --anew to begin without players.");

    /// <summary>
    /// Whether the database has a migration that this server doesn't know. Then a newer server has changed it, and this one could damage
    /// the data.
    /// </summary>
    static bool IsFromNewerServer(Db db) =>
        db.All<string>($"select name from migrations").Except(AllMigrations.Select(migration => migration.Name)).Any();

    static SqliteConnection Connect(string source)
    {
        var connection =
            new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false, ForeignKeys = true }.ToString());
        connection.Open();
        // Functions for the SQL of migrations.
        connection.CreateFunction("hash", (string text) => World.Hash(text), isDeterministic: true);
        connection.CreateFunction("with_standard_characters", (string text) => Typed.WithStandardCharacters(text), isDeterministic: true);
        return connection;
    }

    static IEnumerable<Migration> AllMigrations => Features.All.SelectMany(feature => feature.Migrations);

    /// <summary>Runs all migrations that this database hasn't had yet.</summary>
    static SqliteConnection Migrate(SqliteConnection connection)
    {
        using var transaction = connection.BeginTransaction();
        var db = new Db(connection);
        // These tables belong to no single feature of the server.
        db.Script("""
            create table if not exists migrations (name text primary key);
            create table if not exists world (id integer primary key, seed integer not null, began integer not null)
            """);
        foreach (var migration in AllMigrations)
        {
            bool isNew = db.Run($"insert or ignore into migrations values ({migration.Name})") == 1;
            if (isNew) db.Script(migration.Sql);
        }
        transaction.Commit();
        return connection;
    }

    /// <summary>
    /// Runs work in a transaction. If the work calls this method again, the inner call becomes a part of the same transaction.
    /// </summary>
    public T InTransaction<T>(Func<Db, T> work)
    {
        Interlocked.Increment(ref callers);
        lock (gate)
        {
            try { return currentDb != null ? work(currentDb) : InNewTransaction(work); }
            finally
            {
                bool isNobodyWaiting = Interlocked.Decrement(ref callers) == 0;
                if (isNobodyWaiting) MoveJournalToFile();  // slow, so it is left to the last of several calls
            }
        }
    }

    T InNewTransaction<T>(Func<Db, T> work)
    {
        using var transaction = connection.BeginTransaction();
        try
        {
            currentDb = new(connection);
            var result = work(currentDb);
            transaction.Commit();
            return result;
        }
        finally { currentDb = null; }
    }

    /// <summary>
    /// Writes all changes from SQLite's journal into the database file. So the host can copy this file without the journal, or replace it
    /// by an older one. PERF: after each transaction this would make the server a third slower.
    /// </summary>
    void MoveJournalToFile()
    {
        try { new Db(connection).Script("pragma wal_checkpoint(truncate)"); }
        catch (SqliteException) { }  // the changes are safe in the journal, and the next call tries again
    }

    /// <summary>Copies this database into a new file.</summary>
    public void CopyTo(string file)
    {
        lock (gate) Copy(connection, file);
    }

    /// <summary>
    /// Copies a database file. A server may be writing to this file meanwhile. An earlier copy at <paramref name="to"/> is only replaced
    /// when the new one is complete.
    /// </summary>
    public static void Copy(string file, string to)
    {
        if (!File.Exists(file)) throw new FileNotFoundException($"There is no '{file}'.");
        string unfinished = to + ".new";
        try
        {
            using (var original = Connect(file))
            {
                new Db(original).Script($"pragma busy_timeout = {MaxLockWaitMilliseconds}");
                Copy(original, unfinished);
            }
            // SQLite copies a damaged database without an error. Such a copy must not replace the last good one.
            using (var copy = Connect(unfinished)) CheckIntegrity(new(copy), file);
            File.Move(unfinished, to, overwrite: true);
        }
        catch
        {
            // Delete the unfinished copy, for example when the disk is full. Otherwise somebody might use it as a backup.
            foreach (string ending in (string[])["", "-journal", "-wal", "-shm"]) File.Delete(unfinished + ending);
            throw;
        }
    }

    static void Copy(SqliteConnection from, string to)
    {
        PrivateFile.Write(to, []);  // if SQLite created the file, other users could read it
        using var copy = Connect(to);
        from.BackupDatabase(copy);
    }

    public void Dispose()
    {
        lock (gate) connection.Dispose();
    }
}
