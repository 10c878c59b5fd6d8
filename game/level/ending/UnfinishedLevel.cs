namespace Wemble.Level;

/// <summary>
/// Takes a heart if the game ends in the middle of a level. If the player closes the game, the heart is taken at once. If the game was
/// killed, the heart is taken when the game starts again.
/// </summary>
sealed class UnfinishedLevel : Component
{
    protected override void Created()
    {
        TakeHeartForUnfinishedLevel();
        PayRewardOfOlderVersion();
    }

    protected override void Quitting() => TakeHeartForUnfinishedLevel();

    static void TakeHeartForUnfinishedLevel()
    {
        if (!GameLoopPref.CanDecreaseMove) return;  // the game didn't end in the middle of a level, or that costs no heart
        HeartPenalty.TakeHeart();
        DifficultyPref.ResetWinCount();  // the dynamic difficulty counts wins in a row
        Run.Current.Get<LevelSockets>().LevelInterrupted.CallAll();
    }

    /// <summary>
    /// Pays the reward of a won level if it is still stored in <see cref="GameLoopPref"/>. SAVE: older versions of the game stored it
    /// there. Now it is stored as a debt.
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
