using Wemble.Host;

namespace Wemble.Inventory;

/// <summary>How long the player was away. SAVE: the key name.</summary>
public static class WelcomeBackRewardData
{
    const string KeyLastLogOutTime = "LastLogOutTime";

    /// <summary>When the player last left the game or came to the map; now, while none is known.</summary>
    public static DateTimeOffset LastLogOutTime
    {
        get => Run.Current.Get<Prefs>().Time(KeyLastLogOutTime) ?? Run.Current.Clock.Utc;
        set
        {
            Run.Current.Get<Prefs>().Set(KeyLastLogOutTime, value);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
