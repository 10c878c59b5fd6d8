using System.Text;
using Microsoft.Data.Sqlite;

namespace Wemble.AdsAnalytics;

/// <summary>Reports that the server has not taken yet, in a file of their own: nothing that happens to it can harm the save. One thread at a time.</summary>
/// <param name="folder">Null: in memory.</param>
/// <param name="newInstallation">The name under which a new file numbers its reports.</param>
sealed class Outbox(string? folder, string newInstallation) : IDisposable
{
    public const int Most = 5000, MostInABatch = 50;

    const int MostBytesInABatch = 60_000, Envelope = 200, Corrupt = 11, NotADatabase = 26;

    SqliteConnection? database;

    string File => folder == null ? ":memory:" : Path.Combine(folder, "reports.db");

    public int Count => Convert.ToInt32(Ask("select count(*) from unsent"));

    /// <summary>The oldest make room, and are counted.</summary>
    public void Add(IEnumerable<Report> reports)
    {
        using var transaction = Open().BeginTransaction();
        foreach (var report in reports) Ask("insert into unsent (json) values ($1)", report.ToJson());
        Ask("delete from unsent where number <= (select max(number) from unsent) - $1; update about set dropped = dropped + changes()", Most);
        transaction.Commit();
    }

    /// <summary>The oldest ones as the body of a request; null when there are none.</summary>
    public (string Json, long Last)? NextBatch()
    {
        using var command = new SqliteCommand($"select number, json from unsent order by number limit {MostInABatch}", Open());
        var entries = new List<string>();
        long last = 0, bytes = Envelope;
        using (var rows = command.ExecuteReader())
            while (rows.Read())
            {
                string entry = $$"""{"number":{{rows.GetInt64(0)}},{{rows.GetString(1)[1..]}}""";
                bytes += Encoding.UTF8.GetByteCount(entry) + 1;
                if (bytes > MostBytesInABatch && entries.Count > 0) break;
                entries.Add(entry);
                last = rows.GetInt64(0);
            }
        if (entries.Count == 0) return null;
        return ($$"""{"installation":"{{Ask("select installation from about")}}","dropped":{{Ask("select dropped from about")}},"reports":[{{string.Join(',', entries)}}]}""", last);
    }

    public void RemoveUpTo(long number) => Ask("delete from unsent where number <= $1", number);

    /// <summary>A file that is broken is begun anew.</summary>
    public void Recover(SqliteException after)
    {
        if (after.SqliteErrorCode is not (Corrupt or NotADatabase)) return;
        Dispose();
        foreach (string ending in (string[])["", "-wal", "-shm"]) System.IO.File.Delete(File + ending);
    }

    SqliteConnection Open()
    {
        if (database != null) return database;
        database = new(new SqliteConnectionStringBuilder { DataSource = File, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            database.Open();
            Ask("""
                pragma journal_mode = wal; pragma synchronous = normal;
                create table if not exists unsent (number integer primary key autoincrement, json text not null);
                create table if not exists about (installation text not null, dropped integer not null)
                """);
            Ask("insert into about select $1, 0 where not exists (select 1 from about)", newInstallation);
            return database;
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    object? Ask(string text, object? value = null)
    {
        using var command = Open().CreateCommand();
        command.CommandText = text;
        if (value != null) command.Parameters.AddWithValue("$1", value);
        return command.ExecuteScalar();
    }

    public void Dispose()
    {
        database?.Dispose();
        database = null;
    }
}
