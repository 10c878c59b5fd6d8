namespace Wemble.Gifts;

/// <summary>Stores whether the player has opened the game's page and got the extra heart. SAVE: don't change the key name.</summary>
public static class InstaHeartPref
{
    const string Key = "Heart_Fifth_Add";

    public static bool VisitedInstaOnce
    {
        get => Stored.Bool(Key);
        set
        {
            Stored.Set(Key, value);
            GardenStamp.Renew();
        }
    }
}
