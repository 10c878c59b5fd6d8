/*
 * Follows reports from the game's analytics calls through the sender's queue to a simulated
 * server, and judges by what that server has stored. Faults are added to the world before the game
 * sends anything, so they hit its first requests to the reports address. World and folder belong
 * to the test and outlast a single game, which lets a second game deliver what the first left
 * unsent. Further tests cover consent, the contents of a win report, events without configuration
 * and the removal of secrets from error texts.
 */
using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.LocalServices;
using Wemble.Stage;
using Wemble.Tests.Level;
using Wemble.Tests.Online;
using Wemble.Tests.Splash;

namespace Wemble.Tests.AdsAnalytics;

public sealed class ReportSenderTests : InFolder
{
    readonly World world = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    public override void Dispose()
    {
        world.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Asks the world again at each access, so the list shows what has arrived by then. Designs
    /// builds on it and is evaluated anew whenever it is enumerated.
    /// </summary>
    List<StoredReport> Stored => ReportsFeature.All(world);
    IEnumerable<string> Designs => Stored.Where(report => report.Kind == "Design").Select(report => report.Detail);

    /// <summary>
    /// A second call gives a new game on the same world and folder, which is how a restart is
    /// played.
    /// </summary>
    OnlineGame Start() => new(game => AnalyticsSession.Begin(game.Run), world, folder);

    static void UntilAllIsSent(Run run)
    {
        // The run moves on once before the count is read, so that a zero from before the sender's
        // turn can't end the wait.
        run.Step();
        Assert.True(run.PlayUntil(() => run.Get<ReportSender>().UnsentCount == 0));
    }

    [Theory]
    [InlineData("down")]
    [InlineData("500")]
    [InlineData("lost")]
    public void ServerGetsEachReportOnceAndInOrderDespiteTroubleAndARestart(string trouble)
    {
        // With "lost" the server has taken the batch but the game gets no reply and must send it
        // again, so the test passes only if the repeated reports aren't stored twice.
        var fault = new Fault("reports/") { IsUnreachable = trouble == "down", Status = trouble == "500" ? 500 : null,
            LosesReply = trouble == "lost", Times = 2 };
        world.Faults.Add(fault);
        string[] told = [.. Enumerable.Range(0, 120).Select(i => $"step:{i}")];
        using (var first = Start())
        {
            foreach (string id in told) GameAnalytics.Design(id);
            first.Run.Play(15);
            MainContainer.MetaInventory.LastLevel = 37;
            // Quitting adds the session report with the last level, 37. It comes after the 120
            // steps and must still be last when the second game has sent the rest.
            first.Run.TellQuitting();
        }
        using var second = Start();
        UntilAllIsSent(second.Run);
        Assert.Equal([.. told, "Session:37:Map"], Designs);
    }

    [Fact]
    public void WithoutAServerTheNewestReportsAreKeptAndAttemptsGetRarer()
    {
        world.Faults.Add(new("reports/") { Status = 500, Times = 4 });
        using var game = Start();
        for (int i = 0; i < 20_000; i++) GameAnalytics.Design(i);
        while (game.Run.Clock.Real < 140) game.Run.Step(.5);
        // Of 20,000 reports the queue keeps 5000, so numbers 0 to 14999 are dropped and 15000 is
        // the oldest left. Four attempts in 140 seconds use up the fault, and the next one
        // succeeds.
        Assert.Equal((5000, 4), (game.Run.Get<ReportSender>().UnsentCount, game.RequestsTo("reports")));
        game.Until("some have come", () => Designs.Any());
        Assert.Equal("15000", Designs.First());
    }

    [Fact]
    public void BrokenFileOrRefusedBatchDoesNotBlockLaterReports()
    {
        File.WriteAllText(Path.Combine(folder, "reports.db"), new string('x', 5000));
        // A 400 differs from a 500: the batch is given up instead of repeated. The queue therefore
        // empties although "refused" never reaches the server.
        world.Faults.Add(new("reports/") { Status = 400, Times = 1 });
        using var game = Start();
        GameAnalytics.Design("refused");
        UntilAllIsSent(game.Run);
        GameAnalytics.Design("taken");
        UntilAllIsSent(game.Run);
        Assert.Equal(["taken"], Designs);
    }

    [Fact]
    public void BeforeConsentNothingIsStoredOrSentAndNoNetworkStarts()
    {
        using var game = new StartedGame(game =>
        {
            game.Run.WithServer(world);
            BuildInfo.Choose("BuildInfoGoogle");
            // Told before the player has consented, this report must wait without touching the
            // disk, and arrive first once "accept" is tapped.
            GameAnalytics.Design("early");
        }, folder);
        game.Run.Play(12);
        Assert.Equal((0, false, AdvertiseServices.None),
            (Stored.Count, File.Exists(Path.Combine(folder, "reports.db")), AdHandler.ServiceName));
        game.Hand.Tap("accept");
        game.Until("the start is reported", () => Stored.Any(report => report.Kind == "app_open"));
        Assert.Equal("early", Stored[0].Detail);
        Assert.Single(Stored, report => report.Kind == "first_app_open");
    }

    [Fact]
    public void WinIsReportedWithAllItsParameters()
    {
        using var played = new PlayedLevel(number: 0);
        // The server is attached before the session begins, so the session's first reports can
        // reach it too.
        played.Run.WithServer(world);
        AnalyticsSession.Begin(played.Run);
        played.Start(30, withLesson: false);
        played.Inventory.AddInfinityTime(30);
        played.WinUntilDialog();
        played.TapOnToTheMap();
        UntilAllIsSent(played.Run);
        var win = JsonNode.Parse(Stored.Single(report => report.Kind == "mtwins").Values)!.AsObject();
        // The order of the parameters counts as well as their values, so the first three names are
        // compared as a sequence.
        Assert.Equal(["liveops_type", "feature_name", "liveops_name"], win.Take(3).Select(parameter => parameter.Key));
        Assert.Equal((62, "30", "-1", ""),
            (win.Count, (string?)win["player_level"], (string?)win["currency5_0"], (string?)win["item_cost"]));
        Assert.Equal($"{played.Inventory.CurrentStar + 1}", (string?)win["currency2_0"]);

        int coins = Stored.Where(report => report.Kind == "Source").Select(report => JsonNode.Parse(report.Values)!)
            .Where(gain => (string?)gain["currency"] == "coin").Sum(gain => (int)gain["amount"]!);
        // The coin gains on the server must add up to the journal's balance, so a gain that is
        // left out or reported twice shows here.
        Assert.Equal(played.Run.Get<ResourceJournal>().Balance(Currencies.Coin), coins);
    }

    [Fact]
    public void AnEventWithoutItsConfigurationIsOnlyLogged()
    {
        using var game = Start();
        AdjustEvents.Adv<UnknownEvent>(VideoAdType.Tv, SinkAndSourceData.Of(new Wemble.Inventory.RewardItem(RewardType.Star, 1)));
        Assert.StartsWith("UnknownEvent was not reported", game.Run.Log[^1], StringComparison.Ordinal);
    }

    /// <summary>
    /// An event type that has no configuration, which is all the test above needs of it.
    /// </summary>
    sealed class UnknownEvent() : AdvEvent("Unknown");

    /// <summary>
    /// The samples hide the word in different notations: JSON, JSON escaped inside a string, a
    /// query, a header and a token with dots. The first password contains an escaped quote, so a
    /// search that stops at the first quote would leave the second "hush" behind.
    /// </summary>
    [Theory]
    [InlineData("""Failed: {"username":"sara","password":"hush \"hush"}""")]
    [InlineData("""Failed: "{\"purchaseToken\":\"hush\"}" """)]
    [InlineData("Failed: /verify?token=hush&sku=1")]
    [InlineData("Failed: Authorization: Bearer hush")]
    [InlineData("Failed: eyJhush.hush.hush")]
    public void SecretsAreRemovedFromErrorReports(string message)
    {
        // The harmless beginning must survive, otherwise removing the whole message would pass
        // too.
        Assert.StartsWith("Failed: ", Redaction.Of(message), StringComparison.Ordinal);
        Assert.DoesNotContain("hush", Redaction.Of(message), StringComparison.Ordinal);
    }
}
