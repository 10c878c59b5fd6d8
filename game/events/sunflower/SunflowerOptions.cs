using System.ComponentModel;

namespace Wemble.Events;

sealed class SunflowerOptions
{
    const string Group = "Sunflower";

    [Category(Group)] public int SunFlowerLevel { get; set; } = 1;
    [Category(Group)] public void SetLevelSunflower() => EventSunflowerPref.PassedLevels = SunFlowerLevel;
    [Category(Group)] public void IncreaseSunflower() => EventSunflowerLogic.AddWin()?.Debt?.CreditAll();
    [Category(Group)] public void DeleteSunflower() => EventSunflowerPref.DeleteAllData();
}
