using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Mail and web addresses of the game and its makers. The file is in content/data/Meta/. If an address is empty, the game doesn't offer it.
/// </summary>
public sealed class MetaSettingData
{
    public required string SupportEmail { get; set; }
    public required string HelpAddress { get; set; }

    /// <summary>The help pages identify a player by something like a mail address: the player's ID with this suffix.</summary>
    public required string HelpUserSuffix { get; set; }
    public required string AboutWembleInstagramLink { get; set; }
    public required string TavrinInstagramLink { get; set; }
    public required string LinkedinLink { get; set; }
    public required string FacebookLink { get; set; }
    public required string TelegramLink { get; set; }
    public required string FirstOtherGameStoreLink { get; set; }
    public required string SecondOtherGameStoreLink { get; set; }

    public static MetaSettingData Current => LocalizationUtil.LoadSingleConfig<MetaSettingData>("Meta", nameof(MetaSettingData))!;
}
