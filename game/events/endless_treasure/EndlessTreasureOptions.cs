using System.ComponentModel;

namespace Wemble.Events;

[Category("Endless Treasure")]
sealed class EndlessTreasureOptions
{
    [Option("How many cards the player has taken.")]
    public int CardsTaken { get => EndlessTreasurePrefs.TreasureIndex; set => EndlessTreasurePrefs.TreasureIndex = value; }

    [Option("Checks whether the treasure should begin or end now, as when the player enters the map.", OptionPlace.Map)]
    public void CheckTreasure() => EndlessTreasureLogic.Current.EnterMap();
}
