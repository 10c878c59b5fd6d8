using Wemble.Meta;

namespace Wemble.Gifts;

static class TvSetup
{
    public static void Register(Run run) => run.Get<MapSockets>().StartIcons.Add(FeaturesType.Tv, () => new HudAdView().Make());
}
