using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.LiveOps;

/// <summary>How the contest after the last level is held. A challenge brings its own, which replaces ours as a whole.</summary>
public sealed class TournamentServerConfig
{
    [JsonPropertyName("is_active")] public bool IsActive;

    /// <summary>Null: the last level of this version.</summary>
    [JsonPropertyName("start_level")] public int? LevelStart;

    /// <summary>Empty: where the game's other servers are.</summary>
    [JsonPropertyName("base_url")] public string BaseUrl = "";
    [JsonPropertyName("tournament_type")] public string TournamentType = "END_LEVEL_USER";

    /// <summary>It is played for a cash prize.</summary>
    [JsonPropertyName("is_showdown_game_mode")] public bool IsShowdownGameMode;
    [JsonPropertyName("has_entry_coin")] public bool HasEntryCoin;
    [JsonPropertyName("entry_coin")] public int EntryCoin;
    [JsonPropertyName("is_custom_item_collect")] public bool IsCustomItemCollect;
    [JsonPropertyName("is_special_tag_item")] public bool SpecialTagItem;

    /// <summary>The number of one of the board's kinds.</summary>
    [JsonPropertyName("is_custom_item_type")] public int CollectItemType;

    public static TournamentServerConfig Current
    {
        get
        {
            var entry = ABTestRepository.TournamentConfig with { Unreadable = "Tournament: Failed To Load Api Server Config" };
            return entry.Read<TournamentServerConfig>()
                ?? Run.Current.Get<Assets>().Load<TournamentServerConfig>($"data/TournamentConfig/{TranslationUtil.GetLanguageForCodeUsage()}/TournamentServerConfig")!;
        }
    }

    /// <param name="config">Null: ours counts again.</param>
    public static void SaveTournamentConfigFromData(TournamentServerConfig? config)
    {
        if (config == null) ABTestRepository.TournamentConfig.Remove();
        else ABTestRepository.TournamentConfig.Save(StoredJson.Write(config));
    }

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string GenerateJson() => $"\"tournament\":{StoredJson.Write(this)}";
}
