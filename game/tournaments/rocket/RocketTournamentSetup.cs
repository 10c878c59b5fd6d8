using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

static class RocketTournamentSetup
{
    const FeaturesType Me = FeaturesType.RocketTournament;

    static RocketTournamentLogic Logic => RocketTournamentLogic.Current;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<LeagueUpgradePopup>(LeagueUpgradePopup.Path);
        templates.Register<RocketTournamentLeaderboardPopup>(RocketTournamentLeaderboardPopup.Path);
        templates.Register<RocketTournamentPreRequirementPopup>(RocketTournamentPreRequirementPopup.Path);
        templates.Register<RocketTournamentStartPopup>(RocketTournamentStartPopup.Path);
        templates.Register<TournamentPlayerLeagueInfo>(TournamentPlayerLeagueInfo.Path);
        var map = run.Get<MapSockets>();
        map.Entered.Add(Me, () => Logic.CheckAndShowLeaderboard());
        map.Entered.Add(Me, () => Logic.CheckAndRequestPopups());
        map.Entered.Add(Me, () => MetaContainer.MetaGameController!.Object.Add(new RaceNews()));
        map.LeftIcons.Add(Me, () => Parts.Part("race", new RocketTournamentIconView()));
        run.Get<LevelSockets>().PlayChosen.Add(Me, _ => AskForItems());
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new RocketTournamentOptions());
        run.Get<DebugSockets>().Options.Add(Me, new TestRacerOptions(run));
    }

    static void AskForItems()
    {
        var next = CoreContainer.GameLevelController;
        next.IsCollectItemModeForRocketTournamentActive = Logic.CanCollectItem();
        next.GetCollectItemTypesForRocketTournament = Logic.Config.CollectInfo.ItemMustCollect;
    }

    static void JoinLevel(LevelParts parts)
    {
        var items = parts.Collectors.RocketTournament;
        parts.Stakes.LoseNotices.Add(Me, () => LoseNotice.Of(items));
        int stored = 0;
        if (!items.IsActive) return;
        parts.Stakes.Won.Add(Me, Store);
        // The winning move may still be clearing when its last target lands.
        parts.Bonus.Finished += Store;

        void Store()
        {
            Logic.Collect(items.TotalItemCollected - stored);
            Logic.LastHaul = stored = items.TotalItemCollected;
        }
    }
}
