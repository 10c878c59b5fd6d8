using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>
/// The rules and gifts of a season. They come from content/data/SeasonPass, or from the server. SAVE: don't rename, because the server uses
/// these names.
/// </summary>
public sealed class SeasonPassConfig
{
    public const string Key = "season-pass-config-key";
    const int SecondsADay = 86400;

    /// <summary>A hundred years. A far longer season would have no valid date at its end.</summary>
    const int MaxDays = 36500;

    public string SeasonPassId = "";
    public bool IsActive;
    public int AddedMaxHeartCount;

    /// <summary>Players can join the season from this level on, once they have finished this task of this day of the story.</summary>
    public int ActivisionLevel, ActivationDay, ActivationTask;
    [Duration] public int durationInDays;

    /// <summary>In Unix seconds. Players can join the season only between these times.</summary>
    public long StartTime, EndTime;

    public List<SeasonPassTableItem> seasonPassMedalsTable = [];
    public ShopItemModel_V2 SeasonPassPurchaseModel = new();
    public List<SeasonPassStepInfo> SeasonPassStepInfos = [];
    public SeasonPassVipPopupConfig SeasonPassVipPopupConfig = new();
    public SeasonPassAnalyticConfig SeasonPassAnalyticConfig = new();

    /// <summary>The paths of the season's pictures, and of the scene that begins it.</summary>
    public string containerPath = "", SeasonPassStartTaskPath = "";
    [Duration] public List<int> NotificationHours = [];

    public static SeasonPassConfig Local => LocalizationUtil.LoadSingleConfig<SeasonPassConfig>("SeasonPass", "SeasonPassConfig")!;

    [JsonIgnore] public int DurationInDays => durationInDays != 0 ? durationInDays : (int)((EndTime - StartTime) / SecondsADay);

    /// <summary>All steps but the mega prize. Each has a free and a golden gift.</summary>
    [JsonIgnore] public IEnumerable<SeasonPassStepInfo> OrdinarySteps => SeasonPassStepInfos.Where(step => !step.IsEndMegaPrize);
    [JsonIgnore] public SeasonPassStepInfo? MegaPrize => SeasonPassStepInfos.Find(step => step.IsEndMegaPrize);

    public PassTrack GetTrack()
    {
        int[] costs = [.. OrdinarySteps.Select(step => step.PointCount)];
        return new(costs, BigPrizeCost: MegaPrize?.PointCount ?? 0, HighestStep: SeasonPassStepInfos[^1].Step);
    }

    public SaesonPassSpriteContainer GetSeasonPassContainer() => Load<SaesonPassSpriteContainer>(containerPath)!;
    public TaskModel GetSeasonPassStartTask() => Load<TaskModel>(SeasonPassStartTaskPath)!;

    public bool IsOpenAt(DateTimeOffset time)
    {
        double seconds = time.ToUnixTimeMilliseconds() / 1000.0;
        return seconds > StartTime && seconds < EndTime;
    }

    /// <summary>Fills in how many tries each row of the table of medals allows. Call it after loading.</summary>
    public void Init()
    {
        // Rows with "Custom" allow any number of tries too. Only rows with an unknown value keep their own maxTry.
        foreach (var row in seasonPassMedalsTable.Where(row => Enum.IsDefined(row.tries)))
            row.maxTry = row.tries == SeasonPassTries.One ? 1 : SeasonPassTableItem.AnyTry;
    }

    /// <returns>Why this season can't be played. Null if it can.</returns>
    public string? FindFault()
    {
        if (SeasonPassStepInfos is [] or [{ IsEndMegaPrize: true }]) return "it has no steps";  // the mega prize alone isn't enough
        if (DurationInDays is < 1 or > MaxDays) return $"it lasts {DurationInDays} days";

        // The path can come from the server, and may not lead to a season's pictures.
        bool isLookPath = containerPath.StartsWith(SaesonPassSpriteContainer.Folder, StringComparison.Ordinal);
        var look = isLookPath ? Load<SaesonPassSpriteContainer>(containerPath) : null;
        if (look == null) return $"there are no pictures at '{containerPath}'";

        bool hasTicket = SeasonPassPurchaseModel.rewards.Exists(reward => reward.type == RewardType.SeasonPassGoldenTicket);
        if (!hasTicket) return "its product holds no golden ticket";
        if (!IsScene(SeasonPassStartTaskPath)) return $"there is no scene at '{SeasonPassStartTaskPath}'";

        int last = SeasonPassStepInfos.Count - 1;
        var faults = SeasonPassStepInfos.Select((step, index) => step.FindFault(index, isLast: index == last, look));
        return faults.FirstOrDefault(fault => fault != null);
    }

    internal static bool IsScene(string path) =>
        path.StartsWith("story/scenes/", StringComparison.Ordinal) && Load<TaskModel>(path) != null;

    /// <summary>
    /// Loads a part of the game's content. Paths can come from the server, so only letters, digits, '/' and '-' are allowed: with dots, a
    /// path could lead to other files.
    /// </summary>
    /// <returns>Null if the path isn't allowed or nothing is there.</returns>
    internal static T? Load<T>(string path) where T : class
    {
        bool isAllowed = path.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '/' or '-');
        return isAllowed ? Run.Current.Get<Assets>().Load<T>(path) : null;
    }
}

/// <summary>The totals of the golden track's gifts, shown in the dialog that sells the golden ticket.</summary>
public sealed class SeasonPassVipPopupConfig
{
    public string specialRewardText = "";
    public int totalStars, totalGifts, totalCoins, totalInfiniteBoostersTime, totalBoosters;

    /// <summary>Adds the contents of a further chest. Infinite hearts aren't boosters, so they are in none of the totals.</summary>
    public void Add(IEnumerable<RewardItem> chest)
    {
        totalGifts++;
        foreach (var item in chest)
        {
            if (item.Type == RewardType.Coin) totalCoins += item.Value;
            else if (item.Type == RewardType.Star) totalStars += item.Value;
            else if (!item.IsInfiniteForMinutes) totalBoosters += item.Value;
            else if (item.Type != RewardType.InfiniteHeart) totalInfiniteBoostersTime += item.Value;
        }
    }
}

public sealed class SeasonPassAnalyticConfig
{
    public string seasonPassName = "", seasonPassId = "", startToken = "", finishToken = "", goldenTicketToken = "";
}
