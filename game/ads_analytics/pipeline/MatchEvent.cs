namespace Wemble.AdsAnalytics;

/// <summary>An attempt at a level in figures: one event when it begins, one when it ends.</summary>
public abstract class MatchEvent(string name) : AdjustEvent<MatchEventRequirement>($"MatchEventConfigs/{name}AdjustEventConfig")
{
    protected static LevelAnalyticsPrefs Record => Run.Current.Get<LevelAnalyticsPrefs>();

    protected override void Fill(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        (data.ActivityType, data.ActivityName) = (config.activityType, config.activityName);
        data.PageSource = match.Difficulty switch { DifficultyUi.Normal => "normal", DifficultyUi.Difficult => "hard", DifficultyUi.Super => "super_hard", _ => "" };
    }

    protected static void SetHelp(AdjustEventData data, AdjustEventConfig config)
    {
        data.ActivityStep = Record.CountOfRetryInOnSession;
        SetItems(data, config, 5, Record.UsedTrowelInOneRound, Record.UsedRakeInOneRound, Record.UsedWaterPipeInOneRound);
    }
}

public sealed class LoadMatchEvent() : MatchEvent("LoadMatch")
{
    protected override void Fill(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.Fill(data, match, config);
        data.PageNumber = Record.ContinueLevelWithAdv ? "1" : Record.ContinueLevelWithCoin ? "2" : "0";
        data.CurrencyCoin -= Math.Abs(data.AmountCoin);
        SetItems(data, config, 1, Placed(Record.IsRocketSelectForLevel), Placed(Record.IsBombSelectForLevel), Placed(Record.IsPinWheelSelectForLevel));
    }

    static int Placed(bool isChosen) => isChosen ? Record.CountOfBooster : 0;
}

public sealed class InMatchBackEvent() : MatchEvent("InMatchBack")
{
    protected override void Fill(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.Fill(data, match, config);
        data.PageNumber = $"{match.MovesLeft}";
        data.CurrencyHeart = AdjustUtilities.GetHeartCount(lost: data.AmountHeart);
    }
}

public sealed class LoseEvent() : MatchEvent("Lose")
{
    protected override void Fill(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.Fill(data, match, config);
        data.PageNumber = string.Concat(Enumerable.Range(1, match.OpenTargets));
        data.CurrencyHeart = AdjustUtilities.GetHeartCount(lost: data.AmountHeart);
        SetHelp(data, config);
    }
}

/// <summary>The player's level has risen already.</summary>
public sealed class WinEvent() : MatchEvent("Win")
{
    protected override void Fill(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.Fill(data, match, config);
        data.PageNumber = $"{match.MovesLeft}";
        data.PlayerLevel--;
        data.CurrencyStar += data.AmountStar;
        SetHelp(data, config);
    }
}
