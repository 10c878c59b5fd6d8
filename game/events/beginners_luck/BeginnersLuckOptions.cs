using System.ComponentModel;

namespace Wemble.Events;

[Category("Beginner's Luck")]
sealed class BeginnersLuckOptions(BeginnersLuckLogic luck)
{
    [Option("What lies in the chest that is being filled.")]
    public int LuckMedals { get => BeginnersLuckPrefs.MedalCount; set => BeginnersLuckPrefs.MedalCount = value; }

    [Option("Ends it, and forgets its chests.")]
    public void ExpireBeginnersLuck() => BeginnersLuckPrefs.Period.Forget();

    [Option("It runs from now, whatever the level and the day.")]
    public void ActivateBeginnersLuck() => luck.ActivateNow();
}
