using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>
/// Runs when the player enters the map. Sends the pending race score. If the player hasn't joined a race yet, opens the ticket after a won
/// level, or when it's full and they haven't seen that (they may have closed the game before).
/// </summary>
sealed class RaceNews : Component
{
    protected override void Started() => Begin(SendScoreAndShowTicket());

    IEnumerator<Wait> SendScoreAndShowTicket()
    {
        // Before players can join a race, they fill a ticket with items from won levels.
        var logic = RocketTournamentLogic.Current;
        bool hasTicketNews = logic.HasWonLevelThatCounts || logic.HasUnseenFullTicket;
        logic.HasWonLevelThatCounts = false;
        yield return Wait.Seconds(1);  // the map has just opened
        Run.Watch(logic.UpdateCurrentUserRank(), "sending the race's score");  // it sends the score before it reads the rank
        bool isBeforeJoining = RocketTournamentPref.IsActive && !RocketTournamentPref.IsUserJoined;
        if (!hasTicketNews || !isBeforeJoining) yield break;
        var map = MetaContainer.MetaStateModel;
        yield return Wait.Until(() => map.IsCalm);
        MainContainer.PopupManager.RequestDialog<RocketTournamentPreRequirementPopup>(RocketTournamentPreRequirementPopup.Path);
    }
}
