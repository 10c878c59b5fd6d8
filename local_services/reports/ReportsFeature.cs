using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>Takes what games report to their analytics services. A batch whose answer was lost comes again: each report is kept once.</summary>
sealed class ReportsFeature : Feature
{
    const int Kept = 50_000, LongestName = 64, LongestDetail = 2000, LongestValues = 4000;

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
        world.Limits.Allow(request, "reports", 600, TimeSpan.FromMinutes(1));
        if (batch is not { installation.Length: > 0 and <= LongestName, reports: { } reports } || !reports.All(IsWhole)) throw Refusal.BadRequest;
        world.Do(db =>
        {
            foreach (var it in reports.OfType<Entry>())
                db.Run($"""
                    insert or ignore into reports (installation, number, time, service, kind, detail, json)
                    values ({batch.installation}, {it.number}, {it.time}, {it.service}, {it.kind}, {LongText.Cut(it.detail ?? "", LongestDetail)}, {new LongText(it.values.GetRawText(), LongestValues)})
                    """);
            return db.Run($"delete from reports where id <= (select max(id) from reports) - {Kept}");
        });
    });

    static bool IsWhole(Entry? entry) => entry is { number: > 0, service.Length: > 0, kind: not null, values.ValueKind: JsonValueKind.Object };

    /// <summary>In the order in which they came.</summary>
    public static List<StoredReport> All(World world) =>
        world.Do(db => db.All<StoredReport>($"select installation, number, time, service, kind, detail, json from reports order by id"));
}

/// <param name="Values">A JSON object.</param>
sealed record StoredReport(string Installation, long Number, DateTimeOffset Time, string Service, string Kind, string Detail, string Values);
