using System.Globalization;
using Microsoft.Data.Sqlite;

namespace Wemble.Host;

/// <summary>
/// The player's values on disk. Each write is one transaction on a background thread: a process killed at any moment leaves
/// the last one whole. Changes of a write that failed go along with the next.
/// </summary>
sealed class SaveFile : IDisposable
{
    const int Corrupt = 11, NotADatabase = 26, Busy = 5;

    readonly Run run;
    readonly string path;
    readonly DateTimeOffset openedAt;
    readonly Sealer sealer;
    readonly Task<Dictionary<string, object>[]> opening;
    readonly object gate = new();
    Dictionary<(Shelf, string), object?> waiting = [];
    Task? nextWrite;
    Task lastWrite;
    SqliteConnection? database;

    public SaveFile(string folder, Run run)
    {
        this.run = run;
        path = Path.Combine(folder, "wemble.save");
        openedAt = run.Clock.Utc;
        sealer = new(Path.Combine(folder, "wemble.key"), run.Secrets);
        opening = Task.Run(Open);
        lastWrite = opening.ContinueWith(static _ => { }, TaskScheduler.Default);
    }

    /// <summary>What lies on a shelf; waits until the file is open.</summary>
    public Dictionary<string, object> Load(Shelf shelf) => opening.GetAwaiter().GetResult()[(int)shelf];

    /// <summary>Writes that come while another is under way become one.</summary>
    public Task Write(List<Change> changes)
    {
        lock (gate)
        {
            if (changes.Count + waiting.Count == 0) return lastWrite;
            foreach (var change in changes) waiting[(change.Shelf, change.Name)] = change.Value;
            return nextWrite ??= lastWrite = lastWrite.ContinueWith(_ => WriteWaiting(), TaskScheduler.Default);
        }
    }

    public void WriteNow(List<Change> changes) => Write(changes).GetAwaiter().GetResult();

    void WriteWaiting()
    {
        Dictionary<(Shelf, string), object?> batch;
        lock (gate)
        {
            batch = waiting;
            waiting = [];
            nextWrite = null;
        }
        try { WriteTogether(batch); }
        catch
        {
            lock (gate)
                foreach (var (place, value) in batch) waiting.TryAdd(place, value);
            throw;
        }
    }

    void WriteTogether(Dictionary<(Shelf Shelf, string Name), object?> batch)
    {
        opening.GetAwaiter().GetResult();  // where it could not be opened this tells why
        using var transaction = database!.BeginTransaction();
        using var put = Command("INSERT OR REPLACE INTO value VALUES ($shelf, $name, $value)", transaction);
        using var delete = Command("DELETE FROM value WHERE shelf = $shelf AND name = $name", transaction);
        foreach (var (place, value) in batch)
        {
            var command = value == null ? delete : put;
            command.Parameters.Clear();
            command.Parameters.AddWithValue("$shelf", (int)place.Shelf);
            command.Parameters.AddWithValue("$name", place.Name);
            if (value != null) command.Parameters.AddWithValue("$value", place.Shelf == Shelf.Plain ? value : sealer.Close(place.Shelf, place.Name, value));
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }

    Dictionary<string, object>[] Open()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        try { return OpenAndRead(); }
        catch (SqliteException e) when (e.SqliteErrorCode is Corrupt or NotADatabase)
        {
            SetAside(e);
            return OpenAndRead();
        }
        catch (SqliteException e) when (e.SqliteErrorCode == Busy)
        {
            throw new SaveInUseException($"Another running game uses '{path}'. Close it first, or give this one its own data folder.", e);
        }
    }

    Dictionary<string, object>[] OpenAndRead()
    {
        // Without pooling the file is really closed with the connection.
        database = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        database.Open();
        // Only one game at a time: each keeps all values in memory and would write over the other's.
        Execute("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
        using (var check = Command("PRAGMA quick_check(1)"))
            if (check.ExecuteScalar() is not "ok") throw new SqliteException("the check found damage", Corrupt);
        Execute("CREATE TABLE IF NOT EXISTS value (shelf INTEGER, name TEXT, value ANY, PRIMARY KEY (shelf, name)) STRICT, WITHOUT ROWID");
        return ReadAll();
    }

    Dictionary<string, object>[] ReadAll()
    {
        Dictionary<string, object>[] shelves = [[], [], []];
        using var command = Command("SELECT shelf, name, value FROM value");
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            var shelf = (Shelf)reader.GetInt32(0);
            string name = reader.GetString(1);
            object? value = shelf == Shelf.Plain ? FromFile(reader.GetValue(2)) : sealer.Open(shelf, name, reader.GetValue(2) as byte[] ?? []);
            if (value != null) shelves[(int)shelf][name] = value;
            else Note($"The saved value '{name}' can't be read: its key is another one. It counts as missing.");
        }
        return shelves;
    }

    static object? FromFile(object value) => value switch
    {
        long whole => (int)whole,
        double number => (float)number,
        string text => text,
        _ => null,
    };

    void SetAside(SqliteException why)
    {
        database?.Dispose();
        database = null;
        string aside = $"{path}.damaged-{openedAt.ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture)}";
        foreach (string ending in new[] { "", "-wal" })
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending, overwrite: true);
        Note($"The saved game was damaged ({why.Message}). It is kept as '{aside}'; the game starts with a new one.");
    }

    void Note(string line) => run.Post(() => run.Note(line));

    SqliteCommand Command(string text, SqliteTransaction? transaction = null) => new(text, database, transaction);

    void Execute(string text)
    {
        using var command = Command(text);
        command.ExecuteNonQuery();
    }

    public void Dispose()
    {
        lastWrite.ContinueWith(_ => database?.Dispose(), TaskScheduler.Default).GetAwaiter().GetResult();
    }
}
