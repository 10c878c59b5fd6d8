using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Tells the player that a task costs more stars than they have, and offers the next level.</summary>
public sealed class NotEnoughStarPopup : MessagePopup
{
    public const string Path = "popups/not-enough-star";

    bool isFromTutorial;

    /// <summary>In the tutorial the dialog can't be closed, because the player has to go on with a level.</summary>
    public void IsFromTutorial(bool value)
    {
        isFromTutorial = value;
        Rebuild();
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Popup.NotEnoughStar.Title,
        isFromTutorial ? null : CloseSelf,
        Parts.Icon("star", 200),
        Message(LocalizationTerms.General.Popup.NotEnoughStar.Text),
        Button(LocalizationTerms.General.Utils.PlayNow, ShowLevelStart).AtLeast(360).Named("go on"));

    void ShowLevelStart()
    {
        if (isFromTutorial) TutorialReports.NotEnoughStarsDialogClosed();
        MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart(isFromTutorial);
    }

    public override void CloseSelf()
    {
        if (!isFromTutorial) base.CloseSelf();
    }
}
