using Wemble.AdsAnalytics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>Sends the reports about one level attempt, from its start to its end.</summary>
public sealed class LevelReports(LevelManager level)
{
    readonly int levelNumber = level.CurrentLevelData.LevelNumber;

    /// <summary>The coins that the player has paid in this attempt to continue after a loss.</summary>
    int coinsPaidForContinues;

    int movesLeftAtWin;

    static LevelAnalyticsPrefs AttemptRecord => Run.Current.Get<LevelAnalyticsPrefs>();

    /// <summary>Called when the board is built. The chosen boosters have been recorded before.</summary>
    public void Began()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationInGame);
        AnalyticsSourceSinkPref.ItemPart2 = level.PlaceName;  // the place in all following reports about the player's coins and items
        if (level.IsTournamentMode())
        {
            Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustTournamentLevelStart);
        }
        else
        {
            GameAnalytics.ProgressLevelStart(levelNumber);
            FirebaseAnalytics.LevelStart();
        }
        TutorialReports.LevelLoaded(levelNumber);
        AdjustAnalytics.SendProgressLevel(levelNumber);
        SendMatchEvent<LoadMatchEvent>(new() { SinkOrSourceState = SinkOrSourceState.Sink });  // the chosen boosters count as spent

        // Reset what LoadMatchEvent has just reported, so that later events don't report it again.
        AttemptRecord.ResetContinueLevelType();
        AttemptRecord.ResetBooster();
    }

    public void Won()
    {
        movesLeftAtWin = level.UnusedMoves;

        // From now on, reports about coins and items say that the player got them at the end of a level.
        SetPlaceInItemReports(AnalyticsSourceSink.ItemPartEndGame);

        if (level.IsTournamentMode()) return;  // the following reports don't count tournament levels
        TutorialReports.LevelWon(levelNumber);
        AdjustAnalytics.SendProgressLevelWin(levelNumber);
        MetrixAnalytics.SendProgressLevelComplete(levelNumber);
        GameAnalytics.ProgressLevelComplate(levelNumber, AttemptRecord.GetRetries(levelNumber));
    }

    /// <summary>Called when the reward for the win is in the stock, before the map opens.</summary>
    /// <param name="coins">Without the coins that a rewarded video has added.</param>
    public void RewardGiven(int coins, int stars)
    {
        SendMatchEvent<WinEvent>(new() { CoinAmount = coins - coinsPaidForContinues, StarAmount = stars }, movesLeftAtWin);
        ReportUsedTools();
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);
        if (!level.IsTournamentMode()) FirebaseAnalytics.LevelUp();
    }

    /// <summary>Called when the player continues after a loss, paid or free.</summary>
    public void Continued()
    {
        AttemptRecord.CountOfRetryInOnSession++;
        AttemptRecord.AddRetries(levelNumber);
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        SetPlaceInItemReports(AnalyticsSourceSink.ItemPartMidLevel);
    }

    /// <summary>Called when the player has paid coins to continue after a loss.</summary>
    public void ContinueBought(ContinueOffer offer)
    {
        coinsPaidForContinues += offer.Price;
        AnalyticsSourceSink.Sink(Currencies.Coin, offer.Price, AnalyticsSourceSink.ItemTypeLose, level.PlaceName);
        AttemptRecord.ResetBooster();
        AttemptRecord.IsRocketSelectForLevel = offer.Boosters.Contains(ItemType.Rocket);
        AttemptRecord.IsBombSelectForLevel = offer.Boosters.Contains(ItemType.Bomb);
        AttemptRecord.IsPinWheelSelectForLevel = offer.Boosters.Contains(ItemType.DiscoBall);  // the item type of pinwheels
        if (!offer.Boosters.IsEmpty) AttemptRecord.CountOfBooster = offer.BoosterCount;  // how many of each kind the player got
    }

    /// <summary>Called when the player gives up after a loss.</summary>
    public void GaveUp()
    {
        SetPlaceInItemReports(AnalyticsSourceSink.ItemPartLevelInfoRetry);
        ReportUsedTools();
        AttemptRecord.AddLostCount(levelNumber);
        AdjustAnalytics.SendProgressLevelLose(levelNumber);
        ReportFailure();
        SendMatchEvent<LoseEvent>(new()
        {
            SinkOrSourceState = SinkOrSourceState.Sink,
            CoinAmount = -coinsPaidForContinues,
            HeartAmount = -HeartsLost,
        });
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);  // for the reports of purchases
    }

    /// <summary>Called when the player leaves a running level.</summary>
    public void Left()
    {
        if (level.MovesSpent > 0) ReportFailure();
        SendMatchEvent<InMatchBackEvent>(new() { SinkOrSourceState = SinkOrSourceState.Sink, HeartAmount = -HeartsLost }, level.MoveCount);
        ReportUsedTools();
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);
    }

    /// <summary>Sends an event with what has happened since the last one, and then starts counting anew.</summary>
    void SendMatchEvent<T>(SinkAndSourceData amounts, int movesLeft = 0) where T : MatchEvent, new()
    {
        int openTargets = level.CoreDataCollector.GetLevelRemainedTarget().Values.Count(left => left > 0);
        AdjustEvents.Match<T>(new(amounts, level.CurrentLevelData.DifficultyUi, movesLeft, openTargets));
        AttemptRecord.ResetUsedPowerUpInOneRound();
        AttemptRecord.CountOfRetryInOnSession = 0;
    }

    int HeartsLost => level.MovesSpent > 0 && HeartPenalty.AppliesTo(level) ? 1 : 0;

    void ReportFailure()
    {
        if (!level.IsTournamentMode()) GameAnalytics.ProgressLevelFail(levelNumber, AttemptRecord.GetRetries(levelNumber));
    }

    /// <summary>Stores where the player is now, for all following reports about the player's coins and items.</summary>
    void SetPlaceInItemReports(string part)
    {
        AnalyticsSourceSinkPref.ItemPart1 = part;
        AnalyticsSourceSinkPref.ItemPart2 = level.PlaceName;
    }

    /// <summary>Called when the level has ended.</summary>
    void ReportUsedTools()
    {
        ReportTool(Currencies.Trowel, level.TrowelUse);
        ReportTool(Currencies.Rake, level.RakeUse);
        ReportTool(Currencies.WaterPipe, level.WaterPipeUse);
        level.TrowelUse = 0;
        level.RakeUse = 0;
        level.WaterPipeUse = 0;
    }

    void ReportTool(string tool, int usedCount) =>
        AnalyticsSourceSink.Sink(tool, usedCount, AnalyticsSourceSink.ItemTypeMidLevel, level.PlaceName);
}
