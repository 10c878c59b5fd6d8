using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Adds the event's currency: the counter on the map, and the drops in levels.</summary>
static class EventCurrencySetup
{
    const FeaturesType ThisFeature = FeaturesType.EventCurrency;

    static bool LevelsDropCurrency => MainContainer.CurrencyInfoModel.IsActive;

    public static void Register(Run run)
    {
        run.Get<MapSockets>().Counters.Add(ThisFeature, () => Parts.Part("blossoms", new CurrencyIconHudBehaviour()));
        run.Get<LevelSockets>().PlayChosen.Add(ThisFeature, SetDrops);
        run.Get<LevelScene>().Built += ConnectToLevel;
    }

    /// <summary>The level's own difficulty counts, even if a tournament shows the level with another one.</summary>
    static void SetDrops(LevelStartPanelManager panel)
    {
        if (!LevelsDropCurrency) return;
        var config = DecorationEventContainer.Current.DecorationEventConfig.decorationEventCurrencyConfig;
        config.SetDrops(panel.Level.UiDifficulty);
    }

    static void ConnectToLevel(LevelParts parts)
    {
        var collector = parts.Collectors.Currency;
        List<Debt> debts = [];
        void Owe(int amount)
        {
            var currency = new RewardItem(RewardType.CollectableCurrency, amount);
            debts.Add(MainContainer.OwedRewards.Owe(source: null, currency));
        }

        // The lose dialog shows how much currency the player loses by giving up.
        parts.AttemptSockets.LoseNotices.Add(ThisFeature, () =>
        {
            var picture = MainContainer.CurrencyInfoModel.Sprite;
            if (!LevelsDropCurrency || picture == null) return null;
            int count = collector.CurrencyCollectedCount;
            if (count <= 0) return null;
            return LoseNotice.Of(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, picture, Ui.Kit.Times(count));
        });

        // When the last target is reached, the player is owed the collected currency.
        parts.AttemptSockets.Won.Add(ThisFeature, () =>
        {
            Owe(collector.CurrencyCollectedCount);

            // After the win, unused moves become rockets. They can collect more currency.
            collector.Collected += (amount, _) => Owe(amount);
        });

        // When the win dialog has closed, the collected currency is added to the player's balance.
        parts.AttemptSockets.PaidOut.Add(ThisFeature, () => debts.ForEach(debt => debt.CreditAll()));
    }
}
