using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Wemble.Host;

/// <summary>One open database of values: the save, or its copy. Used by one thread at a time.</summary>
sealed class ValueFile : IDisposable
{
    public const string JournalEnding = "-wal";

    const int NoCheckpointOnClose = 1006;

    readonly SqliteConnection database;

    /// <summary>The database notices a broken page, but not other letters in a value: their sum does.</summary>
    Dictionary<(Shelf, string), long> marks = [];

    public ValueFile(string path)
    {
        // Without pooling the file is really closed with the connection.
        database = new(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ToString());
        database.Open();
    }

    /// <summary>Only one game at a time: each keeps all values in memory and would write over the other's.</summary>
    public void Take() => Ask("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");

    /// <exception cref="InvalidDataException">It is not as it was written, or the key is another one.</exception>
    public Dictionary<string, object>[] Read(Sealer sealer)
    {
        if (Ask("PRAGMA quick_check(1)") is not "ok") throw new InvalidDataException("the check found damage");
        Ask("CREATE TABLE IF NOT EXISTS value (shelf INTEGER, name TEXT, value ANY, PRIMARY KEY (shelf, name)) STRICT, WITHOUT ROWID");
        Dictionary<string, object>[] shelves = [[], [], []];
        using (var command = new SqliteCommand("SELECT shelf, name, value FROM value", database))
        using (var reader = command.ExecuteReader())
            while (reader.Read())
            {
                var (shelf, name, stored) = ((Shelf)reader.GetInt64(0), reader.GetString(1), reader.GetValue(2));
                object? value = shelf == Shelf.Plain ? FromFile(stored) : sealer.Open(shelf, name, stored as byte[] ?? []);
                if (value == null || !Enum.IsDefined(shelf)) throw new InvalidDataException($"'{name}' can't be read with this key");
                shelves[(int)shelf][name] = value;
                marks[(shelf, name)] = Mark(shelf, name, value);
            }
        if (About("sum") is long sum && sum != Sum(marks)) throw new InvalidDataException("its values are not those that were written");
        return shelves;
    }

    static object? FromFile(object value) => value switch
    {
        long whole => (int)whole,
        double number => (float)number,
        string text => text,
        _ => null,
    };

    /// <summary>All of them, or none.</summary>
    public void Write(IEnumerable<Change> changes, Sealer sealer)
    {
        var after = new Dictionary<(Shelf, string), long>(marks);
        using var transaction = database.BeginTransaction();
        foreach (var (shelf, name, value) in changes)
            if (value == null)
            {
                Ask("DELETE FROM value WHERE shelf = $1 AND name = $2", (int)shelf, name);
                after.Remove((shelf, name));
            }
            else
            {
                Ask("INSERT OR REPLACE INTO value VALUES ($1, $2, $3)", (int)shelf, name, shelf == Shelf.Plain ? value : sealer.Close(shelf, name, value));
                after[(shelf, name)] = Mark(shelf, name, value);
            }
        SetAbout("sum", Sum(after));
        transaction.Commit();
        marks = after;
    }

    /// <summary>SAVE: the sum of these stands in the file. Nought has a sign that the file doesn't keep.</summary>
    static long Mark(Shelf shelf, string name, object value) => BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(
        string.Create(CultureInfo.InvariantCulture, $"{(int)shelf}:{name}:{(value is 0f ? 0 : value)}"))));

    static long Sum(Dictionary<(Shelf, string), long> marks) => marks.Values.Aggregate(0L, (sum, mark) => sum ^ mark);

    /// <summary>What the file says of itself. Null also in a save from before there was such a table.</summary>
    public object? About(string name) =>
        Ask("SELECT name FROM sqlite_schema WHERE name = 'about'") == null ? null : Ask("SELECT value FROM about WHERE name = $1", name);

    public void SetAbout(string name, object? value)
    {
        Ask("CREATE TABLE IF NOT EXISTS about (name TEXT PRIMARY KEY, value ANY) STRICT, WITHOUT ROWID");
        Ask("INSERT OR REPLACE INTO about VALUES ($1, $2)", name, value ?? DBNull.Value);
    }

    public void CopyTo(ValueFile other) => database.BackupDatabase(other.database);

    /// <summary>Closing would otherwise move the journal into the file.</summary>
    public void CloseUntouched()
    {
        SQLitePCL.raw.sqlite3_db_config(database.Handle, NoCheckpointOnClose, 1, out _);
        Dispose();
    }

    object? Ask(string text, params ReadOnlySpan<object> values)
    {
        using var command = database.CreateCommand();
        command.CommandText = text;
        for (int i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"${i + 1}", values[i]);
        return command.ExecuteScalar();
    }

    public void Dispose() => database.Dispose();
}
