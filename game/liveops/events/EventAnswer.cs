using Wemble.Online;

namespace Wemble.LiveOps;

/// <summary>What came of asking the server about an event.</summary>
/// <param name="Entries">Null: the server could not be asked, or did not answer.</param>
public sealed record EventAnswer(IReadOnlyList<LiveOpsData>? Entries, bool IsSwitchedOff = false)
{
    public static EventAnswer SwitchedOff => new(null, IsSwitchedOff: true);
    public static EventAnswer NoInternet => new(Entries: null);

    public LiveOpsData? Active => Entries?.FirstOrDefault(entry => entry.StateDisplay == "Active");

    /// <summary>An event that does not run has none.</summary>
    public LiveOpsActivationModel Times => Active is not { } entry ? new() { LiveOpsStatus = LiveOpsStatus.Inactive } : new()
    {
        LiveOpsStatus = LiveOpsStatus.Active,
        PreActiveTime = entry.PreActiveTime, StartTime = entry.StartTime, EndJoinTime = entry.EndJoinTime, EndTime = entry.EndTime,
    };

    /// <summary>The configuration that the active entry holds under <paramref name="key"/>; null, and a line in the log, where it has none.</summary>
    public T? Payload<T>(string key) where T : class
    {
        var payload = Active!.EventDefinition.LiveOpsConfigs.FirstOrDefault()?.PayLoad ?? [];
        if (payload.TryGetValue(key, out string? json)) return StoredJson.Read<T>(json);
        Run.Current.Note($"Could NOT find the liveOps key in payloadConfig \nExpected Key: {key} \nReceived Keys: {string.Concat(payload.Keys.Select(k => $"{k}, "))}");
        return null;
    }
}
