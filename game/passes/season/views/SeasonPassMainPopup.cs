using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The garden path of the season. Opening it moves the collected medals into the bar.</summary>
public sealed class SeasonPassMainPopup : BasePopup
{
    public const string Path = "popups/season-pass";
    const double FirstScrollAStep = .5, BeforeScroll = .5;

    PassPlace before;
    PassBar bar = null!;
    SeasonTrack track = null!;
    PassTicket ticket = null!;
    bool isGolden = Pass.IsPremiumPurchased;

    /// <summary>The medals are on their way: it can't be closed just now.</summary>
    public bool IsUpdatingUi { get; private set; }

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    /// <summary>Only on the map, and never twice.</summary>
    public static void Open()
    {
        var popups = MainContainer.PopupManager;
        if (Pass.IsCurrentlyActivated && MetaContainer.MetaGameController != null && !popups.TryToGetPopup<SeasonPassMainPopup>(out _))
            popups.ShowDialog<SeasonPassMainPopup>(Path);
    }

    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        SeasonGifts.TakeBackClaims(step => step > SeasonPassPref.CurrentStep);
        before = Pass.Place;
        Pass.Place = Pass.SeasonPassConfig.GetTrack().Transfer(before);
    }

    protected override Component Build() => Column(0,
        Layers(Icon(Pass.Look.Header).Cover().Down(), Header()).Grow().Fill(),
        track = Part("track", new SeasonTrack(before, Tapped)).High(SeasonTrack.Height).Fill()).Fill();

    Component Header() => Layers(
        Ribbon(SeasonWords.Name, 760, Pass.Look.Ribbon, 128).At(.5f, 1, 0, -200),
        SeasonWords.Timer().At(.5f, 1, 0, -144),
        Row(20,
            Layers(bar = Part("bar", new PassBar(Pass.SeasonPassConfig.GetTrack(), before, Pass.Medal, "pass-mega-prize") { MedalTapped = ShowMedalInfo })).Pad(70, 0).High(100).Named("medals"),
            ticket = Part("ticket plate", new PassTicket(Pass, SeasonPassVipPopup.Open)))
            .At(.5f, 1, 0, -40),
        InfoButton(ShowInfo).At(0, 0, Theme.Margin, Theme.Margin),
        CloseButton(CloseSelf).At(1, 0, -Theme.Margin, Theme.Margin - 4)).Fill();

    protected override void Started() => Begin(ComputePointAndLevel());

    /// <summary>A payment may come late, while the screen is open.</summary>
    protected override void Frame()
    {
        if (track == null || isGolden == Pass.IsPremiumPurchased) return;
        isGolden = Pass.IsPremiumPurchased;
        track.Refresh();
    }

    IEnumerator<Wait> ComputePointAndLevel()
    {
        IsUpdatingUi = before.Collected > 0;
        yield return Wait.Frame;
        ScrollToThePlayer();
        if (IsUpdatingUi)
        {
            yield return Wait.Seconds(BeforeScroll);
            yield return Wait.For(bar.ShowTransfer(() => track.ShowStack(bar.Shown.Stack)));
            if (bar.Shown.Step > before.Step) yield return Wait.For(track.FlowTo(bar.Shown.Step));
            IsUpdatingUi = false;
            track.Refresh();
        }
        yield return Wait.For(SeasonPassMainTutorial.Show(this, track, bar, ticket));
    }

    /// <summary>The first time in a run it travels along all that was gained, unless there is something new to show.</summary>
    void ScrollToThePlayer()
    {
        if (Pass.IsScrolledOnetime || IsUpdatingUi) track.JumpTo(before.Step);
        else if (before.Step > 0) track.GlideTo(before.Step, before.Step * FirstScrollAStep).With(Ease.Linear).After(BeforeScroll);
        Pass.IsScrolledOnetime = true;
    }

    internal void Tapped(SeasonPassStepInfo step, bool isVip, Component cell)
    {
        var reward = step.Reward(isVip);
        if (step.IsEndMegaPrize) ClaimMegaPrize();
        else if (step.Step <= track.Reached && SeasonGifts.CanClaim(step.Step, isVip)) SeasonGiftShow.ClaimAndShow(this, step, isVip, cell);
        else if (reward.HasChest) track.Path.ShowChest(cell, reward.ChestReward);
        else if (reward.HasPreview && !IsUpdatingUi && SeasonGifts.IsClaimed(step.Step, isVip) != isVip) OfferPreview(reward, cell);
        else if (isVip && Pass.NeedToBeConvert) ticket.DrawAttention();
        track.Refresh();
    }

    void ClaimMegaPrize()
    {
        if (!IsUpdatingUi && SeasonGifts.ClaimMegaPrize() is { } debt) SeasonGiftShow.Unpack(debt, null);
    }

    void OfferPreview(SeasonPassReward reward, Component cell) => track.Path.ShowNote(cell, () =>
        Part("notice", new PreviewNoticeDialogue(ServerWords.TermOrWords(reward.PreviewNoticeText), ServerWords.TermOrWords(reward.PreviewMapText), reward.GetPreviewTaskModel())));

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
