using System.Collections.Immutable;
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Splash;

/// <summary>
/// Stores the configuration that the server sends for the player's cohort, section by section. The stored section is always deleted first.
/// So if the server doesn't send a section, the game uses its own values.
/// </summary>
public static class CohortHelper
{
    const string BrandLinkKey = "brand_link";  // SAVE: don't change it. The game stores this link, but doesn't use it.

    /// <summary>The key of each section, and the method that stores it. They are stored in this order.</summary>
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

        // A section for each place that offers video adverts, except the lucky wheel.
        .. Enum.GetValues<VideoAdType>().Where(place => place != VideoAdType.LuckyWheel)
            .Select(place => Section($"{place}", ABTestRepository.Advertise($"{place}"))),
    ];

    /// <summary>The keys that a cohort's configuration may have, besides those of <see cref="AbTestableRepository"/>.</summary>
    public static IEnumerable<string> Keys => sections.Select(section => section.Key);

    /// <summary>Stores the name of the player's cohort, if the server's answer has one.</summary>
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

    /// <exception cref="InvalidOperationException">A section has the wrong type. The sections before it are stored.</exception>
    public static void LoadCohortDataFromJson(JsonObject config)
    {
        foreach (var (_, save) in sections) save(config);
        foreach (string key in AbTestableRepository.Current.abTestableConfigs)
            Section(key, ABTestRepository.AbTestableConfig(key)).Save(config);
    }

    /// <summary>Describes a section that is stored as it was sent.</summary>
    static (string Key, Action<JsonObject> Save) Section(string key, RemoteEntry entry) => (key, config =>
    {
        entry.Remove();
        if (config.TryGetPropertyValue(key, out var section)) entry.Save(TextOf(section));
    });

    /// <summary>Like <see cref="Section"/>, but an empty list counts as missing.</summary>
    static (string Key, Action<JsonObject> Save) List(string key, RemoteEntry entry) => (key, config =>
    {
        entry.Remove();
        if (config[key]?.AsArray() is { Count: > 0 } list) entry.Save(TextOf(list));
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
            int levelNumber = level["ln"]?.GetValue<int>() ?? 0;
            if (levelNumber != 0) ABTestRepository.SaveLevelForABTest(levelNumber, TextOf(level));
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
        var section = ObjectAt(config, "beginners_luck", "Coudlen't parse beginners luck config!") ?? [];
        if (section.TryGetPropertyValue("model", out var model)) ABTestRepository.BeginnersLuckModel.Save(TextOf(model));

        // Without "is_active" the feature is on.
        ABTestRepository.BeginnersLuckActivision.Set(section.ContainsKey("is_active") ? ReadIsActive(section) : 1);
    }

    static void SaveQuickShop(JsonObject config)
    {
        ABTestRepository.QuickShopActivision.Remove();
        var section = ObjectAt(config, "quick_shop", "Quick Shop response didn't parse properly!");
        if (section != null) ABTestRepository.QuickShopActivision.Set(ReadIsActive(section));
    }

    static void SaveSpecialOfferSwitches(JsonObject config)
    {
        ABTestRepository.SpecialOfferActivision.Remove();
        ABTestRepository.StarterPackActivision.Remove();
        var section = ObjectAt(config, "special_offers_activison", "Special offer activisin response didn't parse properly!");
        if (section == null) return;

        const string parseError = "special offers activison didn't parse properly";
        var specialOffer = ObjectAt(section, "special_offer", parseError);
        if (specialOffer != null) ABTestRepository.SpecialOfferActivision.Set(ReadIsActive(specialOffer));
        var starterPack = ObjectAt(section, "starter_pack", parseError);
        if (starterPack != null) ABTestRepository.StarterPackActivision.Set(ReadIsActive(starterPack));
    }

    /// <summary>Reads a member that must be a JSON object.</summary>
    /// <param name="parseError">Written to the log if the member isn't an object.</param>
    /// <returns>Null if there is no such member, an empty object if it can't be read.</returns>
    static JsonObject? ObjectAt(JsonObject config, string name, string parseError)
    {
        if (!config.TryGetPropertyValue(name, out var member)) return null;
        if (member is JsonObject section && HasNoDuplicateKeys(section)) return section;
        Run.Current.Note(parseError);
        return [];
    }

    /// <summary>A JsonObject with duplicate keys throws when its members are used for the first time, here by Count.</summary>
    static bool HasNoDuplicateKeys(JsonObject section)
    {
        try { return section.Count >= 0; }
        catch (ArgumentException) { return false; }
    }

    /// <summary>Reads "is_active", which must be a whole number. Anything else, such as true or "1", counts as 0.</summary>
    static int ReadIsActive(JsonObject section) =>
        int.TryParse(TextOf(section["is_active"]), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int value) ? value : 0;

    static string TextOf(JsonNode? node) => node == null ? "null" : node.ToJsonString(unescaped);

    static readonly JsonSerializerOptions unescaped =
        new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
}
