using Wemble.Meta;

namespace Wemble.Gifts;

static class WelcomeBackSetup
{
    const FeaturesType Me = FeaturesType.WelcomeBack;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<WelcomeBackPopup>(WelcomeBackPopup.Path);
        run.Get<DebugSockets>().Options.Add(Me, new WelcomeBackOptions());
        run.Get<MapSockets>().Entered.Add(Me, Check);
        run.Get<MapSockets>().Greeted.Add(Me, name =>
        {
            if (name == nameof(PopupName.Welcomeback)) WelcomeBackRewardData.CountGiven();
        });
    }

    /// <summary>The stamp comes second, or nobody would ever have been away.</summary>
    static void Check()
    {
        WelcomeBackRewardConfig.Current.CheckForWelcomeBackReward();
        WelcomeBackRewardData.LastLogOutTime = Run.Current.Clock.Utc;
    }
}
