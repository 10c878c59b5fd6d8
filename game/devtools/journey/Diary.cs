using System.Collections.Immutable;
using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// Records what a player gets and sees on each day of a <see cref="Journey"/>. Designers compare it with the pacing that they planned.
/// </summary>
public sealed class Diary
{
    static readonly ImmutableArray<string> boosters =
        [Currencies.Rocket, Currencies.Bomb, Currencies.Pinwheel, Currencies.Trowel, Currencies.Rake, Currencies.WaterPipe];

    /// <summary>What the player has gained and spent today.</summary>
    readonly List<ResourceEvent> gainsAndCosts = [];
    readonly List<string> greetings = [];
    readonly List<int> greetingDialogsPerMapVisit = [];
    int level, storyDay, iconCount;
    DateTimeOffset? lastSeasonStart;

    /// <summary>Describes the season that has begun today. Empty if none has begun.</summary>
    string newSeasonText = "";

    /// <summary>
    /// How many visits to the map had no greeting dialog, one, two and so on, over the whole journey. "0: 5, 1: 2" means that five visits
    /// had none, and two visits had one.
    /// </summary>
    public string MapVisitsByGreetingDialogs
    {
        get
        {
            var visitsByDialogCount = greetingDialogsPerMapVisit.GroupBy(dialogCount => dialogCount).OrderBy(visits => visits.Key);
            return string.Join(", ", visitsByDialogCount.Select(visits => $"{visits.Key}: {visits.Count()}"));
        }
    }

    /// <summary>Called at each start of the game. Records the greetings that the player sees.</summary>
    public void OnGameStart(Run run) => run.Get<MapSockets>().GreetingShown.Add(FeaturesType.DevTools, greetings.Add);

    /// <summary>Called when the player has received a reward.</summary>
    public void RecordReward(RewardSource? source, RewardItem reward) =>
        gainsAndCosts.Add(new(IsSource: true, Currencies.Of(reward.Type), reward.Value, NameOf(source), ""));

    static string NameOf(RewardSource? source)
    {
        if (source == null) return "Unreported";

        // These two types stand for many different gifts. Part1 tells which one it was.
        return source.ItemType is "Misc" or "Shop" ? source.Part1 : source.ItemType;
    }

    /// <summary>Called when the game is closed or killed. Records what the player has spent, seen and reached since its start.</summary>
    public void RecordProgress(Run run, BotPlayer bot)
    {
        var costs = run.Get<ResourceJournal>().Sums.Where(sum => !sum.IsSource && sum.Amount > 0);
        gainsAndCosts.AddRange(costs);  // only the costs, because RecordReward has already added the gains
        greetingDialogsPerMapVisit.AddRange(bot.GreetingDialogsPerMapVisit);
        level = MainContainer.MetaInventory.LastLevel;
        storyDay = run.Get<MetaDataRepository>().GetCurrentDay();
        iconCount = Math.Max(iconCount, bot.IconsSeen);  // each start of the game counts the icons anew
        RecordNewSeason();
    }

    void RecordNewSeason()
    {
        var start = SeasonPassPref.StartTime;
        if (start == null || start == lastSeasonStart) return;
        lastSeasonStart = start;
        var gifts = MainContainer.SeasonPassContainer.SeasonPassConfig.OrdinarySteps.Select(step => step.VIPReward);
        // Some gifts are guests who come to the garden. The story has a task for each of them.
        var guests = gifts.Where(gift => gift.HasTaskItem).Select(gift => gift.GetTaskItemModel().TaskName);
        newSeasonText = $"a season begins with [{string.Join(", ", guests)}]";
    }

    /// <summary>Describes the day in one line, and begins a new day.</summary>
    public string CloseDay()
    {
        string line = $"level {level}, story day {storyDay}, {iconCount} icons, greetings [{string.Join(' ', greetings)}]; "
            + $"coins {SumBySource(Currencies.Coin)}; boosters {SumBySource([.. boosters])}; "
            + $"endless minutes {SumBySource(Currencies.InfiniteHeart)}";
        if (newSeasonText != "") line += $"; {newSeasonText}";
        newSeasonText = "";
        gainsAndCosts.Clear();
        greetings.Clear();
        iconCount = 0;
        return line;
    }

    /// <summary>Adds up gains by source and costs by purpose, such as "[Booster-20 Win+50]".</summary>
    string SumBySource(params string[] currencies)
    {
        var sums =
            from entry in gainsAndCosts
            where currencies.Contains(entry.Currency)
            let sourceOrPurpose = entry.ItemType
            let sign = entry.IsSource ? '+' : '-'
            group entry.Amount by $"{sourceOrPurpose}{sign}" into amounts
            orderby amounts.Key
            select $"{amounts.Key}{amounts.Sum()}";
        return $"[{string.Join(' ', sums)}]";
    }
}
