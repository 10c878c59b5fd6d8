using System.ComponentModel;
using Wemble.Host;

namespace Wemble.Tournaments;

sealed class RocketTournamentOptions
{
    const string Group = "Rocket Race";

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    [Category(Group)] public int League { get => RocketTournamentPref.Category; set => RocketTournamentPref.Category = value; }
    [Category(Group)] public void ForceActive() => Logic.ForceActiveTournament();
    [Category(Group)] public void CollectATicket() => Logic.Collect(Logic.Ticket);
    [Category(Group)] public void UpdateData() => Run.Current.Watch(Logic.UpdateCurrentUserRank(), "sending the race's score");
    [Category(Group)] public void EndNow() => RocketTournamentPref.FinishTime = Run.Current.Clock.Utc;
    [Category(Group)] public void Reset() => Logic.ResetTournamentState();
    [Category(Group)] public void LogConfiguration() => Run.Current.Note(Logic.Config.GenerateJson());
}
