using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>What is stored of the season pass. SAVE: its keys.</summary>
public static class SeasonPassPref
{
    const string VipRewardKey = "season_pass_vip_reward_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsVipRewardClaimed(int step) => Prefs.Int(VipRewardKey + step) == 1;
    public static void SetVipRewardClaimed(int step, bool isClaim) => Prefs.Set(VipRewardKey + step, isClaim ? 1 : 0);
}
