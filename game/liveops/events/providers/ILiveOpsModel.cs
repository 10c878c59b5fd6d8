namespace Wemble.LiveOps.Providers;

public interface ILiveOpsModel
{
    Action? ModelChanged { get; set; }
}

/// <summary>Whether the event runs, and its times.</summary>
public interface ILiveOpsActivationModel : ILiveOpsModel
{
    LiveOpsStatus LiveOpsStatus { get; set; }
    DateTimeOffset PreActiveTime { get; set; }
    DateTimeOffset StartTime { get; set; }
    DateTimeOffset EndJoinTime { get; set; }
    DateTimeOffset EndTime { get; set; }

    /// <summary>The event's name at the server.</summary>
    string GetKey();
}

/// <summary>The event's configuration.</summary>
public interface ILiveOpsDataModel<in T> : ILiveOpsModel
{
    int ID { get; set; }
    string GetKey();

    /// <param name="data">Null: the event holds nothing under the key.</param>
    void SetData(T? data);
}

/// <summary>The event's pictures.</summary>
public interface ILiveOpsAssetModel<in T> : ILiveOpsModel
{
    void SetData(T data);
}
