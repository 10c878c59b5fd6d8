using System.Text.Json.Serialization;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>One fair: content/data/DecorationEvent/, or the server's copy of it. SAVE: the names, which the server uses too.</summary>
public sealed class DecorationEventConfig : IChecked
{
    const string Key = "decoration-event-config-key";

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

    [JsonIgnore] public List<DecorationStep> Steps => decorationMainPopupConfig.steps;
    [JsonIgnore] public List<DecorationEventProgressReward> Gifts => decorationEventProgressConfig.progressRewards;

    public static RemoteEntry Remote => ABTestRepository.AbTestableConfig(Key) with { ParseError = $"[{nameof(DecorationEventConfig)}]: Failed To Load Api Server" };

    /// <summary>A server's copy that describes another fair is of no use, nor one that names what isn't here.</summary>
    public static DecorationEventConfig InForce()
    {
        var local = LocalizationUtil.LoadSingleConfig<DecorationEventConfig>("DecorationEvent", nameof(DecorationEventConfig))!;
        if (Remote.Read<DecorationEventConfig>() is not { } sent || sent.decorationID != local.decorationID) return local;
        string missing = string.Join(", ", sent.Missing());
        if (missing == "") return sent;
        Run.Current.Note($"The server's fair is not taken: the game lacks {missing}.");
        return local;
    }

    IEnumerable<string> Missing()
    {
        var pictures = Run.Current.Get<Pictures>();
        foreach (string? path in ScenePaths)
            if (!IsScene(path)) yield return $"the scene '{path}'";
        foreach (string? name in Steps.Select(step => step.iconPath).Concat(Gifts.Select(gift => gift.giftSpritePath)))
            if (name == null || !pictures.Has(name)) yield return $"the picture '{name}'";
        if (decorationEventCurrencyConfig.FindLook() == null) yield return $"the currency {decorationEventCurrencyConfig.currencyType}";
    }

    IEnumerable<string> ScenePaths =>
        [DecorationEventStartTaskPath, DecorationEventTotalPreviewTaskPath, .. Steps.SelectMany(step => (string[])[step.previewTaskPath, step.placementTaskPath])];

    static bool IsScene(string? path) => path != null && Run.Current.Get<Assets>().Load<TaskModel>(path) != null;

    public TaskModel GetStartTaskModel() => SceneAt(DecorationEventStartTaskPath);
    public TaskModel GetTotalPreviewTaskModel() => SceneAt(DecorationEventTotalPreviewTaskPath);

    internal static TaskModel SceneAt(string path) =>
        Run.Current.Get<Assets>().Load<TaskModel>(path) ?? throw new KeyNotFoundException($"The fair names the scene '{path}': write it in content/story/.");

    public string? FindFault() =>
        decorationEventNotificationConfig.noitficationHours.Count == 0 ? "A fair needs an hour for its reminders."
        : Gifts.Count == 0 ? "A fair needs a gift."
        : decorationEventSpecialOfferConfig.rewardShopModel.Exists(package => DecorationEventSpecialOfferConfig.CurrencyIn(package) <= 0) ? "Each package of the offer needs currency."
        : null;
}

/// <param name="decorationEventId">Start and end are reported once for each.</param>
public sealed record DecorationEventAnalyticsConfig(string decorationEventName = "", string decorationEventId = "", string startToken = "", string finishToken = "");

public sealed class DecorationEventActivationConfig
{
    public bool isActive;
    public int activationMinimumLevel, activationMinimumDay;

    /// <summary>Of that day, from 1.</summary>
    public int activationMinimumTask;

    /// <summary>Unix seconds: between them a player's period may begin.</summary>
    public long startTime, finishTime;

    /// <summary>The days of one player's period.</summary>
    [Duration] public int eventDuration;

    /// <summary>Unix seconds: then the fair closes for everybody, however late a player has come; 0: their period has all its days.</summary>
    public long endTime;

    public DateTimeOffset Closes => endTime is > 0 and < 1L << 37 ? DateTimeOffset.FromUnixTimeSeconds(endTime) : DateTimeOffset.MaxValue;
}

public sealed class DecorationEventNotificationConfig
{
    [Duration] public List<int> noitficationHours = [];
    [Duration] public int sendNotifAfterUserDidntComeBackInDay, daysBeforeFinishEvent;
}
