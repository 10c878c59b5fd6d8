namespace Wemble.Events;

/// <summary>The fair in a cloud save. Not registered: the fair's stored values travel with the garden. SAVE: the fields and their order.</summary>
public sealed class DecorationEventDataMarshal : IDataMarshal<DecorationEventDataMarshal>
{
    public bool IsEventClaimed, IsEventSpecialOfferClaimed;
    public int CollectedMapItemCount, LevelsPlayed;
    public bool IsActive, IsStartingTaskShown;
    public DateTimeOffset? StartTime, FinishTime;
    public bool HasShownCoreTutorial, HasShownMainTutorial;
    public int SpecialOfferActiveConditionNumber;
    public Dictionary<int, bool> Items = [], Popups = [];

    public string GetKey() => nameof(DecorationEventDataMarshal);

    public Task<DecorationEventDataMarshal> BackupData()
    {
        var (has, config) = (DecorationEventContainer.Current.Prefs, DecorationEventContainer.Current.DecorationEventConfig);
        (IsEventClaimed, IsEventSpecialOfferClaimed, IsActive, IsStartingTaskShown) = (has.IsEventClaimed, has.IsEventSpecialOfferClaimed, has.IsActive, has.IsStartingTaskShown);
        (CollectedMapItemCount, LevelsPlayed, StartTime, FinishTime) = (has.CollectedMapItemCount, has.LevelsPlayed, has.StartTime, has.FinishTime);
        (HasShownCoreTutorial, HasShownMainTutorial) = (has.HasShownCoreTutorial, has.HasShownMainTutorial);
        SpecialOfferActiveConditionNumber = has.SpecialOfferActiveConditionNumber;
        Items = Enumerable.Range(0, config.Steps.Count).ToDictionary(i => i, has.HasItemPlacedIndex);
        Popups = Enumerable.Range(0, config.decorationEventSpecialOfferConfig.decorationEventSpecialOfferConditions.Count).ToDictionary(i => i, has.HasShownPopupPerCondition);
        return Task.FromResult(this);
    }

    public Task RestoreData(DecorationEventDataMarshal it)
    {
        var has = DecorationEventContainer.Current.Prefs;
        if (it.IsEventClaimed) has.MarkEventClaimed();
        if (it.IsEventSpecialOfferClaimed) has.MarkSpecialOfferClaimed();
        (has.IsActive, has.IsStartingTaskShown, has.StartTime, has.FinishTime) = (it.IsActive, it.IsStartingTaskShown, it.StartTime, it.FinishTime);
        (has.CollectedMapItemCount, has.LevelsPlayed) = (it.CollectedMapItemCount, it.LevelsPlayed);
        (has.HasShownCoreTutorial, has.HasShownMainTutorial) = (it.HasShownCoreTutorial, it.HasShownMainTutorial);
        has.SpecialOfferActiveConditionNumber = it.SpecialOfferActiveConditionNumber;
        foreach (var item in it.Items.Where(item => item.Value)) has.SetItemPlacedIndex(item.Key);
        foreach (var (number, isShown) in it.Popups) has.SetShownPopupPerCondition(number, isShown);
        return Task.CompletedTask;
    }
}
