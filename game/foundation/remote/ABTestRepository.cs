using System.Globalization;
using Tavrin.Base.Utility.Extensions;

namespace Wemble.Foundation;

/// <summary>What the server last said about this player's configuration, readable also offline. SAVE: the key names.</summary>
public static class ABTestRepository
{
    const string HeartCountKey = "core_ab_test_heart_count", AdvertisementIdKey = "core_ab_test_advertisment_id", CohortKey = "core_ab_test_chohort",
        LocalTestKey = "ab_test_load_test_json", LevelsKey = "core_level_abtest_list", LevelKey = "core_level_abtest_",
        MapItemKey = "core_ab_test_map_item_", LevelUnreadable = "Level Diff AbTest Json Failed To Parse: ";

    const int LeastMaxHeart = 4;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static RemoteEntry SunflowerConfig => new("ab_test_sunflower_config", "Event Sunflower AbTest Json Failed To Parse: ");
    public static RemoteEntry HotStreakConfig => new("ab_test_hot_streak_config");
    public static RemoteEntry HotStreakConfigV2 => new("ab_test_hot_streak_config_v2", "HotStreak AbTest Json Failed To Parse: ");
    public static RemoteEntry PiggyBankConfig => new("ab_test_piggybank_config");
    public static RemoteEntry PiggyBankConfigV2 => new("ab_test_piggybank_config_v2");
    public static RemoteEntry TaskDayRewardConfig => new("ab_test_task_day_reward_config");
    public static RemoteEntry RocketTournamentConfig => new("ab_rt_config");
    public static RemoteEntry NakamaConfig => new("ab_nakama_config");
    public static RemoteEntry ProgressiveConfig => new("ab_progressive_config");
    public static RemoteEntry EndlessConfig => new("ab_endless_config");
    public static RemoteEntry TournamentConfig => new("ab_tournament_config");
    public static RemoteEntry ForceLevelConfigs => new("ab_force_levels", "Force Download Levels: Failed To Load Api Server");
    public static RemoteEntry LuckyWheelConfig => new("lucky_wheel_config");
    public static RemoteEntry SubscriptionCardConfig => new("subscription_card_config");
    public static RemoteEntry AdvData => new("core_ab_test_advs");
    public static RemoteEntry HeartAdData => new("core_ab_test_heart_ads", "Reward Video Ad Json Failed To Parse: ", "Reward Video Ad Json In Correct!");
    public static RemoteEntry ShopItems => new("shop_items_abtest", "Shop AbTest Json Failed To Parse: ", "Shop AbTest Json Null or Empty!");
    public static RemoteEntry ShopItemsV2 => new("shop_items_abtest_v2", "Shop v2 AbTest Json Failed To Parse: ", "Shop V2 AbTest Json Null or Empty!");
    public static RemoteEntry DDAConfig => new("ab_test_core_dda", "Level DDA Json Failed To Parse: ");
    public static RemoteEntry BeginnersLuckModel => new("ab_beginners_luck_model", "Couldn't parse beginners luck data stored in prefs!");

    public static RemoteLevelList LevelMove => new("core_level_move_abtest_list", "m", "Level Move AbTest Json Failed To Parse: ");
    public static RemoteLevelList LevelDifficulty => new("core_level_difficulty_abtest_list", "d", LevelUnreadable);
    public static RemoteLevelList LevelDDA => new("ab_test_core_level_dda_config_list", "d", LevelUnreadable);

    /// <summary>Settings of one place where an advert may be offered; the key is the place's name.</summary>
    public static RemoteEntry Advertise(string place) => new(place);

    /// <summary>A configuration that the server may replace as a whole.</summary>
    public static RemoteEntry AbTestableConfig(string key) => new(key);

    /// <summary>The prices of an item of the map, as a JSON list.</summary>
    public static RemoteEntry MapItemPrice(string item) => new(MapItemKey + item, "Map Item Json Failed To Parse!");

    public static bool HasHeartCount() => Prefs.Has(HeartCountKey);
    public static int MaxHeartCount => Math.Max(Stored.Int(HeartCountKey, LeastMaxHeart), LeastMaxHeart);
    public static void SaveHeartCount(int count) => Prefs.Set(HeartCountKey, count);
    public static void RemoveHeartMax() => Prefs.Delete(HeartCountKey);

    public static bool HasAdvertisementId() => Prefs.Has(AdvertisementIdKey);
    public static string GetAdvertisementId() => Prefs.Text(AdvertisementIdKey, "0000");
    public static void SaveAdvertisementId(string id) => new RemoteEntry(AdvertisementIdKey).Save(id);
    public static void DeleteAdvertisementId() => Prefs.Delete(AdvertisementIdKey);

    /// <summary>The name of the player's group; null before the server gave one.</summary>
    public static string? GetCohort() => Stored.Text(CohortKey);
    public static void SaveCohort(string name) => new RemoteEntry(CohortKey).Save(name);
    public static void DeleteCohort() => Prefs.Delete(CohortKey);

    public static bool IsLoadFromJson { get => Stored.Bool(LocalTestKey); set => Stored.Set(LocalTestKey, value); }

    public static RemoteSwitch BeginnersLuckActivision => new("ab_beginners_luck_activision", OnWhenAbsent: true);
    public static RemoteSwitch QuickShopActivision => new("ab_quick_shop_activison", OnWhenAbsent: false);
    public static RemoteSwitch SpecialOfferActivision => new("ab_special_offer_activision", OnWhenAbsent: true);
    public static RemoteSwitch StarterPackActivision => new("ab_starter_pack_activision", OnWhenAbsent: true);

    /// <summary>A level sent by the server in place of the one in the content.</summary>
    public static RemoteEntry LevelForABTest(int level) => new(string.Create(CultureInfo.InvariantCulture, $"{LevelKey}{level}"));

    public static void SaveLevelForABTest(int level, string json)
    {
        int[] known = KnownLevels();
        if (!known.Contains(level)) Prefs.Set(LevelsKey, string.Join(',', known.Append(level)));
        LevelForABTest(level).Save(json);
    }

    public static void RemoveAllLevel()
    {
        foreach (int level in KnownLevels()) LevelForABTest(level).Remove();
        Prefs.Delete(LevelsKey);
    }

    static int[] KnownLevels() => [.. Prefs.Text(LevelsKey).Split(',').Select(n => n.ToInt()).Where(n => n > 0)];
}
