namespace Wemble.Tournaments;

/// <summary>Sends the player's points in the Rocket Race to the game server, and saves the score and rank from its reply.</summary>
sealed class RaceUpload(Run run) : ScoreUpload(run, "rt_score_carried")
{
    public override int Pending
    {
        get => RocketTournamentPref.ScoreMustSendToServer;
        protected set => RocketTournamentPref.ScoreMustSendToServer = value;
    }

    public override int ConfirmedScore => RocketTournamentPref.Score;

    protected override bool ServerSumsScores => RocketTournamentLogic.Current.Config.GeneratorInfo.Operator == "incr";

    /// <summary>The server answers every score with the player's total and rank, so a score of 0 only reads them.</summary>
    protected override Task<Standing?> ReadStanding() => SendScore(0);

    protected override Task<Standing?> SendScore(int score) => RaceServer.SendScore(RocketTournamentPref.Name!, score);

    protected override void StoreStanding(Standing standing)
    {
        RocketTournamentPref.Score = standing.Score;
        RocketTournamentPref.Rank = standing.Rank;
    }
}
