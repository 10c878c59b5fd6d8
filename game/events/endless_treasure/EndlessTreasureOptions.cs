using System.ComponentModel;

namespace Wemble.Events;

[Category("Endless Treasure")]
sealed class EndlessTreasureOptions
{
    [Option("How far along the row the player is.")]
    public int CardsTaken { get => EndlessTreasurePrefs.TreasureIndex; set => EndlessTreasurePrefs.TreasureIndex = value; }

    [Option("Begins or ends the treasure, as an entry of the map does.", OptionPlace.Map)]
    public void CheckTreasure() => EndlessTreasureLogic.Current.EnterMap();
}
