namespace Wemble.Gifts;

/// <summary>How long the player was away, and how often that was rewarded. SAVE: the key names.</summary>
public static class WelcomeBackRewardData
{
    const string KeyLastLogOutTime = "LastLogOutTime", KeyNumberOfTimesReceivedWbReward = "numberOfTimesReceivedWelcomeBackReward";

    /// <summary>When the player last left the game or came to the map; now, while none is known.</summary>
    public static DateTimeOffset LastLogOutTime
    {
        get => Stored.PastTime(KeyLastLogOutTime) ?? Run.Current.Clock.Utc;
        set => Stored.Set(KeyLastLogOutTime, value);
    }

    /// <summary>Of the next reward; the first is 1.</summary>
    public static int RewardNumber
    {
        get => Stored.Int(KeyNumberOfTimesReceivedWbReward, 1);
        set => Stored.Set(KeyNumberOfTimesReceivedWbReward, value);
    }

    /// <summary>One in a run of the game.</summary>
    public static bool CanGiveReward => !Run.Current.Get<ThisRun>().IsGiven;

    public static void CountGiven()
    {
        Run.Current.Get<ThisRun>().IsGiven = true;
        RewardNumber++;
    }

    sealed class ThisRun
    {
        public bool IsGiven { get; set; }
    }
}
