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

        // The map shows the button for decorating (IsActivated) when the player gets the first decoration. Decorations are the states above
        // 0 of an item. If the decoration is taken away again, as after a preview, the button disappears, unless it was there before.
        bool wasButtonThereBefore = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            wasButtonThereBefore |= EventMapItemPrefs.IsActivated;  // once true, it stays true
            if (state > 0) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (state > 0 && !wasButtonThereBefore) EventMapItemPrefs.IsActivated = false;
        };
    }
}
