using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>The three packs' own window, in Unix seconds.</summary>
public sealed class ProgressiveOfferServerConfig
{
    [JsonPropertyName("active")] public bool isActive;
    [JsonPropertyName("start")] public long startTime;
    [JsonPropertyName("end")] public long endTime;
    public int minLevel = 16;

    public static ProgressiveOfferServerConfig Get() => LocalizationUtil.LoadSingleConfig<ProgressiveOfferServerConfig>("ProgressiveOffer", "ProgressiveServerConfig")!;
}
