using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A decoration in the stall: placed, affordable or too dear. A tap shows it in the garden, to be bought there.</summary>
static class DecorationCard
{
    const float Width = 206, Height = 249, ThingSize = 196;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;
    static PreviewFeatureModel Preview => MetaContainer.PreviewFeatureModel!;

    public static Component Make(int index, DecorationStep step)
    {
        bool isPlaced = Fair.Prefs.HasItemPlacedIndex(index), isAffordable = Fair.CanPlace(index);
        var thing = Icon(step.iconPath, ThingSize).At(.5f, .5f, 0, -30);
        Component foot = isPlaced ? Tick(52) : Price($"{step.amount}", 40);
        var card = Layers(Icon(isAffordable ? "fair-card-ready" : "fair-card", Height), thing, foot.High(52).At(.5f, 1, 0, -14)).Size(Width, Height).Named($"card {index + 1}");
        if (isAffordable) Beckon(thing.Object);
        return isPlaced ? card : card.Tap(() => OnCardClicked(index, step));
    }

    static RowBox Price(string digits, float size) => Row(8, CurrencyIconHudBehaviour.Currency(size * 1.15f), Text(digits).Sized(size).OneLine());

    static void Beckon(SceneObject thing) =>
        thing.Value(0, 9, 9, second => thing.Scale = new(1 + .1f * (float)Math.Max(0, 1 - 2 * Math.Abs(second - 4.5)))).With(Ease.Linear).Loop(-1, yoyo: true);

    static void OnCardClicked(int index, DecorationStep step)
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        if (!Fair.CanPlace(index)) DecorationEventInfoPopup.Show();
        else Preview.SetPreview(PreviewFeatureConfigurationData.WithTickAndExit(step.GetPreviewTask(), () => ClaimCard(index), Preview.EndPreview) with
        {
            TopLeftPanel = CurrencyIconHudBehaviour.Balance,
            BottomMidPanel = () => PreviewPanel(step),
            ConditionToShowTickButton = ShouldShowButtons,
            ConditionToShowExitButton = ShouldShowButtons,
        });
    }

    static bool ShouldShowButtons() => Preview.HasPlayed;

    static Component PreviewPanel(DecorationStep step) =>
        Row(Theme.Gap, Icon(step.iconPath, 124), Price(Digits(step.amount), 58)).Pad(44, 20, 44, 28).On("panel");

    static void ClaimCard(int index)
    {
        if (!ShouldShowButtons() || Fair.Place(index) is not { } placement) return;
        MainContainer.PopupManager.RemoveAllDialogs();
        Preview.ShouldRevertTaskState = false;
        Preview.EndPreview();
        MetaContainer.MetaGameController!.RunScenarioTask(placement.Scene, onFinished: () =>
            MainContainer.PopupManager.ShowDialog<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path).Gift = placement.Gift);
    }
}
