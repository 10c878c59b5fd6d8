using System.Text.Json.Nodes;
using Wemble.Events;
using Wemble.Tests.Level;

namespace Wemble.Tests.Events;

public sealed class ToyConfigTests : IDisposable
{
    readonly PlayedLevel game = new(number: 0);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ConfigurationsOfTheGameHaveNoFault() =>
        Assert.All<IChecked>([BeginnersLuckModel.Load(), LuckyWheelTotalConfig.Load(), TotalLuckyClawConfig.Current],
            config => Assert.Null(config.FindFault()));

    [Fact]
    public void GeneratedJsonCanBeReadBackFromTheServer()
    {
        var (wheel, streak, treasure) = (LuckyWheelTotalConfig.Load(), HotStreakModelV2.Current, EndlessTreasureModel.Get());
        var sections = JsonNode.Parse($"{{{wheel.GenerateJson()},{streak.GenerateJson()},{treasure.GenerateJson()}}}")!;
        ABTestRepository.LuckyWheelConfig.Save(sections["lucky"]!.ToJsonString());
        ABTestRepository.HotStreakConfigV2.Save(sections["hotstreak_config_v2"]!.ToJsonString());
        ABTestRepository.EndlessConfig.Save(sections["endless"]!.ToJsonString());
        Assert.Equal(wheel.popupConfigs[2].rewardItemAndChance,
            ABTestRepository.LuckyWheelConfig.Read<LuckyWheelTotalConfig>()!.popupConfigs[2].rewardItemAndChance);
        Assert.Equal([DayOfWeek.Saturday], ABTestRepository.HotStreakConfigV2.Read<HotStreakModelV2>()!.ResetHotStreakOnTheseDays);
        Assert.Equal(treasure.treasureConfigs[2].normalCardRewards,
            ABTestRepository.EndlessConfig.Read<EndlessTreasureModel>()!.treasureConfigs[2].normalCardRewards);
    }

    [Fact]
    public void FaultyConfigurationsFromTheServerAreIgnored()
    {
        ABTestRepository.BeginnersLuckModel.Save("""{"al":1,"ms":[{"mc":3}],"adah":[]}""");
        ABTestRepository.LuckyWheelConfig.Save("""{"minimumLevel":1,"popupConfigs":[{"rewardItemAndChance":[{"Type":10,"Value":5,"Chance":1}]}]}""");
        ABTestRepository.AbTestableConfig("lucky_claw_config").Save("""{"luckyClawConfigs":[{"minLevel":1,"rewards":[{"rewards":[{"chance":1}]}]}]}""");
        Assert.Equal((5, 12, 59),
            (BeginnersLuckModel.Load().activionLevel, LuckyWheelTotalConfig.Load().minimumLevel,
                TotalLuckyClawConfig.Current.luckyClawConfigs[0].minLevel));
    }
}
