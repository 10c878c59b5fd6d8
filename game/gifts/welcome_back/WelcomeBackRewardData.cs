namespace Wemble.Gifts;

/// <summary>
/// Stores when the player was last in the game, and how many gifts for coming back the player has got. SAVE: don't change the key names.
/// </summary>
public static class WelcomeBackRewardData
{
    const string KeyLastLogOutTime = "LastLogOutTime", KeyNumberOfTimesReceivedWbReward = "numberOfTimesReceivedWelcomeBackReward";

    /// <summary>When the player last left the game or opened the map. If that is unknown, the current time.</summary>
    public static DateTimeOffset LastLogOutTime
    {
        get => Stored.PastTime(KeyLastLogOutTime) ?? Run.Current.Clock.Utc;
        set => Stored.Set(KeyLastLogOutTime, value);
    }

    /// <summary>The number of the next gift, counted from 1.</summary>
    public static int RewardNumber
    {
        get => Stored.Int(KeyNumberOfTimesReceivedWbReward, 1);
        set => Stored.Set(KeyNumberOfTimesReceivedWbReward, value);
    }

    /// <summary>Whether the player can get a gift. After each start of the game there is at most one.</summary>
    public static bool CanGiveReward => !Run.Current.Get<StateOfRun>().IsGiftGiven;

    /// <summary>Called when the dialog with the gift has opened.</summary>
    public static void CountGiven()
    {
        Run.Current.Get<StateOfRun>().IsGiftGiven = true;
        RewardNumber++;
    }

    sealed class StateOfRun
    {
        public bool IsGiftGiven { get; set; }
    }
}
