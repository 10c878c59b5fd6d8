using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The fair's stall: the dragon, a card for each decoration, and the gifts that placing them earns.</summary>
public sealed class DecorationEventMainPopup : BasePopup
{
    public const string Path = "popups/decoration";

    const float Width = 1540, CardsWidth = 900, InARow = 4;

    Component dragon = null!;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    protected override bool HidesUnderOtherDialogs => true;

    public static void Show() => MainContainer.PopupManager.ShowDialog<DecorationEventMainPopup>(Path);

    // The lesson of the first visit opens it: a greeting would come over it when the explanation closes.
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override Component Build()
    {
        int placed = Fair.Prefs.CollectedMapItemCount;
        dragon = Icon("fair-dragon-large", 580).Tap(OnMainRewardClicked);
        dragon.Object.ScaleTo(1.025f, 1.8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        var stall = FairParts.Stall(LocalizationTerms.Fixed.DecorationEvent.Name, Width, CloseSelf, Row(10,
            Column(8, dragon, Button(LocalizationTerms.Meta.Popup.DecorationEvent.SeeAll, OnMainRewardClicked, ButtonLook.Secondary).Size(380, 108).Named("see all")),
            Column(46,
                Grid((int)InARow, Theme.Gap, Each(Fair.DecorationEventConfig.Steps.Index(), step => DecorationCard.Make(step.Index, step.Item))),
                FairParts.Progress(CardsWidth - 30, () => placed, () => placed),
                Space()).Wide(CardsWidth)));
        return Layers(stall.Holding(CurrencyIconHudBehaviour.Balance().Wide(250).Tap(Explain).Named("blossoms").At(0, 0, 220, -76), FairParts.Timer(() => Fair.TimeLeft).At(1, 0, -180, -76))).Pad(0, 90, 0, 0);
    }

    protected override void Started()
    {
        base.Started();
        if (Fair.Prefs.HasShownMainTutorial) return;
        var welcome = Spotlight.Show(this, LocalizationTerms.Meta.Popup.DecorationEvent.Welcome).Light(() => dragon).Until(SpotlightClick.ClosesAnywhere, () =>
        {
            Explain();
            Fair.Prefs.HasShownMainTutorial = true;
        });
        TutorialUiItems.FadeInItemsWithAnimation(new(welcome), null);
    }

    static void Explain() => DecorationEventInfoPopup.Show().SetInfoMode();

    static void OnMainRewardClicked()
    {
        var preview = MetaContainer.PreviewFeatureModel!;
        preview.SetPreview(PreviewFeatureConfigurationData.WithReturn(
            Fair.DecorationEventConfig.GetTotalPreviewTaskModel(), LocalizationTerms.Meta.Popup.DecorationEvent.WholeFair, preview.EndPreview));
    }
}
