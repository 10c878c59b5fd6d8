using Wemble.Host;

namespace Wemble.LiveOps.Collectors;

public interface ILiveOpsDataCollector;

public interface ILiveOpsDataCollector<in T> : ILiveOpsDataCollector
{
    Task CheckActivationStatus(T model);
}

/// <summary>Asks the server at every check.</summary>
public sealed class MWLiveOpsDefaultDataCollector<T> : ILiveOpsDataCollector<T> where T : class, ILiveOpsDataModel<T>
{
    public async Task CheckActivationStatus(T model)
    {
        var answer = await Run.Current.Get<EventFeed>().Ask(model.GetKey());
        if (answer.IsSwitchedOff) return;

        if (answer.Active is { } entry)
        {
            // Read first: a payload that does not fit must leave the model as it was.
            var data = answer.Payload<T>(model.GetKey());
            model.LiveOpsStatus = LiveOpsStatus.Active;
            model.LiveOpsId = entry.ID;
            model.SetLiveOpsDataModel(data);
        }
        else model.LiveOpsStatus = answer.Entries == null ? LiveOpsStatus.NoInternet : LiveOpsStatus.Inactive;
        model.OnLiveOpsStatusChange?.Invoke();
    }
}
