using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Online;

public sealed record AssetTemplate<T>(T Asset);

/// <summary>The map's tables and templates, by key.</summary>
public interface IAssetManagementService : IService
{
    bool IsReadyToUse();

    /// <summary>Fails, when it is awaited, for a key that nobody knows.</summary>
    Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class;
}

/// <summary>Everything ships with the game: tables lie in <see cref="Folder"/> under their keys.</summary>
public sealed class AssetManagementService(Run run) : IAssetManagementService
{
    public const string Folder = "data/map";

    readonly Dictionary<Type, Func<string, object?>> makers = [];

    public bool IsReadyToUse() => true;

    /// <summary>Assets of this type are not read from a file. Null: no such key.</summary>
    public void Provide<T>(Func<string, T?> find) where T : class => makers[typeof(T)] = find;

    public Task<AssetTemplate<T>> LoadAssetAsync<T>(string key) where T : class
    {
        try
        {
            var asset = makers.TryGetValue(typeof(T), out var find) ? (T?)find(key) : run.Get<Assets>().Load<T>($"{Folder}/{key}");
            return Task.FromResult(new AssetTemplate<T>(asset ?? throw new KeyNotFoundException($"AssetManagement could not find the key: {key}")));
        }
        catch (Exception e) { return Task.FromException<AssetTemplate<T>>(e); }
    }
}
