using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>What the sunflower gives as it grows.</summary>
public sealed class InfoSunflowerPopup : EventInfoPopup
{
    public const string Path = "Popups/Info/InfoPopupSunflower";

    protected override Component Build() => Info(
        LocalizationTerms.General.Popup.LevelStart.EventSunflower.NoticeTitle, LocalizationTerms.General.Popup.LevelStart.EventSunflower.InfoDesc,
        [
            (Grown("sunflower-1", "gift-green-1"), LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward1_30min),
            (Grown("sunflower-2", "gift-blue-2"), LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward2_1h),
            (Grown("sunflower-4", "gift-purple-3"), LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward3_2h),
        ], EventSunflowerPref.IsSunflowerActive ? TimeLeft : null);

    static Component Grown(string flower, string gift) => Row(-10, Icon(flower, 160), Icon(gift, 100).Down());

    string TimeLeft()
    {
        var left = EventSunflowerPref.FinishedTime - Clock.Utc;
        return PersianUtil.EnglishToArabicNumber(TimeUtil.PresentTimeWithDayOrTime(left > TimeSpan.Zero ? left : TimeSpan.Zero));
    }
}
