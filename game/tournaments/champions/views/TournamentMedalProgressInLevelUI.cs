using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// Shown over the board after a won contest level: the cups that the player gets. After a win at the first attempt, a progress bar at the
/// top also counts the new gold medal.
/// </summary>
sealed class TournamentMedalProgressInLevelUI(Prize prize, bool isFirstAttempt) : View
{
    const double SlideSeconds = .5, FillSeconds = .5, ShakeSeconds = .6, StaySeconds = 1.5;
    const float IconSize = 190;
    static readonly Vector2 belowScreen = new(0, 1000), aboveScreen = new(0, -200);

    readonly ProgressGifts gifts = TournamentConfig.Current.Gifts();

    /// <summary>
    /// The number of medals on the bar. It starts without the medal of this win, which is already saved, so that the bar can count it.
    /// </summary>
    float shownMedals = TournamentPref.CurrentGoldMedal - 1;
    Component prizePanel = null!, medalIcon = null!;
    Component? barPanel;
    GiftBar? bar;

    protected override Component Build()
    {
        prizePanel = Layers(
            Rays(1300).At(.5f, .5f),
            Row(60, medalIcon = Icon(prize.Medal!, IconSize),
                    Row(Theme.Inner, Icon(prize.Picture, IconSize * .8f), Text(Digits(prize.Won)).Sized(96).OneLine()))
                .Pad(90, 56, 90, 60).On("panel"));
        if (isFirstAttempt)
        {
            bar = GiftBar.Make(760, () => gifts.FractionOfBar(shownMedals),
                gifts.BarGifts.Where(gift => !gift.IsGiven()), () => Digits((int)shownMedals), glides: false);
            barPanel = Layers(bar).Pad(70, 44, 70, 70).On("panel").At(.5f, 0, 0, 14);
        }
        prizePanel.Layout().Offset = belowScreen;
        barPanel?.Layout().Offset = aboveScreen;
        return Layers(prizePanel.At(.5f, .5f), barPanel).Fill();
    }

    public IEnumerator<Wait> ShowWithAnimations()
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.Frame;  // the panels are built in this frame
        yield return Wait.For(SlidePanels(Vector2.Zero, Vector2.Zero));
        if (isFirstAttempt) yield return Wait.For(AddMedalToBar());  // other wins bring no gold medal
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(SlidePanels(belowScreen, aboveScreen));
        Close();
    }

    Tween SlidePanels(Vector2 prizeOffset, Vector2 barOffset)
    {
        barPanel?.Slide(barOffset, SlideSeconds).With(Ease.OutBack);
        return prizePanel.Slide(prizeOffset, SlideSeconds).With(Ease.OutBack);
    }

    /// <summary>
    /// Adds the new medal to the bar. If a gift is waiting for the player, its picture shakes. They receive it in the leaderboard popup.
    /// </summary>
    IEnumerator<Wait> AddMedalToBar()
    {
        medalIcon.Object.Punch(new(.25f, .25f, 0), FillSeconds, swings: 3);
        medalIcon.Object.StartBurst("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.For(Object.Animate(shownMedals, TournamentPref.CurrentGoldMedal, FillSeconds, now => shownMedals = (float)now));
        var gift = gifts.FindLastUnreceivedGift(TournamentPref.CurrentGoldMedal);
        if (gift != null) Shake(bar!.FaceOf(gift).Object);
        yield return Wait.Seconds(ShakeSeconds);
    }

    static void Shake(SceneObject gift)
    {
        var shake = gift.Sequence();
        foreach (float angle in new float[] { 20, -20, 20, -20, 0 }) shake.Then(gift.TurnTo(angle, .08));
        shake.At(0, gift.ScaleTo(.8f, .1)).At(.1, gift.ScaleTo(1, .1));
    }
}
