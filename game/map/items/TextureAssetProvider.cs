namespace Wemble.Map;

/// <summary>Looks as pictures, for an item that stays one object. The empty one is none.</summary>
sealed class TextureAssetProvider(Component item, IReadOnlyList<string> looks) : AssetProvider<Picture?>(item, looks)
{
    readonly Pictures pictures = item.Run.Get<Pictures>();

    protected override Picture? Make(string key, ElementTemplate template) => pictures.Of(MapScenery.Current.Looks[key].Things[0].Pictures.First());
    protected override Picture? Empty() => null;
}
