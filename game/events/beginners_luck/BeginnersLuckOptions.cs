using System.ComponentModel;

namespace Wemble.Events;

sealed class BeginnersLuckOptions(BeginnersLuckLogic luck)
{
    const string Group = "Beginner's luck";

    [Category(Group)] public int Medals { get => BeginnersLuckPrefs.MedalCount; set => BeginnersLuckPrefs.MedalCount = Math.Max(0, value); }
    [Category(Group)] public void Start() => luck.ActivateNow();
    [Category(Group)] public void Expire() => BeginnersLuckPrefs.ClearAll();
}
