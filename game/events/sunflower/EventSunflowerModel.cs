using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of the sunflower: from which level on it starts, and for how many hours it runs. SAVE: don't rename, because the
/// server uses these names too.
/// </summary>
public sealed class EventSunflowerModel
{
    const int DefaultHours = 48;

    [JsonPropertyName("start_level")] public int StartLevel { get; set; }
    [JsonPropertyName("duration_min"), Duration] public int DurationMin { get; set; }
    [JsonPropertyName("duration_max"), Duration] public int DurationMax { get; set; }

    /// <summary>Below this level the event runs for <see cref="DurationMin"/> hours, from it on for <see cref="DurationMax"/>.</summary>
    [JsonPropertyName("duration_level")] public int DurationLevel { get; set; }

    static EventSunflowerModel? FromServer => ABTestRepository.SunflowerConfig.Read<EventSunflowerModel>();

    public static int GetStartLevel()
    {
        var model = FromServer ?? LocalizationUtil.LoadConfigsBasedOnGameID<EventSunflowerModel>("SunFlowerEvent/")[0];
        return model.StartLevel;
    }

    /// <summary>How long the event runs. Without a configuration from the server it is always the same time.</summary>
    public static TimeSpan GetDuration()
    {
        var model = FromServer;
        if (model == null) return TimeSpan.FromHours(DefaultHours);
        int hours = MainContainer.MetaInventory.LastLevel < model.DurationLevel ? model.DurationMin : model.DurationMax;
        return TimeSpan.FromHours(hours);
    }
}

/// <summary>The rewards in the sunflower's three gifts. The lowest gift is the first.</summary>
public sealed record EventSunflowerRewardModel(RewardItem[][] RewardItems)
{
    public static EventSunflowerRewardModel Current =>
        Run.Current.Get<Assets>().Load<EventSunflowerRewardModel>("data/SunFlowerEvent/EventSunflowerRewardModel")!;
}
