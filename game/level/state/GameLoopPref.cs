namespace Wemble.Level;

/// <summary>What is owed when the game ends in the middle of a level; paid at the next start. SAVE: the key names.</summary>
public static class GameLoopPref
{
    /// <summary>A heart: a level was left after a move.</summary>
    public static bool CanDecreaseMove { get => Read("GameLoop_Can_Decrease_Heart") == 1; set => Write("GameLoop_Can_Decrease_Heart", value ? 1 : 0); }

    /// <summary>The coins and stars below, of a won level, are not credited yet.</summary>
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
