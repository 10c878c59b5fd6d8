namespace Wemble.Map;

public enum MapItemKind { SceneObject, Sprite, Quad, Mesh, Material, State, SingleState, Skeleton, SkeletonCustom, Animation3D, Group, Removable, Unselectable }

/// <summary>An older item: it keeps its own state, 0 for its first look and 1 to 3 for the others.</summary>
public sealed class MapItemConfig
{
    /// <summary>SAVE: all that is stored of the item stands under it.</summary>
    public string SaveKeyName = "";
    public MapItemKind Kind;
    public int Map = 2;

    /// <summary>Held, it opens the picker.</summary>
    public bool IsDynamic;

    /// <summary>Its states are given by the story and chosen while decorating.</summary>
    public bool IsEventMapItem;

    /// <summary>By state, the key of its template; empty where there is nothing to see. Of a removable item: its parts.</summary>
    public List<string> Looks = [];

    /// <summary>Only the look that shows is loaded until the picker opens.</summary>
    public bool provideAssetsFromDownloadable;

    /// <summary>By slot of the picker.</summary>
    public List<string> ItemSprites = [];

    /// <summary>By state.</summary>
    public List<int> ItemCoinCount = [];
    public List<string> AnimationStateName = [];

    /// <summary>Of a group; each is of the kind that its row says, and has the group's state.</summary>
    public List<MapItemConfig> Items = [];

    public bool disableAnimation, hasSpriteFadeAnimation, hasSceneObjectDropAnimation, followItemSelection, disableYAnimation;
    public float CamSize = 3.6f;

    /// <summary>An event item's first slot is the item without its decoration.</summary>
    public int StateOf(int slot) => IsEventMapItem ? slot - 1 : slot;
    public int SlotOf(int state) => IsEventMapItem ? state + 1 : state;

    /// <summary>What is shown and charged: the server's list by slot, else the item's own.</summary>
    public int PriceOf(int state) => Math.Max(0, ABTestRepository.MapItemPrice(SaveKeyName).Read<List<int>>() is { } remote
        ? remote.ElementAtOrDefault(SlotOf(state) - 1) : ItemCoinCount.ElementAtOrDefault(state));
}

/// <summary>What the maps have beside their elements.</summary>
public sealed class OlderItems
{
    public const string Path = "data/map/older-items";

    public List<MapItemConfig> Items = [];
    public List<StrollerConfig> Characters = [];
}
