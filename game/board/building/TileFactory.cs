using System.Collections.Frozen;
using System.Reflection;

namespace Wemble.Board;

/// <summary>Makes board items by their type. It knows all classes that are marked with a <see cref="TileAttribute"/>.</summary>
/// <param name="parent">The parent of all items.</param>
public sealed class TileFactory(SceneObject parent, ObjectPool pool)
{
    sealed record ItemKind(RuntimeTileType Type, Type Class, string Template, int PoolSize);

    static readonly FrozenDictionary<RuntimeTileType, ItemKind> kinds = typeof(TileFactory).Assembly.GetTypes()
        .Select(type => (Class: type, Tile: type.GetCustomAttribute<TileAttribute>()))
        .Where(found => found.Tile != null)
        .Select(found => new ItemKind(found.Tile!.Type, found.Class, $"tiles/{found.Tile.Type}", found.Tile.Pooled))
        .ToFrozenDictionary(kind => kind.Type);

    readonly Templates templates = RegisterItems(parent.Run.Get<Templates>());

    /// <summary>
    /// PERF: this is done when a level is built, because the search for the item classes would slow down the game's start.
    /// </summary>
    static Templates RegisterItems(Templates templates)
    {
        foreach (var kind in kinds.Values) templates.Register(kind.Template, o => o.Add(Make(kind)));
        return templates;
    }

    static CellContent Make(ItemKind kind)
    {
        var item = (CellContent)Activator.CreateInstance(kind.Class)!;
        item.Piece = Pieces.ForTile(kind.Type);
        return item;
    }

    /// <summary>Whether items of this type cover several cells.</summary>
    public static bool IsLarge(RuntimeTileType type) =>
        kinds.TryGetValue(type, out var kind) && typeof(BigItem).IsAssignableFrom(kind.Class);

    /// <summary>Fills the pools of the types that a level starts with.</summary>
    public void FillPools(IEnumerable<RuntimeTileType> types)
    {
        foreach (var type in types)
            if (kinds.TryGetValue(type, out var kind)) pool.CreatePool(kind.Template, kind.PoolSize);
    }

    /// <summary>Makes an item that belongs to no board and no cell yet.</summary>
    public CellContent CreateTile(RuntimeTileType type)
    {
        if (!kinds.TryGetValue(type, out var kind))
            throw new ArgumentOutOfRangeException(nameof(type), type, "No item is made of this. Mark its class with [Tile].");
        var made = kind.PoolSize > 0 ? pool.Spawn(kind.Template) : templates.Make(kind.Template, parent);
        return made.Find<CellContent>()!;
    }
}
