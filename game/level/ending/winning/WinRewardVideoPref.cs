namespace Wemble.Level;

/// <summary>When the player can watch the next rewarded video after a win. Not used now. SAVE: don't change the key's name.</summary>
public static class WinRewardVideoPref
{
    const string Key = "win_adv_video_next_video_time";

    static readonly TimeSpan longestWait = TimeSpan.FromDays(1);

    /// <summary>A minute ago if nothing is stored, so that the player doesn't have to wait.</summary>
    public static DateTimeOffset TimeToSeeVideo
    {
        get => Stored.EndTime(Key, longestWait) ?? Run.Current.Clock.Utc.AddMinutes(-1);
        set => Stored.Set(Key, value);
    }
}
