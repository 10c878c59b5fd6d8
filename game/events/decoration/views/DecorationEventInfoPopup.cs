using Wemble.Level;
using Wemble.Meta;
using Wemble.Tournaments;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Explains how the player wins blossoms and what they can buy. Its button leads to the next level, except in info mode.</summary>
public sealed class DecorationEventInfoPopup : BasePopup
{
    public const string Path = "popups/decoration-info";

    const float Width = 1180, StepWidth = 330, PictureSize = 190;

    bool isInfoMode;

    public static DecorationEventInfoPopup Show() => MainContainer.PopupManager.ShowDialog<DecorationEventInfoPopup>(Path);

    /// <summary>In info mode, the button only closes the dialog.</summary>
    public void SetInfoMode() => isInfoMode = true;

    /// <summary>No greeting may open while this dialog is open.</summary>
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override Component Build() => FairParts.Stall(LocalizationTerms.Meta.Popup.DecorationEvent.InfoTitle, Width, CloseSelf,
        Row(Theme.Gap, Steps().InTurn(step => step.GrowIn(.35).With(Ease.OutBack), first: .15, apart: .2)),
        Button(isInfoMode ? LocalizationTerms.Fixed.Answer.Continue : LocalizationTerms.General.Utils.PlayNow, OnPlayButtonClicked)
            .AtLeast(380).Named(isInfoMode ? "go on" : "play-now"));

    static Component[] Steps() =>
    [
        Step(Layers(Icon("tile-green", 150), CurrencyIconHudBehaviour.CurrencyIcon(96).At(1, 0, 30, -22)),
            LocalizationTerms.Meta.Popup.DecorationEvent.Info1),
        Step(Icon("star", 170), LocalizationTerms.Meta.Popup.DecorationEvent.Info2),
        Step(Icon("fair-eggs", PictureSize), LocalizationTerms.Meta.Popup.DecorationEvent.Info3),
    ];

    static Component Step(Component picture, string words) =>
        StepCard(Layers(picture).High(PictureSize + 20), Text(words).Sized(36).Size(StepWidth - 40, 140), StepWidth);

    void OnPlayButtonClicked()
    {
        if (!isInfoMode) OnClose += GoToLevel;
        CloseSelf();
    }

    static void GoToLevel()
    {
        // Players who have won all levels of the game go on with those of the tournament.
        if (MainContainer.MetaInventory.LastLevel > Run.Current.Get<MetaDataRepository>().MaxLevel) TournamentLevels.ShowLevelStart();
        else MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();

        // If the player closes the pre-level panel, the fair's dialog opens again.
        if (MainContainer.PopupManager.Top is LevelStartPanelManager panel) panel.OnClose += DecorationEventMainPopup.Show;
    }
}
