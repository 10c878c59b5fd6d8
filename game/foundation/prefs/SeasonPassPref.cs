using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Where the player stands in the season pass. SAVE: the key names.</summary>
public static partial class SeasonPassPref
{
    const string VipKey = "season_pass_vip", StepKey = "season_pass_level_pas";
    const string VipReward = "season_pass_vip_reward_", FreeReward = "season_pass_free_reward_";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsVIP { get => Prefs.Int(VipKey) == 1; set => Store(VipKey, value ? 1 : 0); }
    public static int CurrentStep { get => Prefs.Int(StepKey); set => Store(StepKey, value); }

    public static bool IsVipRewardClaimed(int step) => PlayerPrefHelper.GetBool(VipReward + step);
    public static void SetVipRewardClaimed(int step, bool isClaim) => PlayerPrefHelper.SetBool(VipReward + step, isClaim);

    public static bool IsFreeRewardClaimed(int step) => PlayerPrefHelper.GetBool(FreeReward + step);
    public static void SetFreeRewardClaimed(int step, bool isClaim) => PlayerPrefHelper.SetBool(FreeReward + step, isClaim);

    static void Store(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
