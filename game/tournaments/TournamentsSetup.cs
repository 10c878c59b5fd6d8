namespace Wemble.Tournaments;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<TournamentInfoPopup>(TournamentInfoPopup.Path);
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);
        run.Get<CloudSockets>().GardenTravels.Add(FeaturesType.Tournament, () => run.Get<CupUpload>().MayBeSentElsewhere());
        run.Get<CloudSockets>().GardenTravels.Add(FeaturesType.RocketTournament, () => run.Get<RaceUpload>().MayBeSentElsewhere());
    }
}
