using System.Text.Json.Nodes;
using Wemble.Splash;

namespace Wemble.Tests.Splash;

public class CohortTests : InsideRun
{
    public CohortTests()
    {
        Game.Prepare(Run);
    }

    static void Apply(string config) => CohortHelper.LoadCohortDataFromJson(JsonNode.Parse(config)!.AsObject());

    [Fact]
    public void EmptyConfigurationRestoresTheGamesOwnValues()
    {
        var before = Run.Get<Prefs>().Names.ToArray();
        Apply("""
            {"shop_version":1,"shop_items":[{"a":1}],"levels":[{"ln":12},{"ln":0}],"lucky":{},"Heart":{"x":1},"level-move-config-key":{},
             "beginners_luck":{"is_active":0,"model":{"m":1}},"quick_shop":{"is_active":1},"special_offers_activison":{"starter_pack":{"is_active":0}}}
            """);
        Assert.True(ABTestRepository.LevelForABTest(12).IsThere);
        Assert.False(ABTestRepository.LevelForABTest(0).IsThere);
        Assert.Equal("""[{"a":1}]""", ABTestRepository.ShopItems.Json);
        Assert.Equal((1, false, true, false), (GameConfigRepository.GetShopVersion, ABTestRepository.BeginnersLuckActivision.IsOn,
            ABTestRepository.QuickShopActivision.IsOn, ABTestRepository.StarterPackActivision.IsOn));

        Apply("{}");
        Assert.Equal(["ab_beginners_luck_activision"], Run.Get<Prefs>().Names.Except(before));
        Assert.True(ABTestRepository.BeginnersLuckActivision.IsOn);
    }

    [Theory]
    [InlineData("1", true)]
    [InlineData("0", false)]
    [InlineData("true", false)]
    [InlineData("\"1\"", false)]
    [InlineData("1.5", false)]
    public void OnlyTheNumberOneSwitchesAFeatureOn(string value, bool isOn)
    {
        Apply("""{"beginners_luck":TABLE,"quick_shop":TABLE,"special_offers_activison":{"special_offer":TABLE,"starter_pack":TABLE}}"""
            .Replace("TABLE", $"{{\"is_active\":{value}}}"));
        Assert.Equal((isOn, isOn, isOn, isOn), (ABTestRepository.BeginnersLuckActivision.IsOn, ABTestRepository.QuickShopActivision.IsOn,
            ABTestRepository.SpecialOfferActivision.IsOn, ABTestRepository.StarterPackActivision.IsOn));
    }

    [Fact]
    public void GroupsArePickedByTheirWeight()
    {
        var cohorts = new CohortJsonConfig { HasOfflineCohort = true, CurrentOfflineCohort = [new("A", 75, "{}"), new("B", 25, "{}")] };
        int picked = Enumerable.Range(0, 2000).Count(_ => cohorts.GetRandomCohort() == "A");
        Assert.InRange(picked, 1400, 1600);
        cohorts.CurrentOfflineCohort = [new("A", 1, "{}"), new("B", 1, "{}")];
        Assert.Equal(["A", "B"], Enumerable.Range(0, 50).Select(_ => cohorts.GetRandomCohort()).Distinct().Order());
        cohorts.HasOfflineCohort = false;
        Assert.Equal("DEF", cohorts.GetRandomCohort());
    }

    [Fact]
    public void EachReplaceableConfigurationIsReadFromTheServer()
    {
        var keys = from type in typeof(Game).Assembly.GetTypes()
                   where !type.IsAbstract && type.BaseType is { IsGenericType: true } above
                       && above.GetGenericTypeDefinition().Name.EndsWith("AbTestable`1", StringComparison.Ordinal)
                   let config = System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(type)
                   select (string)type.GetMethod("GetKey")!.Invoke(config, null)!;
        Assert.Empty(keys.Except(AbTestableRepository.Current.abTestableConfigs));
    }
}
