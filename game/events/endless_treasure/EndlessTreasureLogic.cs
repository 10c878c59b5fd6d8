using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>The treasure's periods, which go by UTC, and the chain of the present one.</summary>
public sealed class EndlessTreasureLogic(Run run)
{
    const int LastLevelWithout = 50, SecondsADay = 86_400, SecondsAnHour = 3_600;

    EndlessTreasureModel? model;

    public static EndlessTreasureLogic Current => Run.Current.Get<EndlessTreasureLogic>();

    /// <summary>Read anew at each entry of the map.</summary>
    public EndlessTreasureModel Model => model ??= EndlessTreasureModel.Get();

    /// <summary>As the last entry of the map found it.</summary>
    public bool IsShown { get; private set; }
    public bool IsTreasuresFinished => EndlessTreasurePrefs.TreasureIndex >= Model.treasureConfigs.Count;
    public TimeSpan TimeLeft => TimeSpan.FromSeconds(Math.Clamp(EndlessTreasurePrefs.PeriodEnd - Now, 0, int.MaxValue));

    double Now => run.Clock.Utc.ToUnixTimeMilliseconds() / 1000.0;
    long PeriodSeconds => (long)Model.GetResetAfterDays() * SecondsADay;

    /// <summary>The cards that are left, the front one first.</summary>
    public Treasure[] GetTreasures() =>
    [
        .. Model.treasureConfigs.Index().Skip(EndlessTreasurePrefs.TreasureIndex).Select(card =>
            card.Item.For(Model.differentForConverted, EndlessTreasurePrefs.ConvertedForPeriod) with { Index = card.Index, Period = EndlessTreasurePrefs.PeriodStart }),
    ];

    public void EnterMap()
    {
        model = null;
        ReopenLast();
        if (EndlessTreasurePrefs.Version < Model.version) Anchor();
        else if (EndlessTreasurePrefs.PeriodEnd - Now > PeriodSeconds && Model.startTime <= Now) ReturnToPresent();
        if (EndlessTreasurePrefs.FirstTimeSeen) (EndlessTreasurePrefs.ConvertedForPeriod, EndlessTreasurePrefs.FirstTimeSeen) = (SODatabase.IsPlayerConverted(), false);
        IsShown = Model.isActive && Now >= EndlessTreasurePrefs.PeriodStart && MainContainer.MetaInventory.LastLevel > LastLevelWithout;
        if (IsShown) RestartEndless();
        if (!Model.isActive) NotificationController.NotifIdEndless.Cancel();
        TryToShowPopup();
    }

    static void ReopenLast()
    {
        var (taken, isCarriedOver) = (EndlessTreasurePrefs.TreasureIndex, EndlessTreasurePrefs.IsCarriedOver);
        if (EndlessTreasurePrefs.Period.TryReopen() && (isCarriedOver || EndlessTreasurePrefs.IsCarriedOver))
            EndlessTreasurePrefs.TreasureIndex = Math.Max(EndlessTreasurePrefs.TreasureIndex, taken);
    }

    /// <summary>The player's place in the chain stays. The server's number is cut to a valid date: milliseconds instead of seconds would stop the game.</summary>
    void Anchor()
    {
        EndlessTreasurePrefs.Version = Model.version;
        SetPeriod(Math.Clamp(Model.startTime, 0, uint.MaxValue));
    }

    /// <summary>From a period that a wrong clock has begun. What was taken from its chain is taken from this one's.</summary>
    void ReturnToPresent()
    {
        var (taken, seen) = (EndlessTreasurePrefs.TreasureIndex, EndlessTreasurePrefs.LastTimeSeen);
        EndlessTreasurePrefs.Period.End();
        (EndlessTreasurePrefs.TreasureIndex, EndlessTreasurePrefs.LastTimeSeen, EndlessTreasurePrefs.IsCarriedOver) = (taken, seen, true);
        SetPeriod(Model.startTime + (long)(Now - Model.startTime) / PeriodSeconds * PeriodSeconds);
    }

    /// <summary>When the period is over: on to the one that holds now, with a new chain.</summary>
    public void RestartEndless()
    {
        double over = Now - EndlessTreasurePrefs.PeriodEnd;
        if (over <= 0) return;
        long end = EndlessTreasurePrefs.PeriodEnd;
        EndlessTreasurePrefs.Period.End();
        EndlessTreasurePrefs.ConvertedForPeriod = SODatabase.IsPlayerConverted();
        SetPeriod(end + ((long)Math.Ceiling(over / PeriodSeconds) - 1) * PeriodSeconds);
        (EndlessTreasurePrefs.TreasureIndex, EndlessTreasurePrefs.LastTimeSeen) = (0, 0);
    }

    void SetPeriod(long start)
    {
        (EndlessTreasurePrefs.PeriodStart, EndlessTreasurePrefs.PeriodEnd) = (start, start + PeriodSeconds);
        EndlessTreasurePrefs.Period.Begin(DateTimeOffset.FromUnixTimeSeconds(start), DateTimeOffset.FromUnixTimeSeconds(start + PeriodSeconds));
        double untilReminder = start + PeriodSeconds - (double)Model.notificationHoursBeforeEndTime * SecondsAnHour - Now;
        if (untilReminder is <= 0 or > int.MaxValue) NotificationController.NotifIdEndless.Cancel();
        else NotificationController.NotifIdEndless.Replace(NotificationHelper.CreateEndlessTreasure(run.Clock.Now.AddSeconds(untilReminder)));
    }

    /// <summary>Once a day, while at least two cards are left.</summary>
    void TryToShowPopup()
    {
        bool isDue = Now - EndlessTreasurePrefs.LastTimeSeen > SecondsADay - 1 && EndlessTreasurePrefs.TreasureIndex < Model.treasureConfigs.Count - 1;
        if (IsShown && isDue) MetaPopupWrapper.RequestToShowPopup(PopupName.EndlessTreasurePopup);
        else WithdrawGreeting();
    }

    public void Seen()
    {
        EndlessTreasurePrefs.LastTimeSeen = (long)Now;
        WithdrawGreeting();
    }

    static void WithdrawGreeting() => MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.EndlessTreasurePopup));
}
