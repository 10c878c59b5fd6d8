namespace Wemble.AdsAnalytics;

/// <summary>
/// Events about a level attempt. One is reported when the attempt starts, and another when it is won, lost or left ("back").
/// </summary>
public abstract class MatchEvent(string name) : AdjustEvent<MatchEventRequirement>($"MatchEventConfigs/{name}AdjustEventConfig")
{
    protected static LevelAnalyticsPrefs Attempt => Run.Current.Get<LevelAnalyticsPrefs>();

    protected override void SetOwnParameters(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        data.ActivityType = config.activityType;
        data.ActivityName = config.activityName;

        // All events have the same parameters. Events about levels report the difficulty as their PageSource.
        data.PageSource = match.Difficulty switch
        {
            DifficultyUi.Normal => "normal",
            DifficultyUi.Difficult => "hard",
            DifficultyUi.Super => "super_hard",
            _ => "",
        };
    }

    /// <summary>Sets how often the player has continued the level after a loss, and which tools the player has used.</summary>
    protected static void SetContinuesAndTools(AdjustEventData data, AdjustEventConfig config)
    {
        data.ActivityStep = Attempt.CountOfRetryInOnSession;
        SetItems(data, config, firstNumber: 5, Attempt.UsedTrowelInOneRound, Attempt.UsedRakeInOneRound, Attempt.UsedWaterPipeInOneRound);
    }
}

public sealed class LoadMatchEvent() : MatchEvent("LoadMatch")
{
    protected override void SetOwnParameters(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.SetOwnParameters(data, match, config);

        // PageNumber tells how the level was continued: "1" means with a video, "2" with coins. The game never sets these two flags, so
        // PageNumber is always "0".
        data.PageNumber = Attempt.ContinueLevelWithAdv ? "1" : Attempt.ContinueLevelWithCoin ? "2" : "0";

        // The balance is reported without the coins that this attempt costs.
        data.CurrencyCoin -= Math.Abs(data.AmountCoin);

        SetItems(data, config, firstNumber: 1,
            BoosterAmount(Attempt.IsRocketSelectForLevel), BoosterAmount(Attempt.IsBombSelectForLevel),
            BoosterAmount(Attempt.IsPinWheelSelectForLevel));
    }

    /// <summary>All boosters that the player takes into the level are reported with the same number.</summary>
    static int BoosterAmount(bool isChosen) => isChosen ? Attempt.CountOfBooster : 0;
}

public sealed class InMatchBackEvent() : MatchEvent("InMatchBack")
{
    protected override void SetOwnParameters(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.SetOwnParameters(data, match, config);
        data.PageNumber = $"{match.MovesLeft}";
        data.CurrencyHeart = AdjustUtilities.GetHeartCount(lost: data.AmountHeart);
    }
}

public sealed class LoseEvent() : MatchEvent("Lose")
{
    protected override void SetOwnParameters(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.SetOwnParameters(data, match, config);
        data.PageNumber = string.Concat(Enumerable.Range(1, match.OpenTargets));  // "123" for three targets
        data.CurrencyHeart = AdjustUtilities.GetHeartCount(lost: data.AmountHeart);
        SetContinuesAndTools(data, config);
    }
}

public sealed class WinEvent() : MatchEvent("Win")
{
    protected override void SetOwnParameters(AdjustEventData data, MatchEventRequirement match, AdjustEventConfig config)
    {
        base.SetOwnParameters(data, match, config);
        data.PageNumber = $"{match.MovesLeft}";
        data.PlayerLevel--;  // the win has already raised it
        data.CurrencyStar += data.AmountStar;  // the stock contains the won star already, but the reports have always counted it twice
        SetContinuesAndTools(data, config);
    }
}
