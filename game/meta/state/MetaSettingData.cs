using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Addresses of the game and its makers: content/data/Meta/.</summary>
public sealed class MetaSettingData
{
    public required string SupportEmail { get; set; }
    public required string HelpAddress { get; set; }

    /// <summary>The help pages know players by something like a mail address: their ID and this.</summary>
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
