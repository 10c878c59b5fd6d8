using System.ComponentModel;

namespace Wemble.Events;

[Category("Sunflower")]
sealed class SunflowerOptions
{
    [Option("So many wins has the flower had.")]
    public int SunFlowerLevel { get; set; } = 1;

    [Option("Forgets the flower, and that there ever was one.", ClosesPanel = true)]
    public void DeleteSunflower() => EventSunflowerPref.DeleteAllData();

    [Option("Stores SunFlowerLevel as its wins, 0 to 20.")]
    public void SetLevelSunflower() => EventSunflowerPref.PassedLevels = SunFlowerLevel;

    [Option("It grows as by a win; a gift that it reaches is credited.", ClosesPanel = true)]
    public void IncreaseSunflower()
    {
        if (EventSunflowerLogic.AddWin() is { } win) win.Debt?.CreditAll();
        else Run.Current.Note("Warning: no sunflower is growing. StartSunflower plants one.");
    }

    [Option("Plants one, whatever the level and the day.")]
    public void StartSunflower() => EventSunflowerLogic.StartEvent();
}
