using System.ComponentModel;

namespace Wemble.Events;

sealed class EndlessTreasureOptions
{
    const string Group = "Endless treasure";

    [Category(Group)] public int CardsTaken { get => EndlessTreasurePrefs.TreasureIndex; set => EndlessTreasurePrefs.TreasureIndex = value; }

    [Category(Group)] public void Check() => EndlessTreasureLogic.Current.EnterMap();
}
