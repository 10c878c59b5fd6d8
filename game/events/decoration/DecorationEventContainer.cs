using Wemble.Inventory;
using Wemble.Meta;

namespace Wemble.Events;

/// <summary>
/// The fair: levels drop blossoms, and the player buys decorations for the garden with them. This class knows whether the fair is open, and
/// places the decorations. The configuration is loaded once in a run.
/// </summary>
public sealed class DecorationEventContainer
{
    /// <summary>Whether the player's period is running. False until <see cref="OpenOrClose"/> has checked it in this run.</summary>
    bool isPeriodRunning;

    /// <summary>
    /// Whether a new period has begun just now for a player who knows the fair. Its stall then opens when the map opens the next time.
    /// </summary>
    bool opensNextTime;

    public DecorationEventContainer()
    {
        DecorationEventConfig = DecorationEventConfig.Load();
        Prefs = new(DecorationEventConfig.decorationID) { LongestPeriod = TimeSpan.FromDays(ActivationConfig.eventDuration) };
        Offer = new(this);
        Reports = new(DecorationEventConfig.decorationEventAnalyticsConfig, Prefs);
    }

    public static DecorationEventContainer Current => Run.Current.Get<DecorationEventContainer>();

    public DecorationEventConfig DecorationEventConfig { get; }
    public DecorationEventPrefs Prefs { get; }
    public DecorationEventSpecialOfferChecker Offer { get; }
    internal DecorationEventAnalytics Reports { get; }

    /// <summary>Whether the fair is open for the player. It opens with a scene, and isn't open before that scene was shown.</summary>
    public bool IsCurrentlyActivated => isPeriodRunning && !opensNextTime && Prefs.IsStartingTaskShown;
    public bool IsStartTaskDue => isPeriodRunning && !Prefs.IsStartingTaskShown;
    public TimeSpan TimeLeft => Prefs.FinishTime - Now ?? TimeSpan.Zero;

    /// <summary>
    /// Whether the player has placed all decorations. The fair then stays open until the player's period ends, and doesn't open again.
    /// </summary>
    public bool IsComplete => Enumerable.Range(0, DecorationEventConfig.Steps.Count).All(Prefs.HasItemPlacedIndex);

    static DateTimeOffset Now => Run.Current.Clock.Now;
    DecorationEventActivationConfig ActivationConfig => DecorationEventConfig.decorationEventActivationConfig;

    /// <summary>Opens or closes the fair if it is time. Called whenever the map opens.</summary>
    public void OpenOrClose()
    {
        var now = Now;
        CheckForEnd(now);
        CheckConditionsForEventActivation(now);
        UpdateCurrencyOfferAndReminders();
    }

    /// <summary>
    /// Reports the end of the fair when the player's period is over. <see cref="CheckConditionsForEventActivation"/> then closes the fair.
    /// </summary>
    void CheckForEnd(DateTimeOffset now)
    {
        if (Prefs.IsEventClaimed || !Prefs.IsStartingTaskShown) return;
        bool isOver = now > Prefs.FinishTime;
        if (!isOver) return;
        Reports.CheckForSentAndLogFinished();
        Prefs.MarkEventClaimed();
    }

    /// <summary>Opens or closes the fair for the player.</summary>
    void CheckConditionsForEventActivation(DateTimeOffset now)
    {
        bool wasRunning = Prefs.IsActive;
        isPeriodRunning = IsAvailable(now) && CanContinueOrBegin(now);
        opensNextTime = isPeriodRunning && !wasRunning && Prefs.IsStartingTaskShown;
        if (isPeriodRunning)
        {
            if (!wasRunning) SetDatesOfNewPeriod(now);

            var endForEverybody = ActivationConfig.EndForEverybody;
            if (Prefs.FinishTime > endForEverybody) Prefs.FinishTime = endForEverybody;
        }
        bool hasOpenedOrClosed = isPeriodRunning != wasRunning;
        if (hasOpenedOrClosed) Prefs.IsActive = isPeriodRunning;
    }

    /// <summary>
    /// Whether this player can have the fair now. The player must have come far enough in the game. Each player has a period of their own,
    /// which must begin between startTime and finishTime, and ends at EndForEverybody at the latest.
    /// </summary>
    bool IsAvailable(DateTimeOffset now)
    {
        var periodStart = Prefs.StartTime ?? now;  // if the player has had no period yet, it would begin now
        double startSeconds = periodStart.ToUnixTimeMilliseconds() / 1000.0;  // the configuration contains Unix seconds
        bool beginsInTime = startSeconds > ActivationConfig.startTime && startSeconds < ActivationConfig.finishTime;

        if (!ActivationConfig.isActive || now >= ActivationConfig.EndForEverybody) return false;
        if (MainContainer.MetaInventory.LastLevel < ActivationConfig.activationMinimumLevel) return false;
        if (!beginsInTime) return false;
        return Run.Current.Get<TaskStates>().HasReached(ActivationConfig.activationMinimumDay, ActivationConfig.activationMinimumTask);
    }

    /// <summary>A running period continues until its end. A new one begins only if there are decorations left.</summary>
    bool CanContinueOrBegin(DateTimeOffset now)
    {
        if (!Prefs.IsActive) return !IsComplete;
        var finish = Prefs.FinishTime;
        return finish == null || now <= finish;
    }

    void SetDatesOfNewPeriod(DateTimeOffset now)
    {
        Prefs.StartTime = now;
        Prefs.FinishTime = now.AddDays(ActivationConfig.eventDuration);
    }

    /// <summary>Called when the opening scene was played.</summary>
    public void OnStartTaskShown()
    {
        Reports.CheckForSentAndLogStarted();
        Prefs.IsStartingTaskShown = true;
        UpdateCurrencyOfferAndReminders();
    }

    /// <summary>For developers: closes the fair. It opens again with its opening scene when the map opens the next time.</summary>
    public void Clear()
    {
        Prefs.IsStartingTaskShown = false;
        Prefs.IsActive = false;
        isPeriodRunning = false;
        UpdateCurrencyOfferAndReminders();
    }

    void UpdateCurrencyOfferAndReminders()
    {
        if (IsCurrentlyActivated) DecorationEventConfig.decorationEventCurrencyConfig.SwitchOn();
        Offer.Check();
        new DecorationEventReminders(this, Now).CheckForNotification();
    }

    /// <summary>Whether the player has enough blossoms for this decoration and hasn't placed it yet.</summary>
    public bool CanPlace(int index)
    {
        if (Prefs.HasItemPlacedIndex(index)) return false;
        return CurrencyCollectionPref.CurrencyCollectedPoint >= DecorationEventConfig.Steps[index].amount;
    }

    /// <summary>
    /// Buys a decoration and places it in the garden. Everything is saved at once: the price, the decoration, the gift, and the scene that
    /// the player hasn't seen yet. The animations afterwards change nothing.
    /// </summary>
    /// <returns>Null if the decoration is already placed, or costs more blossoms than the player has.</returns>
    public Placement? BuyAndPlace(int index)
    {
        if (!CanPlace(index)) return null;
        var step = DecorationEventConfig.Steps[index];
        var scene = step.GetPlacementTask();
        CurrencyCollectionPref.CurrencyCollectedPoint -= step.amount;
        Prefs.SetItemPlacedIndex(index);
        int placedCount = Prefs.CollectedMapItemCount + 1;
        Prefs.CollectedMapItemCount = placedCount;

        // The scene is stored with the owed rewards until the player has seen it.
        var owedRewards = MainContainer.OwedRewards;
        owedRewards.Owe(source: null, new RewardItem(RewardType.Cosmetic, 1) { TaskModel = scene });

        var reachedGift = DecorationEventConfig.Gifts.Find(gift => gift.giftPlacement == placedCount);
        var owedGift = owedRewards.Owe(source: null, reachedGift?.rewardItems ?? []);

        Reports.ItemPlaced(index);
        if (IsComplete)
        {
            // This was the last decoration, so the special offer and the reminders end.
            Reports.CheckForSentAndLogFinished();
            UpdateCurrencyOfferAndReminders();
        }
        return new(scene, owedGift);
    }
}

/// <summary>A decoration that the player has just placed.</summary>
/// <param name="Scene">The scene that puts the decoration into the garden.</param>
/// <param name="Gift">The gift that the player gets for this number of decorations. It is empty if there is none.</param>
public sealed record Placement(TaskModel Scene, Debt Gift);
