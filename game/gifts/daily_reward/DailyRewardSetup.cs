using Wemble.Meta;

namespace Wemble.Gifts;

static class DailyRewardSetup
{
    const FeaturesType Me = FeaturesType.DailyReward;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<DailyRewardPopup>(DailyRewardPopup.Path);
        run.Get<MapSockets>().Entered.Add(Me, DailyRewardController.CheckDailyReward);
        run.Get<DebugSockets>().Options.Add(Me, new DailyRewardOptions());
    }
}
