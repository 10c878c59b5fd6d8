using Wemble.Meta;

namespace Wemble.Events;

/// <summary>Adds the sponsors' letters and billboards to the map.</summary>
static class SponsorsSetup
{
    public static void Register(Run run)
    {
        DynamicLetterSetup.Register(run);
        run.Get<MapSockets>().Built.Add(FeaturesType.Billboard, root => root.Add(new BillBoardView(run.Get<BillBoardContainer>())));
    }
}
