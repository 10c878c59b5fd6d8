using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Introduces the mini pass when it begins. When the dialog is closed, the pass's screen opens.</summary>
public sealed class MiniSeasonPassIntroPopup : BasePopup
{
    public const string Path = "popups/mini-pass-intro";

    readonly MiniSeasonPassContainer pass = MainContainer.MiniSeasonPassContainer;

    protected override void OnCreated()
    {
        base.OnCreated();
        pass.Progress.isIntroShown = true;
        pass.Save();
    }

    protected override Component Build() => Panel(Look.Hard, LocalizationTerms.Meta.MiniPass.Title, CloseSelf,
        Row(30, MiniPassParts.Hostess(330), Layers(Rays(400).At(.5f, .5f), Icon(pass.AssetModel.rewardAssetModel.bigPrizeSprite, 300)))
            .Inset(Look.Hard).Wide(800),
        Speech(LocalizationTerms.Meta.MiniPass.Intro).Sized(38),
        ClockStrip(Countdown(() => TimeUtil.GetTimeStringWithDayOrTime(pass.RemainingTimeToNextState))),
        Button(LocalizationTerms.General.Utils.Start, CloseSelf).AtLeast(340).Named("go on")).Wide(940);

    // The pass opens before any dialogs that already wait, for example an offer. They would otherwise open behind it.
    protected override void OnClosing() => MainContainer.PopupManager.RequestPopupForced(MiniSeasonPassMainPopup.Open);
}
