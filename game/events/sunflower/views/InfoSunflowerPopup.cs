using System.Globalization;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Explains the sunflower: which gifts it gives, and how many wins each of them needs.</summary>
public sealed class InfoSunflowerPopup : EventInfoPopup
{
    public const string Path = "Popups/Info/InfoPopupSunflower";

    protected override string CharacterName => "agha-joon";

    protected override Component MakeEventPicture() =>
        Part("flower", new EventSunflowerView(EventSunflowerPref.Wins, height: 480) { HasNumbers = false });

    protected override Component Build() => Info(
        LocalizationTerms.General.Popup.LevelStart.EventSunflower.NoticeTitle,
        LocalizationTerms.General.Popup.LevelStart.EventSunflower.InfoDesc,
        [
            Step(0, LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward1_30min),
            Step(1, LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward2_1h),
            Step(2, LocalizationTerms.General.Popup.LevelStart.EventSunflower.Reward3_2h),
        ], EventSunflowerPref.IsSunflowerActive ? () => TimeUtil.PresentTimeWithDayOrTime(EventSunflowerLogic.TimeLeft) : null);

    /// <param name="heartTime">For how long the gift brings infinite hearts.</param>
    static (Component Pictures, string Words) Step(int index, string heartTime)
    {
        var gift = SunflowerGift.All[index];
        float flowerHeight = 130 + 20 * gift.Stage;  // the sunflower grows from gift to gift
        var pictures = Row(0,
            Icon($"sunflower-stage-{gift.Stage}", flowerHeight).AtBottom(),
            Column(0, Icon("heart-infinite", 70), Icon(gift.Picture, 100)).AtBottom());
        string words = string.Format(
            CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.SunFlower.Step, Digits(gift.Wins), heartTime);
        return (pictures, words);
    }
}
