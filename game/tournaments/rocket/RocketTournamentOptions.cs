using System.ComponentModel;

namespace Wemble.Tournaments;

/// <summary>The options for the Rocket Race in the developer's panel.</summary>
[Category("Rocket Tournament")]
sealed class RocketTournamentOptions
{
    const string Popups = "Popups";

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    [Option("The player's league.")]
    public int Cat { get; set; }

    [Option("The league of the player's next race.")]
    public int NextCat { get; set; }

    [Option("Forgets the race. If a race is due, it begins when the player enters the map the next time.")]
    public void Force_Show_RocketTournament() => Logic.ResetTournamentState();

    [Option("Adds five items to the race's ticket.")]
    public void Add_PreRequirment_Item() => RocketTournamentPreRequirmentPref.ItemCollected += 5;

    [Option("Writes Cat and NextCat to the game server, then stores the first.")]
    public async Task UpdateLeague()
    {
        int league = Cat;
        if (!await RaceServer.WriteLeague(league, NextCat)) throw new HttpRequestException("The game server has not taken the league.");
        RocketTournamentPref.Category = league;
    }

    [Option("Starts the configured race, whatever the level.")]
    public void BeginRace() => Logic.ForceActiveTournament();

    [Option("Sends the collected points to the server, and fetches the rank.")]
    public Task SendRaceScore() => Logic.UpdateCurrentUserRank();

    [Option("Ends the race's time on this device. The prize can be claimed when the server has ended the race too.")]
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
