using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Events;

static class EventCurrencySetup
{
    const FeaturesType Me = FeaturesType.EventCurrency;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var collectors = parts.Collectors;
        parts.Stakes.LoseNotices.Add(Me, () =>
            MainContainer.CurrencyInfoModel is { IsActive: true, Sprite: { } currency } && collectors.CurrencyCollectedCount is > 0 and var count
                ? LoseNotice.Times(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, currency, count) : null);
        parts.Stakes.PaidOut.Add(Me, () =>
        {
            if (MainContainer.CurrencyInfoModel.IsActive) CurrencyCollectionPref.CurrencyCollectedPoint += collectors.CurrencyCollectedCount;
        });
    }
}
