using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// Tells the player that a pass has raised the maximum of hearts: first in a dialog, then on the map, where the new hearts fly from a card
/// to the heart counter.
/// </summary>
sealed class MoreHearts(int addedHearts, Action? onFinished) : Component
{
    const double PauseSeconds = 1, FadeSeconds = WavingFlight.FadeSeconds;

    /// <summary>Opens the dialog about the new maximum. After it, if the map is open, the new hearts fly to the heart counter.</summary>
    /// <param name="deltaCount">
    /// By how many hearts the maximum has risen. By none if another feature already gives as many: then no hearts fly.
    /// </param>
    public static void ShowSuccessPopup(FeaturesType feature, int deltaCount, Action? endAction)
    {
        int maxHearts = MainContainer.MaxHeartLogic.GetMaxHeartWhenFeatureGetsActivated(feature);
        bool isSeason = feature == FeaturesType.SeasonPass;
        string text = isSeason ? LocalizationTerms.Fixed.SeasonPass.MoreHearts : LocalizationTerms.Meta.MiniPass.MoreHearts;
        SeasonPassRewardItemPopup.Show(() => Icon("pass-hearts", 300), text.Replace("{0}", Digits(maxHearts)), () =>
        {
            if (deltaCount > 0 && MetaContainer.MetaHudPanel is { } hud) hud.Object.Add(new MoreHearts(deltaCount, endAction));
            else endAction?.Invoke();
        });
    }

    protected override void Created() => Begin(Show());

    IEnumerator<Wait> Show()
    {
        // No dialogs open by themselves during the animation.
        using (MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this))
        {
            MainContainer.PopupManager.RemoveAllDialogs();

            // The player can't tap the map's buttons during the animation, and the back key doesn't ask whether to quit the game.
            MainContainer.PopupManager.IncreaseBackLocker();
            var tapBlocker = new SceneObject("tap blocker", Object);
            tapBlocker.Add(new Shade { Colour = default });
            yield return Wait.For(SendHearts());
            tapBlocker.Destroy();
            MainContainer.PopupManager.DecreaseBackLocker();

            // Wait if a dialog has opened during the animation, or if a scene has begun.
            yield return Wait.Until(() =>
                !MainContainer.PopupManager.IsAnyDialogActive() && !MetaContainer.MetaStateModel.IsMetaRunningTask);
            onFinished?.Invoke();
        }
        Remove();
    }

    IEnumerator<Wait> SendHearts()
    {
        yield return Wait.Seconds(PauseSeconds);

        // Show a card with the number of new hearts.
        int heartsOnCard = addedHearts;
        var layer = Object.Find<Box>()!;
        layer.Add(() =>
        {
            var picture = Icon("pass-hearts", 190);
            var number = Text("").Sized(56).Shows(() => heartsOnCard, hearts => hearts > 0 ? Digits(hearts) : "");
            return [Column(0, picture, number).Size(244, 280).On("reward-card").At(.5f, .5f)];
        });
        var card = layer.Object.Children[^1];
        var fade = card.Add(new Block { Alpha = 0 });
        yield return Wait.For(card.Animate(0, 1, FadeSeconds, alpha => fade.Alpha = (float)alpha));

        // The hearts leave the card one by one and fly to the heart counter.
        var counter = Object.FindAllBelow<Counter>().First(found => found.Object.Name == "hearts");
        yield return Wait.For(WavingFlight.Send(Object, "heart", addedHearts, counter.Icon.Object, remaining =>
        {
            heartsOnCard = remaining;
            card.Punch(new(.08f, .08f, 0), .09, swings: 1);
        }));
        yield return Wait.For(card.Animate(1, 0, FadeSeconds, alpha => fade.Alpha = (float)alpha).After(FadeSeconds));
        card.Destroy();
    }
}
