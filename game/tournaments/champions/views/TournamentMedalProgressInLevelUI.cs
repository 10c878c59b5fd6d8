using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// Shown over the board after a won contest level: the cups that the player gets. After a win at the first attempt, a progress bar also
/// counts the new gold medal.
/// </summary>
sealed class TournamentMedalProgressInLevelUI(Prize prize, bool isFirstAttempt) : View
{
    const double SlideSeconds = .5, CountSeconds = .55, StaySeconds = 1.5;
    const float IconSize = 190;
    static readonly Vector2 belowScreen = new(0, 1000);

    readonly ProgressGifts gifts = TournamentConfig.Current.Gifts();

    /// <summary>
    /// The number of medals on the bar. It starts without the medal of this win, which is already saved, so that the bar can count it.
    /// </summary>
    int shownMedals = TournamentPref.CurrentGoldMedal - 1;
    Component medalIcon = null!;
    GiftBar? bar;

    protected override Component Build() => Layers(
        Rays(1300).At(.5f, .5f),
        Column(44,
                Row(60, medalIcon = Icon(prize.Medal!, IconSize),
                    Row(Theme.Inner, Icon(prize.Picture, IconSize * .8f), Text($"+{Digits(prize.Won)}").Sized(96).OneLine())),
                isFirstAttempt ? (bar = GiftBar.Make(760, () => gifts.FractionOfBar(shownMedals),
                    gifts.BarGifts.Where(gift => !gift.IsGiven()), () => Digits(shownMedals))) : null)
            .Pad(90, 56, 90, isFirstAttempt ? 96 : 60).On("panel"));

    public IEnumerator<Wait> ShowWithAnimations()
    {
        this.Layout().Offset = belowScreen;
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(this.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack));
        if (isFirstAttempt) yield return Wait.For(AddMedalToBar());  // other wins bring no gold medal
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(this.Slide(belowScreen, SlideSeconds).With(Ease.InBack));
        Close();
    }

    /// <summary>
    /// Adds the new medal to the bar. If a gift is waiting for the player, its picture gets larger for a moment. They receive it in the
    /// leaderboard popup.
    /// </summary>
    IEnumerator<Wait> AddMedalToBar()
    {
        shownMedals++;
        medalIcon.Object.Punch(new(.25f, .25f, 0), CountSeconds, swings: 3);
        medalIcon.Object.StartBurst("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.Seconds(CountSeconds);
        var gift = gifts.FindLastUnreceivedGift(shownMedals);
        if (gift != null) bar!.Bump(gift);
        yield return Wait.Seconds(CountSeconds);
    }
}
