using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The rules of beginner's luck, an event of some hours. The player gets medals for levels that are won at the first attempt. The medals
/// fill one chest (a "milestone" of the configuration) after the other. Losing a level empties the current chest.
/// </summary>
public sealed class BeginnersLuckLogic
{
    public BeginnersLuckModel Config { get => field ??= BeginnersLuckModel.Load(); private set; }

    public bool IsActive
    {
        get
        {
            var now = LocalTime.Now;
            return BeginnersLuckPrefs.StartTime.Value <= now && now <= BeginnersLuckPrefs.EndTime.Value;
        }
    }

    public bool IsPlayerReachedEnd => BeginnersLuckPrefs.CurrentChestIndex >= Config.milestones.Count;

    /// <summary>Whether the event is running and the player hasn't filled its last chest yet.</summary>
    public bool HasChestToFill => IsActive && !IsPlayerReachedEnd;

    public int MedalCount => BeginnersLuckPrefs.MedalCount;

    /// <summary>Whether the player has already tried this level. Winning it then brings no medals.</summary>
    public static bool WasTried(int level) => BeginnersLuckPrefs.LastLevelAttempt is { Attempts: > 0 } last && last.Level == level;

    /// <summary>How many medals the player loses by losing the level.</summary>
    public int MedalsAtStake => HasChestToFill ? MedalCount : 0;

    public TimeSpan TimeLeft => TimeUtil.AtLeastZero(-BeginnersLuckPrefs.EndTime.Age);
    static bool HasEndPassed => BeginnersLuckPrefs.EndTime.Age >= TimeSpan.Zero;

    public void PrintRemainingTime() => Host.Run.Current.Note($"beginnersLuckRemainingTime:{TimeLeft}");

    /// <summary>
    /// Called when the map or the pre-level panel opens. Ends the event when its time is up, and starts it on its weekdays.
    /// </summary>
    public void StartOrEndIfDue()
    {
        Config = BeginnersLuckModel.Load();  // the server may have sent a new one
        bool isEnabled = ABTestRepository.BeginnersLuckActivision.IsOn;

        // If a wrong clock has ended the event too early, it continues with the same chests.
        if (isEnabled) BeginnersLuckPrefs.Period.TryReopen();

        if (!isEnabled || HasEndPassed) BeginnersLuckPrefs.Period.End();
        if (isEnabled && !IsActive) ActivateByWeekday();

        // Once the event is over or all chests are filled, the introduction isn't shown any more.
        if (!HasChestToFill) MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.BeginnersLuckIntroduction));
    }

    /// <summary>Starts the event if it runs now by the weekdays of its configuration.</summary>
    void ActivateByWeekday()
    {
        int nextLevel = MainContainer.MetaInventory.LastLevel;  // the last level that is open, which the player plays next
        bool hasWonActivationLevel = nextLevel > Config.activionLevel;
        if (!hasWonActivationLevel) return;

        var now = LocalTime.Now;
        var latestEntry = Config.activisonDayAndHour.MinBy(DaysSince)!;
        var startDay = now.Date.AddDays(-DaysSince(latestEntry));
        var start = startDay + latestEntry.startHour.GetTimeSpan();
        var end = start + latestEntry.activeDuration.GetTimeSpan();
        if (now < start) return;  // it starts later today
        if (now > end) return;
        BeginPeriod(startDay, end);  // the start is stored as a date, without the hour

        int DaysSince(ActivisonDayAndHour entry) => TimeUtil.DaysBetween(entry.activiosnDay, now.DayOfWeek);
    }

    /// <summary>Starts the event now. It runs as many hours as the first entry of the configuration says.</summary>
    public void ActivateNow()
    {
        var start = LocalTime.Now;
        var end = start.AddHours(Config.activisonDayAndHour[0].activeDuration.hours);
        BeginPeriod(start, end);

        // One notification tells the player about the new event, and another one that it ends soon.
        var startReminderTime = LocalTime.At(start.AddHours(3));
        NotificationController.NotifIdBeginnersLuckStart.Replace(NotificationHelper.CreateStartBeginnersLuck(startReminderTime));
        var endReminderTime = LocalTime.At(end.AddHours(-4));
        NotificationController.NotifIdBeginnersLuckEnd.Replace(NotificationHelper.CreateEndBeginnersLuck(endReminderTime));
    }

    static void BeginPeriod(DateTime start, DateTime end)
    {
        BeginnersLuckPrefs.StartTime.Set(start);
        BeginnersLuckPrefs.EndTime.Set(end);
        BeginnersLuckPrefs.Period.Begin(LocalTime.At(start), LocalTime.At(end));
        MetaPopupWrapper.RequestToShowPopup(PopupName.BeginnersLuckIntroduction);
    }

    /// <summary>Called when a level starts. That counts as an attempt, even if the player leaves without a move.</summary>
    public void OnLevelStart(int level)
    {
        if (!HasChestToFill) return;
        var last = BeginnersLuckPrefs.LastLevelAttempt;
        int earlierAttempts = last.Level == level ? last.Attempts : 0;
        BeginnersLuckPrefs.LastLevelAttempt = new(level, earlierAttempts + 1);
    }

    /// <summary>
    /// Called when the player has won a level. A win at the first attempt adds medals to the current chest. If that fills the chest, the
    /// player is owed its rewards, and the medals that are left over go into the next chest.
    /// </summary>
    /// <returns>Null if the event isn't running, or if all chests are filled.</returns>
    public LuckWin? OnWin(int level, DifficultyUi difficulty)
    {
        // Winning the activation level starts the event, whatever the weekday.
        if (!IsActive && level == Config.activionLevel && ABTestRepository.BeginnersLuckActivision.IsOn) ActivateNow();
        if (!HasChestToFill) return null;

        int chestIndex = BeginnersLuckPrefs.CurrentChestIndex;
        int medalsBefore = MedalCount;
        var attempt = BeginnersLuckPrefs.LastLevelAttempt;
        bool isFirstAttempt = attempt.Level == level && attempt.Attempts == 1;
        int wonMedals = isFirstAttempt ? Math.Max(0, Config.MedalsFor(difficulty)) : 0;
        int medalsAfter = medalsBefore + wonMedals;

        var chest = Config.milestones[chestIndex];
        var win = new LuckWin(chestIndex, medalsBefore, Math.Min(medalsAfter, chest.medalCount));
        BeginnersLuckPrefs.MedalCount = medalsAfter;
        BeginnersLuckPrefs.LastLevelAttempt = new();  // the level is won, so its attempts no longer count
        if (medalsAfter < chest.medalCount) return win;

        // The chest is full.
        BeginnersLuckPrefs.MedalCount = medalsAfter - chest.medalCount;
        BeginnersLuckPrefs.CurrentChestIndex = chestIndex + 1;
        var gift = MainContainer.OwedRewards.Owe(source: new("BeginnersLuck", "BeginnersLuck"), chest.Rewards());
        return win with { Gift = gift };
    }

    /// <summary>Called when the player has finally lost the level.</summary>
    public void OnLevelLose()
    {
        if (HasChestToFill) BeginnersLuckPrefs.MedalCount = 0;
    }
}

/// <summary>
/// What a win has changed in the chest that was being filled. The win dialog shows this record and not the stored state, because the stored
/// chest may already be the next one.
/// </summary>
/// <param name="MedalsAfter">At most as many as fill the chest.</param>
public sealed record LuckWin(int ChestIndex, int MedalsBefore, int MedalsAfter)
{
    /// <summary>The rewards from the chest. Null if the chest isn't full.</summary>
    public Debt? Gift { get; init; }
}
