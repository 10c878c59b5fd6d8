namespace Wemble.Level;

/// <summary>
/// A level that the game's end broke off: the heart goes when the player closes the game, or, when it was killed, at the next start.
/// </summary>
sealed class UnfinishedLevel : Component
{
    protected override void Created()
    {
        TakeOwedHeart();
        PayOldReserve();
    }

    protected override void Quitting() => TakeOwedHeart();

    static void TakeOwedHeart()
    {
        if (!GameLoopPref.CanDecreaseMove) return;
        OwedHeart.Take();
        DifficultyPref.ResetWinCount();
        Run.Current.Get<LevelSockets>().BrokenOff.Tell();
    }

    /// <summary>SAVE: games of before the ledger kept the reward of a won level here.</summary>
    static void PayOldReserve()
    {
        if (!GameLoopPref.ReserveToAddCoinAndStar) return;
        GameLoopPref.ReserveToAddCoinAndStar = false;
        MainContainer.OwedRewards.Owe(new(AnalyticsSourceSink.ItemTypeWin, AnalyticsSourceSink.ItemPartCore),
            new(RewardType.Coin, GameLoopPref.ReserveCoin), new(RewardType.Star, GameLoopPref.ReserveStar)).CreditAll();
        GameLoopPref.ReserveCoin = GameLoopPref.ReserveStar = 0;
    }
}
