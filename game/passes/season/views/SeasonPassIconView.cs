using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>The season on the map. While a gift waits it wears a mark, and says so for a moment.</summary>
sealed class SeasonPassIconView : MapIcon
{
    public const string Name = "season pass";
    const double BubbleSeconds = 3, FadeSeconds = 1;

    Block bubble = null!;
    bool hasGift, isDue = true, hasTold;

    SeasonPassIconView() : base(() => Pass.Look.MapIcon, SeasonPassMainPopup.Open)
    {
        IsThere = () => Pass.IsCurrentlyActivated;
        Timer = () => TimeUtil.GetTimeStringWithDayOrTime(TimeUtil.AtLeastZero(Pass.TimeLeft));
        IsMarked = () => hasGift;
    }

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    public static Component Make() => Part(Name, new SeasonPassIconView());

    protected override Component Build()
    {
        var icon = base.Build();
        var words = Layers(Bubble(Speech(Words.GiftWaits).OneLine(), Tail.End).At(1, .5f)).Size(600, 0).At(0, .45f, -660);
        bubble = words.Object.Add(new Block { Alpha = 0 });
        return icon.Holding(words);
    }

    /// <summary>Gifts come and go only in dialogs: it looks again whenever the map is free after one.</summary>
    protected override void Frame()
    {
        if (bubble == null) return;
        if (MainContainer.PopupManager.IsAnyDialogActive() || MetaContainer.MetaStateModel.IsMetaCurrentlyBusyWithStartUpTasks()) isDue = true;
        else if (isDue) TryShowNotification();
    }

    void TryShowNotification()
    {
        (isDue, hasGift) = (false, SeasonGifts.CheckIfHasUnclaimedReward());
        Refresh();
        if (hasGift == hasTold) return;
        hasTold = hasGift;
        Object.StopMotion(bubble);
        bubble.Alpha = hasGift ? 1 : 0;
        if (hasGift) Object.Value(1, 0, FadeSeconds, alpha => bubble.Alpha = (float)alpha).With(Ease.InSine).After(BubbleSeconds).Named(bubble);
    }
}
