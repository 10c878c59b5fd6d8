using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// The period in which the three packs are sold by themselves, without the starting offer. In spite of the name, it comes from a local
/// file. The times are Unix seconds.
/// </summary>
public sealed class ProgressiveOfferServerConfig
{
    [JsonPropertyName("active")] public bool isActive;
    [JsonPropertyName("start")] public long startTime;
    [JsonPropertyName("end")] public long endTime;
    public int minLevel = 16;

    public static ProgressiveOfferServerConfig Get() =>
        LocalizationUtil.LoadSingleConfig<ProgressiveOfferServerConfig>("ProgressiveOffer", "ProgressiveServerConfig")!;
}
