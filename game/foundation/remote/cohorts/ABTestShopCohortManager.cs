using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>A developer's own group or identity for trying out configurations. SAVE: the key names.</summary>
public static class ABTestShopCohortManager
{
    /// <summary>After the server's answer, the offline group named <see cref="CurrentCohort"/> is applied too.</summary>
    public static bool HasCustomCohortData { get => Read("cohort_custom_data"); set => Write("cohort_custom_data", value); }

    /// <summary>The start asks the server as <see cref="UserCohortId"/>.</summary>
    public static bool HasUserInCohort { get => Read("cohort_has_user_in"); set => Write("cohort_has_user_in", value); }

    public static string? UserCohortId { get => Text("cohort_user_id"); set => Write("cohort_user_id", value); }
    public static string? CurrentCohort { get => Text("cohort_current_cohort"); set => Write("cohort_current_cohort", value); }

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static bool Read(string key) => Prefs.Int(key) == 1;
    static string? Text(string key) => Prefs.TextOrNull(key);

    static void Write(string key, bool value)
    {
        PlayerPrefHelper.SetBool(key, value);
        Prefs.Save();
    }

    static void Write(string key, string? value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
