using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>
/// The progress bar of one day, and the gifts on it. A finished task fills the bar only when the task list counts it. The player then earns
/// the gifts that the bar has reached.
/// </summary>
public sealed class DayProgress(Run run, DayModel day)
{
    // The stored share isn't exact, so a gift also counts as reached if only this much is missing, in percent.
    const float Tolerance = .001f;

    readonly MetaDataRepository store = run.Get<MetaDataRepository>();

    public IReadOnlyList<RewardProgressData> Gifts { get; } = GetRewardConfig(day);

    /// <summary>Which share of the day's tasks is counted, from 0 to 1.</summary>
    public float Share => store.GetDayProgress(day.DayNumber);

    public bool IsGiven(RewardProgressData gift) => store.IsRewardGiven(day.DayNumber, gift.Percent);

    /// <summary>Converts a share to percent. A half is rounded to the nearest even number.</summary>
    public static int ToPercent(float share) => (int)MathF.Round(share * 100);

    /// <summary>Whether the bar has reached the gift.</summary>
    public static bool Reaches(float share, RewardProgressData gift) => gift.Percent <= share * 100 + Tolerance;

    bool IsReached(RewardProgressData gift) => Reaches(Share, gift);

    /// <returns>The gifts that the server has sent for this day. Without valid ones, the gifts that come with the game.</returns>
    internal static List<RewardProgressData> GetRewardConfig(DayModel day)
    {
        var days = ABTestRepository.TaskDayRewardConfig.Read<List<DayRewardConfig>>();
        var giftsFromServer = days?.Find(remote => remote.Day == day.DayNumber)?.Rewards;
        bool areValid = giftsFromServer != null && giftsFromServer.TrueForAll(gift => gift.RewardItems != null);
        return areValid ? giftsFromServer! : day.RewardProgressDatas;
    }

    /// <summary>Counts a done task for the day's progress.</summary>
    /// <returns>The gifts that the player has earned with this task.</returns>
    public List<(RewardProgressData Gift, Debt Debt)> CountDoneTask(TaskModel task)
    {
        // A played task is stored as "done" only until it is counted, which happens here.
        store.RemoveFromDone(task);
        store.RemoveFromCurrent(task);
        run.Get<TaskStates>().UpdateTaskList();
        StoreCount(store.GetTotalTaskFinished(day.DayNumber) + 1);

        List<(RewardProgressData, Debt)> earned = [];
        foreach (var gift in Gifts)
        {
            if (IsGiven(gift) || !IsReached(gift)) continue;
            store.SaveRewardGiven(day.DayNumber, gift.Percent);

            // The player gets the rewards when they unpack the gift. Until then, the game owes them: this is the debt.
            var debt = MainContainer.OwedRewards.Owe(TaskReports.DayGift, gift.RewardItems);
            earned.Add((gift, debt));
        }
        return earned;
    }

    /// <summary>
    /// For developers: sets how many tasks are counted. The gifts up to there are marked as given, but the player doesn't get them.
    /// </summary>
    internal void SetCounted(int taskCount)
    {
        StoreCount(taskCount);
        foreach (var gift in Gifts)
        {
            if (IsReached(gift)) store.SaveRewardGiven(day.DayNumber, gift.Percent);
            else store.RemoveRewardGiven(day.DayNumber, gift.Percent);
        }
    }

    void StoreCount(int taskCount)
    {
        store.SetTotalTaskDone(day.DayNumber, taskCount);
        store.SetDayProgress(day.DayNumber, taskCount / (float)Math.Max(1, day.GetTotalTaskCountWhitoutFinishDay()));
    }
}
