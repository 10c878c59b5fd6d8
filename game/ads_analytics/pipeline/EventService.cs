namespace Wemble.AdsAnalytics;

/// <summary>Hands each record to the sender of its type.</summary>
public interface IEventService : IService
{
    /// <exception cref="ArgumentException">That type has a sender already.</exception>
    void AddSender<T>(IEventSender<T> sender);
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
    public void Send(AdjustEventData record) => run.Get<EventJournal>().Add(new(Tracker.Adjust.Service, record.Token) { Values = record.CallbackParameters() });
}
