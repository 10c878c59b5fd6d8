using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Adds the older items, their picker and the button for decorating to the map.</summary>
static class OlderItemsSetup
{
    const FeaturesType Feature = FeaturesType.MapItems;

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ItemSelectionUiController>(ItemSelectionUiController.Path);
        run.Get<Templates>().Register<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);
        run.Get<MapSockets>().Built.Add(Feature, root => root.Add<MapItemController>());
        run.Get<MapSockets>().MapButtons.Add(Feature, DecorateEventAreaIcon.Make);
        ActivateDecoratingWithFirstDecoration();
    }

    /// <summary>
    /// The first decoration that the player wins activates the button for decorating. If they lose it before they win anything else, the
    /// button disappears again.
    /// </summary>
    static void ActivateDecoratingWithFirstDecoration()
    {
        bool hasWonMore = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (EventMapItemPrefs.IsActivated) hasWonMore = true;
            else if (isDecoration) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (isDecoration && !hasWonMore) EventMapItemPrefs.IsActivated = false;
        };
    }
}
