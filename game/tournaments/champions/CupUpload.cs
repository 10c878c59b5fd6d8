using Wemble.LiveOps;

namespace Wemble.Tournaments;

sealed class CupUpload(Run run) : ScoreUpload(run, "tournament_score_carried")
{
    /// <summary>What was won here goes first; points from gift codes come after it.</summary>
    public override int Pending
    {
        get => ChallengePref.ScoreIncreaseInServer + ChallengePref.GivenPoints;
        protected set => (ChallengePref.ScoreIncreaseInServer, ChallengePref.GivenPoints) = (Math.Max(0, value - ChallengePref.GivenPoints), Math.Min(value, ChallengePref.GivenPoints));
    }

    public override int Confirmed => TournamentPref.CurrentCup;
    protected override int PendingForTheNext => ChallengePref.GivenPoints;

    protected override async Task<Standing?> Read()
    {
        string? name = ChallengePref.CurrentTournamentName;
        if ((await TournamentApi.GetPlayerTournament()).Data is not { } known) return null;
        if (known.ActiveChallenge.Concat(known.NotClaimed).FirstOrDefault(challenge => challenge.Name == name) is { } own) return new(own.Score, Rank: 0);
        // The player joined at another server. Unless they join this one too, all that they win this week is refused.
        return name != null && !ChallengePref.IsClaimMode && await TournamentLogic.Enrol(name) is { } joined ? new(joined.Score, Rank: 0) : null;
    }

    protected override async Task<Standing?> Write(int score)
    {
        string? name = ChallengePref.CurrentTournamentName;
        var answer = await TournamentApi.IncreaseScore(name, score);
        if (ChallengePref.CurrentTournamentName == name) TournamentLogic.Current.HandleIncreaseScoreError(answer.Failure);
        if (answer.Data is { } reply) return new(reply.Score, reply.Position);
        Run.Current.Note("failed to send score");
        return null;
    }

    protected override void Keep(Standing standing)
    {
        TournamentPref.CurrentCup = standing.Score;
        if (standing.Rank > 0) ChallengePref.CurrentPosition = standing.Rank;
    }
}
