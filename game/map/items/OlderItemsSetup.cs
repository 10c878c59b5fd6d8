using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Adds the older items to the map, with their picker and the button for decorating. Unlike the map's elements, older items store their own
/// state, see <see cref="BaseMapItem"/>.
/// </summary>
static class OlderItemsSetup
{
    static bool HasDecorateButton { get => EventMapItemPrefs.IsActivated; set => EventMapItemPrefs.IsActivated = value; }

    public static void Register(Run run)
    {
        run.Get<Templates>().Register<ItemSelectionUiController>(ItemSelectionUiController.Path);
        run.Get<Templates>().Register<DecorateCanvasBehavior>(DecorateCanvasBehavior.Path);
        run.Get<MapSockets>().Built.Add(FeaturesType.MapItems, root => root.Add<MapItemController>());
        run.Get<MapSockets>().MapButtons.Add(FeaturesType.MapItems, DecorateEventAreaIcon.Make);
        AddButtonWithFirstDecoration();
    }

    /// <summary>
    /// Adds the button for decorating when the player claims their first decoration. Removes it if that decoration is taken back before
    /// the player has claimed anything else.
    /// </summary>
    static void AddButtonWithFirstDecoration()
    {
        bool hasClaimedMore = false;
        EventMapItemPrefs.OnStateClaimed += state =>
        {
            bool hadFirstDecoration = HasDecorateButton;  // the button was added with the first decoration
            if (hadFirstDecoration) hasClaimedMore = true;
            else if (IsDecorated(state)) HasDecorateButton = true;
        };

        // Nothing in the game takes decorations back yet. If that changes, hasClaimedMore must be saved, because a restart resets it.
        EventMapItemPrefs.OnStateUnClaimed += state =>
        {
            if (IsDecorated(state) && !hasClaimedMore) HasDecorateButton = false;
        };
    }

    /// <summary>State 0 is the item without decoration.</summary>
    static bool IsDecorated(int state) => state > 0;
}
