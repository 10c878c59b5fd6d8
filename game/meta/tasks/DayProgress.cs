using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>The bar of one day: how many of its tasks are counted, and the gifts that this earns.</summary>
public sealed class DayProgress(Run run, DayModel day)
{
    // A share is stored with less precision than a gift's place needs: 3 of 10 must reach 30.
    const float Tolerance = .001f;

    readonly MetaDataRepository store = run.Get<MetaDataRepository>();

    public IReadOnlyList<RewardProgressData> Gifts { get; } = GetRewardConfig(day);

    /// <summary>0 to 1.</summary>
    public float Share => store.GetDayProgress(day.DayNumber);

    public bool IsGiven(RewardProgressData gift) => store.IsRewardGiven(day.DayNumber, gift.Percent);

    /// <summary>Halves go to the even number.</summary>
    public static int Percent(float share) => (int)MathF.Round(share * 100);

    public static bool Reaches(float share, RewardProgressData gift) => gift.Percent <= share * 100 + Tolerance;

    internal static List<RewardProgressData> GetRewardConfig(DayModel day) =>
        ABTestRepository.TaskDayRewardConfig.Read<List<DayRewardConfig>>()?.Find(remote => remote.Day == day.DayNumber)?.Rewards is { } sent
        && sent.TrueForAll(gift => gift.RewardItems != null) ? sent : day.RewardProgressDatas;

    /// <summary>A done task counts from now on. Its progress, the marks of its gifts and what they owe are saved together.</summary>
    public List<(RewardProgressData Gift, Debt Debt)> Count(TaskModel task)
    {
        store.RemoveFromDone(task);
        store.RemoveFromCurrent(task);
        run.Get<TaskStates>().UpdateTaskList();
        Store(store.GetTotalTaskFinished(day.DayNumber) + 1);
        List<(RewardProgressData, Debt)> earned = [];
        foreach (var gift in Gifts.Where(gift => !IsGiven(gift) && Reaches(Share, gift)))
        {
            store.SaveRewardGiven(day.DayNumber, gift.Percent);
            earned.Add((gift, MainContainer.OwedRewards.Owe(TaskReports.DayGift, gift.RewardItems)));
        }
        return earned;
    }

    /// <summary>For developers: so many tasks count, and the gifts up to there are given without being paid.</summary>
    internal void SetCounted(int done)
    {
        Store(done);
        foreach (var gift in Gifts)
            if (Reaches(Share, gift)) store.SaveRewardGiven(day.DayNumber, gift.Percent);
            else store.RemoveRewardGiven(day.DayNumber, gift.Percent);
    }

    void Store(int done)
    {
        store.SetTotalTaskDone(day.DayNumber, done);
        store.SetDayProgress(day.DayNumber, done / (float)Math.Max(1, day.GetTotalTaskCountWhitoutFinishDay()));
    }
}
