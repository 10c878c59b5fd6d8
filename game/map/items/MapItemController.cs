namespace Wemble.Map;

/// <summary>On the map's scene: makes the older items and characters of a map when it first shows, and shows them with it alone.</summary>
public sealed class MapItemController : Component
{
    readonly Dictionary<string, BaseMapItem> items = [];
    readonly Dictionary<int, SceneObject> maps = [];
    int shownMap;

    public ItemPicking Picking { get; private set; } = null!;
    public CharacterController Characters { get; private set; } = null!;
    public IEnumerable<BaseMapItem> All => items.Values;

    /// <summary>Null until its map has been shown.</summary>
    public BaseMapItem? GetItem(string key) => items.GetValueOrDefault(key);

    protected override void Created()
    {
        Picking = Object.Add<ItemPicking>();
        Characters = Object.Add<CharacterController>();
    }

    protected override void Frame()
    {
        if (!MapServices.Current.Initializer.IsInitialized || MapServices.Current.Stage.Root is not { } stage) return;
        int map = ActiveMapStorage.CurrentActiveMap;
        if (map == shownMap) return;
        maps.GetValueOrDefault(shownMap)?.Active = false;
        shownMap = map;
        if (maps.TryGetValue(map, out var made)) made.Active = true;
        else Fill(maps[map] = new($"older items {map}", stage), map);
    }

    void Fill(SceneObject parent, int map)
    {
        var older = Run.Get<Assets>().Load<OlderItems>(OlderItems.Path)!;
        foreach (var config in older.Items.Where(config => config.Map == map))
        {
            var item = Make(config, parent);
            item.Touch = item.Object.Add(new ItemTouch(item, Picking));
            Repair(item);
            if (config.IsDynamic && !item.IsAlreadySaved()) MapItemPrefs.Save(config.SaveKeyName, 0);  // else it can't be chosen
            item.Init();
            items.TryAdd(config.SaveKeyName, item);
        }
        foreach (var stroller in older.Characters.Where(stroller => stroller.Map == map)) Stroller.Make(parent, stroller, Characters);
    }

    /// <summary>An earlier version showed the cart without giving it.</summary>
    static void Repair(BaseMapItem item)
    {
        if (item.Config.SaveKeyName == "TomatoCar" && item.GetCurrentState() == 1) EventMapItemPrefs.ClaimState(item.Config.SaveKeyName, 1);
    }

    static BaseMapItem Make(MapItemConfig config, SceneObject parent)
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
            MapItemKind.Group => new MapItemGroup(config, config.Items.ConvertAll(member => Make(member, o))),
            MapItemKind.Removable => new MapItemRemovable(config),
            MapItemKind.Unselectable => new MapItemUnselectable(config),
            _ => new MapItemSceneObject(config),
        });
    }
}
