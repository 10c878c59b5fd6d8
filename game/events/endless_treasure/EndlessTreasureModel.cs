using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Whether players who have paid before get other cards. SAVE: don't change the numbers.</summary>
public enum UserGroups { Normal = 0, DifferentForConverted = 1 }

/// <summary>
/// The configuration of the endless treasure: its cards and its periods. It comes from the server or from content/data/EndlessTreasure/.
/// SAVE: don't rename, because the server uses these names too.
/// </summary>
public sealed class EndlessTreasureModel : IChecked
{
    /// <summary>When the server sends a higher version, everybody's periods count from <see cref="startTime"/> again.</summary>
    public int version;
    public bool isActive;

    /// <summary>When the first period starts, in Unix seconds.</summary>
    public long startTime;
    public UserGroups differentForConverted;
    public List<TreasureConfig> treasureConfigs = [];

    /// <summary>How many days a period lasts.</summary>
    [Duration] public int resetAfterDays = 1;
    [Duration] public int notificationHoursBeforeEndTime = 12;

    public static EndlessTreasureModel Get() =>
        (ABTestRepository.EndlessConfig with { ParseError = "Endless Treasure: Failed To Load Api Server" }).Read<EndlessTreasureModel>()
        ?? LocalizationUtil.LoadSingleConfig<EndlessTreasureModel>("EndlessTreasure", nameof(EndlessTreasureModel))!;

    /// <summary>This configuration in the form in which the server sends it.</summary>
    public string GenerateJson() => $"\"endless\":{Host.StoredJson.Write(this)}";

    public int GetResetAfterDays() => Math.Max(1, resetAfterDays);

    public string? FindFault() => treasureConfigs.Exists(card => card.HasTwoCoinRewards()) ? "A card has room for one coin reward." : null;
}
