using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// Checks during a <see cref="Journey"/> that the player pays for each task of the story exactly once, and receives each gift of a story
/// day exactly once.
/// </summary>
public sealed class StoryChecker
{
    readonly SortedSet<string> faultsInLog = new(StringComparer.Ordinal);
    int tasksFinished, looksChosen, starsSpent, gifts, receivedGiftCoins, day;

    /// <summary>Whether the player has finished the last day of the story.</summary>
    public bool IsOver { get; private set; }

    /// <summary>
    /// The stars that the player must have spent on tasks: on finished ones, half finished ones, and the interrupted one.
    /// </summary>
    public static int CostOfTasksBegun(Run run)
    {
        var story = run.Get<MetaDataRepository>();
        var resumeRecord = run.Get<ResumeRecord>();
        return story.GetDayDataList().SelectMany(day => day.Tasks).Sum(task => task.Cost * PartsPaid(task));

        // Most tasks have one part, some have two. The player pays for each part before it plays.
        int PartsPaid(TaskModel task)
        {
            if (story.IsTaskFinished(task)) return task.IsTwoStepTask ? 2 : 1;
            int partsPlayed = story.GetTwoStepTaskProgress(task);
            bool isNextPartInterrupted = resumeRecord.HasUnfinishedTask && resumeRecord.UnfinishedTaskId == task.Id;
            return isNextPartInterrupted ? partsPlayed + 1 : partsPlayed;
        }
    }

    /// <summary>Called at each start of the game. Collects the lines of the log that report a fault.</summary>
    public void OnGameStart(Run run) => run.Logged += line =>
    {
        if (Complaints.ReportsFault(line)) faultsInLog.Add(line);
    };

    /// <summary>Called once at the end of each run of the game.</summary>
    /// <exception cref="InvalidOperationException">A payment or a gift is missing, or came twice.</exception>
    public void Check(Run run)
    {
        foreach (var entry in run.Get<ResourceJournal>().Sums) CountSpentStarsAndGiftCoins(entry);
        var story = run.Get<MetaDataRepository>();
        var days = story.GetDayDataList();
        var finishedTasks = days.SelectMany(each => each.Tasks).Where(story.IsTaskFinished).ToList();
        var receivedGifts = days
            .SelectMany(each => each.RewardProgressDatas.Where(gift => story.IsRewardGiven(each.DayNumber, gift.Percent)))
            .ToList();

        // ToString shows these numbers.
        tasksFinished = finishedTasks.Count;
        gifts = receivedGifts.Count;
        day = story.GetCurrentDay();
        // In steps with an ElementDynamicConfig, the player chooses how a building looks.
        looksChosen = finishedTasks.SelectMany(task => task.AllSteps).Count(step => step.ElementDynamicConfig != null);
        IsOver = day > story.DayCount;

        int cost = CostOfTasksBegun(run);
        var rewards = receivedGifts.SelectMany(gift => gift.RewardItems);
        int coinsInGifts = rewards.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.Value);

        // While coins are still owed to the player, some of the gifts' coins may be missing.
        bool isAllCredited = MainContainer.OwedRewards.AmountLeft(RewardType.Coin) == 0;
        bool areCoinsRight = isAllCredited ? receivedGiftCoins == coinsInGifts : receivedGiftCoins <= coinsInGifts;

        // An error message reads, for example: "..., 40 stars spent, 2 gifts with 100 coins, but the tasks cost 41 stars".
        Require(faultsInLog.Count == 0, $"the log says: {string.Join(" ", faultsInLog)}");
        Require(starsSpent == cost, $"the tasks cost {cost} stars");
        Require(areCoinsRight, $"the gifts hold {coinsInGifts} coins");
        if (!IsOver) return;
        Require(tasksFinished == days.Sum(each => each.Tasks.Count), "a task was left out");
        Require(gifts == days.Sum(each => each.RewardProgressDatas.Count), "a gift was left out");
    }

    void CountSpentStarsAndGiftCoins(ResourceEvent entry)
    {
        if (entry.Currency == Currencies.Star && !entry.IsSource) starsSpent += entry.Amount;
        if (entry.Currency == Currencies.Coin && entry.ItemType == TaskReports.DayGift.ItemType) receivedGiftCoins += entry.Amount;
    }

    void Require(bool isRight, string problem)
    {
        if (!isRight) throw new InvalidOperationException($"The story's accounts are wrong: {this}, but {problem}.");
    }

    public override string ToString() =>
        $"day {day}, {tasksFinished} tasks finished, {looksChosen} looks chosen, {starsSpent} stars spent, "
        + $"{gifts} gifts with {receivedGiftCoins} coins";
}
