using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// A card in the fair's dialog for one decoration. If the player can afford the decoration, a tap shows it in the garden, where the player
/// can then buy it.
/// </summary>
static class DecorationCard
{
    const float Width = 206, Height = 249, PictureSize = 196;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;
    static PreviewFeatureModel Preview => MetaContainer.PreviewFeatureModel!;

    public static Component Make(int index, DecorationStep step)
    {
        bool isPlaced = Fair.Prefs.HasItemPlacedIndex(index);
        bool canPlace = Fair.CanPlace(index);
        var decoration = Icon(step.iconPath, PictureSize).At(.5f, .5f, 0, -30);
        Component tickOrPrice = isPlaced ? Tick(52) : Price($"{step.amount}", 40);
        var background = Icon(canPlace ? "fair-card-ready" : "fair-card", Height);
        var card = Layers(background, decoration, tickOrPrice.High(52).At(.5f, 1, 0, -14)).Size(Width, Height).Named($"card {index + 1}");
        if (canPlace) PulseFromTimeToTime(decoration.Object);
        return isPlaced ? card : card.Tap(() => OnCardClicked(index, step));
    }

    static RowBox Price(string digits, float size) =>
        Row(8, CurrencyIconHudBehaviour.CurrencyIcon(size * 1.15f), Text(digits).Sized(size).OneLine());

    /// <summary>Every nine seconds, the decoration grows by a tenth and shrinks again within one second.</summary>
    static void PulseFromTimeToTime(SceneObject decoration)
    {
        const double interval = 9;

        // The decoration pulses in the middle of each round. Every second round runs backwards, which looks the same.
        decoration.Animate(0, interval, seconds: interval, SetScale).With(Ease.Linear).Loop(-1, yoyo: true);

        void SetScale(double time)
        {
            // The decoration grows in the half second before the middle, and shrinks in the half second after it.
            double secondsFromMiddle = Math.Abs(time - interval / 2);
            double strength = Math.Max(0, 1 - 2 * secondsFromMiddle);
            decoration.Scale = new(1 + .1f * (float)strength);
        }
    }

    static void OnCardClicked(int index, DecorationStep step)
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        if (!Fair.CanPlace(index))
        {
            // The player needs more blossoms. The dialog explains how to get them.
            DecorationEventInfoPopup.Show();
            return;
        }
        var preview = PreviewFeatureConfigurationData.WithTickAndExit(
            step.GetPreviewTask(), ticked: () => ClaimCard(index), exited: Preview.EndPreview);
        Preview.SetPreview(preview with
        {
            TopLeftPanel = CurrencyIconHudBehaviour.BalanceCounter,
            BottomMidPanel = () => PreviewPanel(step),
            ConditionToShowTickButton = ShouldShowButtons,
            ConditionToShowExitButton = ShouldShowButtons,
        });
    }

    /// <summary>The buttons appear when the scene of the preview has ended.</summary>
    static bool ShouldShowButtons() => Preview.HasPlayed;

    static Component PreviewPanel(DecorationStep step) =>
        Row(Theme.Gap, Icon(step.iconPath, 124), Price(Digits(step.amount), 58)).Pad(44, 20, 44, 28).On("panel");

    /// <summary>Called when the player taps the tick button in the preview, to buy the decoration.</summary>
    static void ClaimCard(int index)
    {
        if (!Preview.HasPlayed) return;
        var placement = Fair.BuyAndPlace(index);
        if (placement == null) return;
        MainContainer.PopupManager.RemoveAllDialogs();
        Preview.ShouldRevertTaskState = false;  // the decoration of the preview stays in the garden
        Preview.EndPreview();
        MetaContainer.MetaGameController!.RunScenarioTask(placement.Scene, onFinished: () =>
        {
            var dialog = MainContainer.PopupManager.ShowDialog<DecorationEventProgressPopup>(DecorationEventProgressPopup.Path);
            dialog.Gift = placement.Gift;
        });
    }
}
