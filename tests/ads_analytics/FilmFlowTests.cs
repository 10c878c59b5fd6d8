using Wemble.AdsAnalytics;
using Wemble.Tests.Meta;
using Wemble.Ui;
using static Wemble.AdsAnalytics.AdvertiseServices;

namespace Wemble.Tests.AdsAnalytics;

public sealed class FilmFlowTests : IDisposable
{
    readonly MapScene map = new(() => MapScene.Inventory.LastLevel = 15);
    readonly List<string> callbacks = [];

    public void Dispose() => map.Dispose();

    string? Running => map.Run.Get<FilmPlayer>().Running;
    IEnumerable<string> AdEvents => map.Run.Get<EventJournal>().Events.Where(e => e.Name == "Ad").Select(e => e.Detail);

    /// <param name="change">Changes how the stand-ins of both networks behave.</param>
    void Start(Action<StandInSwitches>? change = null)
    {
        change?.Invoke(map.Run.Get<StandInAds>().SwitchesOf(ADIVERY));
        change?.Invoke(map.Run.Get<StandInAds>().SwitchesOf(TAPSELL));
        AdHandler.Initialize();
    }

    void RequestVideo() =>
        AdvertiseFlowHelper.RequestAndShowAdv(new(VideoAdType.Heart, () => callbacks.Add("reward"), () => callbacks.Add("open"),
            () => callbacks.Add("close"), () => callbacks.Add("error")));

    [Theory]
    [InlineData(ADIVERY)]
    [InlineData(TAPSELL)]
    public void WatchedVideoGivesItsRewardOnceAndPausesTheGame(AdvertiseServices network)
    {
        if (network == TAPSELL) map.Run.Get<StandInAds>().SwitchesOf(ADIVERY).FillRate = 0;
        Start(switches => switches.AnswersTwice = true);
        AdHandler.RequestToCache(VideoAdType.Heart);
        map.Until("a film is cached", () => AdEvents.Any());
        RequestVideo();
        Assert.Null(MapScene.Popups.Top);
        double time = map.Run.Clock.Time;
        map.Run.Play(9);
        Assert.Equal((time, false), (map.Run.Clock.Time, map.Hand.TryTap("play")));

        map.Run.Play(3);
        Assert.Equal(["open", "reward"], callbacks);
        Assert.Equal([$"Show RewardedVideo {network} Heart 0", $"RewardReceived RewardedVideo {network} Heart 10"], AdEvents.TakeLast(2));
        Assert.True(map.Hand.TryTap("play"));
    }

    [Fact]
    public void EachFilmIsShownToItsEndBeforeAnyIsRepeated()
    {
        Start();
        var seen = new List<string>();
        foreach (string _ in map.Run.Get<FilmPlayer>().Names)
        {
            RequestVideo();
            map.Until("the film runs", () => Running != null);
            seen.Add(Running!);
            while (Running != null) map.Run.Step(.1);
        }
        Assert.Equal(map.Run.Get<FilmPlayer>().Names.Order(), seen.Order());
        Assert.DoesNotContain(map.Run.Log, line => line.StartsWith("There is no", StringComparison.Ordinal)
            || line.Contains("has no animation", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(3)]
    [InlineData(0)]  // as soon as the film opens
    public void VideoThatIsClosedEarlyDoesNotCountTowardsItsLimit(double seconds)
    {
        Start();
        var film = new DoubleCoinAdvController();
        film.Watch(() => callbacks.Add("reward"));
        map.Until("the film opens", () => Running != null);
        map.Run.Play(seconds);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(12);
        Assert.Empty(callbacks);
        Assert.True(film.CanShowAd() && map.Hand.Sees(LocalizationTerms.General.Advertise.Closing));
    }

    [Theory]
    [InlineData("after closing the dialog")]
    [InlineData("while caching")]
    [InlineData("double click")]
    public void RepeatedRequestsShowOneVideoAndCloseNoOtherDialog(string secondRequest)
    {
        Start(switches => switches.LoadSeconds = 1);
        var below = MapScene.Popups.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
        if (secondRequest == "while caching") AdHandler.RequestToCache(VideoAdType.Heart);
        else RequestVideo();
        map.Run.Play(.1);
        if (secondRequest == "after closing the dialog") MapScene.Popups.Top!.CloseSelf();
        if (secondRequest == "double click") map.Hand.TapAt(new(20, 20));
        RequestVideo();
        map.Run.Play(14);
        Assert.Equal(["open", "reward"], callbacks);
        Assert.Same(below, MapScene.Popups.Top);
    }

    [Theory]
    [InlineData("no answer", "", 8)]
    [InlineData("error before opening", "error", .3)]
    [InlineData("error after opening", "open error", 2.3)]
    public void MissingVideoShowsAMessageAndTheMapStaysUsable(string trouble, string expectedCallbacks, double seconds)
    {
        Start(network =>
        {
            network.NeverAnswers = trouble == "no answer";
            network.ErrorBeforeOpening = trouble == "error before opening" ? "No fill" : null;
            network.ErrorAfterOpening = trouble == "error after opening" ? "offline" : null;
        });
        double start = map.Run.Clock.Real;
        RequestVideo();
        map.Until("the message is shown", () => MapScene.Popups.Top is PurchaseFeedback);
        Assert.InRange(map.Run.Clock.Real - start, seconds - .05, seconds + .2);
        map.Run.Play(1);
        map.Hand.Tap(LocalizationTerms.General.Utils.Ok);
        map.Run.Play(1);
        Assert.Equal((expectedCallbacks, true), (string.Join(' ', callbacks), map.Hand.TryTap("play")));
    }

    [Fact]
    public void LimitsOfVideosDependOnTheWaitAndOnTheDay()
    {
        var film = new DoubleCoinAdvController();
        (film.Config.WaitHours, film.Config.WaitMinutes) = (1, 0);
        bool CanShowAfter(TimeSpan time)
        {
            map.Run.Clock.Shift(time);
            return film.CanShowAd();
        }

        film.UpdateAdState();
        Assert.Equal((false, true), (CanShowAfter(new(0, 59, 59)), CanShowAfter(new(0, 0, 1))));
        film.UpdateAdState();
        int dayOfMonth = map.Run.Clock.Now.Day;
        Assert.Equal((false, true), (CanShowAfter(TimeSpan.FromHours(2)), CanShowAfter(TimeSpan.FromDays(31))));
        Assert.Equal(dayOfMonth, map.Run.Clock.Now.Day);  // exactly one month later
    }

    [Theory]
    [InlineData("""[null, {"ID": 12, "rewardcoin": 7, "type": null}]""", 7)]
    [InlineData("""[{"id": 12, "rewardCoin": 7, "type": "Task"}]""", 7)]
    [InlineData("""[{"id": 12, "rewardCoin": "many"}]""", null)]
    [InlineData("[{", null)]
    public void ServerConfigurationReplacesOnlyItsOwnSegment(string json, int? coins)
    {
        static int[] Coins() =>
            [.. ((int[])[12, 10]).Select(id => AdvertiseRepository.GetConfig<TaskAdvConfig>(VideoAdType.Task, id)!.rewardCoin)];
        int[] own = Coins();
        ABTestRepository.Advertise("Task").Save(json);
        Assert.Equal([coins ?? own[0], own[1]], Coins());
    }

    [Fact]
    public void ToolOfferCountsOnlyLossesOfItsOwnModeSinceItsLastVideo()
    {
        MapScene.Inventory.LastLevel = 18;
        for (int i = 0; i < 2; i++) PowerupAdvController.UpdateNeededLoseForPowerupAdv(isTournament: false);
        Assert.Equal((true, false), (new PowerupAdvController(false).CanShowAd(), new PowerupAdvController(true).CanShowAd()));
        new PowerupAdvController(false).UpdateAdState();
        Assert.Equal(0, PowerupAdvController.LossCount(isTournament: false));
    }

    [Fact]
    public void InterstitialsComeAtTheirRateAndAtMostOncePerLevel()
    {
        map.Run.Get<StandInAds>().EndAtOnce();
        (WinInterstitialAdController.GetConfig()!.rate, WinInterstitialAdController.GetConfig()!.minLevel) = (3, 10);
        var (adverts, shownAt) = (map.Run.Get<WinInterstitialAdController>(), new List<int>());
        map.Run.Logged += line =>
        {
            if (line.EndsWith("opened 'Win' ad.", StringComparison.Ordinal)) shownAt.Add(MapScene.Inventory.LastLevel);
        };
        for (MapScene.Inventory.LastLevel = 5; MapScene.Inventory.LastLevel < 12;)
        {
            adverts.RequestToCache();
            MapScene.Inventory.LastLevel++;
            adverts.TryToShow();
        }
        AdHandler.RequestInterstitialAd(InterstitialAdType.Win);
        adverts.TryToShow();
        Assert.Equal([9, 12], shownAt);
    }

    [Fact]
    public void MapWaitsForAnInterstitialThatStartedInTheLevel()
    {
        using var played = new Level.PlayedLevel(number: 0);
        AdHandler.Initialize();
        played.Start(34, withLesson: false);
        played.WinUntilDialog();
        var cinema = played.Run.Get<FilmPlayer>();
        played.Until(() => !played.Hand.TryTap("go on") && cinema.Running != null);
        played.Run.Play(2);
        Assert.False(played.Hand.TryTap("close film"));
        played.Run.Play(6.5);
        played.Hand.Tap("end card");
        Assert.Contains(played.Run.Get<EventJournal>().Events, e => e.Detail.StartsWith("Clicked Interstitial", StringComparison.Ordinal));
        Assert.Null(played.Run.Get<Device>().LastOpenedAddress);
        Assert.False(Wemble.Meta.MetaContainer.MetaGameController is { IsMapSeen: true });
        played.Hand.Tap("close film");
        played.Until(() => Wemble.Meta.MetaContainer.MetaGameController is { IsMapSeen: true });
    }
}
