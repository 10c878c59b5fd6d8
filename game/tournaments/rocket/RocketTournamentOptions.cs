using System.ComponentModel;

namespace Wemble.Tournaments;

[Category("Rocket Tournament")]
sealed class RocketTournamentOptions
{
    const string Popups = "Popups";

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    [Option("The player's league.")]
    public int Cat { get; set; }

    [Option("The league of their next race.")]
    public int NextCat { get; set; }

    [Option("Forgets the race: one that is due begins at the next entry of the map.")]
    public void Force_Show_RocketTournament() => Logic.ResetTournamentState();

    [Option("Five items more towards the race's ticket.")]
    public void Add_PreRequirment_Item() => RocketTournamentPreRequirmentPref.ItemCollected += 5;

    [Option("Writes Cat and NextCat to the game server, then stores the first.")]
    public async Task UpdateLeague()
    {
        int league = Cat;
        if (!await RaceServer.WriteLeague(league, NextCat)) throw new HttpRequestException("The game server has not taken the league.");
        RocketTournamentPref.Category = league;
    }

    [Option("The race of the configuration runs, whatever the level.")]
    public void BeginRace() => Logic.ForceActiveTournament();

    [Option("Sends the points that wait, and learns the rank.")]
    public Task SendRaceScore() => Logic.UpdateCurrentUserRank();

    [Option("The race's time is up by this clock; its prize waits for the server's.")]
    public void EndRace() => RocketTournamentPref.FinishTime = Run.Current.Clock.Utc;

    [Option("Writes the race in the server's form.")]
    public void LogRaceJson() => Run.Current.Note(Logic.Config.GenerateJson());

    [Category(Popups), Option("The ladder of the leagues.", ClosesPanel = true)]
    public void PlayerLeagueInfoPopup() =>
        MainContainer.PopupManager.ShowDialog<TournamentPlayerLeagueInfo>(TournamentPlayerLeagueInfo.Path);

    [Category(Popups), Option("The rules of the race.", ClosesPanel = true)]
    public void TournamentInfoPopup() =>
        Tournaments.TournamentInfoPopup.Show(() => RocketTournamentLeaderboardPopup.RulesOf(Logic.League, Logic.ScorePicture));

    [Category(Popups), Option("The rise into the next league; nothing is stored.", ClosesPanel = true)]
    public void LeagueUpgradePopup() => MainContainer.PopupManager.ShowDialog<LeagueUpgradePopup>(Tournaments.LeagueUpgradePopup.Path)
        .DisplayLeagueInfo(Logic.League, Math.Min(Logic.League.Number + 1, Math.Max(1, Logic.Config.LeagueInfos.Count)));
}
