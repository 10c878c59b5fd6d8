using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Over the board of a tournament's level that was just won: what it brings, and at the first try one more gold medal.</summary>
sealed class TournamentMedalProgressInLevelUI(Prize cups, bool isFirstTry) : View
{
    const double SlideSeconds = .5, CountSeconds = 1.1, StaySeconds = 1.5;
    const float Size = 190;
    static readonly Vector2 below = new(0, 1000);

    // The win has counted its medal already.
    int medals = TournamentPref.CurrentGoldMedal - 1;
    Component medal = null!;

    protected override Component Build() => Layers(
        Flourish.Rays(1300),
        Row(80,
                Amount(Icon(cups.Picture, Size), Text($"+{Digits(cups.Won)}")),
                isFirstTry ? medal = Amount(Icon("medal", Size), Text("").Shows(() => medals, Digits)) : null)
            .Pad(90, 56).On(Run.Get<Pictures>().Of("panel")));

    static Component Amount(Component picture, Label number) => Column(Theme.Inner, picture.Size(Size, Size), number.Sized(76).OneLine());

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

    IEnumerator<Wait> CountMedal()
    {
        yield return Wait.Seconds(CountSeconds / 2);
        medals++;
        medal.Object.Punch(new(.25f, .25f, 0), CountSeconds / 2, swings: 3);
        medal.Object.Throw("stars");
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.Seconds(CountSeconds / 2);
    }
}
