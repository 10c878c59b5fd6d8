using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The screen of the season pass: the progress bar and the track with its gifts. When it opens, the collected medals are moved into the
/// bar. The result is saved at once, and then animated.
/// </summary>
public sealed class SeasonPassMainPopup : BasePopup
{
    public const string Path = "popups/season-pass";
    const double FirstScrollSecondsPerStep = .5, LaterScrollSeconds = .1, SecondsBeforeScroll = .5, SecondsBeforeMedals = 1;

    /// <summary>Where the player stood before the collected medals were moved. The animation starts there.</summary>
    PassPlace placeBefore;
    PassBar bar = null!;
    SeasonTrack track = null!;
    PassTicket ticket = null!;
    bool wasPremium = Pass.IsPremiumPurchased;

    /// <summary>
    /// Whether the screen is still showing the player's step and new medals. The player can't close it meanwhile.
    /// </summary>
    public bool IsUpdatingUi { get; private set; } = true;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    /// <summary>Opens the screen if the pass runs, the map is open and the screen isn't open already.</summary>
    public static void Open()
    {
        if (!Pass.IsCurrentlyActivated || MetaContainer.MetaGameController == null) return;
        var popups = MainContainer.PopupManager;
        bool isAlreadyOpen = popups.TryToGetPopup<SeasonPassMainPopup>(out _);
        if (!isAlreadyOpen) popups.ShowDialog<SeasonPassMainPopup>(Path);
    }

    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        // The player can't have taken gifts of steps that they haven't reached.
        SeasonGifts.DeleteWrongClaims(step => step > SeasonPassPref.CurrentStep);
        placeBefore = Pass.PlaceOnTrack;
        Pass.PlaceOnTrack = Pass.SeasonPassConfig.GetTrack().MoveAllMedalsToBars(placeBefore);
    }

    protected override Component Build() => Column(0,
        Layers(Icon(Pass.Look.Header).Cover().AtBottom(), Header()).Grow().Fill(),
        track = Part("track", new SeasonTrack(placeBefore, OnGiftTapped)).High(SeasonTrack.Height).Fill()).Fill();

    Component Header() => Layers(
        Ribbon(SeasonWords.Name, 760, Pass.Look.Ribbon, 128).At(.5f, 1, 0, -200),
        SeasonWords.Timer().At(.5f, 1, 0, -144),
        Row(20,
            bar = Part("bar", new PassBar(Pass.SeasonPassConfig.GetTrack(), placeBefore, Pass.Medal,
                "pass-mega-prize") { MedalTapped = ShowMedalInfo }),
            ticket = Part("ticket plate", new PassTicket(Pass, SeasonPassVipPopup.Open)))
            .At(.5f, 1, 0, -40),
        InfoButton(ShowInfo).At(0, 0, Theme.Margin, Theme.Margin),
        CloseButton(CloseSelf).At(1, 0, -Theme.Margin, Theme.Margin - 4)).Fill();

    protected override void Started() => Begin(ComputePointAndLevel());

    /// <summary>Unlocks the golden gifts when a late payment is confirmed while the screen is open.</summary>
    protected override void Frame()
    {
        if (track == null || wasPremium == Pass.IsPremiumPurchased) return;
        wasPremium = Pass.IsPremiumPurchased;
        track.Refresh();
    }

    /// <summary>Animates how the new medals fill the bar and the player moves on. Then shows the tutorial if it is due.</summary>
    IEnumerator<Wait> ComputePointAndLevel()
    {
        yield return Wait.Frame;  // the track builds its parts in this frame
        if (placeBefore.Step > 0)
        {
            ScrollToThePlayer();
            yield return Wait.Seconds(SecondsBeforeMedals);
        }

        // From the last step on, each full bar brings a mega prize. Before that, WaitingPrizes is 0.
        yield return Wait.For(bar.AnimateNewMedals(onBarFull: () => track.ShowMegaPrizes(bar.ShownPlace.WaitingPrizes)));
        if (bar.ShownPlace.Step > placeBefore.Step) yield return Wait.For(track.FlowTo(bar.ShownPlace.Step));
        IsUpdatingUi = false;
        track.Refresh();
        yield return Wait.For(SeasonPassMainTutorial.Show(this, track, bar, ticket));
    }

    /// <summary>
    /// Scrolls to the player's step: slowly when this happens for the first time since the start of the game, later in a moment.
    /// </summary>
    void ScrollToThePlayer()
    {
        int step = placeBefore.Step;
        double seconds = Pass.IsScrolledOnetime ? LaterScrollSeconds : step * FirstScrollSecondsPerStep;
        Pass.IsScrolledOnetime = true;
        track.ScrollTo(step, seconds, isSilent: true).With(Ease.Linear).After(SecondsBeforeScroll);
    }

    /// <summary>Gives the gift if the player can take it. Otherwise shows what it contains, or how to get it.</summary>
    internal void OnGiftTapped(SeasonPassStepInfo step, bool isVip, Component cell)
    {
        var reward = step.Reward(isVip);
        if (step.IsEndMegaPrize) ClaimMegaPrize();
        else if (CanClaimNow()) SeasonGiftShow.ClaimAndShow(this, step, isVip, cell);
        else if (reward.HasChest) track.Path.ShowChest(cell, reward.ChestReward);
        else if (reward.HasPreview && !IsUpdatingUi && IsPreviewTime()) OfferPreview(reward, cell);
        else if (isVip && Pass.NeedToBeConvert) ticket.DrawAttention();
        track.Refresh();

        bool CanClaimNow() => step.Step <= track.ReachedStep && SeasonGifts.CanClaim(step.Step, isVip);

        // Golden gifts can be previewed until the player takes them, free gifts only afterwards.
        bool IsPreviewTime()
        {
            bool isClaimed = SeasonGifts.IsClaimed(step.Step, isVip);
            return isVip ? !isClaimed : isClaimed;
        }
    }

    void ClaimMegaPrize()
    {
        if (bar.IsFilling) return;
        var debt = SeasonGifts.ClaimMegaPrize();
        if (debt != null) SeasonGiftShow.Unpack(debt, onSeen: null);
    }

    /// <summary>Shows a bubble whose button previews the guest in the garden.</summary>
    void OfferPreview(SeasonPassReward reward, Component cell) => track.Path.ShowBubble(cell, () =>
    {
        string question = ServerWords.TranslateIfTerm(reward.PreviewNoticeText);
        string textOnMap = ServerWords.TranslateIfTerm(reward.PreviewMapText);
        return Part("notice", new PreviewNoticeDialogue(question, textOnMap, reward.GetPreviewTaskModel()));
    });

    public override void OnTopPanelRemoved() => track?.Refresh();

    void ShowInfo()
    {
        if (!IsUpdatingUi) MainContainer.PopupManager.ShowDialog<SeasonPassInfo>(SeasonPassInfo.Path);
    }

    void ShowMedalInfo()
    {
        if (!IsUpdatingUi) MainContainer.PopupManager.ShowDialog<SeasonPassMedalIntro>(SeasonPassMedalIntro.Path);
    }

    public override void CloseSelf()
    {
        if (!IsUpdatingUi) base.CloseSelf();
    }
}
