using System.ComponentModel;

namespace Wemble.Events;

[Category("Lucky Wheel")]
sealed class LuckyWheelOptions(Run run)
{
    [Option("Which spin of the day is next. The first one is 0.")]
    public int WheelSpin { get => LuckyWheelPref.NextSpinIndex; set => LuckyWheelPref.NextSpinIndex = value; }

    [Option("Ends the wait for the next spin.")]
    public void EndWheelWait() => LuckyWheelPref.IsFirstTimeToday = true;

    [Option("Downloads the wheel's festive pictures.")]
    public void DressUpWheel() => run.Get<LuckyWheelAssetProvider>().StartDownloadingSpriteContainer();
}
