namespace Wemble.Gifts;

/// <summary>Whether the player has been to the game's page. SAVE: the key name.</summary>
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
