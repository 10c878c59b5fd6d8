using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>What follows the last target: a cheer, the moves left as rockets, the dialog with the reward, and the map.</summary>
public sealed class LevelWin(LevelParts parts, LevelReports reports) : Component
{
    const float MusicUnderTheCheer = .1f;
    const double CheerSeconds = 2, BoardGoesSeconds = .35;

    readonly LevelManager level = parts.Level;
    Debt reward = null!;
    int coins, stars;

    IContest? Contest => level.Stakes.Contest.Ask().FirstOrDefault();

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

    /// <summary>The level counts as won from here on, whatever happens to the game while the celebration goes on.</summary>
    void OnGameWin()
    {
        level.Stakes.Won.Tell();
        GameLoopPref.CanDecreaseMove = false;
        OweReward();
        reports.Won();
        AdHandler.RequestToCache(VideoAdType.DoubleCoin);
        if (!level.IsTournamentMode()) MainContainer.MetaInventory.LastLevel++;
        Begin(WinAnimation());
    }

    void OweReward()
    {
        var data = level.CurrentLevelData;
        coins = LevelRewardConfig.Current.GetCoinByLevelDifficulty(data.DifficultyUi) + level.MovesSaved * data.BaseCoinPerExteraMove;
        stars = level.IsTournamentMode() ? 0 : data.StarCount;
        reward = MainContainer.OwedRewards.Owe(new(AnalyticsSourceSink.ItemTypeWin, level.PlaceName), new(RewardType.Coin, coins), new(RewardType.Star, stars));
    }

    IEnumerator<Wait> WinAnimation()
    {
        parts.ClosePanels();
        parts.Root.FindBelow<LevelCharacter>()?.VictoryExpression(force: true);
        var overTheBoard = Canvas.InFrontOf(parts.Camera, layer: 20);
        overTheBoard.Open(new WinCheer(parts.Bonus, CoinsSoFar));
        PlindoMusic.SetVolumeCore(MusicUnderTheCheer);
        PlindoAudio.Play(AudioLibrary.PRE_WIN);
        yield return Wait.Seconds(CheerSeconds);
        if (Contest is { } contest) yield return Wait.For(contest.ShowMedals(overTheBoard));
        parts.Bonus.StartAnimateMove();
    }

    /// <summary>They rise as the moves left become rockets.</summary>
    int CoinsSoFar() => coins - level.MovesSaved * level.CurrentLevelData.BaseCoinPerExteraMove;

    void OnBounesFinished()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationWinScreen);
        PowerupAdvController.ResetNeededLoseForPowerupAdv(level.IsTournamentMode());
        ClearTheStage();
        // The flight follows the reward that a film may have doubled.
        BaseWinStep[] steps = [new BeforeLevelRewardStep(), new LevelRewardAnimationStep(), .. level.Stakes.WinSteps.Ask()];
        var winnings = Gather();
        MainContainer.PopupManager.ShowDialog<WinPopup>(WinPopup.Path).Config(level.CurrentLevelData, winnings, steps, WinAndExitLevel);
    }

    /// <summary>The board drops out of the view: the celebration stands in the garden.</summary>
    void ClearTheStage()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        parts.ShowHud(false);
        var board = parts.Grid.Object;
        board.MoveTo(board.Position - new Vector3(0, 2.5f * parts.Camera.Size, 0), BoardGoesSeconds).With(Ease.InQuad);
    }

    Winnings Gather()
    {
        var pictures = Run.Get<Pictures>();
        var stock = MainContainer.MetaInventory;
        var currency = MainContainer.CurrencyInfoModel is { IsActive: true, Sprite: { } picture } && parts.Collectors.CurrencyCollectedCount > 0
            ? new Prize(picture, CurrencyCollectionPref.CurrencyCollectedPoint, parts.Collectors.CurrencyCollectedCount)
            : null;
        var crown = Contest?.TakeMainPrize() ?? new(pictures.Of("star"), stock.CurrentStar, stars);
        return new(crown, new(pictures.Of("coin"), stock.CurrentCoin, coins), currency) { Debts = { reward }, LevelNumber = level.CurrentLevelNumber() };
    }

    void WinAndExitLevel()
    {
        reports.Paid(coins, stars);
        level.Stakes.PaidOut.Tell();
        CoreContainer.LevelExit!.ExitLevel();
        Run.Get<WinInterstitialAdController>().TryToShow();
    }
}
