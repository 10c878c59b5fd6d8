using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>
/// Compares the gains and expenses that the game has reported to the server with its own journals of all starts. The sums must be equal.
/// </summary>
sealed class ReportChecker(World world)
{
    readonly List<ResourceJournal> journals = [];

    public void AddJournalOf(Run run) => journals.Add(run.Get<ResourceJournal>());

    /// <exception cref="InvalidOperationException">The server's reports and the journals show different gains or expenses.</exception>
    public void Check(string folder, DateTimeOffset now)
    {
        SendUnsentReports(folder, now);
        var reports = ReportsFeature.All(world);
        string serverSums = Sums(reports.Where(report => report.Kind is "Source" or "Sink").Select(Read));
        string journalSums = Sums(journals.SelectMany(journal => journal.Sums));
        if (serverSums != journalSums)
            throw new InvalidOperationException($"The server has {serverSums}, the journals have {journalSums}.");
        int rewardedVideoAds = reports.Count(report => report.Detail.StartsWith("RewardReceived", StringComparison.Ordinal));
        Console.WriteLine($"  reports: {reports.Count} at the server, its sums are the journals'; {rewardedVideoAds} films rewarded");
    }

    /// <summary>Starts the game once more, and waits until it has sent all reports.</summary>
    void SendUnsentReports(string folder, DateTimeOffset now)
    {
        using var run = new Run(new() { Data = folder, StartsAt = now, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.WithServer(world);
        Game.Prepare(run);
        AddJournalOf(run);  // the reports are compared with the journals of all starts
        AnalyticsSession.Begin(run);
        run.Step();
        run.PlayUntil(() => run.Get<ReportSender>().UnsentCount == 0, atMost: 3600);
    }

    static ResourceEvent Read(StoredReport report)
    {
        var values = JsonNode.Parse(report.Values)!;
        return new(report.Kind == "Source", (string)values["currency"]!, (int)values["amount"]!, "", "");
    }

    /// <returns>The sum of each currency, gains (+) and expenses (-) apart, as a text that can be compared.</returns>
    static string Sums(IEnumerable<ResourceEvent> entries)
    {
        var sums = entries.GroupBy(entry => entry.Currency + (entry.IsSource ? "+" : "-"))
            .Select(entriesOfKind => entriesOfKind.Key + entriesOfKind.Sum(entry => entry.Amount));
        return string.Join(' ', sums.Order(StringComparer.Ordinal));
    }
}
