namespace Wemble.Level;

/// <summary>SAVE: the key's name.</summary>
public static class WinRewardVideoPref
{
    const string Key = "win_adv_video_next_video_time";

    /// <summary>Until one is stored, it is over already.</summary>
    public static DateTimeOffset TimeToSeeVideo { get => Stored.Moment(Key) ?? Run.Current.Clock.Utc.AddMinutes(-1); set => Stored.Set(Key, value); }
}
