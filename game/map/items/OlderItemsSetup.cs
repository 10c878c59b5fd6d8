using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Adds the older items, their picker and the button for decorating to the map.</summary>
static class OlderItemsSetup
{
    const FeaturesType Feature = FeaturesType.MapItems;

    /// <summary>Whether the map of the town has the button for decorating.</summary>
    static bool HasDecorateButton { get => EventMapItemPrefs.IsActivated; set => EventMapItemPrefs.IsActivated = value; }

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ItemSelectionUiController>(ItemSelectionUiController.Path);
        run.Get<Templates>().Register<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);
        run.Get<MapSockets>().Built.Add(Feature, root => root.Add<MapItemController>());
        run.Get<MapSockets>().MapButtons.Add(Feature, DecorateEventAreaIcon.Make);
        AddButtonWithFirstDecoration();
    }

    /// <summary>
    /// Adds the button for decorating when the player claims their first decoration. Removes it if that decoration is taken back before
    /// the player has claimed anything else.
    /// </summary>
    static void AddButtonWithFirstDecoration()
    {
        bool hasClaimedMore = false;  // only counts until the game is closed
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            if (HasDecorateButton) hasClaimedMore = true;
            else if (IsDecorated(state)) HasDecorateButton = true;
        };

        // Nothing in the game takes decorations back yet.
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (IsDecorated(state) && !hasClaimedMore) HasDecorateButton = false;
        };
    }

    /// <summary>State 0 is the item without decoration.</summary>
    static bool IsDecorated(int state) => state > 0;
}
