using System.ComponentModel;
using Wemble.Host;

namespace Wemble.Events;

sealed class LuckyWheelOptions(Run run)
{
    const string Group = "Lucky wheel";

    [Category(Group)] public int Spin { get => LuckyWheelPref.SelectedConfigIndex; set => LuckyWheelPref.SelectedConfigIndex = value; }
    [Category(Group)] public void EndWait() => LuckyWheelPref.IsFirstTimeToday = true;
    [Category(Group)] public void DressUp() => run.Get<LuckyWheelAssetProvider>().StartDownloadingSpriteContainer();
}
