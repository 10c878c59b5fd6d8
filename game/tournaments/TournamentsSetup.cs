namespace Wemble.Tournaments;

/// <summary>Registers both contests when the game starts.</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<TournamentInfoPopup>(TournamentInfoPopup.Path);
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);
        run.Get<CloudSockets>().BeforeGardenUpload.Add(FeaturesType.Tournament, () => run.Get<CupUpload>().MarkAsMaybeSent());
        run.Get<CloudSockets>().BeforeGardenUpload.Add(FeaturesType.RocketTournament, () => run.Get<RaceUpload>().MarkAsMaybeSent());
    }
}
