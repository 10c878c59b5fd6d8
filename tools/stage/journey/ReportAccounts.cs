using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>What the server has heard of gains and expenses must be what the journals of all starts hold.</summary>
sealed class ReportAccounts(World world)
{
    readonly List<ResourceJournal> journals = [];

    public void Follow(Run run) => journals.Add(run.Get<ResourceJournal>());

    /// <exception cref="InvalidOperationException">The sums differ.</exception>
    public void Check(string folder, DateTimeOffset now)
    {
        SendTheRest(folder, now);
        var reports = ReportsFeature.All(world);
        string heard = Sums(reports.Where(report => report.Kind is "Source" or "Sink").Select(Read)), written = Sums(journals.SelectMany(journal => journal.Sums));
        if (heard != written) throw new InvalidOperationException($"The server has {heard}, the journals have {written}.");
        Console.WriteLine($"  reports: {reports.Count} at the server, its sums are the journals'; {reports.Count(report => report.Detail.StartsWith("RewardReceived", StringComparison.Ordinal))} films rewarded");
    }

    void SendTheRest(string folder, DateTimeOffset now)
    {
        using var run = new Run(new() { Data = folder, StartsAt = now, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.WithServer(world);
        Game.Prepare(run);
        Follow(run);
        AnalyticsSession.Begin(run);
        run.Step();
        run.PlayUntil(() => run.Get<ReportSender>().Unsent == 0, atMost: 3600);
    }

    static ResourceEvent Read(StoredReport report)
    {
        var values = JsonNode.Parse(report.Values)!;
        return new(report.Kind == "Source", (string)values["currency"]!, (int)values["amount"]!, "", "");
    }

    static string Sums(IEnumerable<ResourceEvent> entries) => string.Join(' ', entries.GroupBy(entry => entry.Currency + (entry.IsSource ? "+" : "-"))
        .Select(same => same.Key + same.Sum(entry => entry.Amount)).Order(StringComparer.Ordinal));
}
