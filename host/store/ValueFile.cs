using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;

namespace Wemble.Host;

/// <summary>A SQLite file with stored values: the save or its backup copy. Only one thread may use it at a time.</summary>
sealed class ValueFile : IDisposable
{
    public const string JournalEnding = "-wal";

    /// <summary>The name under which the file contains the checksum of its values. SAVE: don't rename.</summary>
    public const string ChecksumName = "sum";

    /// <summary>SQLite's number of the setting that <see cref="CloseUntouched"/> uses.</summary>
    const int NoCheckpointOnClose = 1006;

    readonly SqliteConnection database;

    /// <summary>
    /// A hash of each value, known after <see cref="Read"/>. Together they make the checksum, which is needed because SQLite notices
    /// damaged pages, but not changed letters inside a value.
    /// </summary>
    Dictionary<(Shelf, string), long> hashes = [];

    public ValueFile(string path)
    {
        // With pooling, the file would stay open after the connection is closed.
        var settings = new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 };
        database = new(settings.ToString());
        database.Open();
    }

    /// <summary>
    /// Prevents other games from opening the file. Each game has all values in memory, so two of them would overwrite each other's changes.
    /// </summary>
    public void Lock() => Execute("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");

    /// <returns>The values of each <see cref="Shelf"/>.</returns>
    /// <exception cref="InvalidDataException">The file is damaged, or its values were encrypted with another key.</exception>
    public Dictionary<string, object>[] Read(ValueCipher cipher)
    {
        if (Execute("PRAGMA quick_check(1)") is not "ok") throw new InvalidDataException("the check found damage");
        Execute("CREATE TABLE IF NOT EXISTS value (shelf INTEGER, name TEXT, value ANY, PRIMARY KEY (shelf, name)) STRICT, WITHOUT ROWID");
        Dictionary<string, object>[] shelves = [[], [], []];  // one for each Shelf
        using (var command = new SqliteCommand("SELECT shelf, name, value FROM value", database))
        using (var reader = command.ExecuteReader())
        {
            while (reader.Read())
            {
                var shelf = (Shelf)reader.GetInt64(0);
                string name = reader.GetString(1);
                object stored = reader.GetValue(2);
                object? value = null;
                if (shelf == Shelf.Plain) value = FromDatabase(stored);
                else if (stored is byte[] encrypted) value = cipher.Decrypt(shelf, name, encrypted);
                if (value == null || !Enum.IsDefined(shelf)) throw new InvalidDataException($"'{name}' can't be read with this key");
                shelves[(int)shelf][name] = value;
                hashes[(shelf, name)] = HashOf(shelf, name, value);
            }
        }
        // Files of old versions have no checksum.
        bool isChanged = Info(ChecksumName) is long checksum && checksum != ChecksumOf(hashes);
        if (isChanged) throw new InvalidDataException("its values are not those that were written");
        return shelves;
    }

    static object? FromDatabase(object value) => value switch
    {
        long whole => (int)whole,
        double number => (float)number,
        string text => text,
        _ => null,
    };

    /// <summary>Writes all changes in one transaction.</summary>
    public void Write(IEnumerable<Change> changes, ValueCipher cipher)
    {
        var newHashes = new Dictionary<(Shelf, string), long>(hashes);
        using var transaction = database.BeginTransaction();
        foreach (var (shelf, name, value) in changes)
        {
            if (value == null)
            {
                Execute("DELETE FROM value WHERE shelf = $1 AND name = $2", (int)shelf, name);
                newHashes.Remove((shelf, name));
            }
            else
            {
                object stored = shelf == Shelf.Plain ? value : cipher.Encrypt(shelf, name, value);
                Execute("INSERT OR REPLACE INTO value VALUES ($1, $2, $3)", (int)shelf, name, stored);
                newHashes[(shelf, name)] = HashOf(shelf, name, value);
            }
        }
        SetInfo(ChecksumName, ChecksumOf(newHashes));
        transaction.Commit();
        hashes = newHashes;
    }

    /// <summary>SAVE: don't change this calculation, because the checksum in the file is made of these hashes.</summary>
    static long HashOf(Shelf shelf, string name, object value)
    {
        // The database doesn't store the sign of -0, so 0 and -0 must have the same hash.
        if (value is 0f) value = 0;
        string text = string.Create(CultureInfo.InvariantCulture, $"{(int)shelf}:{name}:{value}");
        return BitConverter.ToInt64(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
    }

    static long ChecksumOf(Dictionary<(Shelf, string), long> hashes) => hashes.Values.Aggregate(0L, (checksum, hash) => checksum ^ hash);

    /// <summary>
    /// Reads information about the file itself, such as its checksum. Null if there is none. Old files lack the whole table.
    /// </summary>
    public object? Info(string name)
    {
        bool hasTable = Execute("SELECT name FROM sqlite_schema WHERE name = 'about'") != null;
        return hasTable ? Execute("SELECT value FROM about WHERE name = $1", name) : null;
    }

    public void SetInfo(string name, object? value)
    {
        Execute("CREATE TABLE IF NOT EXISTS about (name TEXT PRIMARY KEY, value ANY) STRICT, WITHOUT ROWID");
        Execute("INSERT OR REPLACE INTO about VALUES ($1, $2)", name, value ?? DBNull.Value);
    }

    public void CopyTo(ValueFile other) => database.BackupDatabase(other.database);

    /// <summary>Closes the file without changing it. Normally SQLite would move the journal's content into the file.</summary>
    public void CloseUntouched()
    {
        SQLitePCL.raw.sqlite3_db_config(database.Handle, NoCheckpointOnClose, 1, out _);
        Dispose();
    }

    /// <returns>The first value of the first row of the result. Null if there is no row.</returns>
    object? Execute(string sql, params ReadOnlySpan<object> parameters)
    {
        using var command = database.CreateCommand();
        command.CommandText = sql;
        for (int i = 0; i < parameters.Length; i++) command.Parameters.AddWithValue($"${i + 1}", parameters[i]);
        return command.ExecuteScalar();
    }

    public void Dispose() => database.Dispose();
}
