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
    /// Shows the decorating button when the player wins their first decoration. Hides it when they lose the decoration, unless they have
    /// won another one.
    /// </summary>
    static void ShowButtonWhilePlayerHasDecoration()
    {
        bool hasWonAnother = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (EventMapItemPrefs.IsActivated) hasWonAnother = true;
            else if (isDecoration) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            bool isDecoration = state > 0;
            if (isDecoration && !hasWonAnother) EventMapItemPrefs.IsActivated = false;
        };
    }
}
