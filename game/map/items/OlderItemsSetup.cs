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
    /// The button for decorating appears on the map (IsActivated) when the player gets the first decoration, that is, a state of an item
    /// above 0. It disappears if this decoration is taken away before the player gets another one.
    /// </summary>
    static void ActivateDecoratingWithFirstDecoration()
    {
        bool hasSeveralDecorations = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            if (EventMapItemPrefs.IsActivated) hasSeveralDecorations = true;  // an earlier decoration has brought the button
            if (state > 0) EventMapItemPrefs.IsActivated = true;
        };
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (state > 0 && !hasSeveralDecorations) EventMapItemPrefs.IsActivated = false;
        };
    }
}
