using System.Text.Json.Nodes;

namespace Wemble.Foundation;

/// <summary>
/// Lets developers try out configurations: as a player of another cohort, or with the id of another player. It also writes the JSON of what
/// cohorts can buy. SAVE: don't change the key names.
/// </summary>
public static class ABTestShopCohortManager
{
    /// <summary>Whether the configuration of <see cref="CurrentCohort"/> is applied after the server's.</summary>
    public static bool HasCustomCohortData { get => Stored.Bool("cohort_custom_data"); set => Stored.Set("cohort_custom_data", value); }

    /// <summary>The name of the cohort that the developer has chosen.</summary>
    public static string? CurrentCohort
    {
        get => Stored.Text("cohort_current_cohort");
        set => Stored.Set("cohort_current_cohort", value ?? "");
    }

    /// <summary>
    /// Whether the game sends <see cref="UserCohortId"/> instead of the player's id when it asks the server for the configuration.
    /// </summary>
    public static bool HasUserInCohort { get => Stored.Bool("cohort_has_user_in"); set => Stored.Set("cohort_has_user_in", value); }

    public static string? UserCohortId { get => Stored.Text("cohort_user_id"); set => Stored.Set("cohort_user_id", value ?? ""); }

    /// <summary>What the shop sells to the players of a cohort, in the JSON format of the server.</summary>
    public sealed record RevenueDataContainer(
        string CohortName, JsonArray? ShopItemModels, JsonArray? SpecialOffer, JsonArray? PiggyBankConfigModels);

    /// <summary>Returns a JSON object with the configuration of each cohort. Empty lists are left out.</summary>
    public static string CreateJson(IEnumerable<RevenueDataContainer> containers)
    {
        var cohorts = containers.Select(cohort => KeyValuePair.Create(cohort.CohortName, (JsonNode?)SectionsOf(cohort)));
        return new JsonObject(cohorts).ToJsonString();
    }

    /// <summary>Returns the sections of the configuration that say what the shop sells to the players of this cohort.</summary>
    static JsonObject SectionsOf(RevenueDataContainer cohort)
    {
        var sections = new JsonObject();
        AddIfNotEmpty("shop_items", cohort.ShopItemModels);
        AddIfNotEmpty("special_offers", cohort.SpecialOffer);
        AddIfNotEmpty("piggybank_config_v2", cohort.PiggyBankConfigModels);
        return sections;

        void AddIfNotEmpty(string name, JsonArray? list)
        {
            if (list is { Count: > 0 }) sections[name] = list.DeepClone();  // a copy, because a JSON list can only be in one object
        }
    }

    /// <summary>Returns the configuration of <see cref="CurrentCohort"/> from a text that <see cref="CreateJson"/> has written.</summary>
    /// <returns>Null if the developer hasn't chosen a cohort or the text doesn't contain it.</returns>
    public static string? currentCohortJson(string cohortDatas) =>
        HasCustomCohortData ? JsonNode.Parse(cohortDatas)?[CurrentCohort ?? ""]?.ToJsonString() : null;
}
