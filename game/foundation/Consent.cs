namespace Wemble.Foundation;

/// <summary>Builds for the worldwide store ask the player before anything of theirs leaves the device.</summary>
public static class Consent
{
    const string Key = "privacy_policy_accepted";  // SAVE: 1 once the player has agreed

    public static bool IsGiven => BuildInfo.GetDefault().marketType != MarketType.Google || Stored.Bool(Key);
    public static void Give() => Stored.Set(Key, true);
}
