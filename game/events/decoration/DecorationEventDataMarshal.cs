namespace Wemble.Events;

/// <summary>
/// The fair's stored values as a part of a cloud save. The game doesn't register this part now, because the garden's part contains the same
/// values. SAVE: don't change the fields or their order.
/// </summary>
public sealed class DecorationEventDataMarshal : IDataMarshal<DecorationEventDataMarshal>
{
    public bool IsEventClaimed, IsEventSpecialOfferClaimed;
    public int CollectedMapItemCount, LevelsPlayed;
    public bool IsActive, IsStartingTaskShown;
    public DateTimeOffset? StartTime, FinishTime;
    public bool HasShownCoreTutorial, HasShownMainTutorial;
    public int SpecialOfferActiveConditionNumber;

    /// <summary>The placed decorations by index, and the conditions for which the special offer's dialog has opened by itself.</summary>
    public Dictionary<int, bool> Items = [], Popups = [];

    public string GetKey() => nameof(DecorationEventDataMarshal);

    public Task<DecorationEventDataMarshal> BackupData()
    {
        var fair = DecorationEventContainer.Current;
        var prefs = fair.Prefs;
        IsEventClaimed = prefs.IsEventClaimed;
        IsEventSpecialOfferClaimed = prefs.IsEventSpecialOfferClaimed;
        IsActive = prefs.IsActive;
        IsStartingTaskShown = prefs.IsStartingTaskShown;
        CollectedMapItemCount = prefs.CollectedMapItemCount;
        LevelsPlayed = prefs.LevelsPlayed;
        StartTime = prefs.StartTime;
        FinishTime = prefs.FinishTime;
        HasShownCoreTutorial = prefs.HasShownCoreTutorial;
        HasShownMainTutorial = prefs.HasShownMainTutorial;
        SpecialOfferActiveConditionNumber = prefs.SpecialOfferActiveConditionNumber;

        int stepCount = fair.DecorationEventConfig.Steps.Count;
        Items = Enumerable.Range(0, stepCount).ToDictionary(index => index, prefs.HasItemPlacedIndex);
        int conditionCount = fair.Offer.Config.decorationEventSpecialOfferConditions.Count;
        Popups = Enumerable.Range(0, conditionCount).ToDictionary(number => number, prefs.HasShownPopupPerCondition);
        return Task.FromResult(this);
    }

    public Task RestoreData(DecorationEventDataMarshal saved)
    {
        var prefs = DecorationEventContainer.Current.Prefs;
        if (saved.IsEventClaimed) prefs.MarkEventClaimed();
        if (saved.IsEventSpecialOfferClaimed) prefs.MarkSpecialOfferClaimed();
        prefs.IsActive = saved.IsActive;
        prefs.IsStartingTaskShown = saved.IsStartingTaskShown;
        prefs.StartTime = saved.StartTime;
        prefs.FinishTime = saved.FinishTime;
        prefs.CollectedMapItemCount = saved.CollectedMapItemCount;
        prefs.LevelsPlayed = saved.LevelsPlayed;
        prefs.HasShownCoreTutorial = saved.HasShownCoreTutorial;
        prefs.HasShownMainTutorial = saved.HasShownMainTutorial;
        prefs.SpecialOfferActiveConditionNumber = saved.SpecialOfferActiveConditionNumber;
        foreach (var (index, isPlaced) in saved.Items)
        {
            if (isPlaced) prefs.SetItemPlacedIndex(index);
        }
        foreach (var (number, isShown) in saved.Popups) prefs.SetShownPopupPerCondition(number, isShown);
        return Task.CompletedTask;
    }
}
