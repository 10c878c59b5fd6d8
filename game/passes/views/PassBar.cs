using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The bar between a pass's medal and its next step. It shows a transfer that is stored already.</summary>
/// <param name="place">Where the player stood before it.</param>
/// <param name="bigPrize">The picture that takes the next step's place at the end of the track.</param>
sealed class PassBar(PassTrack track, PassPlace place, string medal, string bigPrize) : View
{
    const float Width = 500, Height = 62, SignSize = 92;
    const double FillSeconds = 1, HurriedSeconds = .4, PunchSeconds = .5;
    const int FillsAtLeisure = 3, FillsBeforeTheLeap = 4;

    LayersBox next = null!;
    float points = place.Point;

    /// <summary>As far as the show has come.</summary>
    public PassPlace Shown { get; private set; } = place;

    /// <summary>The medal: for a tap that explains it.</summary>
    public Action? MedalTapped { get; init; }

    int Needed => track.Needed(Shown.Step);

    protected override Component Build() => Layers(
        Bar(Width, () => points / Needed, height: Height).WithoutGliding()
            .Holding(WhiteText("", 40, ButtonLook.Gold.Outline).Shows(() => ((int)points, Needed), bar => $"{Digits(bar.Item1)}/{Digits(bar.Item2)}")),
        Icon(medal, SignSize + 8).Tap(() => MedalTapped?.Invoke()).Named("medal").At(0, .5f, -SignSize * .7f),
        next = Layers(NextStep()).Size(SignSize, SignSize).At(1, .5f, SignSize * .7f));

    Component NextStep() => track.IsBigPrizeNext(Shown.Step) ? Icon(bigPrize, SignSize + 16).At(.5f, .5f)
        : PassCell.StepSign(Math.Min(Shown.Step + 1, track.HighestStep), isReached: true, SignSize);

    /// <summary>Bar after bar, until no collected medal is left.</summary>
    /// <param name="filled">After each full bar.</param>
    public IEnumerator<Wait> ShowTransfer(Action? filled = null)
    {
        for (int fills = 0; Shown.Collected > 0; fills++)
        {
            if (fills == FillsBeforeTheLeap) LeapToLastFullBar();
            bool isFull = track.FillsBar(Shown);
            var after = track.FillOnce(Shown);
            PlindoAudio.Play(AudioLibrary.SeasonPass_Scroll_1);
            yield return Wait.For(Object.Value(points, isFull ? Needed : after.Point, fills < FillsAtLeisure ? FillSeconds : HurriedSeconds, now => points = (float)now));
            if (isFull) yield return Wait.For(Cheer());
            (Shown, points) = (after, after.Point);
            next.Refill(() => [NextStep()]);
            if (isFull) filled?.Invoke();
        }
    }

    /// <summary>The dialog can't be closed during the show, so a heap of medals must not make it longer.</summary>
    void LeapToLastFullBar()
    {
        while (track.FillsBar(track.FillOnce(Shown))) Shown = track.FillOnce(Shown);
        points = Shown.Point;
        next.Refill(() => [NextStep()]);
    }

    Tween Cheer()
    {
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        return next.Object.Punch(new(.6f, .6f, 0), PunchSeconds, swings: 3);
    }
}
