using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using Wemble.DevTools;
using Wemble.Meta;
using Wemble.Stage;

namespace Wemble.Tests.Splash;

/// <summary>
/// The server sends sections in the right form, but with senseless values. A player who has all features must still get through the
/// greetings and icons of the map, and through a level.
/// </summary>
public class SpoiltSectionTests
{
    const int Level = 62, TaskOfDayFive = 10041;

    static readonly Dictionary<string, string> files = new()
    {
        ["advs"] = "Tickets/RewardVideoConfig",
        ["core_dda"] = "DifficultyConfig",
        ["shop_items"] = "CoinShop/ShopItemModel",
        ["special_offers"] = "SpecialOffers/Models/StartingPackage/Wemble/Offers",
        ["sunflower_config"] = "SunFlowerEvent/Wemble/EventSunflowerModel",
        ["hotstreak_config_v2"] = "HotStreak/Wemble/HotStreakModel",
        ["tournament"] = "TournamentConfig/Wemble/TournamentServerConfig",
        ["progressive"] = "SpecialOffers/Models/ProgressiveStartingOffer/Wemble/ProgressiveStartingOfferModel",
        ["forceDownloadLevels"] = "OnlineLevels/ForceDownloadLevelsConfig",
        ["lucky"] = "LuckyWheel/Wemble/LuckyWheelTotalConfig",
        ["subscription"] = "SubscriptionCard/Wemble/SubscriptionConfig",
        ["clan-config-key"] = "Clan/Wemble/ClanConfig",
        ["inbox-config-key"] = "Inbox/Wemble/InboxConfig",
        ["ad-service-config-key"] = "AdService/Wemble/AdServiceConfig",
        ["interstitialads-config-key"] = "InterstitialAds/Win/Wemble/WinInterstitialAdTotalConfig",
        ["JWT-config-key"] = "JWT/Wemble/JwtConfigRepository",
        ["Statistics-config-key"] = "JWT/Statistics/Wemble/StatisticsConfig",
        ["inordinate_extra_move_config"] = "InordinateExtraMoveConfig",
        ["lucky_claw_config"] = "LuckyClaw/Wemble/TotalLuckyClawConfig",
        ["seg-config"] = "Segments/Wemble/TotalSegmentConfig",
        ["interstitial-removal-config-key"] = "InterstitialRemoval/Wemble/InterstitialRemovalTotalConfig",
    };

    [Theory]
    [InlineData(JsonValueKind.Number, "0", "")]
    [InlineData(JsonValueKind.Number, "-3", "")]
    [InlineData(JsonValueKind.Number, "2147483647", "")]
    [InlineData(JsonValueKind.Number, "2147483647", "duration|days|hours|^d$|^h$|^ad$")]
    [InlineData(JsonValueKind.String, "\"?\"", "")]
    [InlineData(JsonValueKind.Array, "[]", "")]
    [InlineData(JsonValueKind.Object, "{}", "")]
    public void GameCanBePlayedWithSenselessValues(JsonValueKind kind, string nonsense, string names)
    {
        var sections = ValidSections();
        foreach (var (_, section) in sections) Spoil(section, nonsense, (name, value) =>
            value?.GetValueKind() == kind && !IsSpared(name) && Regex.IsMatch(name, names, RegexOptions.IgnoreCase));
        using var run = new Run(new() { Strict = true, Unseen = true });
        using var here = run.Enter();
        Game.Prepare(run);
        run.WithServer();
        run.Get<Web>().ReplaceNetwork(new StartedGame.FakeServer { Reply = $$$"""{"msg":"ok","data":{"cohortConfig":{{{sections.ToJsonString()}}} }}""" });
        ServerAddresses.Current.StartUpInformation = "http://server.example/";
        MainContainer.MetaInventory.LastLevel = Level;
        StoryRehearsal.StartAt(TaskOfDayFive);
        run.Scenes.Open("Splash");

        var bot = new BotPlayer(run) { OpensIcons = true, StopsAtLevel = Level + 1 };
        bot.PlayUntil(() => !bot.WantsToPlay && run.Scenes.Active == "Meta" && bot.HasSeenAllIcons);
        MetaContainer.MetaHudPanel!.ShowShopPopup();
        run.Play(1);
        Assert.Equal(Level + 1, MainContainer.MetaInventory.LastLevel);
    }

    /// <summary>The sections that the game's own server sends. The others are taken from the game's files.</summary>
    static JsonObject ValidSections()
    {
        using var run = new Run(new() { Strict = true, Unseen = true });
        using var here = run.Enter();
        Game.Prepare(run);
        run.WithServer();
        run.Scenes.Open("Splash");
        Assert.True(run.PlayUntil(() => ABTestRepository.ShopItemsV2.IsThere));

        JsonNode Shipped(string file) => JsonNode.Parse(run.Get<Assets>().Load<string>($"data/{file}")!)!;
        var sections = new JsonObject
        {
            ["shop_items_v2"] = JsonNode.Parse(ABTestRepository.ShopItemsV2.Json!),
            ["rt_config"] = JsonNode.Parse(ABTestRepository.RocketTournamentConfig.Json!),
            ["endless"] = JsonNode.Parse(ABTestRepository.EndlessConfig.Json!),
            ["beginners_luck"] = new JsonObject { ["model"] = Shipped("BeginnersLuck/Models/Wemble/BeginnersLuckModel") },
            ["piggybank_config_v2"] = new JsonObject { ["config"] = Shipped("PiggyBank/Wemble/PiggyBankConfig")["Steps"]!.DeepClone() },
        };
        foreach (string key in (string[])["season-pass-config-key", "decoration-event-config-key"])
            sections[key] = JsonNode.Parse(ABTestRepository.AbTestableConfig(key).Json!);
        foreach (var (name, file) in files) sections[name] = Shipped(file);
        foreach (var place in Enum.GetValues<VideoAdType>().Except([VideoAdType.LuckyWheel]))
            sections[$"{place}"] = Shipped($"Advertise/Wemble/{place}");
        return sections;
    }

    static void Spoil(JsonNode? node, string nonsense, Func<string, JsonNode?, bool> isHit)
    {
        if (node is JsonArray list)
            foreach (var entry in list) Spoil(entry, nonsense, isHit);
        if (node is not JsonObject table) return;
        foreach (var (name, value) in table.ToArray())
            if (isHit(name, value)) table[name] = JsonNode.Parse(nonsense);
            else Spoil(value, nonsense, isHit);
    }

    /// <summary>Ids and times of activation keep their values, because a feature that is off would read none of the others.</summary>
    static bool IsSpared(string name) =>
        name is "id" or "decorationID" or "SeasonPassId" or "model" or "t" or "type" or "sl" or "st" or "etl" or "ets"
        or "StartTime" or "EndTime" or "startTime" or "finishTime"
        || name.StartsWith("activat", StringComparison.OrdinalIgnoreCase);
}
