using Wemble.Online;

namespace Wemble.Map;

/// <summary>
/// Loads the looks of an older item in the background, together with their pictures. If a look can't be loaded, that is logged, and the
/// item gets an empty look.
/// </summary>
/// <param name="looks">The keys of the looks. The first is the default look. Its key may be empty, if the item shows nothing at
/// first.</param>
abstract class AssetProvider<T>(Component item, IReadOnlyList<string> looks)
{
    readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;

    public bool HasDefault() => looks[0] != "";

    /// <summary>Loads several looks beside the default one.</summary>
    /// <param name="onLoaded">Called once, when all are loaded, with the looks in the order of the indexes. Not called if there are no
    /// indexes.</param>
    /// <param name="indexes">The numbers of the looks. The default look doesn't count, so 0 is the first look after it.</param>
    public void Provide(Action<List<T>> onLoaded, params int[] indexes)
    {
        if (indexes.Length > 0) Load([.. indexes.Select(index => looks[index + 1])], onLoaded);
    }

    public void ProvideDefault(Action<T> onLoaded) => Load([looks[0]], loaded => onLoaded(loaded[0]));

    public void ProvideState(int state, Action<T> onLoaded) => Load([looks[state]], loaded => onLoaded(loaded[0]));

    protected abstract T Make(string key, ElementTemplate template);
    protected abstract T MakeEmpty();

    void Load(string[] keys, Action<List<T>> onLoaded) => item.Run.Watch(LoadAll(keys, onLoaded), "loading an item's looks");

    async Task LoadAll(string[] keys, Action<List<T>> onLoaded)
    {
        var templates = await Task.WhenAll(keys.Select(LoadTemplate));
        bool isItemGone = item.OrNullIfGone() == null;
        if (isItemGone) return;
        onLoaded([.. keys.Zip(templates, (key, template) => template == null ? MakeEmpty() : Make(key, template))]);
    }

    /// <returns>Null if the key is empty or the template can't be loaded.</returns>
    async Task<ElementTemplate?> LoadTemplate(string key)
    {
        if (key == "") return null;
        try
        {
            var template = (await assets.LoadAssetAsync<ElementTemplate>(key)).Asset;
            bool isPlayerWatching = item.Run.Setup.RealTime;  // false in simulated games, which need no pictures
            if (isPlayerWatching) await item.Run.Get<Pictures>().Preload(template.Pictures);
            return template;
        }
        catch (Exception e) when (e is IOException or KeyNotFoundException or InvalidDataException)
        {
            item.Run.Note($"The look '{key}' did not come: {e.Message}");
            return null;
        }
    }
}
