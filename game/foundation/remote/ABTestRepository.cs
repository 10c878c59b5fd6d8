using System.Globalization;
using Tavrin.Base.Utility.Extensions;

namespace Wemble.Foundation;

/// <summary>
/// The configuration that the server last sent for this player and their cohort, and the player's id at the servers. It is stored, so it
/// also counts when the game starts without a network. Each entry can be absent: then the feature uses its own configuration. SAVE: don't
/// change the key names.
/// </summary>
public static class ABTestRepository
{
    const string HeartCountKey = "core_ab_test_heart_count";
    const string AdvertisementIdKey = "core_ab_test_advertisment_id";
    const string CohortKey = "core_ab_test_chohort";
    const string LocalTestKey = "ab_test_load_test_json";
    const string LevelsKey = "core_level_abtest_list";

    // After the prefix, the key has the number of a level or the name of an item.
    const string LevelKeyPrefix = "core_level_abtest_";
    const string MapItemKeyPrefix = "core_ab_test_map_item_";

    const string LevelParseError = "Level Diff AbTest Json Failed To Parse: ", LevelEmptyError = LevelParseError + "IsNullOrEmpty!";

    /// <summary>However few hearts the server allows, the player can have this many.</summary>
    const int LowestMaxHeartCount = 4;

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static RemoteEntry SunflowerConfig => new("ab_test_sunflower_config", "Event Sunflower AbTest Json Failed To Parse: ");
    public static RemoteEntry HotStreakConfigV2 => new("ab_test_hot_streak_config_v2", "HotStreak AbTest Json Failed To Parse: ");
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
    public static RemoteEntry ShopItems =>
        new("shop_items_abtest", "Shop AbTest Json Failed To Parse: ", "Shop AbTest Json Null or Empty!");
    public static RemoteEntry ShopItemsV2 =>
        new("shop_items_abtest_v2", "Shop v2 AbTest Json Failed To Parse: ", "Shop V2 AbTest Json Null or Empty!");
    public static RemoteEntry BeginnersLuckModel => new("ab_beginners_luck_model", "Couldn't parse beginners luck data stored in prefs!");

    // The older configurations of these two features. They are stored, but this version of the game doesn't use them.
    public static RemoteEntry HotStreakConfig => new("ab_test_hot_streak_config");
    public static RemoteEntry PiggyBankConfig => new("ab_test_piggybank_config");

    // This version only reads this one. An older version stored it.
    public static RemoteEntry HeartAdData =>
        new("core_ab_test_heart_ads", "Reward Video Ad Json Failed To Parse: ", "Reward Video Ad Json In Correct!");

    // DDA stands for the dynamic difficulty: levels become easier or harder for a player.
    public static RemoteEntry DDAConfig => new("ab_test_core_dda", "Level DDA Json Failed To Parse: ");
    public static RemoteLevelList LevelDDA =>
        new("ab_test_core_level_dda_config_list", SettingMember: "d", LevelParseError, LevelEmptyError);

    public static RemoteLevelList LevelMove =>
        new("core_level_move_abtest_list", SettingMember: "m", "Level Move Has AbTest Json Failed To Parse: ");
    public static RemoteLevelList LevelDifficulty =>
        new("core_level_difficulty_abtest_list", SettingMember: "d", LevelParseError, LevelEmptyError);

    /// <summary>The settings of one place where the game offers a rewarded video.</summary>
    /// <param name="place">The name of a <see cref="VideoAdType"/>.</param>
    public static RemoteEntry Advertise(string place) => new(place);

    /// <summary>The server's replacement for an <see cref="AbTestable{T}"/> configuration.</summary>
    public static RemoteEntry AbTestableConfig(string key) => new(key);

    /// <summary>The prices of an item on the map, as a JSON list.</summary>
    public static RemoteEntry MapItemPrice(string item) => new(MapItemKeyPrefix + item, "Map Item Json Failed To Parse!");

    public static RemoteSwitch BeginnersLuckActivision => new("ab_beginners_luck_activision", OnWhenAbsent: true);
    public static RemoteSwitch QuickShopActivision => new("ab_quick_shop_activison", OnWhenAbsent: false);
    public static RemoteSwitch SpecialOfferActivision => new("ab_special_offer_activision", OnWhenAbsent: true);
    public static RemoteSwitch StarterPackActivision => new("ab_starter_pack_activision", OnWhenAbsent: true);

    /// <summary>A level that the server sent. It replaces the level with this number in the content.</summary>
    public static RemoteEntry LevelForABTest(int level) => new(string.Create(CultureInfo.InvariantCulture, $"{LevelKeyPrefix}{level}"));

    public static void SaveLevelForABTest(int level, string json)
    {
        int[] levels = StoredLevels();
        if (!levels.Contains(level)) Prefs.Set(LevelsKey, string.Join(',', levels.Append(level)));
        LevelForABTest(level).Save(json);
    }

    public static void RemoveAllLevel()
    {
        foreach (int level in StoredLevels()) LevelForABTest(level).Remove();
        Prefs.Delete(LevelsKey);
    }

    /// <summary>The numbers of the levels that the server has sent.</summary>
    static int[] StoredLevels() => [.. Prefs.Text(LevelsKey).Split(',').Select(n => n.ToInt()).Where(n => n > 0)];

    /// <summary>Whether the save has a limit of hearts from the server. This version only reads it.</summary>
    public static bool HasHeartCount() => Prefs.Has(HeartCountKey);
    public static int MaxHeartCount => Stored.Count(HeartCountKey, min: LowestMaxHeartCount);
    public static void SaveHeartCount(int count) => Prefs.Set(HeartCountKey, count);
    public static void RemoveHeartMax() => Prefs.Delete(HeartCountKey);

    /// <summary>Whether the player has an id by which the servers know them. See <see cref="PlayerIdentity"/>.</summary>
    public static bool HasAdvertisementId() => Prefs.Has(AdvertisementIdKey);

    /// <summary>The id, or "0000" if the player has none yet.</summary>
    public static string GetAdvertisementId() => Prefs.Text(AdvertisementIdKey, "0000");
    public static void SaveAdvertisementId(string id) => Stored.Set(AdvertisementIdKey, id);
    public static void DeleteAdvertisementId() => Prefs.Delete(AdvertisementIdKey);

    /// <summary>The name of the player's cohort. Null until the server or the game has chosen one.</summary>
    public static string? GetCohort() => Stored.Text(CohortKey);
    public static void SaveCohort(string name) => Stored.Set(CohortKey, name);
    public static void DeleteCohort() => Prefs.Delete(CohortKey);

    /// <summary>A developer's switch: files of the content replace the server's configuration.</summary>
    public static bool IsLoadFromJson { get => Stored.Bool(LocalTestKey); set => Stored.Set(LocalTestKey, value); }
}
