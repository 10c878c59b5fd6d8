namespace Wemble.Map;

/// <summary>Looks as objects under the item, switched off until it shows one.</summary>
sealed class SceneObjectAssetProvider(Component item, IReadOnlyList<string> looks, Func<string, ItemPiece> make) : AssetProvider<SceneObject>(item, looks)
{
    readonly SceneObject parent = item.Object;

    protected override SceneObject Make(string key, ElementTemplate template)
    {
        var piece = make(key);
        piece.Object.Add(new AssetProfile(piece));
        piece.Object.Active = false;
        return piece.Object;
    }

    protected override SceneObject Empty() => new("Empty", parent);
}

/// <summary>Marks a look that has really come. Nothing is to be released with it: the host lets go of pictures that nobody shows.</summary>
sealed class AssetProfile(ItemPiece piece) : Component
{
    public ItemPiece Piece => piece;
}
