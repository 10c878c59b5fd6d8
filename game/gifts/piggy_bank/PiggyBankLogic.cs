using Wemble.Host;

namespace Wemble.Gifts;

/// <summary>Every win drops coins into it. Off as long as there is no shop that could open it. SAVE: the key name.</summary>
public sealed class PiggyBankLogic(Run run)
{
    const string CoinsKey = "piggy_bank_coin_count";

    public bool IsActive { get; set; }
    public int MaxCapacity { get; set; }

    /// <summary>Wins that fill it.</summary>
    public int LevelCountMustPass { get; set; }

    public int CoinCount => run.Get<Prefs>().Int(CoinsKey);
    public bool TakesCoins => IsActive && CoinCount < MaxCapacity;

    public void AddWin()
    {
        int coins = LevelCountMustPass == 0 ? 0 : MaxCapacity / LevelCountMustPass;
        run.Get<Prefs>().Set(CoinsKey, Math.Min(CoinCount + coins, MaxCapacity));
        run.Get<Prefs>().Save();
    }
}
