using Wemble.Meta;

namespace Wemble.Map;

/// <summary>How an older item shows its states. Each kind has its own subclass of <see cref="BaseMapItem"/>.</summary>
public enum MapItemKind
{
    SceneObject, Sprite, Quad, Mesh, Material, State, SingleState, Skeleton, SkeletonCustom, Animation3D, Group, Removable, Unselectable,
}

/// <summary>
/// The configuration of an older item. Older items aren't elements: they store their state themselves. State 0 is the first look, states 1
/// to 3 are the looks among which the player can choose.
/// </summary>
public sealed class MapItemConfig
{
    /// <summary>The item's name in all keys under which its state is stored. SAVE: it must not change.</summary>
    public string SaveKeyName = "";
    public MapItemKind Kind;
    public int Map = MapSwitchLoader.Lakeside;

    /// <summary>Whether the player can open the picker by holding the item.</summary>
    public bool IsDynamic;

    /// <summary>Whether this is an event item. The player wins its states in the story, and chooses among them while decorating.</summary>
    public bool IsEventMapItem;

    /// <summary>
    /// The keys of the looks, one for each state. An empty key shows nothing. A removable item shows all its looks at the same time.
    /// Items whose states are animations have only one look.
    /// </summary>
    public List<string> Looks = [];

    /// <summary>Whether only the current look is loaded until the picker opens.</summary>
    public bool provideAssetsFromDownloadable;

    /// <summary>The pictures in the picker, one for each slot.</summary>
    public List<string> ItemSprites = [];

    /// <summary>The prices in coins, one for each state.</summary>
    public List<int> ItemCoinCount = [];

    /// <summary>The animations of a <see cref="MapItemAnimation3D"/>, one for each state.</summary>
    public List<string> AnimationStateName = [];

    /// <summary>The members, if this item is a group. They all have the group's state.</summary>
    public List<MapItemConfig> Items = [];

    /// <summary>Whether the item changes its state without an animation.</summary>
    public bool disableAnimation;

    /// <summary>How a new stage of a <see cref="MapItemState"/> appears.</summary>
    public bool hasSpriteFadeAnimation, hasSceneObjectDropAnimation;

    /// <summary>Whether states 0 and 1 of a <see cref="MapItemSkeletonCustom"/> share its first animation.</summary>
    public bool followItemSelection;

    /// <summary>Whether the pieces of a <see cref="MapItemRemovable"/> fade out without rising.</summary>
    public bool disableYAnimation;

    /// <summary>The size of the camera's view while the picker or a preview shows the item.</summary>
    public float CamSize = 3.6f;

    /// <summary>
    /// The state that a slot of the picker offers. Slots are numbered from 0. Event items offer all states, beginning with state 0, the
    /// item without decoration. Other items don't offer state 0, so their slot 0 is state 1.
    /// </summary>
    public int StateOf(int slot) => IsEventMapItem ? slot : slot + 1;

    /// <returns>-1 for a state that isn't offered.</returns>
    public int SlotOf(int state) => IsEventMapItem ? state : state - 1;

    /// <summary>The price in coins. The server can send other prices, as a list with one price for each slot.</summary>
    public int PriceOf(int state)
    {
        var serverPrices = ABTestRepository.MapItemPrice(SaveKeyName).Read<List<int>>();
        int price = serverPrices == null ? ItemCoinCount.ElementAtOrDefault(state) : serverPrices.ElementAtOrDefault(SlotOf(state));
        return Math.Max(0, price);
    }
}

/// <summary>The older items and characters of all maps, which aren't elements.</summary>
public sealed class OlderItems
{
    public const string Path = "data/map/older-items";

    public List<MapItemConfig> Items = [];
    public List<StrollerConfig> Characters = [];
}
