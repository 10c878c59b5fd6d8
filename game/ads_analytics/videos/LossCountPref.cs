using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Films for tools and moves are meant for players who are stuck: these numbers tell how much. SAVE: the key names.</summary>
public static class LossCountPref
{
    const string GiveUpsKey = "extra_move_adv_Count_user_lost_and_didnt_buy_coin";

    static Prefs Prefs => Run.Current.Get<Prefs>();
    static string LossesKey(bool isTournament) => isTournament ? "lose_before_powerup_number_for_tournament" : "lose_before_powerup_number";

    /// <summary>How often the moves ran out since the last win.</summary>
    public static int Losses(bool isTournament) => Prefs.Int(LossesKey(isTournament));
    public static void UpdateNeededLoseForPowerupAdv(bool isTournament) => Write(LossesKey(isTournament), Losses(isTournament) + 1);
    public static void ResetNeededLoseForPowerupAdv(bool isTournament) => Write(LossesKey(isTournament), 0);

    /// <summary>Levels given up at the first offer to go on.</summary>
    public static int GiveUps => Prefs.Int(GiveUpsKey);
    public static void IncrementCountUserLostAndDidntBuyCoin() => Write(GiveUpsKey, GiveUps + 1);

    static void Write(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
