using Wemble.Meta;

namespace Wemble.Gifts;

static class WelcomeBackSetup
{
    const FeaturesType ThisFeature = FeaturesType.WelcomeBack;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<WelcomeBackPopup>(WelcomeBackPopup.Path);
        run.Get<DebugSockets>().Options.Add(ThisFeature, new WelcomeBackOptions());
        run.Get<MapSockets>().Entered.Add(ThisFeature, Check);
        run.Get<MapSockets>().Greeted.Add(ThisFeature, name =>
        {
            if (name == nameof(PopupName.Welcomeback)) WelcomeBackRewardData.CountGiven();
        });
    }

    static void Check()
    {
        // This must come first, because it reads the time that is then replaced.
        WelcomeBackRewardConfig.Current.CheckForWelcomeBackReward();
        WelcomeBackRewardData.LastLogOutTime = Run.Current.Clock.Utc;
    }
}
