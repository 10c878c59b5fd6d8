using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>What the server said about a newer version of the game. SAVE: the key names.</summary>
public static class ForceUpdatePref
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool ShouldShowUpdatePopup
    {
        get => PlayerPrefHelper.GetBool("ShowUpdatePopup");
        set
        {
            PlayerPrefHelper.SetBool("ShowUpdatePopup", value);
            Prefs.Save();
        }
    }

    /// <summary>The game can't be played before the update.</summary>
    public static bool IsUpdateForce
    {
        get => PlayerPrefHelper.GetBool("UpdateIsForce");
        set
        {
            PlayerPrefHelper.SetBool("UpdateIsForce", value);
            Prefs.Save();
        }
    }

    public static string InfoText
    {
        get => Prefs.Text("InfoText");
        set
        {
            Prefs.Set("InfoText", value);
            Prefs.Save();
        }
    }
}
