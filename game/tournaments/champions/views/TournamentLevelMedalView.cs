using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Drops in over the board for a moment: what a win at this try brings.</summary>
sealed class TournamentLevelMedalView(int turn, string medal, int cups) : View
{
    const double InSeconds = .5, StaySeconds = 2, OutSeconds = .6;
    static readonly Vector2 above = new(0, -220);

    string Words => turn switch
    {
        <= 1 => LocalizationTerms.Fixed.Tournament.FirstTry,
        2 => LocalizationTerms.Fixed.Tournament.SecondTry,
        3 => LocalizationTerms.Fixed.Tournament.ThirdTry,
        _ => LocalizationTerms.Fixed.Tournament.LaterTries,
    };

    protected override Component Build() => Layers(
        Row(Theme.Gap, Icon(medal, 120), Text(ContestParts.Fill(Words, Digits(cups))).Sized(44).OneLine(), Icon("cup", 84))
            .Pad(44, 14, 44, 22).On("panel").At(.5f, 0, 0, 14)).Fill();

    protected override void Started() => Begin(ShowWithAnimation());

    IEnumerator<Wait> ShowWithAnimation()
    {
        this.Seat().Offset = above;
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(this.Slide(Vector2.Zero, InSeconds).With(Ease.OutBack));
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(this.Slide(above, OutSeconds).With(Ease.InBack));
        Close();
    }
}
