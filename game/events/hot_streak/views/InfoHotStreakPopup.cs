using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>Explains the hot streak: which free boosters the player gets after one, two and three wins in a row.</summary>
public sealed class InfoHotStreakPopup : EventInfoPopup
{
    public const string Path = "Popups/Info/InfoPopupHotStreak";

    HotStreakModelV2 config = null!;

    protected override string CharacterName => "baker-crisp";

    protected override Component MakeEventPicture() => Cake.Make(460, HotStreakLogic.GetLevel());

    protected override Component Build()
    {
        config = HotStreakModelV2.Current;
        return Info(LocalizationTerms.General.Popup.HotStreak.Title, LocalizationTerms.General.Popup.HotStreak.Desc,
        [
            (Icon("rocket", 150), LocalizationTerms.General.Popup.HotStreak.Win1),
            (Row(-10, Icon("rocket", 124), Icon("bomb", 124)), LocalizationTerms.General.Popup.HotStreak.Win2),
            (Column(-24, Icon("pinwheel-neutral", 104), Row(0, Icon("rocket", 104), Icon("bomb", 104))),
                LocalizationTerms.General.Popup.HotStreak.Win3),
        ], config.HasResetTime() && HotStreakLogic.IsActive() ? TimeLeft : null);
    }

    string TimeLeft()
    {
        var timeLeft = config.GetRemainingTimeTillHotStreakReset();
        return PersianUtil.ToLocalizeNumbers(TimeUtil.ConvertTimeSpanToTimeInGame(timeLeft));
    }
}
