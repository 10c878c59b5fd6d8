using System.Text.Json;

namespace Wemble.LiveOps;

/// <summary>
/// What the server has last said about an event: whether it is running, and its configuration. Used for events whose dates the game doesn't
/// need.
/// </summary>
/// <param name="key">The event's name at the server.</param>
public sealed class LiveOpsDataModel<T>(string key) where T : class, new()
{
    public string Key => key;
    public LiveOpsStatus LiveOpsStatus { get; set; }

    /// <summary>The server gives each new round of the event another id.</summary>
    public int LiveOpsId { get; set; }

    public T Data { get; set; } = new();

    public Task Collect() => DependencyInjector.Instance!.GetDependency<ILiveOpsDataCollectorController>()!.TryToCollectLiveOpsData(this);
}

/// <summary>Asks the server whether an event is running, and for its configuration. The dates of the event are left out.</summary>
public interface ILiveOpsDataCollectorController : IService
{
    /// <summary>
    /// Asks the server and updates the model. The model doesn't change if the answer can't be read, or if events are switched off.
    /// </summary>
    Task TryToCollectLiveOpsData<T>(LiveOpsDataModel<T> model) where T : class, new();
}

public sealed class LiveOpsDataCollectorController : ILiveOpsDataCollectorController
{
    public async Task TryToCollectLiveOpsData<T>(LiveOpsDataModel<T> model) where T : class, new()
    {
        var run = Run.Current;
        var answer = await run.Get<EventFeed>().Ask(model.Key);
        if (answer.AreEventsSwitchedOff) return;  // the model keeps its status
        try
        {
            var entry = answer.ActiveEntry;
            if (entry == null)
            {
                model.LiveOpsStatus = answer.Entries == null ? LiveOpsStatus.NoInternet : LiveOpsStatus.Inactive;
                return;
            }
            model.Data = answer.Payload<T>(model.Key) ?? model.Data;
            model.LiveOpsStatus = LiveOpsStatus.Active;
            model.LiveOpsId = entry.ID;
        }
        catch (JsonException e) { run.Note($"The event '{model.Key}' can't be read: {e.Message}"); }
    }
}
