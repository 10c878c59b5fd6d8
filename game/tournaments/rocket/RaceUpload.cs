namespace Wemble.Tournaments;

sealed class RaceUpload(Run run) : ScoreUpload(run, "rt_score_carried")
{
    public override int Pending { get => RocketTournamentPref.ScoreMustSendToServer; protected set => RocketTournamentPref.ScoreMustSendToServer = value; }
    public override int Confirmed => RocketTournamentPref.Score;

    protected override bool AddsUp => RocketTournamentLogic.Current.Config.GeneratorInfo.Operator == "incr";
    protected override Task<Standing?> Read() => Write(0);
    protected override Task<Standing?> Write(int score) => RaceServer.Write(RocketTournamentPref.Name!, score);
    protected override void Keep(Standing standing) => (RocketTournamentPref.Score, RocketTournamentPref.Rank) = standing;
}
