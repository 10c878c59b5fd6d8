using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of beginner's luck: when it runs, and what its chests contain. It comes from the server or from
/// content/data/BeginnersLuck/. SAVE: don't change the short names, because the server uses them too.
/// </summary>
public sealed class BeginnersLuckModel : IChecked
{
    [JsonPropertyName("adah")] public List<ActivisonDayAndHour> activisonDayAndHour = [];

    /// <summary>Winning this level starts the event for the first time, whatever the weekday. Later it starts on its weekdays.</summary>
    [JsonPropertyName("al")] public int activionLevel;
    [JsonPropertyName("ms")] public List<MilestoneData> milestones = [];
    [JsonPropertyName("nlm")] public int normalLevelMedal;
    [JsonPropertyName("hlm")] public int hardLevelMedal;
    [JsonPropertyName("slm")] public int superLevelMedal;

    [JsonIgnore] public TimeSpan LongestDuration => activisonDayAndHour.Max(entry => entry.activeDuration.GetTimeSpan());

    public static BeginnersLuckModel Load() =>
        ABTestRepository.BeginnersLuckModel.Read<BeginnersLuckModel>()
        ?? LocalizationUtil.LoadConfigsBasedOnGameID<BeginnersLuckModel>("BeginnersLuck/Models/")[0];

    public string? FindFault()
    {
        if (activisonDayAndHour.Count == 0) return "it needs a weekday";
        if (activisonDayAndHour.Any(entry => !Enum.IsDefined(entry.activiosnDay))) return "it needs a weekday";
        if (milestones.Count == 0) return "it needs chests that take medals";
        if (milestones.Any(chest => chest.medalCount <= 0)) return "it needs chests that take medals";
        return null;
    }

    public void PrintJsonToConsole() => Run.Current.Note(StoredJson.Write(this));

    /// <summary>How many medals the player gets for winning a level at the first attempt.</summary>
    public int MedalsFor(DifficultyUi difficulty) => difficulty switch
    {
        DifficultyUi.Normal => normalLevelMedal,
        DifficultyUi.Difficult => hardLevelMedal,
        DifficultyUi.Super => superLevelMedal,
        _ => 0,
    };
}

/// <summary>A weekday on which the event starts, the hour, and how long it runs.</summary>
public sealed class ActivisonDayAndHour
{
    [JsonPropertyName("ada")] public DayOfWeek activiosnDay;
    [JsonPropertyName("sh")] public TimePeriod startHour = new();
    [JsonPropertyName("adu")] public TimePeriod activeDuration = new();
}

/// <summary>A time of day or a duration.</summary>
public sealed class TimePeriod
{
    [JsonPropertyName("h"), Duration] public int hours;
    [JsonPropertyName("m"), Duration] public int minutes;
    [JsonPropertyName("s")] public int seconds;

    public TimeSpan GetTimeSpan() => new(hours, minutes, seconds);
}

/// <summary>A chest: how many medals fill it, and how much of each reward it contains.</summary>
public sealed class MilestoneData
{
    [JsonPropertyName("mc")] public int medalCount;
    [JsonPropertyName("go")] public int gold;
    [JsonPropertyName("ro")] public int rockets;
    [JsonPropertyName("bo")] public int bombs;
    [JsonPropertyName("pi")] public int pinwheels;
    [JsonPropertyName("tr")] public int trowels;
    [JsonPropertyName("ra")] public int rakes;
    [JsonPropertyName("wp")] public int waterPipes;

    /// <summary>How many hours of infinite hearts the chest contains.</summary>
    [JsonPropertyName("ih")] public int infiniteHearts;

    public IEnumerable<RewardItem> Rewards() => new RewardItem[]
    {
        new(RewardType.Coin, gold),
        new(RewardType.InfiniteHeart, infiniteHearts * 60),  // in minutes
        new(RewardType.Rocket, rockets),
        new(RewardType.Bomb, bombs),
        new(RewardType.Pinwheel, pinwheels),
        new(RewardType.Rake, rakes),
        new(RewardType.Trowel, trowels),
        new(RewardType.WaterPipe, waterPipes),
    }.Where(reward => reward.Value > 0);
}
