using Wemble.Ui;

namespace Wemble.Level;

/// <summary>
/// The second step of the win dialog: the prizes fly from the card to their counters. This is only an animation. The prizes are added to
/// the stock when the dialog has shown all its steps.
/// </summary>
sealed class LevelRewardAnimationStep : BaseWinStep
{
    const double Seconds = 1;

    public override IEnumerator<Wait> Show()
    {
        var winnings = View.Winnings;
        var mainPrize = winnings.MainPrize;
        PlindoAudio.Play(AudioLibrary.COINS);
        PlindoAudio.Play(AudioLibrary.STAR);

        // The main prize flies as one large picture, the others as many small ones.
        View.MainPrizeIcon.Object.Active = false;
        if (View.MedalIcon is { } medal) medal.Object.Animate(1, 0, .5, alpha => medal.Alpha = (float)alpha);
        new Flight(View.Object, mainPrize.Picture, WinPopup.MainPrizeSize)
            .FlyOne(View.MainPrizeIcon.Object.WorldPosition, mainPrize.Counter, Seconds, turns: 2);
        foreach (var prize in winnings.All.Where(prize => prize != mainPrize)) FlyToCounter(prize);

        double end = View.Clock.Time + Seconds;
        yield return Wait.Until(() => IsSkipped || View.Clock.Time >= end);
        if (IsSkipped) View.Run.Note("Skip Level Reward");
        foreach (var prize in winnings.All) prize.ArrivedCount = prize.Won;  // after a tap, some prizes may still be flying
    }

    void FlyToCounter(Prize prize)
    {
        var flight = new Flight(View.Object, prize.Picture, WinPopup.PrizeSize);
        View.Begin(flight.FlyGroup(prize.CardIcon.Object.WorldPosition, prize.Counter, Seconds, prize.Won,
            arrived => prize.ArrivedCount = Math.Min(prize.Won, prize.ArrivedCount + arrived)));
    }
}
