using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>
/// Handles a won level. First Toranj, the character beside the board, cheers. Then the unused moves become rockets (the bonus time), the
/// win dialog shows the reward, and the map opens.
/// </summary>
public sealed class LevelWin(LevelParts parts, LevelReports reports) : Component
{
    const float MusicVolumeWhileCheering = .1f;
    const double CheerSeconds = 2, BoardDropSeconds = .35;

    readonly LevelManager level = parts.Level;

    int wonCoins, wonStars;

    /// <summary>These coins and stars as a saved debt. They come into the stock when the win dialog has shown them.</summary>
    Debt owedCoinsAndStars = null!;

    protected override void Enabled()
    {
        level.Won += OnGameWin;
        parts.Bonus.Finished += OnBounesFinished;
    }

    protected override void Disabled()
    {
        level.Won -= OnGameWin;
        parts.Bonus.Finished -= OnBounesFinished;
    }

    /// <summary>
    /// Called when the player has won. Saves the win and its reward before the celebration starts, so that the player keeps them even if
    /// the game is closed meanwhile.
    /// </summary>
    void OnGameWin()
    {
        level.AttemptSockets.Won.CallAll();  // tells events, passes and tournaments that the level is won
        HeartPenalty.CancelForClosingGame();
        OweReward();
        reports.Won();
        AdHandler.RequestToCache(VideoAdType.DoubleCoin);  // loads the video with which the player can double the coins
        if (!level.IsTournamentMode()) MainContainer.MetaInventory.LastLevel++;
        Begin(WinAnimation());
    }

    void OweReward()
    {
        var data = level.CurrentLevelData;
        int coinsForLevel = LevelRewardConfig.Current.GetCoinByLevelDifficulty(data.DifficultyUi);
        wonCoins = coinsForLevel + level.UnusedMoves * data.BaseCoinPerExteraMove;
        wonStars = level.IsTournamentMode() ? 0 : data.StarCount;
        owedCoinsAndStars = MainContainer.OwedRewards.Owe(
            new(AnalyticsSourceSink.ItemTypeWin, level.PlaceName),
            new(RewardType.Coin, wonCoins),
            new(RewardType.Star, wonStars));
    }

    IEnumerator<Wait> WinAnimation()
    {
        parts.CloseSettingsAndDialogs();
        parts.Root.FindBelow<LevelCharacter>()?.VictoryExpression(force: true);
        var canvas = Canvas.InFrontOf(parts.Camera, layer: 20);
        canvas.Open(new WinCheer(parts.Bonus, CoinsSoFar));
        PlindoMusic.SetVolumeCore(MusicVolumeWhileCheering);
        PlindoAudio.Play(AudioLibrary.PRE_WIN);
        yield return Wait.Seconds(CheerSeconds);
        var tournament = level.Contest;
        if (tournament != null) yield return Wait.For(tournament.ShowMedals(canvas));
        parts.Bonus.StartAnimateMove();  // begins the bonus time
    }

    /// <summary>The coins without those of the moves that haven't become rockets yet. Rises during the bonus time.</summary>
    int CoinsSoFar() => wonCoins - level.UnusedMoves * level.CurrentLevelData.BaseCoinPerExteraMove;

    /// <summary>Opens the win dialog when the bonus time has ended.</summary>
    void OnBounesFinished()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationWinScreen);
        // After several losses, the player can watch a video to get a tool. The win resets the count of losses.
        PowerupAdvController.ResetNeededLoseForPowerupAdv(level.IsTournamentMode());
        HideLevel();

        // The win dialog shows these steps. Events such as the hot streak add steps of their own.
        BaseWinStep[] steps = [new BeforeLevelRewardStep(), new LevelRewardAnimationStep(), .. level.AttemptSockets.WinSteps.GetAll()];
        var winnings = CollectWinnings();
        MainContainer.PopupManager.ShowDialog<WinPopup>(WinPopup.Path).Config(level.CurrentLevelData, winnings, steps, WinAndExitLevel);
    }

    /// <summary>Hides the panels, and lets the board drop out of the view. Only the garden stays visible behind the dialog.</summary>
    void HideLevel()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        parts.ShowHud(isVisible: false);
        var board = parts.Grid.Object;
        // The camera's size is half the height of the view, so the board drops further than the whole height.
        board.MoveTo(board.Position - new Vector3(0, 2.5f * parts.Camera.Size, 0), BoardDropSeconds).With(Ease.InQuad);
    }

    /// <summary>The prizes that the win dialog shows, and the coins and stars that it adds to the stock at the end.</summary>
    Winnings CollectWinnings()
    {
        var pictures = Run.Get<Pictures>();
        var stock = MainContainer.MetaInventory;
        var eventCurrency = EventCurrencyPrize();

        // Levels of a tournament give no stars. The dialog shows the tournament's own prize instead.
        var mainPrize = level.Contest?.TakeMainPrize() ?? new(pictures.Of("star"), stock: stock.CurrentStar, won: wonStars);
        var coinPrize = new Prize(pictures.Of("coin"), stock: stock.CurrentCoin, won: wonCoins);
        return new(mainPrize, coinPrize, eventCurrency)
        {
            RewardsToCredit = { owedCoinsAndStars },
            LevelNumber = level.CurrentLevelNumber(),
        };
    }

    /// <returns>Null if no event collects a currency now.</returns>
    Prize? EventCurrencyPrize()
    {
        var currency = MainContainer.CurrencyInfoModel;
        if (!currency.IsActive || currency.Sprite == null) return null;
        return new(currency.Sprite, CurrencyCollectionPref.CurrencyCollectedPoint, parts.Collectors.CurrencyCollectedCount);
    }

    /// <summary>Called when the win dialog has shown all its steps and the reward is in the stock.</summary>
    void WinAndExitLevel()
    {
        reports.RewardGiven(wonCoins, wonStars);
        level.AttemptSockets.PaidOut.CallAll();
        CoreContainer.LevelExit!.ExitLevel();
        Run.Get<WinInterstitialAdController>().TryToShow();
    }
}
