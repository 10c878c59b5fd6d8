namespace Wemble.Tests.Foundation;

public sealed class RemoteConfigurationTests : InsideRun
{
    sealed class Offer : CachingAbTestable<Offer>
    {
        public int Price = 5;
        public override string GetKey() => "offer";
        protected override bool ConfigIsValid(Offer config) => config.Price > 0;
    }

    sealed class Moves : NormalAbTestable<Moves>
    {
        public int Count = 5;
        public override string GetKey() => "moves";
    }

    [Theory]
    [InlineData(null, 5)]
    [InlineData("", 5)]
    [InlineData("null", 5)]
    [InlineData("{ broken", 5)]
    [InlineData("""{ "Price": 0 }""", 5)]
    [InlineData("""{ "Price": null, "Unknown": 1 }""", 5)]
    [InlineData("""{ "Price": 7 }""", 7)]
    public void ValidConfigurationFromTheServerReplacesTheGamesOwn(string? fromServer, int price)
    {
        if (fromServer != null) ABTestRepository.AbTestableConfig("offer").Save(fromServer);
        Assert.Equal(price, new Offer().TryToGetConfigFromAbTestRepo().Price);
        bool isReported = fromServer is "null" or "{ broken";
        Assert.Equal(isReported ? [$"[{typeof(Offer).FullName}]: Failed To Load Api Server"] : [], Reports);
    }

    IEnumerable<string> Reports => Run.Get<EventJournal>().Events.Select(e => e.Detail);

    [Fact]
    public void OnlyNormalAbTestablesFollowANewerConfiguration()
    {
        Offer offer = new();
        Moves moves = new();
        for (int value = 7; value <= 8; value++)
        {
            ABTestRepository.AbTestableConfig("offer").Save($$"""{ "Price": {{value}} }""");
            ABTestRepository.AbTestableConfig("moves").Save($$"""{ "Count": {{value}} }""");
            Assert.Equal((7, value), (offer.TryToGetConfigFromAbTestRepo().Price, moves.TryToGetConfigFromAbTestRepo().Count));
        }
        ABTestRepository.AbTestableConfig("offer").Remove();
        Assert.Same(offer, offer.TryToGetConfigFromAbTestRepo());
    }

    [Fact]
    public void FirstEntryOfALevelIsUsed()
    {
        Assert.Null(ABTestRepository.LevelMove.Get<int?>(8));
        ABTestRepository.LevelMove.Entry.Save("""[{ "l": 7, "m": 20 }, { "l": 8, "m": 22 }, { "l": 8, "m": 30 }]""");
        Assert.Equal([22, null], [ABTestRepository.LevelMove.Get<int?>(8), ABTestRepository.LevelMove.Get<int?>(9)]);
        Assert.Empty(Reports);
    }

    [Theory]
    [InlineData("[{")]
    [InlineData("{}")]
    [InlineData("""[{ "l": 8, "m": "many" }]""")]
    [InlineData("")]
    public void LevelValuesThatCannotBeReadAreReportedAndCountAsNone(string fromServer)
    {
        ABTestRepository.LevelMove.Entry.Save(fromServer);
        Assert.Null(ABTestRepository.LevelMove.Get<int?>(8));
        Assert.Equal(fromServer == "" ? [] : [$"Level Move Has AbTest Json Failed To Parse: {fromServer}"], Reports);
    }

    [Fact]
    public void AllLevelsOfTheServerAreRemovedTogether()
    {
        Run.Get<Prefs>().Set("core_level_abtest_list", "damaged");
        foreach (int level in new[] { 12, 5, 12 }) ABTestRepository.SaveLevelForABTest(level, "{}");
        Assert.Equal("12,5", Run.Get<Prefs>().Text("core_level_abtest_list"));
        ABTestRepository.RemoveAllLevel();
        Assert.Empty(Run.Get<Prefs>().Names);
    }
}
