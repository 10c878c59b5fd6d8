using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>When beginner's luck runs, and what its chests hold: content/data/BeginnersLuck/. SAVE: the short names are the server's too.</summary>
public sealed class BeginnersLuckModel : IChecked
{
    [JsonPropertyName("adah")] public List<ActivisonDayAndHour> activisonDayAndHour = [];

    /// <summary>Winning it starts the first one.</summary>
    [JsonPropertyName("al")] public int activionLevel;
    [JsonPropertyName("ms")] public List<MilestoneData> milestones = [];
    [JsonPropertyName("nlm")] public int normalLevelMedal;
    [JsonPropertyName("hlm")] public int hardLevelMedal;
    [JsonPropertyName("slm")] public int superLevelMedal;

    [JsonIgnore] public TimeSpan LongestWindow => activisonDayAndHour.Max(entry => entry.activeDuration.GetTimeSpan());

    public static BeginnersLuckModel Load() =>
        ABTestRepository.BeginnersLuckModel.Read<BeginnersLuckModel>() ?? LocalizationUtil.LoadConfigsBasedOnGameID<BeginnersLuckModel>("BeginnersLuck/Models/")[0];

    public string? FindFault() => activisonDayAndHour.Count == 0 || activisonDayAndHour.Any(entry => !Enum.IsDefined(entry.activiosnDay)) ? "it needs a weekday"
        : milestones.Count == 0 || milestones.Any(chest => chest.medalCount <= 0) ? "it needs chests that take medals" : null;

    public void PrintJsonToConsole() => Run.Current.Note(StoredJson.Write(this));

    public int MedalsFor(DifficultyUi difficulty) => difficulty switch
    {
        DifficultyUi.Normal => normalLevelMedal,
        DifficultyUi.Difficult => hardLevelMedal,
        DifficultyUi.Super => superLevelMedal,
        _ => 0,
    };
}

public sealed class ActivisonDayAndHour
{
    [JsonPropertyName("ada")] public DayOfWeek activiosnDay;
    [JsonPropertyName("sh")] public TimePeriod startHour = new();
    [JsonPropertyName("adu")] public TimePeriod activeDuration = new();
}

public sealed class TimePeriod
{
    [JsonPropertyName("h"), Duration] public int hours;
    [JsonPropertyName("m"), Duration] public int minutes;
    [JsonPropertyName("s")] public int seconds;

    public TimeSpan GetTimeSpan() => new(hours, minutes, seconds);
}

/// <summary>One chest.</summary>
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

    /// <summary>In hours.</summary>
    [JsonPropertyName("ih")] public int infiniteHearts;

    public IEnumerable<RewardItem> Rewards() => new RewardItem[]
    {
        new(RewardType.Coin, gold), new(RewardType.InfiniteHeart, infiniteHearts * 60), new(RewardType.Rocket, rockets), new(RewardType.Bomb, bombs),
        new(RewardType.Pinwheel, pinwheels), new(RewardType.Rake, rakes), new(RewardType.Trowel, trowels), new(RewardType.WaterPipe, waterPipes),
    }.Where(reward => reward.Value > 0);
}
