using Wemble.Host;

namespace Wemble.Meta;

/// <summary>In which form the player's map is kept. SAVE: the key name.</summary>
public static class ScenarioVersionHandler
{
    const string NormalUserKey = "scenario_config_meta_v2_nromal_user";

    /// <summary>New players begin with today's form: nothing of theirs has to be converted.</summary>
    public static void SetMetaV2NormalUser()
    {
        Run.Current.Get<Prefs>().Set(NormalUserKey, 1);
        Run.Current.Get<Prefs>().Save();
    }
}
