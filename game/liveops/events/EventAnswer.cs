using Wemble.Online;

namespace Wemble.LiveOps;

/// <summary>The server's answer to the question whether an event is running.</summary>
/// <param name="Entries">The event's periods. Null if the server didn't answer, or if events are switched off.</param>
/// <param name="AreEventsSwitchedOff">Whether the game is configured not to connect to the server that lists the events.</param>
public sealed record EventAnswer(IReadOnlyList<LiveOpsData>? Entries, bool AreEventsSwitchedOff = false)
{
    public static EventAnswer SwitchedOff => new(null, AreEventsSwitchedOff: true);
    public static EventAnswer NoInternet => new(Entries: null);

    public LiveOpsData? ActiveEntry => Entries?.FirstOrDefault(entry => entry.StateDisplay == "Active");

    /// <summary>The dates of the running event. If none is running, the status is inactive and there are no dates.</summary>
    public LiveOpsActivationModel ActivationModel
    {
        get
        {
            var entry = ActiveEntry;
            if (entry == null) return new() { LiveOpsStatus = LiveOpsStatus.Inactive };
            return new()
            {
                LiveOpsStatus = LiveOpsStatus.Active,
                PreActiveTime = entry.PreActiveTime,
                StartTime = entry.StartTime,
                EndJoinTime = entry.EndJoinTime,
                EndTime = entry.EndTime,
            };
        }
    }

    /// <summary>Reads the configuration that the server has sent with the running event. Only call it if an event is running.</summary>
    /// <returns>Null if the server has sent nothing under this key.</returns>
    public T? Payload<T>(string key) where T : class
    {
        var payload = ActiveEntry!.EventDefinition.LiveOpsConfigs.FirstOrDefault()?.PayLoad ?? [];
        if (payload.TryGetValue(key, out string? json)) return StoredJson.Read<T>(json);
        string receivedKeys = string.Concat(payload.Keys.Select(received => $"{received}, "));
        Run.Current.Note($"Could NOT find the liveOps key in payloadConfig \nExpected Key: {key} \nReceived Keys: {receivedKeys}");
        return null;
    }
}
