using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>
/// A message that appears over the board for a moment when a contest level starts. It shows the medal and the cups for a win at this
/// attempt.
/// </summary>
sealed class TournamentLevelMedalView(int attemptNumber, string medal, int cups) : View
{
    const double InSeconds = .5, StaySeconds = 2, OutSeconds = 1;
    static readonly Vector2 aboveScreen = new(0, -200);

    string MessageTemplate => attemptNumber switch
    {
        <= 1 => LocalizationTerms.Fixed.Tournament.FirstTry,
        2 => LocalizationTerms.Fixed.Tournament.SecondTry,
        3 => LocalizationTerms.Fixed.Tournament.ThirdTry,
        _ => LocalizationTerms.Fixed.Tournament.LaterTries,
    };

    protected override Component Build() => Layers(
        Row(Theme.Gap, Icon(medal, 120), Text(ContestParts.Format(MessageTemplate, Digits(cups))).Sized(44).OneLine(), Icon("cup", 84))
            .Pad(44, 14, 44, 22).On("panel").At(.5f, 0, 0, 14)).Fill();

    protected override void Started() => Begin(ShowWithAnimation());

    IEnumerator<Wait> ShowWithAnimation()
    {
        this.Layout().Offset = aboveScreen;
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        yield return Wait.For(this.Slide(Vector2.Zero, InSeconds).With(Ease.OutBack));
        yield return Wait.Seconds(StaySeconds);
        yield return Wait.For(this.Slide(aboveScreen, OutSeconds).With(Ease.OutBack));
        Close();
    }
}
