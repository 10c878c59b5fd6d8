using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The fair's dialog: a card for each decoration, and a bar with the gifts that the player gets for placing them. A tap on the dragon shows
/// the garden with all decorations.
/// </summary>
public sealed class DecorationEventMainPopup : BasePopup
{
    public const string Path = "popups/decoration";

    const float Width = 1540, CardsWidth = 900;
    const int CardsPerRow = 4;

    Component dragon = null!;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    protected override bool HidesUnderOtherDialogs => true;

    public static void Show() => MainContainer.PopupManager.ShowDialog<DecorationEventMainPopup>(Path);

    /// <summary>
    /// No greeting may open while this dialog is open. Otherwise one could cover it after the first lesson, when the explanation closes.
    /// </summary>
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override Component Build()
    {
        int placedCount = Fair.Prefs.CollectedMapItemCount;
        dragon = Icon("fair-dragon-large", 580).Tap(OnMainRewardClicked);
        dragon.Object.ScaleTo(1.025f, 1.8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        var stall = FairParts.Stall(LocalizationTerms.Fixed.DecorationEvent.Name, Width, CloseSelf, Row(10,
            Column(8,
                dragon,
                Button(LocalizationTerms.Meta.Popup.DecorationEvent.SeeAll, OnMainRewardClicked, ButtonLook.Secondary)
                    .Size(380, 108).Named("see all")),
            Column(46,
                Grid(CardsPerRow, Theme.Gap,
                    Each(Fair.DecorationEventConfig.Steps.Index(), step => DecorationCard.Make(step.Index, step.Item))),
                FairParts.ProgressBar(CardsWidth - 30, () => placedCount),
                Space()).Wide(CardsWidth)));
        return Layers(stall.Holding(
            CurrencyIconHudBehaviour.BalanceCounter().Wide(250).Tap(ShowInfo).Named("blossoms").At(0, 0, 220, -76),
            FairParts.Timer(() => Fair.TimeLeft).At(1, 0, -180, -76))).Pad(0, 90, 0, 0);
    }

    protected override void Started()
    {
        base.Started();
        if (Fair.Prefs.HasShownMainTutorial) return;

        // The first visit begins with a lesson. A click anywhere closes it, and then the explanation opens.
        var welcome = Spotlight.Show(this, LocalizationTerms.Meta.Popup.DecorationEvent.Welcome).Light(() => dragon);
        welcome.SetClickMode(SpotlightClick.ClosesAnywhere, clicked: () =>
        {
            ShowInfo();
            Fair.Prefs.HasShownMainTutorial = true;
        });
        TutorialUiItems.FadeInItemsWithAnimation(new(welcome), onComplete: null);
    }

    static void ShowInfo() => DecorationEventInfoPopup.Show().SetInfoMode();

    /// <summary>Called when the player taps the dragon or the button below it. Shows the garden with all decorations.</summary>
    static void OnMainRewardClicked()
    {
        var preview = MetaContainer.PreviewFeatureModel!;
        var scene = Fair.DecorationEventConfig.GetTotalPreviewTaskModel();
        preview.SetPreview(PreviewFeatureConfigurationData.WithReturn(
            scene, LocalizationTerms.Meta.Popup.DecorationEvent.WholeFair, preview.EndPreview));
    }
}
