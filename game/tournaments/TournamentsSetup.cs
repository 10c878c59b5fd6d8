namespace Wemble.Tournaments;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<TournamentInfoPopup>(TournamentInfoPopup.Path);
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);
    }
}
