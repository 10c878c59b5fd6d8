using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>When the parcel van comes, and for how long, in the server's short names.</summary>
public sealed class ProgressiveStartingOfferModel
{
    [JsonPropertyName("ia")] public bool isActive;
    [JsonPropertyName("adu")] public MyTimeSpan activeDuration = new();

    /// <summary>The player must be above it.</summary>
    [JsonPropertyName("sl")] public int startingLevel;

    /// <summary>Which task of that day must be done; both count from 1.</summary>
    [JsonPropertyName("at")] public int activisionTask;
    [JsonPropertyName("ada")] public int activisionDay;

    public static ProgressiveStartingOfferModel Get() => ABTestRepository.ProgressiveConfig.Read<ProgressiveStartingOfferModel>()
        ?? LocalizationUtil.LoadSingleConfig<ProgressiveStartingOfferModel>("SpecialOffers/Models/ProgressiveStartingOffer", nameof(ProgressiveStartingOfferModel))!;
}

public sealed class MyTimeSpan
{
    [JsonPropertyName("d"), Duration] public int days;
    [JsonPropertyName("h"), Duration] public int hours;
    [JsonPropertyName("m"), Duration] public int minutes;

    public TimeSpan GetTimeSpan() => new(days, hours, minutes, 0);
}
