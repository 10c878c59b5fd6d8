using Wemble.Ui;

namespace Wemble.Level;

/// <summary>What was won flies to its counters. The stock itself changes when the dialog closes.</summary>
sealed class LevelRewardAnimationStep : BaseWinStep
{
    const double Seconds = 1;

    public override IEnumerator<Wait> Show()
    {
        var won = View.Winnings;
        PlindoAudio.Play(AudioLibrary.COINS);
        PlindoAudio.Play(AudioLibrary.STAR);
        View.Crown.Object.Active = false;
        new Flight(View.Object, won.Crown.Picture, WinPopup.CrownSize).FlyOne(View.Crown.Object.WorldPosition, won.Crown.Counter, Seconds, turns: 2);
        foreach (var prize in won.All.Where(prize => prize != won.Crown)) SendHandful(prize);
        double end = View.Clock.Time + Seconds;
        yield return Wait.Until(() => IsSkipped || View.Clock.Time >= end);
        foreach (var prize in won.All) prize.Landed = prize.Won;
    }

    void SendHandful(Prize prize) => View.Begin(new Flight(View.Object, prize.Picture, WinPopup.PrizeSize)
        .FlyGroup(prize.OnCard.Object.WorldPosition, prize.Counter, Seconds, prize.Won, share => prize.Landed = Math.Min(prize.Won, prize.Landed + share)));
}
