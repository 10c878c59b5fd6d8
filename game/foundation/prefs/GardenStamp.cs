using System.Security.Cryptography;

namespace Wemble.Foundation;

/// <summary>
/// Which state of the garden this is: a new stamp comes with whatever the player earns, spends, plays or names, never by merely opening the game.
/// It travels with the garden, so two gardens with one stamp are the same. SAVE: the key names.
/// </summary>
public static class GardenStamp
{
    /// <summary>When it was last played.</summary>
    public const string TimeKey = "garden_last_played";

    const string IdKey = "garden_stamp";

    /// <summary>Empty while nothing has been played.</summary>
    public static string Id => Stored.Text(IdKey) ?? "";

    public static void Renew()
    {
        Stored.Set(IdKey, RandomNumberGenerator.GetHexString(16, lowercase: true));
        Stored.Set(TimeKey, Run.Current.Clock.Utc);
    }
}
