namespace Wemble.Map;

/// <summary>
/// Loads an item's looks as pictures, for items that keep their object and only change its picture. An empty look has no picture (null).
/// </summary>
sealed class TextureAssetProvider(Component item, IReadOnlyList<string> looks) : AssetProvider<Picture?>(item, looks)
{
    readonly Pictures pictures = item.Run.Get<Pictures>();

    protected override Picture? Make(string key, ElementTemplate template) =>
        pictures.Of(MapScenery.Current.Looks[key].Things[0].PictureNames.First());

    protected override Picture? MakeEmpty() => null;
}
