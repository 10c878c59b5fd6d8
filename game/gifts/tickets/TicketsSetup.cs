using Wemble.Meta;

namespace Wemble.Gifts;

static class TicketsSetup
{
    const FeaturesType ThisFeature = FeaturesType.VideoTickets;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<RewardVideoPopup>(RewardVideoPopup.Path);
        run.Get<Templates>().Register<RewardVideoSelectPopup>(RewardVideoSelectPopup.Path);
        run.Get<MapSockets>().StartIcons.Add(ThisFeature, () => RewardVideoView.Make(run.Get<RewardVideoLogic>()));
        run.Get<DebugSockets>().Options.Add(ThisFeature, new TicketsOptions(run));
    }
}
