using System.Text.Json.Serialization;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The configuration of the fair. It comes from the server or from content/data/DecorationEvent/. SAVE: don't rename, because the server
/// uses these names too.
/// </summary>
public sealed class DecorationEventConfig : IChecked
{
    const string Key = "decoration-event-config-key";

    /// <summary>The fair's id. What the player has done at a fair is stored under its id.</summary>
    public string decorationID = "";
    public DecorationEventAnalyticsConfig decorationEventAnalyticsConfig = new();
    public DecorationEventActivationConfig decorationEventActivationConfig = new();
    public DecorationEventCurrencyConfig decorationEventCurrencyConfig = new();
    public DecorationEventNotificationConfig decorationEventNotificationConfig = new();
    public DecorationEventProgressConfig decorationEventProgressConfig = new();
    public DecorationMainPopupConfig decorationMainPopupConfig = new();
    public DecorationEventSpecialOfferConfig decorationEventSpecialOfferConfig = new();
    public TaskRunType startTaskRunType;
    public string DecorationEventStartTaskPath = "", DecorationEventTotalPreviewTaskPath = "";

    /// <summary>The decorations that the player can buy. Each is known by its index in this list.</summary>
    [JsonIgnore] public List<DecorationStep> Steps => decorationMainPopupConfig.steps;
    [JsonIgnore] public List<DecorationEventProgressReward> Gifts => decorationEventProgressConfig.progressRewards;

    public static RemoteEntry Remote => ABTestRepository.AbTestableConfig(Key);

    /// <summary>
    /// Loads the server's configuration. The game's own one is used if the server's has another decorationID, or uses scenes or pictures
    /// that this version of the game doesn't have.
    /// </summary>
    public static DecorationEventConfig Load()
    {
        var local = LocalizationUtil.LoadSingleConfig<DecorationEventConfig>("DecorationEvent", nameof(DecorationEventConfig))!;
        var remote = Remote.ReadReplacement<DecorationEventConfig>();
        if (remote == null || remote.decorationID != local.decorationID) return local;

        string missing = string.Join(", ", remote.FindMissingAssets());
        if (missing == "") return remote;
        Run.Current.Note($"The server's fair is not taken: the game lacks {missing}.");
        return local;
    }

    public string? FindFault()
    {
        if (decorationEventNotificationConfig.noitficationHours.Count == 0) return "A fair needs an hour for its reminders.";
        if (Gifts.Count == 0) return "A fair needs a gift.";
        var packages = decorationEventSpecialOfferConfig.rewardShopModel;
        bool hasPackageWithoutCurrency = packages.Exists(package => DecorationEventSpecialOfferConfig.CurrencyIn(package) <= 0);
        return hasPackageWithoutCurrency ? "Each package of the offer needs currency." : null;
    }

    /// <summary>Descriptions of the scenes, pictures and currencies that this configuration uses and the game doesn't have.</summary>
    IEnumerable<string> FindMissingAssets()
    {
        var pictures = Run.Current.Get<Pictures>();
        foreach (string? path in ScenePaths)
        {
            if (!SceneExists(path)) yield return $"the scene '{path}'";
        }

        foreach (string? name in Steps.Select(step => step.iconPath).Concat(Gifts.Select(gift => gift.giftSpritePath)))
        {
            if (name == null || !pictures.Has(name)) yield return $"the picture '{name}'";
        }

        if (decorationEventCurrencyConfig.FindCurrency() == null) yield return $"the currency {decorationEventCurrencyConfig.currencyType}";
    }

    IEnumerable<string> ScenePaths =>
    [
        DecorationEventStartTaskPath, DecorationEventTotalPreviewTaskPath,
        .. Steps.SelectMany(step => (string[])[step.previewTaskPath, step.placementTaskPath]),
    ];

    static bool SceneExists(string? path) => path != null && Run.Current.Get<Assets>().Load<TaskModel>(path) != null;

    /// <summary>The scene that opens the fair.</summary>
    public TaskModel GetStartTaskModel() => LoadScene(DecorationEventStartTaskPath);

    /// <summary>The scene that shows the garden with all decorations.</summary>
    public TaskModel GetTotalPreviewTaskModel() => LoadScene(DecorationEventTotalPreviewTaskPath);

    internal static TaskModel LoadScene(string path) =>
        Run.Current.Get<Assets>().Load<TaskModel>(path)
        ?? throw new KeyNotFoundException($"The fair names the scene '{path}': write it in content/story/.");
}

/// <param name="decorationEventId">The start and the end of the fair are reported once for each id.</param>
public sealed record DecorationEventAnalyticsConfig(
    string decorationEventName = "", string decorationEventId = "", string startToken = "", string finishToken = "");

/// <summary>
/// When the fair is open. Each player has a period of their own: it begins when the player first meets the conditions, and lasts the same
/// number of days for everybody, unless <see cref="endTime"/> comes first.
/// </summary>
public sealed class DecorationEventActivationConfig
{
    public bool isActive;
    public int activationMinimumLevel;

    /// <summary>The day and the task that the player must have reached in the story. The first task of a day is number 1.</summary>
    public int activationMinimumDay, activationMinimumTask;

    /// <summary>A player's period can begin between these two times, in Unix seconds.</summary>
    public long startTime, finishTime;

    /// <summary>How many days a player's period lasts.</summary>
    [Duration] public int eventDuration;

    /// <summary>
    /// When the fair ends for everybody, in Unix seconds. A player's period that begins late is then shorter. 0: there is no common end,
    /// and every period has its full length.
    /// </summary>
    public long endTime;

    /// <summary><see cref="endTime"/> as a date. Numbers that aren't a valid date count as 0.</summary>
    public DateTimeOffset EndForEverybody =>
        // 1L << 37 lies in the year 6325. Much larger numbers aren't valid dates.
        endTime is > 0 and < 1L << 37 ? DateTimeOffset.FromUnixTimeSeconds(endTime) : DateTimeOffset.MaxValue;
}

public sealed class DecorationEventNotificationConfig
{
    /// <summary>The hours of the day at which reminders may come.</summary>
    [Duration] public List<int> noitficationHours = [];
    [Duration] public int sendNotifAfterUserDidntComeBackInDay, daysBeforeFinishEvent;
}
