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
        run.Get<MapSockets>().GreetingShown.Add(ThisFeature, name =>
        {
            if (name == nameof(PopupName.Welcomeback)) WelcomeBackRewardData.CountGiven();
        });
    }

    static void Check()
    {
        // Check this first: it reads LastLogOutTime, which is replaced afterwards.
        WelcomeBackRewardConfig.Current.CheckForWelcomeBackReward();
        WelcomeBackRewardData.LastLogOutTime = Run.Current.Clock.Utc;
    }
}
