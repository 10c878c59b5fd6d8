namespace Wemble.Map;

/// <summary>
/// Creates the older items and characters of a map when the player first sees that map, and hides them while another map is shown.
/// </summary>
public sealed class MapItemController : Component
{
    readonly Dictionary<string, BaseMapItem> items = [];

    /// <summary>For each map that was shown, the parent object of its older items.</summary>
    readonly Dictionary<int, SceneObject> itemRoots = [];
    int shownMap;

    public ItemPicking Picking { get; private set; } = null!;
    public CharacterController Characters { get; private set; } = null!;
    public IEnumerable<BaseMapItem> All => items.Values;

    /// <returns>Null if there is no such item, or if its map wasn't shown yet.</returns>
    public BaseMapItem? GetItem(string key) => items.GetValueOrDefault(key);

    protected override void Created()
    {
        Picking = Object.Add<ItemPicking>();
        Characters = Object.Add<CharacterController>();
    }

    /// <summary>Shows only the items of the current map. They are created when the player first sees that map.</summary>
    protected override void Frame()
    {
        if (!MapServices.Current.Initializer.IsInitialized) return;
        var stageRoot = MapServices.Current.Stage.Root;
        if (stageRoot == null) return;
        int currentMap = ActiveMapStorage.CurrentActiveMap;
        if (currentMap == shownMap) return;

        itemRoots.GetValueOrDefault(shownMap)?.Active = false;
        shownMap = currentMap;
        if (itemRoots.TryGetValue(currentMap, out var itemRoot))
        {
            itemRoot.Active = true;
            return;
        }
        itemRoot = new($"items of map {currentMap}", stageRoot);
        itemRoots[currentMap] = itemRoot;
        MakeItems(itemRoot, currentMap);
    }

    /// <summary>Creates the older items and characters of a map.</summary>
    void MakeItems(SceneObject parent, int map)
    {
        var olderItems = Run.Get<Assets>().Load<OlderItems>(OlderItems.Path)!;
        foreach (var config in olderItems.Items.Where(config => config.Map == map))
        {
            var item = MakeItem(config, parent);
            item.Touch = item.Object.Add(new ItemTouch(item, Picking));
            CompleteSavedState(item);
            item.Init();
            items.TryAdd(config.SaveKeyName, item);
        }
        foreach (var stroller in olderItems.Characters.Where(stroller => stroller.Map == map)) Stroller.Make(parent, stroller, Characters);
    }

    /// <summary>Stores what the game needs to know about the item, if it isn't stored yet.</summary>
    static void CompleteSavedState(BaseMapItem item)
    {
        // If the tomato cart shows state 1, the player must be able to choose this state again. Some saves lack that.
        string key = item.Config.SaveKeyName;
        if (key == "TomatoCar" && item.GetCurrentState() == 1) EventMapItemPrefs.ClaimState(key, 1);

        // The player can choose another look only for items with a saved state.
        bool hasChoiceOfLooks = item.Config.IsDynamic;
        if (hasChoiceOfLooks && !item.IsAlreadySaved()) MapItemPrefs.Save(key, 0);
    }

    static BaseMapItem MakeItem(MapItemConfig config, SceneObject parent)
    {
        var o = new SceneObject(config.SaveKeyName, parent);
        return o.Add<BaseMapItem>(config.Kind switch
        {
            MapItemKind.Sprite => new MapItemSprite(config),
            MapItemKind.Quad => new MapItemQuad(config),
            MapItemKind.Mesh => new MapItemMesh(config),
            MapItemKind.Material => new MapItemMaterial(config),
            MapItemKind.State => new MapItemState(config),
            MapItemKind.SingleState => new MapItemSingleState(config),
            MapItemKind.Skeleton => new MapItemSkeleton(config),
            MapItemKind.SkeletonCustom => new MapItemSkeletonCustom(config),
            MapItemKind.Animation3D => new MapItemAnimation3D(config),
            MapItemKind.Group => new MapItemGroup(config, config.Items.ConvertAll(member => MakeItem(member, o))),
            MapItemKind.Removable => new MapItemRemovable(config),
            MapItemKind.Unselectable => new MapItemUnselectable(config),
            _ => new MapItemSceneObject(config),
        });
    }
}
