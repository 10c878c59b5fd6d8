using System.Text.Json;

namespace Wemble.LiveOps;

/// <summary>A small event, as far as this run knows: whether it runs, and what the server sends with it. Its times are the server's business.</summary>
/// <param name="key">Its name at the server.</param>
public sealed class LiveOpsDataModel<T>(string key) where T : class, new()
{
    public string Key => key;
    public LiveOpsStatus LiveOpsStatus { get; set; }

    /// <summary>Tells one occurrence from the next.</summary>
    public int LiveOpsId { get; set; }

    public T Data { get; set; } = new();

    public Task Collect() => DependencyInjector.Instance!.GetDependency<ILiveOpsDataCollectorController>()!.TryToCollectLiveOpsData(this);
}

/// <summary>For small events.</summary>
public interface ILiveOpsDataCollectorController : IService
{
    /// <summary>Asks the server at every call. An answer that can't be read, or is switched off, leaves the model as it was.</summary>
    Task TryToCollectLiveOpsData<T>(LiveOpsDataModel<T> model) where T : class, new();
}

public sealed class LiveOpsDataCollectorController : ILiveOpsDataCollectorController
{
    public async Task TryToCollectLiveOpsData<T>(LiveOpsDataModel<T> model) where T : class, new()
    {
        var run = Run.Current;
        var answer = await run.Get<EventFeed>().Ask(model.Key);
        if (answer.IsSwitchedOff) return;
        try
        {
            if (answer.Active is { } entry)
                (model.Data, model.LiveOpsStatus, model.LiveOpsId) = (answer.Payload<T>(model.Key) ?? model.Data, LiveOpsStatus.Active, entry.ID);
            else model.LiveOpsStatus = answer.Entries == null ? LiveOpsStatus.NoInternet : LiveOpsStatus.Inactive;
        }
        catch (JsonException e) { run.Note($"The event '{model.Key}' can't be read: {e.Message}"); }
    }
}
