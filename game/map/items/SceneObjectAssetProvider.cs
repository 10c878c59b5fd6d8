namespace Wemble.Map;

/// <summary>Loads an item's looks as scene objects. They are created below the item and stay inactive until the item shows them.</summary>
sealed class SceneObjectAssetProvider(Component item, IReadOnlyList<string> looks, Func<string, ItemPiece> makePiece)
    : AssetProvider<SceneObject>(item, looks)
{
    readonly SceneObject parent = item.Object;

    protected override SceneObject Make(string key, ElementTemplate template)
    {
        var piece = makePiece(key);
        piece.Object.Add(new AssetProfile(piece));
        piece.Object.Active = false;
        return piece.Object;
    }

    protected override SceneObject MakeEmpty() => new("Empty", parent);
}

/// <summary>Marks the object of a look that was loaded. An object without this component is empty, because loading has failed.</summary>
sealed class AssetProfile(ItemPiece piece) : Component
{
    public ItemPiece Piece => piece;
}
