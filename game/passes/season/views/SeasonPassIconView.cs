using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>
/// The season pass's icon on the map. It has a mark while the player can take a gift. Each time the map becomes visible, a speech bubble
/// says so for a few seconds.
/// </summary>
sealed class SeasonPassIconView : MapIcon
{
    public const string Name = "season pass";
    const double BubbleSeconds = 3, FadeSeconds = 1;

    Block bubble = null!;
    bool hasGift, isCheckDue = true;

    SeasonPassIconView() : base(() => Pass.Look.MapIcon, SeasonPassMainPopup.Open)
    {
        IsThere = () => Pass.IsCurrentlyActivated;
        UpperText = () => TimeUtil.GetTimeStringWithDayOrTime(TimeUtil.AtLeastZero(Pass.TimeLeft));
        IsMarked = () => hasGift;
    }

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static Component Make() => Part(Name, new SeasonPassIconView());

    protected override Component Build()
    {
        var icon = base.Build();
        var speech = Layers(Bubble(Speech(Words.GiftWaits).OneLine(), Tail.End).At(1, .5f)).Size(600, 0).At(0, .45f, -660);
        bubble = speech.Object.Add(new Block { Alpha = 0, Order = 1 });  // in front of the next column's icons
        return icon.Holding(speech);
    }

    /// <summary>Gifts only change while a dialog or a scene is open. So it's enough to check for gifts once after each of them.</summary>
    protected override void Frame()
    {
        if (bubble == null) return;  // not built yet
        bool isMapCovered = MainContainer.PopupManager.IsAnyDialogActive()
            || MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks();
        if (isMapCovered) isCheckDue = true;
        else if (isCheckDue) TryShowNotification();
    }

    /// <summary>Updates the icon's mark. If the player can take a gift, shows the speech bubble.</summary>
    void TryShowNotification()
    {
        isCheckDue = false;
        hasGift = SeasonGifts.CheckIfHasUnclaimedReward();
        Refresh();
        Object.StopMotion(bubble);  // an earlier bubble may still be fading out
        bubble.Alpha = hasGift ? 1 : 0;
        if (!hasGift) return;

        // The bubble stays for some seconds and then fades out.
        Object.Animate(1, 0, FadeSeconds, alpha => bubble.Alpha = (float)alpha).With(Ease.InSine).After(BubbleSeconds).Named(bubble);
    }
}
