using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The screen of the mini pass: the progress bar and the track with its gifts. When it opens, the collected medals are moved into the bar.
/// The result is saved at once, and then animated.
/// </summary>
public sealed class MiniSeasonPassMainPopup : BasePopup
{
    public const string Path = "popups/mini-pass";

    const float Width = 1600, Height = 900, TrackWidth = 1230;

    readonly MiniSeasonPassContainer pass = MainContainer.MiniSeasonPassContainer;

    /// <summary>Where the player stood before the collected medals were moved. The animation starts there.</summary>
    PassPlace placeBefore;
    PassBar bar = null!;
    MiniTrack track = null!;
    PassTicket ticket = null!;
    Figure hostess = null!;

    /// <summary>
    /// Whether the screen is still showing the player's step and new medals. The player can't close it meanwhile.
    /// </summary>
    public bool IsUpdatingUi { get; private set; } = true;

    /// <summary>Opens the screen if the pass runs, the map is open and the screen isn't open already.</summary>
    public static void Open()
    {
        var pass = MainContainer.MiniSeasonPassContainer;
        if (!pass.IsCurrentlyActivated || pass.IsOver || MetaContainer.MetaGameController == null) return;
        var popups = MainContainer.PopupManager;
        bool isAlreadyOpen = popups.TryToGetPopup<MiniSeasonPassMainPopup>(out _);
        if (!isAlreadyOpen) popups.ShowDialog<MiniSeasonPassMainPopup>(Path);
    }

    protected override bool HidesUnderOtherDialogs => true;

    // No greetings open over this screen.
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        placeBefore = pass.Controller.MoveAllMedalsToBars();
    }

    protected override Component Build() => Layers(Layers(
        Space(Width, Height).On("panel"),
        Icon("mini-awning").At(.5f, 0, 0, -56),
        Plaque(Look.Hard, LocalizationTerms.Meta.MiniPass.Title).At(.5f, 0, 0, -96),
        Header().At(.5f, 0, 30, 144),
        track = Part("track", new MiniTrack(pass, placeBefore.Step, OnCardTapped)).Size(TrackWidth, MiniTrack.Height).At(0, 1, 40),
        Part("big prize card", new MiniSeasonPassBigPrizeCard(pass, ShownBigPrizes, ClaimBigPrize)).At(1, 1, -30, -36),
        hostess = MiniPassParts.Hostess(400).At(0, 1, -214, -8),
        InfoButton(ShowInfo).At(0, 0, -60, -74),
        CloseButton(CloseSelf).At(1, 0, 66, -82)).Size(Width, Height)).Pad(0, 90, 0, 0);

    Component Header() => Row(70,
        bar = Part("bar", new PassBar(pass.Definition.GetTrack(), placeBefore, pass.Medal,
            pass.AssetModel.rewardAssetModel.bigPrizeSprite)
            { MedalTapped = ShowInfo }),
        ClockStrip(Countdown(() => TimeUtil.GetTimeStringWithDayOrTime(pass.RemainingTimeToNextState))),
        ticket = Part("ticket plate", new PassTicket(pass, MiniSeasonPassPremiumPopup.Open)));

    int ShownBigPrizes() => bar.IsFilling ? bar.ShownPlace.WaitingPrizes : pass.Progress.PlaceOnTrack.WaitingPrizes;

    protected override void Started() => Begin(ComputePointAndLevel());

    /// <summary>Animates how the new medals fill the bar and the player moves on. Then shows the tutorial if it is due.</summary>
    IEnumerator<Wait> ComputePointAndLevel()
    {
        yield return Wait.Frame;  // the track builds its parts in this frame
        if (placeBefore.Step > 0) yield return Wait.For(track.ScrollTo(placeBefore.Step));
        yield return Wait.For(bar.AnimateNewMedals(onBarFull: LetHostessCheer));
        if (bar.ShownPlace.Step > placeBefore.Step) yield return Wait.For(track.MovePlayerMarkerTo(bar.ShownPlace.Step));
        IsUpdatingUi = false;
        if (MiniSeasonPassPref.IsMetaTutorialDone) yield break;

        // Dialogs that wait, for example an offer, don't interrupt the tutorial when the player closes the box of the first gift.
        var popups = MainContainer.PopupManager;
        popups.PausePopupQueue(this);
        yield return Wait.For(MiniSeasonPassTutorialView.Show(this, track, bar, ticket, TakeFirstGift));
        popups.ResumePopupQueue(this);
    }

    void LetHostessCheer()
    {
        hostess.Puppet.Play("happy", loop: false);
        hostess.Puppet.Queue("idle");
    }

    void TakeFirstGift() => OnCardTapped(0, pass.Definition.MiniSeasonPassStepModels[0].freeCardModel, track.FirstFreeCell);

    /// <summary>Gives the gift if the player can take it. Otherwise shows what it contains, or how to get it.</summary>
    void OnCardTapped(int step, MiniSeasonPassCardModel card, Component cell)
    {
        int maxHeartsBefore = MainContainer.MetaInventory.GetMaxHeart();
        var chest = card.IsChest ? PassCell.ChestOn(cell, pass.AssetModel.rewardAssetModel.chestSprite) : null;
        bool isShownAsReached = step <= track.ReachedStep;  // the stored step is already higher while the medals are animated
        var debt = isShownAsReached ? pass.Controller.ClaimCard(step, card) : null;
        if (debt == null) ExplainGift(card, cell);
        else if (card.IsMoreHearts) MiniSeasonPassPremiumPopup.ShowMoreHearts(maxHeartsBefore);
        else GiftUnpackerPopup.Show(debt, from: chest);
    }

    /// <summary>Shows what a chest contains. If another gift needs the premium track, shakes the button that sells it.</summary>
    void ExplainGift(MiniSeasonPassCardModel card, Component cell)
    {
        if (card.IsChest) track.Path.ShowChest(cell, card.chestRewardItems);
        else if (card.cardType == MiniSeasonPassCardType.Premium && !pass.IsPremiumPurchased) ticket.DrawAttention();
    }

    void ClaimBigPrize()
    {
        if (bar.IsFilling) return;
        var debt = pass.Controller.ClaimBigPrize();
        if (debt != null) GiftUnpackerPopup.Show(debt);
    }

    void ShowInfo()
    {
        if (!IsUpdatingUi) MainContainer.PopupManager.ShowDialog<BasePopup>(MiniSeasonPassInfoPopup.Path);
    }

    public override void CloseSelf()
    {
        if (!IsUpdatingUi) base.CloseSelf();
    }
}
