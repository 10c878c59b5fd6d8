using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Events;

/// <summary>The fair: whether it runs, and the placing of its decorations. It keeps the configuration that it found at its first use.</summary>
public sealed class DecorationEventContainer
{
    bool isActive, isInitializationDone;

    public DecorationEventContainer()
    {
        DecorationEventConfig = DecorationEventConfig.InForce();
        Prefs = new(DecorationEventConfig.decorationID) { LongestPeriod = TimeSpan.FromDays(Rule.eventDuration) };
        Offer = new(this);
        Reports = new(DecorationEventConfig.decorationEventAnalyticsConfig, Prefs);
    }

    public static DecorationEventContainer Current => Run.Current.Get<DecorationEventContainer>();

    public DecorationEventConfig DecorationEventConfig { get; }
    public DecorationEventPrefs Prefs { get; }
    public DecorationEventSpecialOfferChecker Offer { get; }
    internal DecorationEventAnalytics Reports { get; }

    /// <summary>Its period is open, and its opening scene has been played.</summary>
    public bool IsCurrentlyActivated => isActive && isInitializationDone;
    public bool IsStartTaskDue => isActive && !Prefs.IsStartingTaskShown;
    public TimeSpan TimeLeft => Prefs.FinishTime - Now ?? default;

    /// <summary>All of it stands: a running period goes on to its end, and no other follows.</summary>
    public bool IsComplete => Enumerable.Range(0, DecorationEventConfig.Steps.Count).All(Prefs.HasItemPlacedIndex);

    static DateTimeOffset Now => Run.Current.Clock.Now;
    DecorationEventActivationConfig Rule => DecorationEventConfig.decorationEventActivationConfig;

    /// <summary>At every entry of the map.</summary>
    public void Check()
    {
        var now = Now;
        CheckForEnd(now);
        CheckConditionsForEventActivation(now);
        Follow();
    }

    /// <summary>The opening scene has been played.</summary>
    public void Introduced()
    {
        Reports.CheckForSentAndLogStarted();
        isInitializationDone = Prefs.IsStartingTaskShown = true;
        Follow();
    }

    /// <summary>For developers: the next entry of the map opens it again, scene and all.</summary>
    public void Clear()
    {
        isActive = isInitializationDone = Prefs.IsActive = Prefs.IsStartingTaskShown = false;
        Follow();
    }

    void Follow()
    {
        if (IsCurrentlyActivated) DecorationEventConfig.decorationEventCurrencyConfig.SwitchOn(drops: !IsComplete);
        Offer.Check();
        new DecorationEventReminders(this, Now).CheckForNotification();
    }

    /// <summary>It only reports: the period is closed by the other check.</summary>
    void CheckForEnd(DateTimeOffset now)
    {
        if (Prefs.IsEventClaimed || !Prefs.IsStartingTaskShown || !(now > Prefs.FinishTime)) return;
        Reports.CheckForSentAndLogFinished();
        Prefs.MarkEventClaimed();
    }

    /// <summary>A period that has ended is followed by a new one, for as long as the fair is switched on and has something left.</summary>
    void CheckConditionsForEventActivation(DateTimeOffset now)
    {
        if (!IsAvailable(now) || (Prefs.IsActive ? now > Prefs.FinishTime : IsComplete)) isActive = false;
        else if (Prefs.IsActive) (isActive, isInitializationDone) = (true, Prefs.IsStartingTaskShown);
        else (isActive, Prefs.StartTime, Prefs.FinishTime) = (true, now, now.AddDays(Rule.eventDuration));
        if (isActive && Prefs.FinishTime > Rule.Closes) Prefs.FinishTime = Rule.Closes;
        if (Prefs.IsActive != isActive) Prefs.IsActive = isActive;
    }

    bool IsAvailable(DateTimeOffset now)
    {
        double began = (Prefs.StartTime ?? now).ToUnixTimeMilliseconds() / 1000.0;
        return Rule.isActive && now < Rule.Closes && MainContainer.MetaInventory.LastLevel >= Rule.activationMinimumLevel
            && began > Rule.startTime && began < Rule.finishTime
            && Run.Current.Get<TaskStates>().HasReached(Rule.activationMinimumDay, Rule.activationMinimumTask);
    }

    public bool CanPlace(int index) => !Prefs.HasItemPlacedIndex(index) && CurrencyCollectionPref.CurrencyCollectedPoint >= DecorationEventConfig.Steps[index].amount;

    /// <summary>Price, mark, count, gift and the owed scene are stored together: what follows is only the show.</summary>
    /// <returns>Null: it stands already, or costs too much.</returns>
    public Placement? Place(int index)
    {
        if (!CanPlace(index)) return null;
        var step = DecorationEventConfig.Steps[index];
        var scene = step.GetPlacementTask();
        CurrencyCollectionPref.CurrencyCollectedPoint -= step.amount;
        Prefs.SetItemPlacedIndex(index);
        int count = ++Prefs.CollectedMapItemCount;
        var ledger = MainContainer.OwedRewards;
        ledger.Owe(null, new RewardItem(RewardType.Cosmetic, 1) { TaskModel = scene });
        var gift = ledger.Owe(DecorationEventAnalytics.Gift, DecorationEventConfig.Gifts.Where(gift => gift.giftPlacement == count).SelectMany(gift => gift.rewardItems));
        Reports.ItemPlaced(index);
        if (IsComplete)
        {
            Reports.CheckForSentAndLogFinished();
            Follow();  // nothing is left to buy: no blossom falls in the next level, none is sold, and no reminder comes
        }
        return new(scene, gift);
    }
}

/// <param name="Gift">Owed already; paid where this one earns none.</param>
public sealed record Placement(TaskModel Scene, Debt Gift);
