using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Mrs. Teaglass's stall. Opening it moves the collected medals into the bar.</summary>
public sealed class MiniSeasonPassMainPopup : BasePopup
{
    public const string Path = "popups/mini-pass";

    const float Width = 1600, Height = 900, TrackWidth = 1230;
    const double BeforeTransfer = .5;

    readonly MiniSeasonPassContainer pass = MainContainer.MiniSeasonPassContainer;
    PassPlace before;
    PassBar bar = null!;
    MiniTrack track = null!;
    PassTicket ticket = null!;
    Figure hostess = null!;

    /// <summary>The medals are on their way: it can't be closed just now.</summary>
    public bool IsUpdatingUi { get; private set; }

    /// <summary>Only on the map, and never twice.</summary>
    public static void Open()
    {
        var popups = MainContainer.PopupManager;
        if (MainContainer.MiniSeasonPassContainer.IsCurrentlyActivated && MetaContainer.MetaGameController != null && !popups.TryToGetPopup<MiniSeasonPassMainPopup>(out _))
            popups.ShowDialog<MiniSeasonPassMainPopup>(Path);
    }

    protected override bool HidesUnderOtherDialogs => true;

    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        // Who has found the stall alone needs no invitation.
        pass.Progress.isIntroShown = true;
        before = pass.Controller.Transfer();
        IsUpdatingUi = before.Collected > 0;
    }

    protected override Component Build() => Layers(Layers(
        Space(Width, Height).On("panel"),
        Icon("mini-awning").At(.5f, 0, 0, -56),
        Plaque(Look.Hard, LocalizationTerms.Meta.MiniPass.Title).At(.5f, 0, 0, -96),
        Header().At(.5f, 0, 30, 144),
        track = Part("track", new MiniTrack(pass, before.Step, Tapped)).Size(TrackWidth, MiniTrack.Height).At(0, 1, 40),
        Part("big prize card", new MiniSeasonPassBigPrizeCard(pass, Stack, ClaimBigPrize)).At(1, 1, -30, -36),
        hostess = MiniPassParts.Hostess(400).At(0, 1, -214, -8),
        InfoButton(ShowInfo).At(0, 0, -60, -74),
        CloseButton(CloseSelf).At(1, 0, 66, -82)).Size(Width, Height)).Pad(0, 90, 0, 0);

    Component Header() => Row(70,
        Layers(bar = Part("bar", new PassBar(pass.Definition.Track(), before, pass.Medal, pass.AssetModel.rewardAssetModel.bigPrizeSprite) { MedalTapped = ShowInfo })).Pad(70, 0).High(100),
        ClockStrip(Countdown(() => TimeUtil.GetTimeStringWithDayOrTime(pass.RemainingTimeToNextState))),
        ticket = Part("ticket plate", new PassTicket(pass, MiniSeasonPassPremiumPopup.Open)));

    int Stack() => IsUpdatingUi ? bar.Shown.Stack : pass.Progress.Place.Stack;

    protected override void Started() => Begin(ComputePointAndLevel());

    IEnumerator<Wait> ComputePointAndLevel()
    {
        yield return Wait.Frame;
        if (before.Step > 0) yield return Wait.For(track.GlideTo(before.Step));
        else if (IsUpdatingUi) yield return Wait.Seconds(BeforeTransfer);
        yield return Wait.For(bar.ShowTransfer(Cheer));
        if (bar.Shown.Step > before.Step) yield return Wait.For(track.WalkTo(bar.Shown.Step));
        IsUpdatingUi = false;
        if (!MiniSeasonPassPref.IsMetaTutorialDone) yield return Wait.For(MiniSeasonPassTutorialView.Show(this, track, bar, ticket, TakeFirstGift));
    }

    void Cheer()
    {
        hostess.Puppet.Play("happy", loop: false);
        hostess.Puppet.Queue("idle");
    }

    void TakeFirstGift() => Tapped(0, pass.Definition.MiniSeasonPassStepModels[0].freeCardModel, track.FirstFree);

    void Tapped(int step, MiniSeasonPassCardModel card, Component cell)
    {
        int hearts = MainContainer.MetaInventory.GetMaxHeart();
        var chest = card.IsChest ? PassCell.ChestOn(cell, pass.AssetModel.rewardAssetModel.chestSprite) : null;
        if (step <= track.Reached && pass.Controller.ClaimCard(step, card) is { } debt)
        {
            if (card.IsMoreHearts) MiniSeasonPassPremiumPopup.ShowMoreHearts(hearts);
            else GiftUnpackerPopup.Show(debt, from: chest);
        }
        else if (card.IsChest) track.Path.ShowChest(cell, card.chestRewardItems);
        else if (card.cardType == MiniSeasonPassCardType.Premium && !pass.IsPremiumPurchased) ticket.DrawAttention();
    }

    void ClaimBigPrize()
    {
        if (!IsUpdatingUi && pass.Controller.ClaimBigPrize() is { } debt) GiftUnpackerPopup.Show(debt);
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
