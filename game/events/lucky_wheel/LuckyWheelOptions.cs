using System.ComponentModel;

namespace Wemble.Events;

[Category("Lucky Wheel")]
sealed class LuckyWheelOptions(Run run)
{
    [Option("Which of the day's spins comes next, from 0.")]
    public int WheelSpin { get => LuckyWheelPref.SelectedConfigIndex; set => LuckyWheelPref.SelectedConfigIndex = value; }

    [Option("The wheel can be spun now.")]
    public void EndWheelWait() => LuckyWheelPref.IsFirstTimeToday = true;

    [Option("Fetches the wheel's festive pictures.")]
    public void DressUpWheel() => run.Get<LuckyWheelAssetProvider>().StartDownloadingSpriteContainer();
}
