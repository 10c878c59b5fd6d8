using System.Text.Json.Nodes;
using Wemble.Splash;
using Wemble.Tests.Level;

namespace Wemble.Tests.Splash;

/// <summary>Whatever a server sends, the map and a level open and can be played.</summary>
public class BrokenSectionTests
{
    static readonly string[] sections =
    [
        "advs", "sunflower_config", "hotstreak_config", "hotstreak_config_v2", "piggybank_config", "task_day_reward", "piggybank_config_v2",
        "level_move_infos", "level_difficulty_infos", "level_dda_list", "core_dda", "rt_config", "tournament",
        "nakama_config", "progressive",
        "endless", "forceDownloadLevels", "lucky", "subscription", "quick_shop", "special_offers_activison",
        .. Enum.GetNames<VideoAdType>(),
    ];

    [Theory]
    [InlineData("""{"a":1,"a":2}""")]
    [InlineData("""[{"l":22,"l":23,"m":1,"d":{}}]""")]
    [InlineData("""[null]""")]
    [InlineData("""{"abTestLevelMoveModel":{"isActive":true,"levelMovePair":[null]},"level_info":[null],"is_active":true}""")]
    [InlineData("""{"abTestLevelMoveModel":{"isActive":true,"levelMovePair":[{"levelNumber":22,"levelMove":-3}]}}""")]
    [InlineData("""[{"l":22,"m":-3,"d":{"hrsm":true,"rsm":[null],"a":true,"ddah":true,"ddahm":null}}]""")]
    [InlineData("""[{"l":22,"m":99999999999999999999,"d":7}]""")]
    [InlineData("""{}""")]
    [InlineData("""[]""")]
    [InlineData("""null""")]
    [InlineData("""-1e300""")]
    [InlineData("\"{\\\"half\\\":[1,\"")]
    public void GameUsesItsOwnValuesForBrokenSections(string text)
    {
        using var played = new PlayedLevel(number: 0);
        var names = sections.Concat(AbTestableRepository.Current.abTestableConfigs).Distinct();
        string nested = $$""" "beginners_luck":{"model":{{text}} },"shop_items":[{{text}}],"shop_items_v2":[{{text}}] """;
        CohortHelper.LoadCohortDataFromJson(JsonNode.Parse($"{{{string.Join(',', names.Select(name => $"\"{name}\":{text}"))},{nested}}}")!.AsObject());
        Wemble.Meta.StoryRehearsal.SkipTheOpening();
        played.Start(22, withLesson: false);
        Assert.InRange(played.Level.MoveCount, 10, 40);
        played.WinUntilDialog();
        played.TapOnToTheMap();
        played.Run.Play(3);
        Wemble.Meta.MetaContainer.MetaHudPanel!.ShowShopPopup();
        played.Run.Play(1);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(500)]
    public void LevelFromTheServerWithAWrongNumberIsRefused(int borne)
    {
        using var played = new PlayedLevel(number: 0);
        var level = JsonNode.Parse(played.Run.Get<Wemble.Host.Assets>().Load<string>("data/levels/3")!)!;
        level["ln"] = borne;
        ABTestRepository.SaveLevelForABTest(22, level.ToJsonString());
        played.Start(22);
        Assert.Equal(22, played.Level.CurrentLevelData.LevelNumber);
    }
}
