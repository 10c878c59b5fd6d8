using System.Text.Json.Serialization;

namespace Wemble.LiveOps.Collectors;

/// <summary>Status and configuration of a small event in one model; its times are the server's business.</summary>
public interface ILiveOpsDataModel
{
    LiveOpsStatus LiveOpsStatus { get; set; }
    int LiveOpsId { get; set; }
    Action? OnLiveOpsStatusChange { get; set; }

    /// <summary>The event's name at the server.</summary>
    string GetKey();
}

public interface ILiveOpsDataModel<in T> : ILiveOpsDataModel
{
    /// <param name="data">Null: the event holds nothing under the key.</param>
    void SetLiveOpsDataModel(T? data);
}

/// <summary>What all such models share. The payload can set none of it.</summary>
public abstract class LiveOpsDataModel<T> : ILiveOpsDataModel<T>
{
    [JsonIgnore] public LiveOpsStatus LiveOpsStatus { get; set; }
    [JsonIgnore] public int LiveOpsId { get; set; }
    [JsonIgnore] public Action? OnLiveOpsStatusChange { get; set; }

    public abstract string GetKey();
    public abstract void SetLiveOpsDataModel(T? data);
}
