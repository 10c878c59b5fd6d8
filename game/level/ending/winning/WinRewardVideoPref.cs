using Wemble.Host;

namespace Wemble.Level;

/// <summary>SAVE: the key's name.</summary>
public static class WinRewardVideoPref
{
    const string Key = "win_adv_video_next_video_time";

    /// <summary>Until one is stored, it is over already.</summary>
    public static DateTimeOffset TimeToSeeVideo
    {
        get => Run.Current.Get<Prefs>().Time(Key) ?? Run.Current.Clock.Utc.AddMinutes(-1);
        set
        {
            Run.Current.Get<Prefs>().Set(Key, value);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
