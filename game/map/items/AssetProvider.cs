using Wemble.Online;

namespace Wemble.Map;

/// <summary>Brings an item's looks through asset management, with their pictures read. One that fails is logged, and comes as the empty one.</summary>
/// <param name="looks">Their keys by state: the first is the default, which may be empty; the others are the references.</param>
abstract class AssetProvider<T>(Component item, IReadOnlyList<string> looks)
{
    readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;

    public bool HasDefault() => looks[0] != "";

    /// <param name="arrived">Gets them in the order asked, once the last has come; never, where none was asked for.</param>
    /// <param name="activated">Indices of references.</param>
    public void Provide(Action<List<T>> arrived, params int[] activated)
    {
        if (activated.Length > 0) Bring([.. activated.Select(index => looks[index + 1])], arrived);
    }

    public void ProvideDefault(Action<T> arrived) => Bring([looks[0]], visuals => arrived(visuals[0]));

    public void ProvideState(int state, Action<T> arrived) => Bring([looks[state]], visuals => arrived(visuals[0]));

    protected abstract T Make(string key, ElementTemplate template);
    protected abstract T Empty();

    void Bring(string[] keys, Action<List<T>> arrived) => item.Run.Watch(LoadAll(keys, arrived), "loading an item's looks");

    async Task LoadAll(string[] keys, Action<List<T>> arrived)
    {
        var templates = await Task.WhenAll(keys.Select(Load));
        if (item.OrNullIfGone() != null) arrived([.. keys.Zip(templates, (key, template) => template == null ? Empty() : Make(key, template))]);
    }

    async Task<ElementTemplate?> Load(string key)
    {
        if (key == "") return null;
        try
        {
            var template = (await assets.LoadAssetAsync<ElementTemplate>(key)).Asset;
            if (item.Run.Setup.RealTime) await item.Run.Get<Pictures>().Preload(template.Pictures);
            return template;
        }
        catch (Exception e) when (e is IOException or KeyNotFoundException or InvalidDataException)
        {
            item.Run.Note($"The look '{key}' did not come: {e.Message}");
            return null;
        }
    }
}
