using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tournaments;

static class TournamentSetup
{
    const FeaturesType Me = FeaturesType.Tournament;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var attempt = new TournamentAttempt(parts);
        parts.Stakes.PaidOut.Add(Me, attempt.HandOver);
        if (!parts.Level.IsTournamentMode()) return;
        parts.Stakes.Begun.Add(Me, attempt.Begin);
        parts.Stakes.Won.Add(Me, attempt.Win);
        parts.Stakes.GivenUp.Add(Me, () => TournamentPref.LastLevelPlayedCount++);
        parts.Stakes.LoseNotices.Add(Me, () => attempt.Notice);
        parts.Stakes.Contest.Add(Me, () => attempt);
    }
}
