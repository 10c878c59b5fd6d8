using System.ComponentModel;
using Wemble.Foundation;

namespace Wemble.Gifts;

sealed class DailyRewardOptions
{
    const string Group = "Daily gift";

    [Category(Group)] public int Claims { get => DailyRewardData.Time; set => DailyRewardData.Time = value; }

    [Category(Group)] public void MakeItDue() => DailyRewardData.LastClaimTime -= TimeSpan.FromDays(1);
    [Category(Group)] public void Show() => MainContainer.PopupManager.ShowDialog<DailyRewardPopup>(DailyRewardPopup.Path);
}
