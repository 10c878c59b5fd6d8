namespace Wemble.Foundation;

/// <summary>What the server said about a newer version of the game. SAVE: the key names.</summary>
public static class ForceUpdatePref
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool ShouldShowUpdatePopup { get => Stored.Bool("ShowUpdatePopup"); set => Stored.Set("ShowUpdatePopup", value); }

    /// <summary>The game can't be played before the update.</summary>
    public static bool IsUpdateForce { get => Stored.Bool("UpdateIsForce"); set => Stored.Set("UpdateIsForce", value); }

    /// <summary>The build that was told so.</summary>
    public static int ToldBuild { get => Stored.Int("UpdateToldBuild", int.MaxValue); set => Stored.Set("UpdateToldBuild", value); }

    /// <summary>Not any more once a newer build runs, even where no server has said so since.</summary>
    public static bool IsDue => ShouldShowUpdatePopup && BuildInfo.GetDefault().versionCode <= ToldBuild;

    public static string InfoText { get => Prefs.Text("InfoText"); set => Stored.Set("InfoText", value); }
}
