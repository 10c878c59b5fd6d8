using System.ComponentModel;

namespace Wemble.Events;

[Category("Beginner's Luck")]
sealed class BeginnersLuckOptions(BeginnersLuckLogic luck)
{
    [Option("The number of medals in the current chest.")]
    public int LuckMedals { get => BeginnersLuckPrefs.MedalCount; set => BeginnersLuckPrefs.MedalCount = value; }

    [Option("Ends beginner's luck and forgets its chests.")]
    public void ExpireBeginnersLuck() => BeginnersLuckPrefs.Period.Forget();

    [Option("Starts beginner's luck now, whatever the level and the day.")]
    public void ActivateBeginnersLuck() => luck.ActivateNow();
}
