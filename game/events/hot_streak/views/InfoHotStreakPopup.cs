using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>What wins in a row bring.</summary>
public sealed class InfoHotStreakPopup : EventInfoPopup
{
    public const string Path = "Popups/Info/InfoPopupHotStreak";

    HotStreakModelV2 config = null!;

    protected override string Guest => "baker-crisp";

    protected override Component Showpiece() => Cake.Make(460, HotStreakLogic.GetLevel());

    protected override Component Build()
    {
        config = HotStreakModelV2.Current;
        return Info(LocalizationTerms.General.Popup.HotStreak.Title, LocalizationTerms.General.Popup.HotStreak.Desc,
        [
            (Icon("rocket", 150), LocalizationTerms.General.Popup.HotStreak.Win1),
            (Row(-10, Icon("rocket", 124), Icon("bomb", 124)), LocalizationTerms.General.Popup.HotStreak.Win2),
            (Column(-24, Icon("pinwheel-neutral", 104), Row(0, Icon("rocket", 104), Icon("bomb", 104))), LocalizationTerms.General.Popup.HotStreak.Win3),
        ], config.HasResetTime() && HotStreakLogic.IsActive() ? TimeLeft : null);
    }

    string TimeLeft() => PersianUtil.EnglishToArabicNumber(TimeUtil.ConvertTimeSpanToTimeInGame(config.GetRemainingTimeTillHotStreakReset()));
}
