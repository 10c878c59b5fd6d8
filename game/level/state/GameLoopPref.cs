namespace Wemble.Level;

/// <summary>
/// What the next start of the game has to do if the game ends in the middle of a level. SAVE: don't change the key names.
/// </summary>
public static class GameLoopPref
{
    /// <summary>Whether the player loses a heart if the game ends now, because they have made a move in the level.</summary>
    public static bool CanDecreaseMove
    {
        get => Read("GameLoop_Can_Decrease_Heart") == 1;
        set => Write("GameLoop_Can_Decrease_Heart", value ? 1 : 0);
    }

    /// <summary>
    /// Whether the coins and stars below were won, but not yet added to the stock. Only older versions of the game set it.
    /// </summary>
    public static bool ReserveToAddCoinAndStar
    {
        get => Read("GameLoop_ReserveToAddCoinAndStar") == 1;
        set => Write("GameLoop_ReserveToAddCoinAndStar", value ? 1 : 0);
    }

    public static int ReserveCoin { get => Read("GameLoop_ReserveCoin"); set => Write("GameLoop_ReserveCoin", value); }
    public static int ReserveStar { get => Read("GameLoop_ReserveStar"); set => Write("GameLoop_ReserveStar", value); }

    static int Read(string key) => Run.Current.Get<Prefs>().Int(key);

    static void Write(string key, int value)
    {
        var prefs = Run.Current.Get<Prefs>();
        if (prefs.Has(key) && prefs.Int(key) == value) return;
        prefs.Set(key, value);
        prefs.Save();
    }
}
