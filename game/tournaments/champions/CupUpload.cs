using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;

namespace Wemble.Tournaments;

sealed class CupUpload(Run run) : ScoreUpload(run, "tournament_score_carried")
{
    public override int Pending { get => ChallengePref.ScoreIncreaseInServer; protected set => ChallengePref.ScoreIncreaseInServer = value; }
    public override int Confirmed => TournamentPref.CurrentCup;

    protected override async Task<Standing?> Read()
    {
        var known = (await TournamentApi.GetPlayerTournament()).Data;
        return known?.ActiveChallenge.Concat(known.NotClaimed).FirstOrDefault(challenge => challenge.Name == ChallengePref.CurrentTournamentName) is { } own
            ? new(own.Score, Rank: 0) : null;
    }

    protected override async Task<Standing?> Write(int score)
    {
        if ((await TournamentApi.IncreaseScore(ChallengePref.CurrentTournamentName, score)).Data is { } reply) return new(reply.Score, reply.Position);
        Run.Current.Note("failed to send score");
        return null;
    }

    protected override void Keep(Standing standing)
    {
        TournamentPref.CurrentCup = standing.Score;
        if (standing.Rank > 0) ChallengePref.CurrentPosition = standing.Rank;
    }
}
