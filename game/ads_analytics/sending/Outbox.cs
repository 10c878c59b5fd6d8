using System.Text;
using Microsoft.Data.Sqlite;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Stores the reports that weren't sent yet. They have their own database file, so that an error in it can't damage the save. Only one
/// thread may use it at a time.
/// </summary>
/// <param name="folder">The folder of the file. Null: the reports are only kept in memory.</param>
/// <param name="newInstallationId">
/// The id that a new file gets. It is sent with each batch, because each file has its own numbers for its reports.
/// </param>
sealed class Outbox(string? folder, string newInstallationId) : IDisposable
{
    public const int MaxReports = 5000, MaxReportsPerBatch = 50;

    const int MaxBytesPerBatch = 60_000;

    /// <summary>How many of the batch's bytes are kept free for the text before and after the reports.</summary>
    const int BytesAroundReports = 200;

    /// <summary>Error codes of SQLite.</summary>
    const int CorruptFile = 11, NotADatabase = 26;

    SqliteConnection? database;

    string FilePath => folder == null ? ":memory:" : Path.Combine(folder, "reports.db");

    public int Count => Convert.ToInt32(Execute("select count(*) from unsent"));

    /// <summary>Stores new reports. If there are too many then, the oldest are deleted. The file keeps count of the deleted ones.</summary>
    public void Add(IEnumerable<Report> reports)
    {
        using var transaction = Open().BeginTransaction();
        foreach (var report in reports) Execute("insert into unsent (json) values ($1)", report.ToJson());
        Execute("delete from unsent where number <= (select max(number) from unsent) - $1; update about set dropped = dropped + changes()",
            MaxReports);
        transaction.Commit();
    }

    /// <summary>Puts the oldest reports together as the body of a request.</summary>
    /// <returns>The body, and the number of the last report in it. Null if there are no reports.</returns>
    public (string Json, long LastNumber)? NextBatch()
    {
        using var command = new SqliteCommand($"select number, json from unsent order by number limit {MaxReportsPerBatch}", Open());
        var entries = new List<string>();
        long lastNumber = 0, byteCount = BytesAroundReports;
        using (var rows = command.ExecuteReader())
        {
            while (rows.Read())
            {
                long number = rows.GetInt64(0);
                string json = rows.GetString(1);
                string entry = json.Insert(1, $"\"number\":{number},");  // after the opening brace
                byteCount += Encoding.UTF8.GetByteCount(entry) + 1;  // with the comma after it

                // A report that is too large by itself is sent alone. Otherwise it would stay the oldest one and block all others.
                if (byteCount > MaxBytesPerBatch && entries.Count > 0) break;
                entries.Add(entry);
                lastNumber = number;
            }
        }
        if (entries.Count == 0) return null;
        object? installationId = Execute("select installation from about");
        object? droppedCount = Execute("select dropped from about");
        string body = $$"""{"installation":"{{installationId}}","dropped":{{droppedCount}},"reports":[{{string.Join(',', entries)}}]}""";
        return (body, lastNumber);
    }

    public void RemoveUpTo(long number) => Execute("delete from unsent where number <= $1", number);

    /// <summary>Called after an error. If the file is broken, it is deleted, and the next call creates a new one.</summary>
    public void DeleteIfBroken(SqliteException error)
    {
        if (error.SqliteErrorCode is not (CorruptFile or NotADatabase)) return;
        Dispose();
        foreach (string suffix in (string[])["", "-wal", "-shm"]) File.Delete(FilePath + suffix);
    }

    SqliteConnection Open()
    {
        if (database != null) return database;

        // Without pooling, Dispose really closes the file, so that it can be deleted.
        database = new(new SqliteConnectionStringBuilder { DataSource = FilePath, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            database.Open();
            Execute("""
                pragma journal_mode = wal; pragma synchronous = normal;
                create table if not exists unsent (number integer primary key autoincrement, json text not null);
                create table if not exists about (installation text not null, dropped integer not null)
                """);
            // The table 'about' has only one row, which is written when the file is new.
            Execute("insert into about select $1, 0 where not exists (select 1 from about)", newInstallationId);
            return database;
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <returns>The first value of the result.</returns>
    object? Execute(string sql, object? value = null)
    {
        using var command = Open().CreateCommand();
        command.CommandText = sql;
        if (value != null) command.Parameters.AddWithValue("$1", value);
        return command.ExecuteScalar();
    }

    public void Dispose()
    {
        database?.Dispose();
        database = null;
    }
}
