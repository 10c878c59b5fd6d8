using System.ComponentModel;

namespace Wemble.Events;

sealed class BeginnersLuckOptions(BeginnersLuckLogic luck)
{
    const string Group = "Beginner's Luck";

    [Category(Group)] public int Medals { get => BeginnersLuckPrefs.MedalCount; set => BeginnersLuckPrefs.MedalCount = Math.Max(0, value); }
    [Category(Group)] public void ActivateBeginnersLuck() => luck.ActivateNow();
    [Category(Group)] public void ExpireBeginnersLuck() => BeginnersLuckPrefs.ClearAll();
}
