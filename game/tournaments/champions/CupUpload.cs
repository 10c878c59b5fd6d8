using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>Sends the player's score in the Champions' Contest to the server: cups from won levels, and points from gift codes.</summary>
sealed class CupUpload(Run run) : ScoreUpload(run, "tournament_score_carried")
{
    public override int PendingPoints
    {
        get => ChampionsPref.ScoreIncreaseInServer + ChampionsPref.GiftCodePoints;
        protected set
        {
            // Cups from levels are sent before points from gift codes, so the gift code points are the last to be removed.
            int giftCodePoints = Math.Min(value, ChampionsPref.GiftCodePoints);
            ChampionsPref.ScoreIncreaseInServer = value - giftCodePoints;
            ChampionsPref.GiftCodePoints = giftCodePoints;
        }
    }

    public override int ConfirmedScore => TournamentPref.CurrentCup;
    protected override int PointsForNextContest => ChampionsPref.GiftCodePoints;

    protected override async Task<Standing?> ReadStanding()
    {
        string? name = ChampionsPref.CurrentTournamentName;
        var joinedContests = (await TournamentApi.GetPlayerTournament()).Data;
        if (joinedContests == null) return null;
        var current = joinedContests.ActiveChallenge.Concat(joinedContests.NotClaimed)
            .FirstOrDefault(contest => contest.Name == name);
        if (current != null) return new(current.Score, Rank: 0);  // this reply contains no rank

        if (name == null || ChampionsPref.IsClaimMode) return null;  // IsClaimMode: the contest is over

        // The server has no record that the player joined. Join again, or it would refuse their scores.
        var joined = await TournamentLogic.RegisterPlayer(name);
        return joined == null ? null : new(joined.Score, Rank: 0);
    }

    protected override async Task<Standing?> SendPoints(int points)
    {
        string? name = ChampionsPref.CurrentTournamentName;
        var answer = await TournamentApi.IncreaseScore(name, points);

        bool isSameContest = ChampionsPref.CurrentTournamentName == name;
        // This is also called after a success, to remove the last error message.
        if (isSameContest) TournamentLogic.Current.HandleIncreaseScoreError(answer.Failure);
        if (answer.Data != null) return new(answer.Data.Score, answer.Data.Position);
        Run.Current.Note("failed to send score");
        return null;
    }

    protected override void StoreStanding(Standing standing)
    {
        TournamentPref.CurrentCup = standing.Score;
        if (standing.Rank > 0) ChampionsPref.CurrentPosition = standing.Rank;
    }
}
