using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A task costs more stars than the player has: on to the next level.</summary>
public sealed class NotEnoughStarPopup : MessagePopup
{
    public const string Path = "popups/not-enough-star";

    bool isFromTutorial;

    /// <summary>So many stars more are needed.</summary>
    public int Missing { get; set; } = 1;

    /// <summary>The lesson goes on with a level: there is no way back.</summary>
    public void IsFromTutorial(bool isSo)
    {
        isFromTutorial = isSo;
        Rebuild();
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Popup.NotEnoughStar.Title, isFromTutorial ? null : CloseSelf,
        Parts.Icon("star", 200),
        Message(string.Format(LocalizationTerms.General.Popup.NotEnoughStar.Text, Digits(Missing))),
        Button(LocalizationTerms.General.Utils.PlayNow, ShowLevelStart).AtLeast(360).Named("go on"));

    void ShowLevelStart()
    {
        if (isFromTutorial) TutorialReports.NotEnoughStarsLeft();
        MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart(isFromTutorial);
    }

    public override void CloseSelf()
    {
        if (!isFromTutorial) base.CloseSelf();
    }
}
