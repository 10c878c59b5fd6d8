using System.ComponentModel;

namespace Wemble.Events;

sealed class SunflowerOptions
{
    const string Group = "Sunflower";

    [Category(Group)] public int Wins { get => EventSunflowerPref.PassedLevels; set => EventSunflowerPref.PassedLevels = value; }
    [Category(Group)] public void Start() => EventSunflowerLogic.StartEvent();
    [Category(Group)] public void Finish() => EventSunflowerLogic.FinishEvent();
    [Category(Group)] public void Forget() => EventSunflowerPref.DeleteAllData();
}
