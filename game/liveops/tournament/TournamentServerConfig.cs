using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.LiveOps;

/// <summary>
/// The rules of the Champions' Contest. If the server sends other rules with a contest, they replace the game's own rules completely.
/// </summary>
public sealed class TournamentServerConfig
{
    [JsonPropertyName("is_active")] public bool IsActive;

    /// <summary>The level from which players may join. Null: the last level of this version.</summary>
    [JsonPropertyName("start_level")] public int? LevelStart;

    /// <summary>The address of the contest's server. Empty: use the one in ServerAddresses.json.</summary>
    [JsonPropertyName("base_url")] public string BaseUrl = "";
    [JsonPropertyName("tournament_type")] public string TournamentType = "END_LEVEL_USER";

    /// <summary>Whether players win money.</summary>
    [JsonPropertyName("is_showdown_game_mode")] public bool IsShowdownGameMode;
    [JsonPropertyName("has_entry_coin")] public bool HasEntryCoin;
    [JsonPropertyName("entry_coin")] public int EntryCoin;
    [JsonPropertyName("is_custom_item_collect")] public bool IsCustomItemCollect;  // items of the board instead of cups
    [JsonPropertyName("is_special_tag_item")] public bool SpecialTagItem;  // medals instead of cups

    /// <summary>Which items of the board the players collect, as a number of <c>ItemType</c>.</summary>
    [JsonPropertyName("is_custom_item_type")] public int CollectItemType;

    public static TournamentServerConfig Current
    {
        get
        {
            var entry = ABTestRepository.TournamentConfig with { ParseError = "Tournament: Failed To Load Api Server Config" };
            var serverConfig = entry.Read<TournamentServerConfig>();
            if (serverConfig != null) return serverConfig;
            string path = $"data/TournamentConfig/{TranslationUtil.GetLanguageForCodeUsage()}/TournamentServerConfig";
            return Run.Current.Get<Assets>().Load<TournamentServerConfig>(path)!;
        }
    }

    /// <param name="config">Null: go back to the game's own settings.</param>
    public static void SaveTournamentConfigFromData(TournamentServerConfig? config)
    {
        if (config == null) ABTestRepository.TournamentConfig.Remove();
        else ABTestRepository.TournamentConfig.Save(StoredJson.Write(config));
    }

    /// <summary>These settings as text, to be copied into the configuration of a cohort.</summary>
    public string GenerateJson() => $"\"tournament\":{StoredJson.Write(this)}";
}
