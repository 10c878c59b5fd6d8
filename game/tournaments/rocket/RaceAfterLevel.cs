using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>Back on the map: the level's haul goes to the server, or onto the ticket.</summary>
sealed class RaceAfterLevel : Component
{
    protected override void Started() => Begin(HandleItemCollectedInLevel());

    IEnumerator<Wait> HandleItemCollectedInLevel()
    {
        var logic = RocketTournamentLogic.Current;
        bool hasCounted = logic.LastHaul != null;
        logic.LastHaul = null;
        yield return Wait.Seconds(1);
        Run.Watch(logic.UpdateCurrentUserRank(), "sending the race's score");
        if (!hasCounted || !RocketTournamentPref.IsActive || RocketTournamentPref.IsUserJoined) yield break;
        var map = MetaContainer.MetaStateModel;
        yield return Wait.Until(() => map.IsCalm);
        MainContainer.PopupManager.RequestDialog<RocketTournamentPreRequirementPopup>(RocketTournamentPreRequirementPopup.Path);
    }
}
