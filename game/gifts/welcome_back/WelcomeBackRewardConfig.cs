using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>The gift for players who come back after some days. It is read from content/data/WelcomeBack.</summary>
public sealed class WelcomeBackRewardConfig
{
    public required bool IsActive { get; set; }

    /// <summary>How many days the player must be away for the first gift, for the second, and so on.</summary>
    public required int[] IntervalsInDays { get; set; }
    public required RewardItem[] Rewards { get; set; }

    public static WelcomeBackRewardConfig Current =>
        LocalizationUtil.LoadSingleConfig<WelcomeBackRewardConfig>("WelcomeBack", nameof(WelcomeBackRewardConfig))!;

    /// <summary>Called when the map opens. Requests the dialog with the gift if the player was away long enough.</summary>
    public void CheckForWelcomeBackReward()
    {
        if (!IsActive)
        {
            MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.Welcomeback));
            return;
        }

        // The last number in IntervalsInDays also counts for all further gifts.
        WelcomeBackRewardData.RewardNumber = Math.Clamp(WelcomeBackRewardData.RewardNumber, 1, IntervalsInDays.Length);
        var timeAway = Run.Current.Clock.Utc - WelcomeBackRewardData.LastLogOutTime;
        int neededDays = IntervalsInDays[WelcomeBackRewardData.RewardNumber - 1];
        if (timeAway.TotalDays >= neededDays && WelcomeBackRewardData.CanGiveReward)
            MetaPopupWrapper.RequestToShowPopup(PopupName.Welcomeback);
    }
}
