namespace Wemble.Tournaments;

/// <summary>Sends the player's points in the Rocket Race to the game server, and saves the score and rank from its reply.</summary>
sealed class RaceUpload(Run run) : ScoreUpload(run, "rt_score_carried")
{
    public override int PendingPoints
    {
        get => RocketTournamentPref.ScoreMustSendToServer;
        protected set => RocketTournamentPref.ScoreMustSendToServer = value;
    }

    public override int ConfirmedScore => RocketTournamentPref.Score;

    protected override bool ServerSumsPoints => RocketTournamentLogic.Current.Config.GeneratorInfo.Operator == "incr";

    /// <summary>Reads the player's score from the server, and sends the points again that are missing in that score.</summary>
    public Task<bool> SendMissingPoints() => Send(readsRank: true);  // the server answers with the rank and the score

    /// <summary>The server answers with the player's score and rank, so sending 0 points only reads them.</summary>
    protected override Task<Standing?> ReadStanding() => SendPoints(0);

    protected override Task<Standing?> SendPoints(int points) => RaceServer.SendPoints(RocketTournamentPref.Name!, points);

    protected override void StoreStanding(Standing standing)
    {
        RocketTournamentPref.Score = standing.Score;
        RocketTournamentPref.Rank = standing.Rank;
    }
}
