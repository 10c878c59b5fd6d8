using System.Collections.Frozen;
using System.Reflection;

namespace Wemble.Board;

/// <summary>Makes board items by the names that levels have for them. Each item class tells its own name with <see cref="TileAttribute"/>.</summary>
public sealed class TileFactory(SceneObject home, ObjectPool pool)
{
    sealed record Kind(RuntimeTileType Type, Type Item, string Template, int Pooled);

    static readonly FrozenDictionary<RuntimeTileType, Kind> kinds = typeof(TileFactory).Assembly.GetTypes()
        .Select(type => (type, tile: type.GetCustomAttribute<TileAttribute>()))
        .Where(found => found.tile != null)
        .ToFrozenDictionary(found => found.tile!.Type, found => new Kind(found.tile!.Type, found.type, $"tiles/{found.tile!.Type}", found.tile.Pooled));

    readonly Templates templates = WithItems(home.Run.Get<Templates>());

    /// <summary>PERF: only once a level is built. Finding the items among all types would hold up the game's start.</summary>
    static Templates WithItems(Templates templates)
    {
        foreach (var kind in kinds.Values) templates.Register(kind.Template, o => o.Add(Make(kind)));
        return templates;
    }

    static CellContent Make(Kind kind)
    {
        var item = (CellContent)Activator.CreateInstance(kind.Item)!;
        item.Piece = Pieces.ForTile(kind.Type);
        return item;
    }

    /// <summary>It lies in several cells.</summary>
    public static bool IsLarge(RuntimeTileType type) => kinds.TryGetValue(type, out var kind) && typeof(BigItem).IsAssignableFrom(kind.Item);

    /// <summary>Fills the pools of what a level uses before it begins.</summary>
    public void Prepare(IEnumerable<RuntimeTileType> types)
    {
        foreach (var type in types)
            if (kinds.TryGetValue(type, out var kind)) pool.CreatePool(kind.Template, kind.Pooled);
    }

    /// <summary>It has no board and no cell yet.</summary>
    public CellContent CreateTile(RuntimeTileType type)
    {
        if (!kinds.TryGetValue(type, out var kind))
            throw new ArgumentOutOfRangeException(nameof(type), type, "No item is made of this. Mark its class with [Tile].");
        var made = kind.Pooled > 0 ? pool.Spawn(kind.Template) : templates.Make(kind.Template, home);
        return made.Find<CellContent>()!;
    }
}
