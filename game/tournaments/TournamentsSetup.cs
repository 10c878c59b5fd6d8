namespace Wemble.Tournaments;

/// <summary>Registers both contests when the game starts: the Rocket Race and the Champions' Contest (TournamentSetup).</summary>
static class TournamentsSetup
{
    public static void Register(Run run)
    {
        run.Get<Templates>().Register<TournamentInfoPopup>(TournamentInfoPopup.Path);
        RocketTournamentSetup.Register(run);
        TournamentSetup.Register(run);

        // The uploaded garden contains unsent scores. Another computer can load the garden and send the scores. After MarkAsMaybeSent, this
        // computer first asks the server which scores have arrived, and then sends the missing ones.
        var beforeUpload = run.Get<CloudSockets>().BeforeGardenUpload;
        beforeUpload.Add(FeaturesType.Tournament, () => run.Get<CupUpload>().MarkAsMaybeSent());
        beforeUpload.Add(FeaturesType.RocketTournament, () => run.Get<RaceUpload>().MarkAsMaybeSent());
    }
}
