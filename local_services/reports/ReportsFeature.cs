using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>
/// Stores the reports that games send to their analytics services. If the answer to a request is lost, the game sends the same reports
/// again, so each one is only stored once.
/// </summary>
sealed class ReportsFeature : Feature
{
    const int MaxStoredReports = 50_000, MaxNameLength = 64, MaxDetailLength = 2000, MaxValuesLength = 4000;

    /// <param name="dropped">How many reports the game has deleted unsent. The server doesn't use it.</param>
    sealed record Batch(string? installation, int dropped, Entry?[]? reports);
    sealed record Entry(long number, string? service, string? kind, string? detail, JsonElement values, DateTimeOffset time);

    public override Migration[] Migrations =>
    [
        new("reports/1", """
            create table reports (id integer primary key, installation text not null, number integer not null, time integer not null,
                service text not null, kind text not null, detail text not null, json text not null, unique (installation, number))
            """),
    ];

    public override void Map(Routes routes) => routes.Open.MapPost("reports/", (World world, Request request, Batch batch) =>
    {
        world.Limits.RefuseIfTooMany(request, "reports", max: 600, TimeSpan.FromMinutes(1));
        if (batch is not { installation.Length: > 0 and <= MaxNameLength, reports: { } reports }) throw Refusal.BadRequest;
        if (!reports.All(IsComplete)) throw Refusal.BadRequest;
        world.InTransaction(db =>
        {
            foreach (var report in reports.OfType<Entry>())
            {
                var detail = LongText.Cut(report.detail ?? "", MaxDetailLength);
                var values = new LongText(report.values.GetRawText(), MaxValuesLength);
                db.Run($"""
                    insert or ignore into reports (installation, number, time, service, kind, detail, json)
                    values ({batch.installation}, {report.number}, {report.time}, {report.service}, {report.kind}, {detail}, {values})
                    """);
            }
            db.Run($"delete from reports where id <= (select max(id) from reports) - {MaxStoredReports}");
        });
    });

    static bool IsComplete(Entry? entry) =>
        entry is { number: > 0, service.Length: > 0, kind: not null, values.ValueKind: JsonValueKind.Object };

    /// <returns>All stored reports, in the order in which they arrived.</returns>
    public static List<StoredReport> All(World world) =>
        world.InTransaction(db => db.All<StoredReport>($"select installation, number, time, service, kind, detail, json from reports order by id"));
}

/// <param name="Values">A JSON object.</param>
sealed record StoredReport(string Installation, long Number, DateTimeOffset Time, string Service, string Kind,
    string Detail, string Values);
