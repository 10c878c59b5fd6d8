namespace Wemble.AdsAnalytics;

/// <summary>A card below the day's tasks.</summary>
public sealed class TaskAdvController() : BaseAdvController<TaskAdvConfig>(VideoAdType.Task, "task")
{
    public int GetRewardCoin() => Config.rewardCoin;
}

public sealed class TaskAdvConfig : BaseAdvConfig
{
    public int rewardCoin;
}
