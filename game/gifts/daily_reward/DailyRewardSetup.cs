using Wemble.Meta;

namespace Wemble.Gifts;

static class DailyRewardSetup
{
    const FeaturesType ThisFeature = FeaturesType.DailyReward;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<DailyRewardPopup>(DailyRewardPopup.Path);
        run.Get<MapSockets>().Entered.Add(ThisFeature, DailyRewardController.CheckDailyReward);
        run.Get<DebugSockets>().Options.Add(ThisFeature, new DailyRewardOptions());
    }
}
