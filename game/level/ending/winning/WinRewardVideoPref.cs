namespace Wemble.Level;

/// <summary>SAVE: the key's name.</summary>
public static class WinRewardVideoPref
{
    const string Key = "win_adv_video_next_video_time";

    static readonly TimeSpan longestWait = TimeSpan.FromDays(1);

    /// <summary>Until one is stored, it is over already.</summary>
    public static DateTimeOffset TimeToSeeVideo { get => Stored.Until(Key, longestWait) ?? Run.Current.Clock.Utc.AddMinutes(-1); set => Stored.Set(Key, value); }
}
