namespace Wemble.Tournaments;

/// <summary>Registers both contests when the game starts: the Rocket Race and the Champions' Contest (TournamentSetup).</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<TournamentInfoPopup>(TournamentInfoPopup.Path);
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);

        // Another computer that loads the uploaded garden can send the same scores. For scores with this mark, the game first asks the
        // contest's server which scores have arrived, and sends only the rest.
        var beforeUpload = run.Get<CloudSockets>().BeforeGardenUpload;
        beforeUpload.Add(FeaturesType.Tournament, () => run.Get<CupUpload>().MarkAsMaybeSent());
        beforeUpload.Add(FeaturesType.RocketTournament, () => run.Get<RaceUpload>().MarkAsMaybeSent());
    }
}
