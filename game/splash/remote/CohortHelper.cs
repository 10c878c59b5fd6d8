using System.Collections.Immutable;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Splash;

/// <summary>
/// Takes over the configuration of the player's group, section by section. What an earlier one said is deleted first: a section that
/// is missing means "as the game ships".
/// </summary>
public static class CohortHelper
{
    const string BrandLinkKey = "brand_link";  // SAVE: kept for whoever reads it

    /// <summary>In their order, each with its key.</summary>
    static readonly ImmutableArray<(string Key, Action<JsonObject> Save)> sections =
    [
        ("shop_version", SaveShopVersion),
        List("shop_items_v2", ABTestRepository.ShopItemsV2),
        List("shop_items", ABTestRepository.ShopItems),
        (BrandLinkKey, SaveBrandLink),
        Section("advs", ABTestRepository.AdvData),
        ("levels", SaveLevels),
        ("special_offers", SaveSpecialOffers),
        Section("sunflower_config", ABTestRepository.SunflowerConfig),
        Section("hotstreak_config", ABTestRepository.HotStreakConfig),
        Section("hotstreak_config_v2", ABTestRepository.HotStreakConfigV2),
        Section("piggybank_config", ABTestRepository.PiggyBankConfig),
        Section("task_day_reward", ABTestRepository.TaskDayRewardConfig),
        Section("piggybank_config_v2", ABTestRepository.PiggyBankConfigV2),
        Section("level_move_infos", ABTestRepository.LevelMove.Entry),
        Section("level_difficulty_infos", ABTestRepository.LevelDifficulty.Entry),
        Section("level_dda_list", ABTestRepository.LevelDDA.Entry),
        Section("core_dda", ABTestRepository.DDAConfig),
        Section("rt_config", ABTestRepository.RocketTournamentConfig),
        Section("tournament", ABTestRepository.TournamentConfig),
        Section("nakama_config", ABTestRepository.NakamaConfig),
        Section("progressive", ABTestRepository.ProgressiveConfig),
        Section("endless", ABTestRepository.EndlessConfig),
        Section("forceDownloadLevels", ABTestRepository.ForceLevelConfigs),
        ("beginners_luck", SaveBeginnersLuck),
        Section("lucky", ABTestRepository.LuckyWheelConfig),
        Section("subscription", ABTestRepository.SubscriptionCardConfig),
        ("quick_shop", SaveQuickShop),
        ("special_offers_activison", SaveSpecialOfferSwitches),
        .. Enum.GetValues<VideoAdType>().Where(place => place != VideoAdType.LuckyWheel).Select(place => Section($"{place}", ABTestRepository.Advertise($"{place}"))),
    ];

    /// <summary>Those that a configuration may have, beside the keys of <see cref="AbTestableRepository"/>.</summary>
    public static IEnumerable<string> Keys => sections.Select(section => section.Key);

    /// <param name="data">Of the server's answer.</param>
    public static void SaveCohort(JsonObject data)
    {
        if (data["cohort"]?.GetValue<string>() is not { Length: > 0 } name) return;
        Run.Current.Note($"Ostrel: Cohort: {name}");
        ABTestRepository.SaveCohort(name);
        GameAnalytics.SendCohort(ABTestRepository.GetCohort());
    }

    public static void LoadCohortDataFromServer(JsonObject data)
    {
        if (data["cohortConfig"] is { } config) LoadCohortDataFromJson(config.AsObject());
    }

    /// <exception cref="InvalidOperationException">A section has another form than it should; those before it count.</exception>
    public static void LoadCohortDataFromJson(JsonObject config)
    {
        foreach (var (_, save) in sections) save(config);
        foreach (string key in AbTestableRepository.Current.abTestableConfigs) Section(key, ABTestRepository.AbTestableConfig(key)).Save(config);
    }

    static (string Key, Action<JsonObject> Save) Section(string name, RemoteEntry entry) => (name, config =>
    {
        entry.Remove();
        if (config.TryGetPropertyValue(name, out var section)) entry.Save(TextOf(section));
    });

    /// <summary>An empty list is as good as none.</summary>
    static (string Key, Action<JsonObject> Save) List(string name, RemoteEntry entry) => (name, config =>
    {
        entry.Remove();
        if (config[name]?.AsArray() is { Count: > 0 } list) entry.Save(TextOf(list));
    });

    static void SaveShopVersion(JsonObject config)
    {
        GameConfigRepository.RemoveShopVersion();
        if (config["shop_version"] is { } version) GameConfigRepository.SaveShopVersion(version.GetValue<int>());
    }

    static void SaveBrandLink(JsonObject config)
    {
        var entry = new RemoteEntry(BrandLinkKey);
        entry.Remove();
        if (config[BrandLinkKey] is { } link) entry.Save(TextOf(link));
    }

    static void SaveLevels(JsonObject config)
    {
        ABTestRepository.RemoveAllLevel();
        foreach (var level in config["levels"]?.AsArray() ?? [])
        {
            Run.Current.Note($"Level Loaded Online:{level!["ln"]}");
            if (level["ln"] is { } number && number.GetValue<int>() is not 0 and int n) ABTestRepository.SaveLevelForABTest(n, TextOf(level));
        }
    }

    static void SaveSpecialOffers(JsonObject config)
    {
        SODatabase.DeleteSpecialOfferModels();
        foreach (var offer in config["special_offers"]?.AsArray() ?? [])
            SODatabase.SaveSpecialOfferModel(offer!["id"]!.GetValue<string>(), TextOf(offer));
    }

    static void SaveBeginnersLuck(JsonObject config)
    {
        ABTestRepository.BeginnersLuckActivision.Remove();
        ABTestRepository.BeginnersLuckModel.Remove();
        var luck = Table(config, "beginners_luck", "Coudlen't parse beginners luck config!") ?? [];
        if (luck.TryGetPropertyValue("model", out var model)) ABTestRepository.BeginnersLuckModel.Save(TextOf(model));
        ABTestRepository.BeginnersLuckActivision.Set(luck.ContainsKey("is_active") ? Switch(luck) : 1);
    }

    static void SaveQuickShop(JsonObject config)
    {
        ABTestRepository.QuickShopActivision.Remove();
        if (Table(config, "quick_shop", "Quick Shop response didn't parse properly!") is { } shop) ABTestRepository.QuickShopActivision.Set(Switch(shop));
    }

    static void SaveSpecialOfferSwitches(JsonObject config)
    {
        ABTestRepository.SpecialOfferActivision.Remove();
        ABTestRepository.StarterPackActivision.Remove();
        if (Table(config, "special_offers_activison", "Special offer activisin response didn't parse properly!") is not { } switches) return;
        const string unreadable = "special offers activison didn't parse properly";
        if (Table(switches, "special_offer", unreadable) is { } offer) ABTestRepository.SpecialOfferActivision.Set(Switch(offer));
        if (Table(switches, "starter_pack", unreadable) is { } pack) ABTestRepository.StarterPackActivision.Set(Switch(pack));
    }

    /// <returns>Null where there is no such member; empty, with a line in the log, where it is no table.</returns>
    static JsonObject? Table(JsonObject config, string name, string complaint)
    {
        if (!config.TryGetPropertyValue(name, out var member)) return null;
        if (member is JsonObject table && HasEachKeyOnce(table)) return table;
        Run.Current.Note(complaint);
        return [];
    }

    /// <summary>A key that is written twice shows only when the table is first looked into.</summary>
    static bool HasEachKeyOnce(JsonObject table)
    {
        try { return table.Count >= 0; }
        catch (ArgumentException) { return false; }
    }

    /// <summary>Only a whole number counts: true, "1" and 1.5 are off.</summary>
    static int Switch(JsonObject table) =>
        int.TryParse(TextOf(table["is_active"]), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) ? value : 0;

    static string TextOf(JsonNode? node) => node == null ? "null" : node.ToJsonString(plain);

    static readonly JsonSerializerOptions plain = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
}
