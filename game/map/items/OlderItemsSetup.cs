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

        // The button for decorating appears with the first state that the player wins. A preview gives them a state only for a while. If
        // the button appeared with the preview, it must disappear with it.
        bool wasActivatedBefore = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            wasActivatedBefore |= EventMapItemPrefs.IsActivated;
            if (state > 0) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (state > 0 && !wasActivatedBefore) EventMapItemPrefs.IsActivated = false;
        };
    }
}
