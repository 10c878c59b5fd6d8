namespace Wemble.Foundation;

/// <summary>The server's last message that a newer version of the game is available. SAVE: don't change the key names.</summary>
public static class ForceUpdatePref
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool ShouldShowUpdatePopup { get => Stored.Bool("ShowUpdatePopup"); set => Stored.Set("ShowUpdatePopup", value); }

    /// <summary>Whether the player must update before playing on.</summary>
    public static bool IsUpdateForce { get => Stored.Bool("UpdateIsForce"); set => Stored.Set("UpdateIsForce", value); }

    /// <summary>The version code of the build that received the message.</summary>
    public static int OutdatedVersion { get => Stored.Int("UpdateToldBuild", int.MaxValue); set => Stored.Set("UpdateToldBuild", value); }

    public static string InfoText { get => Prefs.Text("InfoText"); set => Stored.Set("InfoText", value); }

    /// <summary>Whether to ask the player to update. A newer build than the one that received the message doesn't ask.</summary>
    public static bool IsUpdateDue => ShouldShowUpdatePopup && BuildInfo.GetDefault().versionCode <= OutdatedVersion;
}
