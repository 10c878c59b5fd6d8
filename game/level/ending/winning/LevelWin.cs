using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>What follows the last target: a cheer, the moves left as rockets, the dialog with the reward, and the map.</summary>
public sealed class LevelWin(LevelParts parts, LevelReports reports) : Component
{
    const float MusicUnderTheCheer = .1f;
    const double CheerSeconds = 2;

    readonly LevelManager level = parts.Level;
    Debt reward = null!;
    int coins, stars;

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
        GameLoopPref.CanDecreaseMove = false;
        OweReward();
        reports.Won();
        if (!level.IsTournamentMode())
        {
            MainContainer.MetaInventory.LastLevel++;
            MetaTutorialController.IsTutorialPart1Finished = true;
        }
        Begin(WinAnimation());
    }

    void OweReward()
    {
        var data = level.CurrentLevelData;
        coins = LevelRewardConfig.Current.GetCoinByLevelDifficulty(data.DifficultyUi) + level.MoveCount * data.BaseCoinPerExteraMove;
        stars = level.IsTournamentMode() ? 0 : data.StarCount;
        reward = MainContainer.OwedRewards.Owe(new(AnalyticsSourceSink.ItemTypeWin, level.PlaceName), new(RewardType.Coin, coins), new(RewardType.Star, stars));
    }

    IEnumerator<Wait> WinAnimation()
    {
        parts.Root.FindBelow<LevelSettings>()?.ClosePanel();
        parts.Root.FindBelow<LevelCharacter>()?.VictoryExpression(force: true);
        Canvas.InFrontOf(parts.Camera, layer: 20).Open(new WinCheer(parts.Bonus));
        PlindoMusic.SetVolumeCore(MusicUnderTheCheer);
        PlindoAudio.Play(AudioLibrary.PRE_WIN);
        yield return Wait.Seconds(CheerSeconds);
        parts.Bonus.StartAnimateMove();
    }

    void OnBounesFinished()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationWinScreen);
        parts.ShowHud(false);
        MainContainer.PopupManager.RemoveAllDialogs();
        MainContainer.PopupManager.ShowDialog<WinPopup>(WinPopup.Path).Config(level.CurrentLevelData.LevelNumber, reward, WinAndExitLevel);
    }

    void WinAndExitLevel()
    {
        reports.Paid(coins, stars);
        parts.Root.Find<LevelCollectors>()!.HandOver();
        CoreContainer.LevelExit!.ExitLevel();
    }
}
