using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Levels won at the first try bring medals, which fill one chest after the other; a lost level empties the chest.</summary>
public sealed class BeginnersLuckLogic
{
    public BeginnersLuckModel Config { get => field ??= BeginnersLuckModel.Load(); private set; }

    public bool IsActive => LocalTime.Now is var now && BeginnersLuckPrefs.StartTime.Value <= now && now <= BeginnersLuckPrefs.EndTime.Value;
    public bool IsPlayerReachedEnd => BeginnersLuckPrefs.CurrentMilestone >= Config.milestones.Count;

    /// <summary>It runs, and has a chest left.</summary>
    public bool Counts => IsActive && !IsPlayerReachedEnd;

    public int MedalCount => BeginnersLuckPrefs.MedalCount;

    /// <summary>It brings no medals any more.</summary>
    public static bool WasTried(int level) => BeginnersLuckPrefs.LastLevelAttempt is { Attempts: > 0 } last && last.Level == level;

    /// <summary>What losing the level would take.</summary>
    public int MedalsAtStake => Counts ? MedalCount : 0;

    public TimeSpan TimeLeft => TimeUtil.AtLeastZero(-BeginnersLuckPrefs.EndTime.Age);

    public void PrintRemainingTime() => Host.Run.Current.Note($"beginnersLuckRemainingTime:{TimeLeft}");

    /// <summary>Ends a window that is over, and opens today's.</summary>
    public void Check()
    {
        Config = BeginnersLuckModel.Load();
        bool isOn = ABTestRepository.BeginnersLuckActivision.IsOn;
        if (isOn) BeginnersLuckPrefs.Period.TryReopen();
        if (!isOn || BeginnersLuckPrefs.EndTime.Age >= TimeSpan.Zero) BeginnersLuckPrefs.Period.End();
        if (isOn && !IsActive) ActivateByWeekday();
        if (!Counts) MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.BeginnersLuckIntroduction));
    }

    /// <summary>Only the latest of its weekdays is looked at, even where an earlier window is still open.</summary>
    void ActivateByWeekday()
    {
        if (MainContainer.MetaInventory.LastLevel <= Config.activionLevel) return;
        var now = LocalTime.Now;
        var entry = Config.activisonDayAndHour.MinBy(DaysSince)!;
        var day = now.Date.AddDays(-DaysSince(entry));
        var start = day + entry.startHour.GetTimeSpan();
        var end = start + entry.activeDuration.GetTimeSpan();
        if (start <= now && now <= end) Open(day, end);

        int DaysSince(ActivisonDayAndHour one) => TimeUtil.DaysBetween(one.activiosnDay, now.DayOfWeek);
    }

    public void ActivateNow()
    {
        var start = LocalTime.Now;
        var end = start.AddHours(Config.activisonDayAndHour[0].activeDuration.hours);
        Open(start, end);
        NotificationController.NotifIdBeginnersLuckStart.Replace(NotificationHelper.CreateStartBeginnersLuck(LocalTime.At(start.AddHours(3))));
        NotificationController.NotifIdBeginnersLuckEnd.Replace(NotificationHelper.CreateEndBeginnersLuck(LocalTime.At(end.AddHours(-4))));
    }

    static void Open(DateTime start, DateTime end)
    {
        BeginnersLuckPrefs.StartTime.Set(start);
        BeginnersLuckPrefs.EndTime.Set(end);
        BeginnersLuckPrefs.Period.Begin(LocalTime.At(start), LocalTime.At(end));
        MetaPopupWrapper.RequestToShowPopup(PopupName.BeginnersLuckIntroduction);
    }

    public void OnLevelStart(int level)
    {
        var last = BeginnersLuckPrefs.LastLevelAttempt;
        if (Counts) BeginnersLuckPrefs.LastLevelAttempt = new(level, last.Level == level ? last.Attempts + 1 : 1);
    }

    /// <summary>A chest that the win fills is owed, and what is left over lies in the next one.</summary>
    /// <returns>Null: there is no chest to show.</returns>
    public LuckWin? OnWin(int level, DifficultyUi difficulty)
    {
        if (!IsActive && level == Config.activionLevel && ABTestRepository.BeginnersLuckActivision.IsOn) ActivateNow();
        if (!Counts) return null;
        var (index, before, tries) = (BeginnersLuckPrefs.CurrentMilestone, MedalCount, BeginnersLuckPrefs.LastLevelAttempt);
        int after = before + (tries == new LevelAttempt(level, 1) ? Math.Max(0, Config.MedalsFor(difficulty)) : 0);
        var chest = Config.milestones[index];
        var win = new LuckWin(index, before, Math.Min(after, chest.medalCount));
        (BeginnersLuckPrefs.MedalCount, BeginnersLuckPrefs.LastLevelAttempt) = (after, new());
        if (after < chest.medalCount) return win;
        (BeginnersLuckPrefs.MedalCount, BeginnersLuckPrefs.CurrentMilestone) = (after - chest.medalCount, index + 1);
        return win with { Gift = MainContainer.OwedRewards.Owe(new("BeginnersLuck", "BeginnersLuck"), chest.Rewards()) };
    }

    public void OnLevelLose()
    {
        if (Counts) BeginnersLuckPrefs.MedalCount = 0;
    }
}

/// <summary>What a win did to the chest that was being filled. The win's steps go by this: the stored chest may be the next one.</summary>
public sealed record LuckWin(int Chest, int MedalsBefore, int MedalsAfter)
{
    /// <summary>Null unless the chest is full.</summary>
    public Debt? Gift { get; init; }
}
