using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>When the starting offer of three packs begins, and how long it lasts. The JSON names are those that the server sends.</summary>
public sealed class ProgressiveStartingOfferModel
{
    [JsonPropertyName("ia")] public bool isActive;
    [JsonPropertyName("adu")] public MyTimeSpan activeDuration = new();

    /// <summary>The offer starts when the player's level is higher than this.</summary>
    [JsonPropertyName("sl")] public int startingLevel;

    /// <summary>The task that the player must have finished before, counted from 1 within its day of the story.</summary>
    [JsonPropertyName("at")] public int activisionTask;

    /// <summary>The day of the story to which that task belongs, counted from 1.</summary>
    [JsonPropertyName("ada")] public int activisionDay;

    public static ProgressiveStartingOfferModel Get()
    {
        const string Folder = "SpecialOffers/Models/ProgressiveStartingOffer";
        return ABTestRepository.ProgressiveConfig.Read<ProgressiveStartingOfferModel>()
            ?? LocalizationUtil.LoadSingleConfig<ProgressiveStartingOfferModel>(Folder, nameof(ProgressiveStartingOfferModel))!;
    }
}

public sealed class MyTimeSpan
{
    [JsonPropertyName("d"), Duration] public int days;
    [JsonPropertyName("h"), Duration] public int hours;
    [JsonPropertyName("m"), Duration] public int minutes;

    public TimeSpan GetTimeSpan() => new(days, hours, minutes, 0);
}
