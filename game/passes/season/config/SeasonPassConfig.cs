using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>One season: content/data/SeasonPass, or what the server sent in its place. SAVE: the names are the server's.</summary>
public sealed class SeasonPassConfig
{
    public const string Key = "season-pass-config-key";
    const int SecondsADay = 86400;

    public string SeasonPassId = "";
    public bool IsActive;
    public int AddedMaxHeartCount, ActivisionLevel, ActivationDay, ActivationTask;
    [Duration] public int durationInDays;

    /// <summary>Unix seconds: a player joins only between them.</summary>
    public long StartTime, EndTime;

    public List<SeasonPassTableItem> seasonPassMedalsTable = [];
    public ShopItemModel_V2 SeasonPassPurchaseModel = new();
    public List<SeasonPassStepInfo> SeasonPassStepInfos = [];
    public SeasonPassVipPopupConfig SeasonPassVipPopupConfig = new();
    public SeasonPassAnalyticConfig SeasonPassAnalyticConfig = new();
    public string containerPath = "", SeasonPassStartTaskPath = "";
    [Duration] public List<int> NotificationHours = [];

    public static SeasonPassConfig Local => LocalizationUtil.LoadSingleConfig<SeasonPassConfig>("SeasonPass", "SeasonPassConfig")!;

    [JsonIgnore] public int DurationInDays => durationInDays != 0 ? durationInDays : (int)((EndTime - StartTime) / SecondsADay);

    /// <summary>Those with a free and a golden gift.</summary>
    [JsonIgnore] public IEnumerable<SeasonPassStepInfo> OrdinarySteps => SeasonPassStepInfos.Where(step => !step.IsEndMegaPrize);
    [JsonIgnore] public SeasonPassStepInfo? MegaPrize => SeasonPassStepInfos.Find(step => step.IsEndMegaPrize);

    public PassTrack GetTrack() => new([.. OrdinarySteps.Select(step => step.PointCount)], MegaPrize?.PointCount ?? 0, SeasonPassStepInfos[^1].Step);
    public SaesonPassSpriteContainer GetSeasonPassContainer() => Load<SaesonPassSpriteContainer>(containerPath)!;
    public TaskModel GetSeasonPassStartTask() => Load<TaskModel>(SeasonPassStartTaskPath)!;

    public bool IsOpenAt(DateTimeOffset moment) => moment.ToUnixTimeMilliseconds() / 1000.0 is var seconds && seconds > StartTime && seconds < EndTime;

    public void Init()
    {
        foreach (var row in seasonPassMedalsTable.Where(row => Enum.IsDefined(row.tries)))
            row.maxTry = row.tries == SeasonPassTries.One ? 1 : SeasonPassTableItem.AnyTry;
    }

    /// <summary>Why this season can't be played; null: it can.</summary>
    public string? FindFault()
    {
        if (SeasonPassStepInfos is [] or [{ IsEndMegaPrize: true }]) return "it has no steps";
        if (DurationInDays is < 1 or > 36500) return $"it lasts {DurationInDays} days";
        if (!containerPath.StartsWith(SaesonPassSpriteContainer.Folder, StringComparison.Ordinal) || Load<SaesonPassSpriteContainer>(containerPath) is not { } look)
            return $"there are no pictures at '{containerPath}'";
        if (!SeasonPassPurchaseModel.rewards.Exists(reward => reward.type == RewardType.SeasonPassGoldenTicket)) return "its product holds no golden ticket";
        if (!IsScene(SeasonPassStartTaskPath)) return $"there is no scene at '{SeasonPassStartTaskPath}'";
        return SeasonPassStepInfos.Select((step, number) => step.FindFault(number, number == SeasonPassStepInfos.Count - 1, look)).FirstOrDefault(fault => fault != null);
    }

    internal static bool IsScene(string path) => path.StartsWith("story/scenes/", StringComparison.Ordinal) && Load<TaskModel>(path) != null;

    /// <summary>A server's path never leads out of the content.</summary>
    internal static T? Load<T>(string path) where T : class =>
        path.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '/' or '-') ? Run.Current.Get<Assets>().Load<T>(path) : null;
}

/// <summary>What the ticket's dialog says that the golden track holds.</summary>
public sealed class SeasonPassVipPopupConfig
{
    public string specialRewardText = "";
    public int totalStars, totalGifts, totalCoins, totalInfiniteBoostersTime, totalBoosters;

    public void Add(IEnumerable<RewardItem> chest)
    {
        totalGifts++;
        foreach (var item in chest)
            if (item.Type == RewardType.Coin) totalCoins += item.Value;
            else if (item.Type == RewardType.Star) totalStars += item.Value;
            else if (!item.IsInfiniteForMinutes) totalBoosters += item.Value;
            else if (item.Type != RewardType.InfiniteHeart) totalInfiniteBoostersTime += item.Value;
    }
}

public sealed class SeasonPassAnalyticConfig
{
    public string seasonPassName = "", seasonPassId = "", startToken = "", finishToken = "", goldenTicketToken = "";
}
