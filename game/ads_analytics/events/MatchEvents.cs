using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>An attempt at a level in figures: one event when it begins, one when it ends. Each clears what it has told of the record.</summary>
/// <param name="difficulty">"normal", "hard" or "super_hard".</param>
public sealed class MatchEvents(Run run, int level, string difficulty)
{
    readonly LevelAnalyticsPrefs record = run.Get<LevelAnalyticsPrefs>();

    public void Load()
    {
        int code = record.ContinueLevelWithAdv ? 1 : record.ContinueLevelWithCoin ? 2 : 0;
        Send("load", $"code={code} rocket={Placed(record.IsRocketSelectForLevel)} bomb={Placed(record.IsBombSelectForLevel)} pinwheel={Placed(record.IsPinWheelSelectForLevel)}");
        record.ResetContinueLevelType();
        record.ResetBooster();
        record.ResetUsedPowerUpInOneRound();
    }

    int Placed(bool isChosen) => isChosen ? record.CountOfBooster : 0;

    /// <param name="coins">Won, less those paid to go on.</param>
    public void Win(int movesLeft, int coins, int stars) => End("win", $"moves={movesLeft} coins={coins} stars={stars}");

    public void Lose(int openTargets, int coinsPaid, int hearts) =>
        End("lose", $"cause={string.Concat(Enumerable.Range(1, openTargets))} coins={-coinsPaid} hearts={-hearts}");

    /// <summary>The player has left a running level.</summary>
    public void Back(int movesLeft, int hearts) => End("back", $"moves={movesLeft} hearts={-hearts}");

    void End(string name, string figures)
    {
        Send(name, $"{figures} continues={record.CountOfRetryInOnSession} trowel={record.UsedTrowelInOneRound} rake={record.UsedRakeInOneRound} waterpipe={record.UsedWaterPipeInOneRound}");
        record.ResetUsedPowerUpInOneRound();
        record.CountOfRetryInOnSession = 0;
    }

    void Send(string name, string figures) => run.Get<EventJournal>().Add(new("Match", name, $"level={level} {difficulty} {figures}"));
}
