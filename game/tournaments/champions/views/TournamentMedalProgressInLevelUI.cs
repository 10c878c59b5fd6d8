using System.Numerics;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Over the board of a tournament's level that was just won: what it brings, and at the first try the bar with one more gold medal.</summary>
sealed class TournamentMedalProgressInLevelUI(Prize cups, bool isFirstTry) : View
{
    const double SlideSeconds = .5, CountSeconds = .55, StaySeconds = 1.5;
    const float Size = 190;
    static readonly Vector2 below = new(0, 1000);

    readonly ProgressGifts gifts = TournamentConfig.Current.Gifts();

    // The win has counted its medal already.
    int medals = TournamentPref.CurrentGoldMedal - 1;
    Component medal = null!;
    GiftBar? bar;

    protected override Component Build() => Layers(
        Rays(1300).At(.5f, .5f),
        Column(44,
                Row(60, medal = Icon(cups.Medal!, Size), Row(Theme.Inner, Icon(cups.Picture, Size * .8f), Text($"+{Digits(cups.Won)}").Sized(96).OneLine())),
                isFirstTry ? (bar = GiftBar.Make(760, () => gifts.ShareOf(medals), gifts.OnBar.Where(gift => !gift.IsGiven()), () => Digits(medals))) : null)
            .Pad(90, 56, 90, isFirstTry ? 96 : 60).On("panel"));

    public IEnumerator<Wait> ShowWithAnimations()
    {
        this.Seat().Offset = below;
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(this.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack));
        if (isFirstTry) yield return Wait.For(CountMedal());
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(this.Slide(below, SlideSeconds).With(Ease.InBack));
        Close();
    }

    /// <summary>A gift that is reached only hops here: the table gives it.</summary>
    IEnumerator<Wait> CountMedal()
    {
        medals++;
        medal.Object.Punch(new(.25f, .25f, 0), CountSeconds, swings: 3);
        medal.Object.Throw("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.Seconds(CountSeconds);
        if (gifts.Waiting(medals) is { } reached) bar!.Hop(reached);
        yield return Wait.Seconds(CountSeconds);
    }
}
