using Wemble.Foundation;
using Wemble.Host;
using Wemble.Online;

namespace Wemble.Map;

/// <summary>Brings an item's looks through asset management, with their pictures read. What fails to come is logged, and never arrives.</summary>
sealed class SceneObjectAssetProvider(Component item)
{
    readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
    readonly HashSet<string> underWay = [];

    public void ProvideSceneObject(string key, Action arrived)
    {
        if (underWay.Add(key)) item.Run.Watch(Load(key, arrived), $"loading the look '{key}'");
    }

    async Task Load(string key, Action arrived)
    {
        try
        {
            var template = (await assets.LoadAssetAsync<ElementTemplate>(key)).Asset;
            if (item.Run.Setup.RealTime) await item.Run.Get<Pictures>().Ready(template.Pictures);
            if (item.Living() != null) arrived();
        }
        finally { underWay.Remove(key); }
    }
}
