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
        ShowButtonWhilePlayerHasDecoration();
    }

    /// <summary>Shows the button for decorating from the first decoration on. If it is taken away before the next is won, hides it.</summary>
    static void ShowButtonWhilePlayerHasDecoration()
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
