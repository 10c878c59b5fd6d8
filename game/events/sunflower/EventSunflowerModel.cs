using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>From which level on the sunflower grows, and for how many hours. SAVE: the names are the server's too.</summary>
public sealed class EventSunflowerModel
{
    const int UsualHours = 48;

    [JsonPropertyName("start_level")] public int StartLevel { get; set; }
    [JsonPropertyName("duration_min"), Duration] public int DurationMin { get; set; }
    [JsonPropertyName("duration_max"), Duration] public int DurationMax { get; set; }

    /// <summary>From this level on the longer duration counts.</summary>
    [JsonPropertyName("duration_level")] public int DurationLevel { get; set; }

    static EventSunflowerModel? FromServer => ABTestRepository.SunflowerConfig.Read<EventSunflowerModel>();

    public static int GetStartLevel() => (FromServer ?? LocalizationUtil.LoadConfigsBasedOnGameID<EventSunflowerModel>("SunFlowerEvent/")[0]).StartLevel;

    /// <summary>Only the server can change it.</summary>
    public static TimeSpan GetDuration() => TimeSpan.FromHours(FromServer is not { } model ? UsualHours
        : MainContainer.MetaInventory.LastLevel < model.DurationLevel ? model.DurationMin : model.DurationMax);
}

/// <summary>The three gifts, from the ground up.</summary>
public sealed record EventSunflowerRewardModel(RewardItem[][] RewardItems)
{
    public static EventSunflowerRewardModel Current => Run.Current.Get<Assets>().Load<EventSunflowerRewardModel>("data/SunFlowerEvent/EventSunflowerRewardModel")!;
}
