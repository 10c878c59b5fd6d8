using Wemble.Ui;

namespace Wemble.Events;

/// <summary>SAVE: the numbers.</summary>
public enum UserGroups { Normal = 0, DifferentForConverted = 1 }

/// <summary>The chain of cards: content/data/EndlessTreasure/, or the server's copy. SAVE: the names, which the server uses too.</summary>
public sealed class EndlessTreasureModel : IChecked
{
    /// <summary>A higher one anchors everybody's period at <see cref="startTime"/> again.</summary>
    public int version;
    public bool isActive;

    /// <summary>Of the first period, in Unix seconds.</summary>
    public long startTime;
    public UserGroups differentForConverted;
    public List<TreasureConfig> treasureConfigs = [];
    [Duration] public int resetAfterDays = 1, notificationHoursBeforeEndTime = 12;

    public static EndlessTreasureModel Get() =>
        (ABTestRepository.EndlessConfig with { ParseError = "Endless Treasure: Failed To Load Api Server" }).Read<EndlessTreasureModel>()
        ?? LocalizationUtil.LoadSingleConfig<EndlessTreasureModel>("EndlessTreasure", nameof(EndlessTreasureModel))!;

    public string GenerateJson() => $"\"endless\":{Host.StoredJson.Write(this)}";

    public int GetResetAfterDays() => Math.Max(1, resetAfterDays);

    public string? FindFault() => treasureConfigs.Exists(card => card.HasTwoCoinRewards()) ? "A card has room for one coin reward." : null;
}
