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

    /// <summary>
    /// Shows the decorating button when the player wins their first decoration. If they lose it again before they win anything else, the
    /// button disappears.
    /// </summary>
    static void ShowButtonWhilePlayerHasDecoration()
    {
        bool buttonStaysForever = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (EventMapItemPrefs.IsActivated) buttonStaysForever = true;
            else if (isDecoration) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (isDecoration && !buttonStaysForever) EventMapItemPrefs.IsActivated = false;
        };
    }
}
