using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Events;

static class EventCurrencySetup
{
    const FeaturesType Me = FeaturesType.EventCurrency;

    static CurrencyInfoModel Currency => MainContainer.CurrencyInfoModel;

    public static void Register(Run run)
    {
        run.Get<MapSockets>().Counters.Add(Me, () => Parts.Part("blossoms", new CurrencyIconHudBehaviour()));
        run.Get<LevelSockets>().PlayChosen.Add(Me, SetDrops);
        run.Get<LevelScene>().Built += JoinLevel;
    }

    /// <summary>By the board that is played, however hard a contest calls its level.</summary>
    static void SetDrops(LevelStartPanelManager panel)
    {
        if (Currency.IsActive) DecorationEventContainer.Current.DecorationEventConfig.decorationEventCurrencyConfig.SetDrops(panel.Level.UiDifficulty);
    }

    static void JoinLevel(LevelParts parts)
    {
        var collector = parts.Collectors.Currency;
        List<Debt> won = [];
        void Owe(int amount) => won.Add(MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.CollectableCurrency, amount)));

        parts.Stakes.LoseNotices.Add(Me, () => Currency is { IsActive: true, Sprite: { } picture } && collector.CurrencyCollectedCount is > 0 and var count
            ? LoseNotice.Of(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, picture, Ui.Kit.Times(count)) : null);
        // The win's rockets go on collecting.
        parts.Stakes.Won.Add(Me, () =>
        {
            Owe(collector.CurrencyCollectedCount);
            collector.Collected += (amount, _) => Owe(amount);
        });
        parts.Stakes.PaidOut.Add(Me, () => won.ForEach(debt => debt.CreditAll()));
    }
}
