using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Gifts;

/// <summary>Whether the player has been to the game's page. SAVE: the key name.</summary>
public static class InstaHeartPref
{
    const string Key = "Heart_Fifth_Add";

    public static bool VisitedInstaOnce
    {
        get => PlayerPrefHelper.GetBool(Key);
        set
        {
            PlayerPrefHelper.SetBool(Key, value);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
