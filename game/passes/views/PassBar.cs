using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The progress bar of a pass: on its left the medal, on its right the next step. It animates how the collected medals fill it. The result
/// is stored before, so nothing depends on the animation.
/// </summary>
/// <param name="place">Where the player stood before the collected medals were moved.</param>
/// <param name="bigPrizePicture">Shown in place of the next step once the player has reached the last step.</param>
sealed class PassBar(PassTrack track, PassPlace place, string medalPicture, string bigPrizePicture) : View
{
    const float Width = 500, Height = 62, SignSize = 92;
    const double FillSeconds = 1, PunchSeconds = .5;

    LayersBox nextStep = null!;
    float shownMedals = place.MedalsInBar;

    /// <summary>How far the animation has come.</summary>
    public PassPlace ShownPlace { get; private set; } = place;

    /// <summary>Whether the bar is still filling. New big prizes are stored already, but not shown yet.</summary>
    public bool IsFilling => ShownPlace.NewMedals > 0;

    public Action? MedalTapped { get; init; }

    int NeededMedals => track.NeededMedals(ShownPlace.Step);

    protected override Component Build()
    {
        var bar = Bar(Width, () => shownMedals / NeededMedals, height: Height).WithoutGliding()
            .Holding(WhiteText("", 40, ButtonLook.Gold.Outline)
                .Shows(() => (Medals: (int)shownMedals, NeededMedals), bar => $"{Digits(bar.Medals)}/{Digits(bar.NeededMedals)}"));
        var medalSign = Icon(medalPicture, SignSize + 8).Tap(() => MedalTapped?.Invoke()).Named("medal").At(0, .5f, -SignSize * .7f);
        nextStep = Layers(MakeNextStep()).Size(SignSize, SignSize).At(1, .5f, SignSize * .7f);

        // The medal and the next step stick out at the ends of the bar. The padding makes room for them.
        return Layers(Layers(bar, medalSign, nextStep)).Pad(70, 0).High(100);
    }

    Component MakeNextStep()
    {
        if (track.IsBigPrizeNext(ShownPlace.Step)) return Icon(bigPrizePicture, SignSize + 16).At(.5f, .5f);
        int next = Math.Min(ShownPlace.Step + 1, track.HighestStep);
        return PassCell.StepSign(next, isReached: true, SignSize);
    }

    /// <summary>Animates how the collected medals fill the bar, again and again until none is left.</summary>
    /// <param name="onBarFull">Called after each full bar.</param>
    public IEnumerator<Wait> AnimateNewMedals(Action? onBarFull = null)
    {
        while (IsFilling)
        {
            bool isFull = track.CanFillBar(ShownPlace);
            var after = track.MoveMedalsToOneBar(ShownPlace);  // moves as many new medals as the bar still takes
            int target = isFull ? NeededMedals : after.MedalsInBar;
            PlindoAudio.Play(AudioLibrary.SeasonPass_Scroll_1);
            yield return Wait.For(Object.Animate(shownMedals, target, FillSeconds, medals => shownMedals = (float)medals));
            if (isFull) yield return Wait.For(PunchNextStep());

            ShownPlace = after;
            shownMedals = after.MedalsInBar;
            nextStep.Refill(() => [MakeNextStep()]);
            if (isFull) onBarFull?.Invoke();
        }
    }

    Tween PunchNextStep()
    {
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        return nextStep.Object.Punch(new(1.04f), PunchSeconds);
    }
}
