using Wemble.AdsAnalytics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>What is reported of one attempt at a level, from its start to whichever end it takes.</summary>
public sealed class LevelReports(LevelManager level)
{
    readonly int number = level.CurrentLevelData.LevelNumber;
    int paidCoinForLose, movesAtTheWin;

    static LevelAnalyticsPrefs Record => Run.Current.Get<LevelAnalyticsPrefs>();

    /// <summary>The board stands, and the boosters for it are in the record.</summary>
    public void Began()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationInGame);
        AnalyticsSourceSinkPref.ItemPart2 = level.PlaceName;
        if (level.IsTournamentMode()) Tracker.Adjust.SendEvent(TrackingEvents.Current.AdjustTournamentLevelStart);
        else
        {
            GameAnalytics.ProgressLevelStart(number);
            FirebaseAnalytics.LevelStart();
        }
        TutorialReports.LevelLoaded(number);
        AdjustAnalytics.SendProgressLevel(number);
        Tell<LoadMatchEvent>(new() { SinkOrSourceState = SinkOrSourceState.Sink });
        Record.ResetContinueLevelType();
        Record.ResetBooster();
    }

    public void Won()
    {
        movesAtTheWin = level.MovesSaved;
        SetPlace(AnalyticsSourceSink.ItemPartEndGame);
        if (level.IsTournamentMode()) return;
        TutorialReports.LevelWon(number);
        AdjustAnalytics.SendProgressLevelWin(number);
        MetrixAnalytics.SendProgressLevelComplete(number);
        GameAnalytics.ProgressLevelComplate(number, Record.GetRetries(number));
    }

    /// <summary>The win's reward is in the stock, and the map comes next.</summary>
    /// <param name="coins">Without what a film has added.</param>
    public void Paid(int coins, int stars)
    {
        End();
        Tell<WinEvent>(new() { CoinAmount = coins - paidCoinForLose, StarAmount = stars }, movesAtTheWin);
        if (!level.IsTournamentMode()) FirebaseAnalytics.LevelUp();
    }

    public void Continued()
    {
        Record.CountOfRetryInOnSession++;
        Record.AddRetries(number);
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeMidLevel;
        SetPlace(AnalyticsSourceSink.ItemPartMidLevel);
    }

    public void Bought(ContinueOffer offer)
    {
        paidCoinForLose += offer.Price;
        AnalyticsSourceSink.Sink(Currencies.Coin, offer.Price, AnalyticsSourceSink.ItemTypeLose, level.PlaceName);
        Record.ResetBooster();
        Record.IsRocketSelectForLevel = offer.Boosters.Contains(ItemType.Rocket);
        Record.IsBombSelectForLevel = offer.Boosters.Contains(ItemType.Bomb);
        Record.IsPinWheelSelectForLevel = offer.Boosters.Contains(ItemType.DiscoBall);
        if (!offer.Boosters.IsEmpty) Record.CountOfBooster += offer.BoosterCount;
    }

    public void GaveUp()
    {
        SetPlace(AnalyticsSourceSink.ItemPartLevelInfoRetry);
        Record.AddLostCount(number);
        AdjustAnalytics.SendProgressLevelLose(number);
        Failed();
        End();
        Tell<LoseEvent>(new() { SinkOrSourceState = SinkOrSourceState.Sink, CoinAmount = -paidCoinForLose, HeartAmount = -HeartsLost });
    }

    public void Left()
    {
        if (level.MovesSpent > 0) Failed();
        End();
        Tell<InMatchBackEvent>(new() { SinkOrSourceState = SinkOrSourceState.Sink, HeartAmount = -HeartsLost }, level.MoveCount);
    }

    /// <summary>Each event clears what it has told of the attempt.</summary>
    void Tell<T>(SinkAndSourceData amounts, int movesLeft = 0) where T : MatchEvent, new()
    {
        int openTargets = level.CoreDataCollector.GetLevelRemainedTarget().Values.Count(left => left > 0);
        AdjustEvents.Match<T>(new(amounts, level.CurrentLevelData.DifficultyUi, movesLeft, openTargets));
        Record.ResetUsedPowerUpInOneRound();
        Record.CountOfRetryInOnSession = 0;
    }

    int HeartsLost => level.MovesSpent > 0 && OwedHeart.IsAtStake(level) ? 1 : 0;

    void Failed()
    {
        if (!level.IsTournamentMode()) GameAnalytics.ProgressLevelFail(number, Record.GetRetries(number));
    }

    /// <summary>For reports of code that knows no screen.</summary>
    void SetPlace(string part)
    {
        AnalyticsSourceSinkPref.ItemPart1 = part;
        AnalyticsSourceSinkPref.ItemPart2 = level.PlaceName;
    }

    void End()
    {
        TellTool(Currencies.Trowel, level.TrowelUse);
        TellTool(Currencies.Rake, level.RakeUse);
        TellTool(Currencies.WaterPipe, level.WaterPipeUse);
        (Record.UsedTrowelInOneRound, Record.UsedRakeInOneRound, Record.UsedWaterPipeInOneRound) = (level.TrowelUse, level.RakeUse, level.WaterPipeUse);
        level.TrowelUse = level.RakeUse = level.WaterPipeUse = 0;
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationMap);

        void TellTool(string tool, int used) => AnalyticsSourceSink.Sink(tool, used, AnalyticsSourceSink.ItemTypeMidLevel, level.PlaceName);
    }
}
