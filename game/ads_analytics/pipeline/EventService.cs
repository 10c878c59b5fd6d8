namespace Wemble.AdsAnalytics;

/// <summary>Sends the data of events. Each type of data has its own sender.</summary>
public interface IEventService : IService
{
    /// <exception cref="ArgumentException">There is already a sender for this type.</exception>
    void AddSender<T>(IEventSender<T> sender);

    /// <summary>Does nothing if there is no sender for this type.</summary>
    void SendEvent<T>(T data);
}

public interface IEventSender<in T>
{
    void Send(T data);
}

sealed class EventService : IEventService
{
    readonly Dictionary<Type, object> senders = [];

    public void AddSender<T>(IEventSender<T> sender) => senders.Add(typeof(T), sender);

    public void SendEvent<T>(T data)
    {
        if (senders.TryGetValue(typeof(T), out object? sender)) ((IEventSender<T>)sender).Send(data);
    }
}

/// <summary>Writes the events for Adjust to the journal, from which all reports are sent.</summary>
sealed class AdjustEventSender(Run run) : IEventSender<AdjustEventData>
{
    public void Send(AdjustEventData data) =>
        run.Get<EventJournal>().Add(new(Tracker.Adjust.Service, data.Token) { Values = data.CallbackParameters() });
}
