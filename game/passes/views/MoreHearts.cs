using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Shows that a pass has raised the maximum of hearts: a message, and on the map the new hearts fly from a card to their counter.</summary>
sealed class MoreHearts(int count, Action? then) : Component
{
    const double PauseSeconds = .5, Fade = WavingFlight.FadePeriod;

    /// <summary>On the map it closes all dialogs. The bonus itself is its caller's to switch on.</summary>
    /// <param name="deltaCount">By so many the maximum has risen.</param>
    public static void ShowSuccessPopup(FeaturesType feature, int deltaCount, Action? endAction)
    {
        if (deltaCount <= 0)  // another pass gives as many
        {
            endAction?.Invoke();
            return;
        }
        int hearts = MainContainer.MaxHeartLogic.GetMaxHeartWhenFeatureGetsActivated(feature);
        string words = feature == FeaturesType.SeasonPass ? LocalizationTerms.Fixed.SeasonPass.MoreHearts : LocalizationTerms.Meta.MiniPass.MoreHearts;
        SeasonPassRewardItemPopup.Show(() => Icon("pass-hearts", 300), words.Replace("{0}", Digits(hearts)), () =>
        {
            if (MetaContainer.MetaHudPanel is { } hud) hud.Object.Add(new MoreHearts(deltaCount, endAction));
            else endAction?.Invoke();
        });
    }

    protected override void Created() => Begin(Show());

    IEnumerator<Wait> Show()
    {
        using (MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this))
        {
            MainContainer.PopupManager.RemoveAllDialogs();
            if (count > 0) yield return Wait.For(SendHearts());
            yield return Wait.Until(() => !MainContainer.PopupManager.IsAnyDialogActive() && !MetaContainer.MetaStateModel.IsMetaRunningTask);
            then?.Invoke();
        }
        Remove();
    }

    IEnumerator<Wait> SendHearts()
    {
        yield return Wait.Seconds(PauseSeconds);
        int left = count;
        Component card = null!;
        Object.Find<Box>()!.Add(() => [card = Column(0, Icon("pass-hearts", 190), Text("").Sized(56).Shows(() => left, n => n > 0 ? Digits(n) : ""))
            .Size(244, 280).On("reward-card").At(.5f, .5f)]);
        var fade = card.Object.Add(new Block { Alpha = 0 });
        yield return Wait.For(card.Object.Value(0, 1, Fade, alpha => fade.Alpha = (float)alpha));
        var counter = Object.FindAllBelow<Counter>().First(one => one.Object.Name == "hearts");
        yield return Wait.For(WavingFlight.Send(Object, "heart", count, counter.Icon.Object, stillThere =>
        {
            left = stillThere;
            card.Object.Punch(new(.08f, .08f, 0), .09, swings: 1);
        }));
        yield return Wait.For(card.Object.Value(1, 0, Fade, alpha => fade.Alpha = (float)alpha).After(Fade));
        card.Object.Destroy();
    }
}
