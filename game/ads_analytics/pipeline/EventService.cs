namespace Wemble.AdsAnalytics;

/// <summary>Sends records. Each type of record has its own sender.</summary>
public interface IEventService : IService
{
    /// <exception cref="ArgumentException">There is already a sender for this type.</exception>
    void AddSender<T>(IEventSender<T> sender);

    /// <summary>Does nothing if there is no sender for this type.</summary>
    void SendEvent<T>(T record);
}

public interface IEventSender<in T>
{
    void Send(T record);
}

sealed class EventService : IEventService
{
    readonly Dictionary<Type, object> senders = [];

    public void AddSender<T>(IEventSender<T> sender) => senders.Add(typeof(T), sender);

    public void SendEvent<T>(T record)
    {
        if (senders.TryGetValue(typeof(T), out object? sender)) ((IEventSender<T>)sender).Send(record);
    }
}

sealed class AdjustEventSender(Run run) : IEventSender<AdjustEventData>
{
    public void Send(AdjustEventData record) =>
        run.Get<EventJournal>().Add(new(Tracker.Adjust.Service, record.Token) { Values = record.CallbackParameters() });
}
