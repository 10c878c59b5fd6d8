using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>
/// On the map: what is pending goes to the server, and the ticket shows what the level has added. A full one comes until it has been
/// seen: the game may have ended before.
/// </summary>
sealed class RaceNews : Component
{
    protected override void Started() => Begin(HandleItemCollectedInLevel());

    IEnumerator<Wait> HandleItemCollectedInLevel()
    {
        var logic = RocketTournamentLogic.Current;
        bool hasNews = logic.LastHaul != null || logic.IsTicketFullUnseen;
        logic.LastHaul = null;
        yield return Wait.Seconds(1);
        Run.Watch(logic.UpdateCurrentUserRank(), "sending the race's score");
        if (!hasNews || !RocketTournamentPref.IsActive || RocketTournamentPref.IsUserJoined) yield break;
        var map = MetaContainer.MetaStateModel;
        yield return Wait.Until(() => map.IsCalm);
        MainContainer.PopupManager.RequestDialog<RocketTournamentPreRequirementPopup>(RocketTournamentPreRequirementPopup.Path);
    }
}
