using Wemble.Meta;

namespace Wemble.Gifts;

static class PushSetup
{
    const FeaturesType ThisFeature = FeaturesType.PushMessages;

    public static void Register(Run run)
    {
        run.Get<MapSockets>().Built.Add(ThisFeature, root => root.Add<PushQuestion>());
        run.Get<CloudSockets>().ExcludeFromCloudSave(JsonHandler.WaitingKey);  // each device receives its own messages
    }
}
