using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>content/data/WelcomeBack/.</summary>
public sealed class WelcomeBackRewardConfig
{
    public required bool IsActive { get; set; }

    /// <summary>The last one repeats.</summary>
    public required int[] IntervalsInDays { get; set; }
    public required RewardItem[] Rewards { get; set; }

    public static WelcomeBackRewardConfig Current => LocalizationUtil.LoadSingleConfig<WelcomeBackRewardConfig>("WelcomeBack", nameof(WelcomeBackRewardConfig))!;

    public void CheckForWelcomeBackReward()
    {
        if (!IsActive)
        {
            MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.Welcomeback));
            return;
        }
        WelcomeBackRewardData.RewardNumber = Math.Clamp(WelcomeBackRewardData.RewardNumber, 1, IntervalsInDays.Length);
        var away = Run.Current.Clock.Utc - WelcomeBackRewardData.LastLogOutTime;
        if (away.TotalDays >= IntervalsInDays[WelcomeBackRewardData.RewardNumber - 1] && WelcomeBackRewardData.CanGiveReward)
            MetaPopupWrapper.RequestToShowPopup(PopupName.Welcomeback);
    }
}
