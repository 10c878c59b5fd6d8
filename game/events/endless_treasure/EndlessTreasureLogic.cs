using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>
/// The endless treasure: a row of cards (<see cref="Treasure"/>) with rewards, some free and some for money. The player takes them one
/// after the other. Each period begins with all cards again. The periods follow each other without a gap, at times in UTC.
/// </summary>
public sealed class EndlessTreasureLogic(Run run)
{
    const int MinLastLevel = 51, SecondsPerDay = 86_400, SecondsPerHour = 3_600;

    EndlessTreasureModel? model;

    public static EndlessTreasureLogic Current => Run.Current.Get<EndlessTreasureLogic>();

    /// <summary>The configuration. It is loaded again whenever the map opens.</summary>
    public EndlessTreasureModel Model => model ??= EndlessTreasureModel.Get();

    /// <summary>Whether the treasure's icon is on the map. Decided when the map opens.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Whether the player has taken all cards of this period.</summary>
    public bool IsTreasuresFinished => EndlessTreasurePrefs.TreasureIndex >= Model.treasureConfigs.Count;
    public TimeSpan TimeLeft => TimeSpan.FromSeconds(Math.Clamp(EndlessTreasurePrefs.PeriodEnd - Now, 0, int.MaxValue));

    /// <summary>The time in Unix seconds.</summary>
    double Now => run.Clock.Utc.ToUnixTimeMilliseconds() / 1000.0;
    long PeriodSeconds => (long)Model.GetResetAfterDays() * SecondsPerDay;

    /// <summary>The cards that the player hasn't taken yet. The first one is the one to take next.</summary>
    public Treasure[] GetTreasures()
    {
        List<Treasure> cards = [];
        for (int index = EndlessTreasurePrefs.TreasureIndex; index < Model.treasureConfigs.Count; index++)
        {
            // Players who had paid for something before the period began may get other cards.
            var card = Model.treasureConfigs[index].CardFor(Model.differentForConverted, EndlessTreasurePrefs.HadPaidBeforePeriod);
            cards.Add(card with { Index = index, PeriodStart = EndlessTreasurePrefs.PeriodStart });
        }
        return [.. cards];
    }

    /// <summary>Called whenever the map opens. Finds the current period, and requests the greeting if it is due.</summary>
    public void EnterMap()
    {
        model = null;  // the configuration is loaded again when it is next needed

        ContinuePeriodThatEndedTooEarly();
        if (EndlessTreasurePrefs.Version < Model.version) StartNewVersion();
        else if (IsPeriodWronglyInFuture()) ReplaceByCurrentPeriod();
        if (EndlessTreasurePrefs.HasNeverVisitedMap) PrepareFirstVisit();

        // The server may let the first period begin on a later day. The treasure is hidden until then.
        IsShown = Model.isActive && Now >= EndlessTreasurePrefs.PeriodStart && MainContainer.MetaInventory.LastLevel >= MinLastLevel;
        if (IsShown) BeginNextPeriodIfOver();
        if (!Model.isActive) NotificationController.NotifIdEndless.Cancel();
        UpdateGreeting();
    }

    /// <summary>Stores whether the player has paid for something before. The cards may depend on it.</summary>
    static void PrepareFirstVisit()
    {
        EndlessTreasurePrefs.HadPaidBeforePeriod = SODatabase.IsPlayerConverted();
        EndlessTreasurePrefs.HasNeverVisitedMap = false;
    }

    /// <summary>Continues a period that ended too early because the clock was wrong.</summary>
    static void ContinuePeriodThatEndedTooEarly()
    {
        int takenCards = EndlessTreasurePrefs.TreasureIndex;
        bool wasClockSetBack = EndlessTreasurePrefs.WasClockSetBack;
        bool isContinued = EndlessTreasurePrefs.Period.TryReopen();
        if (isContinued) KeepTakenCards(takenCards, wasClockSetBack);
    }

    /// <summary>Called when an earlier period continues. Nobody gets the same cards twice by setting the clock back and forth.</summary>
    static void KeepTakenCards(int takenCards, bool wasClockSetBack)
    {
        // The stored values are already those of the earlier period, in which the clock can have been set back too.
        bool sharesCards = wasClockSetBack || EndlessTreasurePrefs.WasClockSetBack;
        if (sharesCards) EndlessTreasurePrefs.TreasureIndex = Math.Max(EndlessTreasurePrefs.TreasureIndex, takenCards);
    }

    /// <summary>
    /// Called when the server has sent a configuration with a higher version. Periods then count from its start time. Cards that the player
    /// has taken stay taken.
    /// </summary>
    void StartNewVersion()
    {
        EndlessTreasurePrefs.Version = Model.version;

        // If the server sends milliseconds instead of seconds, the number isn't a valid date and would crash the game.
        SetPeriod(Math.Clamp(Model.startTime, 0, uint.MaxValue));
    }

    /// <summary>
    /// Whether the stored period lies in the future because the clock was set back. Only the first period of a version may rightly do so.
    /// </summary>
    bool IsPeriodWronglyInFuture() => EndlessTreasurePrefs.PeriodEnd - Now > PeriodSeconds && Model.startTime <= Now;

    /// <summary>
    /// Called when the clock was set back and the stored period therefore lies in the future. Replaces the stored period by the one that is
    /// running now. Cards that the player has taken stay taken, and the treasure's dialog doesn't open by itself twice within a day.
    /// </summary>
    void ReplaceByCurrentPeriod()
    {
        int takenCards = EndlessTreasurePrefs.TreasureIndex;
        long lastTimeSeen = EndlessTreasurePrefs.LastTimeSeen;
        EndlessTreasurePrefs.Period.End();  // deletes both values
        EndlessTreasurePrefs.TreasureIndex = takenCards;
        EndlessTreasurePrefs.LastTimeSeen = lastTimeSeen;
        EndlessTreasurePrefs.WasClockSetBack = true;

        long startOfFirstPeriod = Model.startTime;
        long passedPeriods = (long)(Now - startOfFirstPeriod) / PeriodSeconds;
        SetPeriod(startOfFirstPeriod + passedPeriods * PeriodSeconds);
    }

    /// <summary>If the last period is over, a new one begins. The player can take all cards again.</summary>
    public void BeginNextPeriodIfOver()
    {
        long lastEnd = EndlessTreasurePrefs.PeriodEnd;
        double secondsSinceEnd = Now - lastEnd;
        if (secondsSinceEnd <= 0) return;
        EndlessTreasurePrefs.Period.End();
        EndlessTreasurePrefs.HadPaidBeforePeriod = SODatabase.IsPlayerConverted();

        // Whole periods may have passed since the player's last visit. Example: two and a half periods after the last end, the third is
        // running, and two were missed.
        long runningPeriod = (long)Math.Ceiling(secondsSinceEnd / PeriodSeconds);
        long missedPeriods = runningPeriod - 1;
        long newStart = lastEnd + missedPeriods * PeriodSeconds;
        SetPeriod(newStart);
        EndlessTreasurePrefs.TreasureIndex = 0;
        EndlessTreasurePrefs.LastTimeSeen = 0;
    }

    /// <summary>Stores the period and schedules the notification before its end.</summary>
    /// <param name="start">In Unix seconds.</param>
    void SetPeriod(long start)
    {
        long end = start + PeriodSeconds;
        EndlessTreasurePrefs.PeriodStart = start;
        EndlessTreasurePrefs.PeriodEnd = end;

        // PeriodStart and PeriodEnd are deleted when the period ends. Period keeps the dates, so that TryReopen can continue a period that
        // a wrong clock has ended too early.
        EndlessTreasurePrefs.Period.Begin(DateTimeOffset.FromUnixTimeSeconds(start), DateTimeOffset.FromUnixTimeSeconds(end));

        double secondsUntilReminder = end - (double)Model.notificationHoursBeforeEndTime * SecondsPerHour - Now;
        bool isOver = secondsUntilReminder <= 0;
        bool isStartWrong = secondsUntilReminder > int.MaxValue;  // 68 years: the server has sent a wrong start time
        if (isOver || isStartWrong)
        {
            NotificationController.NotifIdEndless.Cancel();
            return;
        }
        var reminderTime = run.Clock.Now.AddSeconds(secondsUntilReminder);
        NotificationController.NotifIdEndless.Replace(NotificationHelper.CreateEndlessTreasure(reminderTime));
    }

    /// <summary>The treasure greets the player once a day, as long as at least two cards are left.</summary>
    void UpdateGreeting()
    {
        bool wasSeenToday = Now - EndlessTreasurePrefs.LastTimeSeen <= SecondsPerDay - 1;
        bool areTwoCardsLeft = EndlessTreasurePrefs.TreasureIndex < Model.treasureConfigs.Count - 1;
        if (IsShown && !wasSeenToday && areTwoCardsLeft) MetaPopupWrapper.RequestToShowPopup(PopupName.EndlessTreasurePopup);
        else CancelGreeting();
    }

    /// <summary>Called when the treasure's dialog opens. The next greeting comes after a day.</summary>
    public void MarkAsSeen()
    {
        EndlessTreasurePrefs.LastTimeSeen = (long)Now;
        CancelGreeting();
    }

    static void CancelGreeting() => MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.EndlessTreasurePopup));
}
