using System.ComponentModel;

namespace Wemble.Events;

[Category("Sunflower")]
sealed class SunflowerOptions
{
    [Option("The number of wins that SetLevelSunflower stores.")]
    public int SunFlowerLevel { get; set; } = 1;

    [Option("Deletes everything that is stored about the sunflower, as if it had never run.", ClosesPanel = true)]
    public void DeleteSunflower() => EventSunflowerPref.DeleteAllData();

    [Option("Stores SunFlowerLevel as the sunflower's wins, from 0 to 20.")]
    public void SetLevelSunflower() => EventSunflowerPref.Wins = SunFlowerLevel;

    [Option("Lets the sunflower grow as after a win, and credits the gift if it reaches one.", ClosesPanel = true)]
    public void IncreaseSunflower()
    {
        var win = EventSunflowerLogic.AddWin();
        if (win == null) Run.Current.Note("Warning: no sunflower is growing. StartSunflower plants one.");
        else win.GiftRewards?.CreditAll();
    }

    [Option("Starts the sunflower event, whatever the level and the day.")]
    public void StartSunflower() => EventSunflowerLogic.StartEvent();
}
