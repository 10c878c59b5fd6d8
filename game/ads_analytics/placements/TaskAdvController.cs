namespace Wemble.AdsAnalytics;

/// <summary>Offers a video for coins on a card below the story tasks of the day.</summary>
public sealed class TaskAdvController() : BaseAdvController<TaskAdvConfig>(VideoAdType.Task, "task")
{
    public int GetRewardCoin() => Config.rewardCoin;
}

public sealed class TaskAdvConfig : BaseAdvConfig
{
    public int rewardCoin;
}
