using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Plugs the older items, their picker and decorating into the map.</summary>
static class OlderItemsSetup
{
    const FeaturesType Me = FeaturesType.MapItems;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ItemSelectionUiController>(ItemSelectionUiController.Path);
        run.Get<Templates>().Register<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);
        run.Get<MapSockets>().Built.Add(Me, root => root.Add<MapItemController>());
        run.Get<MapSockets>().MapButtons.Add(Me, DecorateEventAreaIcon.Make);

        // A state that is only lent, as in a preview, takes the button away again, unless it was there before.
        bool wasActivated = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            wasActivated |= EventMapItemPrefs.IsActivated;
            if (state > 0) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (state > 0 && !wasActivated) EventMapItemPrefs.IsActivated = false;
        };
    }
}
