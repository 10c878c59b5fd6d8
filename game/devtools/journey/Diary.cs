using System.Collections.Immutable;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.DevTools;

/// <summary>What a day of a journey has brought, to be held against the game's pacing.</summary>
public sealed class Diary
{
    static readonly ImmutableArray<string> boosters = [Currencies.Rocket, Currencies.Bomb, Currencies.Pinwheel, Currencies.Trowel, Currencies.Rake, Currencies.WaterPipe];

    readonly List<ResourceEvent> goods = [];
    readonly List<string> greetings = [];
    readonly SortedDictionary<int, int> entries = [];
    int level, storyDay, icons;
    DateTimeOffset? seasonBegan;
    string guests = "";

    /// <summary>For each entry of the map, how many dialogs have opened by themselves: with how often that was so.</summary>
    public string Entries => string.Join(", ", entries.Select(count => $"{count.Key}: {count.Value}"));

    public void Follow(Run run) => run.Get<MapSockets>().Greeted.Add(FeaturesType.Story, greetings.Add);

    public void Note(RewardSource? source, RewardItem gain) => goods.Add(new(IsSource: true, Currencies.Of(gain.Type), gain.Value, NameOf(source), ""));

    /// <summary>Many gifts share one type of place: their first part tells them apart.</summary>
    static string NameOf(RewardSource? source) => source == null ? "Unreported" : source.ItemType is "Misc" or "Shop" ? source.Part1 : source.ItemType;

    /// <summary>At the end of each start.</summary>
    public void Note(Run run, Traveller traveller)
    {
        goods.AddRange(run.Get<ResourceJournal>().Sums.Where(sum => !sum.IsSource && sum.Amount > 0));
        foreach (int dialogs in traveller.UnaskedByEntry) entries[dialogs] = entries.GetValueOrDefault(dialogs) + 1;
        (level, storyDay) = (MainContainer.MetaInventory.LastLevel, run.Get<MetaDataRepository>().GetCurrentDay());
        icons = Math.Max(icons, traveller.IconsSeen);
        if (SeasonPassPref.StartTime is not { } began || began == seasonBegan) return;
        seasonBegan = began;
        var season = MainContainer.SeasonPassContainer.SeasonPassConfig;
        guests = $"; a season begins with [{string.Join(", ", season.OrdinarySteps.Select(step => step.VIPReward).Where(reward => reward.HasTaskItem).Select(reward => reward.GetTaskItemModel().TaskName))}]";
    }

    /// <summary>The day in a line; the next one begins empty.</summary>
    public string CloseDay()
    {
        string line = $"level {level}, story day {storyDay}, {icons} icons, greetings [{string.Join(' ', greetings)}]; coins {BySource(Currencies.Coin)}; "
            + $"boosters {BySource([.. boosters])}; endless minutes {BySource(Currencies.InfiniteHeart)}{guests}";
        guests = "";
        goods.Clear();
        greetings.Clear();
        icons = 0;
        return line;
    }

    string BySource(params string[] currencies) => $"[{string.Join(' ',
        from entry in goods
        where currencies.Contains(entry.Currency)
        group entry.Amount by $"{entry.ItemType}{(entry.IsSource ? '+' : '-')}" into source
        orderby source.Key
        select $"{source.Key}{source.Sum()}")}]";
}
