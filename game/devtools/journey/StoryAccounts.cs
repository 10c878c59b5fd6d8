using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>What the story has taken and given in a journey: each task is paid once, and each gift of a day comes once.</summary>
public sealed class StoryAccounts
{
    readonly SortedSet<string> missing = new(StringComparer.Ordinal);
    int tasksFinished, looksChosen, starsSpent, gifts, giftCoins, day;

    public bool IsOver { get; private set; }

    /// <summary>By the marks: what is finished, half done, or was broken off.</summary>
    public static int CostOfTasksBegun(Run run)
    {
        var store = run.Get<MetaDataRepository>();
        var record = run.Get<ResumeRecord>();
        return store.GetDayDataList().SelectMany(day => day.Tasks).Sum(task => task.Cost * (store.GetTwoStepTaskProgress(task)
            + (store.IsTaskFinished(task) || record.HasUnfinishedTask && record.UnfinishedTaskId == task.Id ? 1 : 0)));
    }

    public void Follow(Run run) => run.Logged += line =>
    {
        if (Complaints.Is(line)) missing.Add(line);
    };

    void Count(ResourceEvent entry)
    {
        if (entry.Currency == Currencies.Star && !entry.IsSource) starsSpent += entry.Amount;
        if (entry.Currency == Currencies.Coin && entry.ItemType == TaskReports.DayGift.ItemType) giftCoins += entry.Amount;
    }

    /// <summary>Once, at the end of each start.</summary>
    /// <exception cref="InvalidOperationException">The accounts are wrong.</exception>
    public void Check(Run run)
    {
        foreach (var entry in run.Get<ResourceJournal>().Sums) Count(entry);
        var store = run.Get<MetaDataRepository>();
        var days = store.GetDayDataList();
        var finished = days.SelectMany(each => each.Tasks).Where(store.IsTaskFinished).ToList();
        var given = days.SelectMany(each => each.RewardProgressDatas.Where(gift => store.IsRewardGiven(each.DayNumber, gift.Percent))).ToList();
        (tasksFinished, gifts, day) = (finished.Count, given.Count, store.GetCurrentDay());
        looksChosen = finished.SelectMany(task => task.AllSteps).Count(step => step.ElementDynamicConfig != null);
        IsOver = day > store.DayCount;

        int coinsDue = given.SelectMany(gift => gift.RewardItems).Where(item => item.Type == RewardType.Coin).Sum(item => item.Value);
        bool isAllPaid = MainContainer.OwedRewards.Left(RewardType.Coin) == 0;
        Demand(missing.Count == 0, $"the log says: {string.Join(" ", missing)}");
        Demand(starsSpent == CostOfTasksBegun(run), $"the tasks cost {CostOfTasksBegun(run)} stars");
        Demand(isAllPaid ? giftCoins == coinsDue : giftCoins <= coinsDue, $"the gifts hold {coinsDue} coins");
        Demand(!IsOver || tasksFinished == days.Sum(each => each.Tasks.Count), "a task was left out");
        Demand(!IsOver || gifts == days.Sum(each => each.RewardProgressDatas.Count), "a gift was left out");
    }

    void Demand(bool isSo, string otherwise)
    {
        if (!isSo) throw new InvalidOperationException($"The story's accounts are wrong: {this}, but {otherwise}.");
    }

    public override string ToString() =>
        $"day {day}, {tasksFinished} tasks finished, {looksChosen} looks chosen, {starsSpent} stars spent, {gifts} gifts with {giftCoins} coins";
}
