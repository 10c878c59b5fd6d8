using Wemble.AdsAnalytics;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>What is reported when a level ends, one way or the other.</summary>
static class LevelReports
{
    static LevelAnalyticsPrefs Record => Run.Current.Get<LevelAnalyticsPrefs>();

    public static void Continued(LevelManager level)
    {
        Record.CountOfRetryInOnSession++;
        Record.AddRetries(level.CurrentLevelData.LevelNumber);
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        SetPlace(AnalyticsSourceSink.ItemPartMidLevel, level);
    }

    /// <summary>For reports of code that knows no screen.</summary>
    static void SetPlace(string part, LevelManager level)
    {
        AnalyticsSourceSinkPref.ItemPart1 = part;
        AnalyticsSourceSinkPref.ItemPart2 = level.PlaceName;
    }

    public static void Won(LevelManager level) => SetPlace(AnalyticsSourceSink.ItemPartEndGame, level);

    public static void ContinuedWith(ContinueOffer offer)
    {
        Record.ResetBooster();
        Record.IsRocketSelectForLevel = offer.Boosters.Contains(Board.ItemType.Rocket);
        Record.IsBombSelectForLevel = offer.Boosters.Contains(Board.ItemType.Bomb);
        Record.IsPinWheelSelectForLevel = offer.Boosters.Contains(Board.ItemType.DiscoBall);
        if (!offer.Boosters.IsEmpty) Record.CountOfBooster += offer.BoosterCount;
    }

    public static void GaveUp(LevelManager level)
    {
        SetPlace(AnalyticsSourceSink.ItemPartLevelInfoRetry, level);
        Record.AddLostCount(level.CurrentLevelData.LevelNumber);
    }

    public static void UsedTool(LevelManager level)
    {
        Record.UsedTrowelInOneRound = level.TrowelUse;
        Record.UsedRakeInOneRound = level.RakeUse;
        Record.UsedWaterPipeInOneRound = level.WaterPipeUse;
    }

    /// <summary>The attempt is over: the tools used in it are told.</summary>
    public static void Ended(LevelManager level)
    {
        TellTool(GameAnalytics.Trowel, level.TrowelUse);
        TellTool(GameAnalytics.Rake, level.RakeUse);
        TellTool(GameAnalytics.WaterPipe, level.WaterPipeUse);
        level.TrowelUse = level.RakeUse = level.WaterPipeUse = 0;
        Record.ResetUsedPowerUpInOneRound();
        Record.CountOfRetryInOnSession = 0;

        void TellTool(string tool, int used) => AnalyticsSourceSink.Sink(tool, used, AnalyticsSourceSink.ItemTypeMidLevel, level.PlaceName);
    }
}
