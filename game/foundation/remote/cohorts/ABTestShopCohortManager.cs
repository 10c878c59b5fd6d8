using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>A developer's own group or identity for trying out configurations. SAVE: the key names.</summary>
public static class ABTestShopCohortManager
{
    /// <summary>After the server's answer, the offline group named <see cref="CurrentCohort"/> is applied too.</summary>
    public static bool HasCustomCohortData { get => Read("cohort_custom_data"); set => Write("cohort_custom_data", value); }

    /// <summary>The start asks the server as <see cref="UserCohortId"/>.</summary>
    public static bool HasUserInCohort { get => Read("cohort_has_user_in"); set => Write("cohort_has_user_in", value); }

    public static string? UserCohortId { get => Text("cohort_user_id"); set => Write("cohort_user_id", value); }
    public static string? CurrentCohort { get => Text("cohort_current_cohort"); set => Write("cohort_current_cohort", value); }

    /// <summary>What a group is sold, as the server would send it.</summary>
    public sealed record RevenueDataContainer(string CohortName, JsonArray? ShopItemModels, JsonArray? SpecialOffer, JsonArray? PiggyBankConfigModels);

    /// <summary>For authors: the groups' configurations by their names. Empty lists are left out.</summary>
    public static string CreateJson(IEnumerable<RevenueDataContainer> containers) =>
        new JsonObject(containers.Select(group => KeyValuePair.Create(group.CohortName, (JsonNode?)SectionsOf(group)))).ToJsonString();

    static JsonObject SectionsOf(RevenueDataContainer group)
    {
        var sections = new JsonObject();
        foreach (var (name, list) in new[] { ("shop_items", group.ShopItemModels), ("special_offers", group.SpecialOffer), ("piggybank_config_v2", group.PiggyBankConfigModels) })
            if (list is { Count: > 0 }) sections[name] = list.DeepClone();
        return sections;
    }

    /// <summary>The developer's own group out of such a text; null without one.</summary>
    public static string? currentCohortJson(string cohortDatas) => HasCustomCohortData ? JsonNode.Parse(cohortDatas)?[CurrentCohort ?? ""]?.ToJsonString() : null;

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static bool Read(string key) => Prefs.Int(key) == 1;
    static string? Text(string key) => Prefs.TextOrNull(key);

    static void Write(string key, bool value)
    {
        PlayerPrefHelper.SetBool(key, value);
        Prefs.Save();
    }

    static void Write(string key, string? value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
