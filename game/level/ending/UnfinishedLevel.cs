namespace Wemble.Level;

/// <summary>
/// Takes the heart for a level in which the game ended. If the player closes the game, it is taken at once. If the game was killed, it is
/// taken when the game starts again.
/// </summary>
sealed class UnfinishedLevel : Component
{
    protected override void Created()
    {
        TakeOwedHeart();
        PayRewardOfOlderVersion();
    }

    protected override void Quitting() => TakeOwedHeart();

    static void TakeOwedHeart()
    {
        if (!GameLoopPref.CanDecreaseMove) return;  // the game didn't end in the middle of a level, or that costs no heart
        OwedHeart.TakeFromStock();
        DifficultyPref.ResetWinCount();
        Run.Current.Get<LevelSockets>().BrokenOff.CallAll();
    }

    /// <summary>
    /// SAVE: older versions of the game stored the reward of a won level here until it was paid. Now it is stored as a debt.
    /// </summary>
    static void PayRewardOfOlderVersion()
    {
        if (!GameLoopPref.ReserveToAddCoinAndStar) return;
        GameLoopPref.ReserveToAddCoinAndStar = false;
        var debt = MainContainer.OwedRewards.Owe(
            new(AnalyticsSourceSink.ItemTypeWin, AnalyticsSourceSink.ItemPartCore),
            new(RewardType.Coin, GameLoopPref.ReserveCoin),
            new(RewardType.Star, GameLoopPref.ReserveStar));
        debt.CreditAll();
        GameLoopPref.ReserveCoin = 0;
        GameLoopPref.ReserveStar = 0;
    }
}
