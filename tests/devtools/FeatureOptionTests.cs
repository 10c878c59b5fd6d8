using Wemble.DevTools;
using Wemble.Gifts;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tournaments;

namespace Wemble.Tests.DevTools;

public sealed class FeatureOptionTests : InsideRun
{
    public FeatureOptionTests() : base(new() { Strict = true, Unseen = true })
    {
        Run.WithServer();
        Game.Prepare(Run);
    }

    DebugOptionSet Options => Run.Get<DebugOptionSet>();

    /// <summary>Runs options of the developer panel, separated by spaces. <c>Name=value</c> sets a value.</summary>
    void RunOptions(string words)
    {
        foreach (string word in words.Split(' ')) Assert.True(OptionCommand.SetOrRun(Run, word), Run.Log.LastOrDefault());
    }

    [Fact]
    public void EachOptionHasADescriptionAndAUniqueName()
    {
        Assert.Empty(Options.All.Where(option => option.About.Description.Length == 0).Select(DebugOptionSet.FullName));
        Assert.Empty(Options.All.GroupBy(option => option.Name).Where(alike => alike.Count() > 1).Select(alike => alike.Key));
    }

    [Fact]
    public void OptionActivatesThePiggyBankAndFillsIt()
    {
        RunOptions("ItemValue=60 SetLastLevel Set_Full");
        Assert.Equal((true, true, 15000), (PiggyBankPrefs.IsActive, PiggyBankPrefs.IsFull, PiggyBankPrefs.CoinCount));
        RunOptions("Reset Add_PiggyBank_Coin");
        Assert.InRange(PiggyBankPrefs.CoinCount, 50, 599);
    }

    [Fact]
    public void DailyRewardOptionsAllowNoNegativeDaysAndResetAllRewards()
    {
        for (int day = 0; day <= 31; day++) DailyRewardData.SaveProgressDailyRewardGiven(day);
        RunOptions("DailyRewardDaysCount=-3 SetDailyRewardDays ResetDailyRewards");
        Assert.Equal((0, "0"), (DailyRewardData.Time, Options.Find("DailyRewardDaysCount").Value));
        Assert.Equal([31], Enumerable.Range(0, 32).Where(DailyRewardData.IsProgressDailyRewardGiven));
    }

    [Fact]
    public void OnlyPurchasesOfExistingProductsAreRecorded()
    {
        SegmentDeterminator.Config.activeSegmentVersion = SegmentVersions.Version2;
        RunOptions("ClearPurchaseData RecordPurchase LogSegmentationStatus StorePackages=12 RecordPurchase");
        Assert.Contains("Purchase Average : NaN", Run.Log);
        Assert.Equal(Wemble.Shop.Catalogue.BuiltInProducts().Last(product => product.isBundle)
            .MarketSku, Assert.Single(PurchaseDataManager.GetPurchaseList()).MarketSku);

        Run.Get<Assets>().Hide("data/ShopBundlesAndSingles/SingleModels/Wemble/coins_1");
        Assert.False(OptionCommand.SetOrRun(Run, "RecordPurchase"));
        Assert.Contains(Run.Log, line => line.EndsWith("Last Package found at index 10 Please decrement storePackages to 10"));
        Assert.Single(PurchaseDataManager.GetPurchaseList());
    }

    [Fact]
    public void HeartsStopAtTheirMaximumAndCachedLevelsAreDeleted()
    {
        LevelOnlineLoaderPrefs.CacheLevel(7, "{}");
        RunOptions("DecreaseHeart IncreaseHeart IncreaseHeart ClearCachedLevels");
        Assert.Equal((5, null), (MainContainer.MetaInventory.Heart, LevelOnlineLoaderPrefs.GetCachedLevel(7)));
    }

    [Theory]
    [InlineData(true, "PiggyBankNew")]
    [InlineData(false, "PiggyBankFull")]
    public void PiggyBankGreetsAsNewOnlyIfThatIsForced(bool isForced, string greeting)
    {
        List<string> greeted = [];
        Run.Get<MapSockets>().GreetingShown.Add(FeaturesType.DevTools, greeted.Add);
        Acts.OpenMap(Run);
        RunOptions($"Force_Active IsForced={isForced} Request_PiggyBank");
        Assert.Equal([greeting], (isForced ? greeted : MetaPopupWrapperPrefs.GetPopupList()).Where(name => name.StartsWith("Piggy")));
    }

    [Fact]
    public void ClosedPanelAllocatesNoMemory()
    {
        // This run has no game in it, because the game's services allocate a little memory themselves.
        using var bare = new Run();
        using var there = bare.Enter();
        PanelSwitch.SetUp(bare, isForDevelopers: true);
        bare.Play(1);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int frame = 0; frame < 60; frame++) bare.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AddedTestRacersDoNotChangeThePlayerInTheRace()
    {
        Acts.Play("race", Run, new(["--league", "1"]));
        var (session, score) = (Run.Get<NakamaClientManager>().GetSession(), RocketTournamentPref.Score);
        RunOptions("RandomUserCount=3 AddRandomScoreUser");
        List<RaceRecord> table = [];
        Run.Play(async () => table = (await RaceServer.ListRecords(RocketTournamentPref.Name!)).Value!);
        Assert.Equal([1, 1, 1], table.Where(racer => racer.Name.StartsWith("User_")).Select(racer => racer.Score));
        Assert.Equal((session, score),
            (Run.Get<NakamaClientManager>().GetSession(), table.Single(racer => racer.AccountName == RocketTournamentPref.Username).Score));
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(5, 5)]
    public void OptionForBigBuyersSetsTheLevelAndTaskOfTheFirstOffers(int tierBefore, int tier)
    {
        Acts.OpenMap(Run);
        RunOptions($"ItemValue={tierBefore} SetUserValueForced SetGroup3");
        var store = Run.Get<MetaDataRepository>();
        Assert.Equal((101000, tier, 2),
            (SODatabase.GetSpecialOfferUserPaidAmountUntilNow(), SODatabase.GetUserValue(), ProgressiveOfferPrefData.UserGroup));
        Assert.Equal(16, MainContainer.MetaInventory.LastLevel);
        Assert.Equal([store.FindDayModel(2)!.Tasks[^1]], store.CurrentTasks);
    }
}
