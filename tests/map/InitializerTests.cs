using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Tests.Map;

public class InitializerTests
{
    const string Squeak = "RobotGolAfarin", Bubble = "RobotGolBaghali";

    [Theory]
    [InlineData(false, 5, 0, InitializerKind.Upgrade, 16)]
    [InlineData(true, 5, 5, InitializerKind.Common, 13)]
    [InlineData(true, 3, 5, InitializerKind.Upgrade, 16)]
    [InlineData(true, 3, 3, InitializerKind.Update, 13)]
    public void StoredVersionDecidesWhichJobsRun(bool isNormalUser, int stored, int hardVersion, InitializerKind kind, int jobs)
    {
        using var map = new SmallMap("A");
        map.Replace(new ScenarioConfig { version = 5,
            scenarioVersionData = [.. Enumerable.Range(3, 3).Select(v => new ScenarioVersionData(v, v == hardVersion))] });
        (ScenarioPrefs.MetaV2NormalUser, ScenarioPrefs.ScenarioVersion) = (isNormalUser, stored);
        map.Begin();
        while (!map.Initializer.IsInitialized)
        {
            // If the game were closed now, the next start would run the same jobs.
            Assert.Equal((isNormalUser, stored), (ScenarioPrefs.MetaV2NormalUser, ScenarioPrefs.ScenarioVersion));
            Assert.Null(map.Initializer.Failure);
            map.Run.Step();
        }
        Assert.Equal((kind, jobs, 1f), (map.Initializer.Kind, map.Initializer.JobCount, map.Initializer.Percentage));
        Assert.Equal(InitializerKind.Common, map.Open().Initializer.Kind);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void MissingTableOrEndlessLoadShowsAMessageAndARetryButton(bool isMissing)
    {
        using var map = new SmallMap("A", "B");
        var claims = map.Table<ClaimRepository>();
        if (isMissing) map.Replace<ClaimRepository>(null);
        else map.Loading = key => key == "B/1" ? new TaskCompletionSource().Task : Task.CompletedTask;
        Assert.False(map.Open().Initializer.IsInitialized);

        map.Replace(claims);
        map.Loading = _ => Task.CompletedTask;
        map.Run.Play(.5);
        new Hand(map.Run).Tap("retry");
        map.Run.Play(1);
        Assert.True(map.Initializer.IsInitialized);
        Assert.Equal(["A/1", "B/1"], map.Shown);
        Assert.False(new Hand(map.Run).TryTap("retry"));
    }

    [Theory]
    [InlineData(false, 4, 0, 1)]
    [InlineData(false, 4, 3, 4)]
    [InlineData(false, 4, -1, 1)]
    [InlineData(false, 3, 2, 1)]
    [InlineData(true, 4, 3, 1)]
    public void LookFromAnOldSaveBecomesTheVariantOfTheWholeGroup(bool isNormalUser, int variants, int old, int variant)
    {
        using var map = new SmallMap("A", "B");
        map.MakePicked("A");
        map.Table<VariationRepository>().variationToMapElementMap[0].variationElements.RemoveAll(v => v.index > variants);
        map.Table<InterdependentConfigsRepository>().interdependentCollection = [new(["A", "B"])];
        map.Replace(new ScenarioConfig { version = 2, scenarioVersionData = [new(2, true)] });
        ScenarioPrefs.MetaV2NormalUser = isNormalUser;
        map.Prefs.Set("MapItem_A_index", old);
        Assert.Equal([$"A/{variant}", $"B/{variant}"], map.Open().Open().Shown);
    }

    [Fact]
    public void LookFromAnOldSaveThatCannotBeConvertedDoesNotStopTheOthers()
    {
        using var map = new SmallMap(new RunSetup(), "A", "B");  // not strict, so the error is only logged
        foreach (string element in (string[])["A", "B"])
        {
            map.MakePicked(element);
            map.Prefs.Set($"MapItem_{element}_index", 3);
        }
        map.Table<InterdependentConfigsRepository>().interdependentCollection = [new(["Gone", "A"])];
        ScenarioPrefs.MetaV2NormalUser = false;
        Assert.Equal(["A/1", "B/4"], map.Open().Shown);
    }

    [Theory]
    [InlineData(2, 3, 1, 2, 3, 4)]
    [InlineData(0, 1, 1, 2)]
    public void EventItemFromAnOldSaveKeepsItsClaims(int stored, int variant, params int[] claims)
    {
        using var map = new SmallMap("A");
        map.MakePrizes("A");
        Old<OldEventsMapItemsRepository>("OldMapItemsClaimInfo").oldClaimableMapItemsList = [new("A", "Old")];
        ScenarioPrefs.MetaV2NormalUser = false;
        map.Prefs.Set("MapItem_Old_index", stored);
        map.Prefs.Set("MapItem_Old_IsClaimed_1", 1);
        Assert.Equal((variant, stored > 0), (map.Open().Variant("A"), map.Services.Visibility.IsVisible("A")));
        Assert.Equal(claims, map.Open().Claims("A"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnOwnedDecorationMovesToItsNewElement(bool isOwned)
    {
        using var map = new SmallMap("Old", "New", "Strong");
        map.MakePrizes("Old", "New", "Strong");
        var services = map.Open().Services;
        services.Claim.SetClaim("Old", 2, isOwned);
        services.Variation.SetVariation("Old", 2);
        services.Database.SaveNow("Old");
        Old<DecorationMapItemConversionRepository>("DecorationMapItemConversion").VariationConversionDataList =
            [new(new("Old", 2), new("New", 3), new("Strong", 4), setOldEntityClaimStateTo: false)];
        map.Prefs.Delete("is_decoration_conversion_done_key");
        Assert.Equal(isOwned ? ["New/3", "Strong/4"] : [], map.Open().Shown);
        Assert.Equal(isOwned ? [3] : [], map.Open().Claims("New"));
    }

    [Theory]
    [InlineData(false, 30)]
    [InlineData(true, 13)]
    [InlineData(true, 14, Squeak)]
    [InlineData(true, 24, Squeak, Bubble)]
    public void PremiumPlayersGetTheirRobotsOnce(bool isPremium, int step, params string[] robots)
    {
        using var map = new SmallMap(Squeak, Bubble);
        map.MakePrizes(Squeak, Bubble);
        (SeasonPassPref.IsVIP, SeasonPassPref.CurrentStep) = (isPremium, step);
        map.Open();
        (SeasonPassPref.IsVIP, SeasonPassPref.CurrentStep) = (true, 30);
        Assert.Equal(robots.Select(robot => $"{robot}/1"), map.Open().Shown);
    }

    [Fact]
    public void ClaimsOfTheSeasonsGiftsAreResetOnce()
    {
        using var map = new SmallMap("A");
        map.Run.Get<MapSockets>().SeasonSteps.Add(FeaturesType.SeasonPass, () => 3);
        foreach (bool staysClaimed in (bool[])[false, true])
        {
            SeasonPassPref.SetFreeRewardClaimed(2, true);
            map.Open();
            Assert.Equal(staysClaimed, SeasonPassPref.IsFreeRewardClaimed(2));
        }
    }

    static T Old<T>(string name) where T : class => Wemble.Ui.LocalizationUtil.LoadSingleConfig<T>("OldMetaLegacyConfigs", name)!;
}
