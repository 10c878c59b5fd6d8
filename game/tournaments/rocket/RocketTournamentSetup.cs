using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>Connects the Rocket Race to the map, the levels and the developer's panel.</summary>
static class RocketTournamentSetup
{
    const FeaturesType ThisFeature = FeaturesType.RocketTournament;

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
        map.Entered.Add(ThisFeature, () => Logic.CheckAndShowLeaderboard());  // despite its name, starts or ends a race
        map.Entered.Add(ThisFeature, () => Logic.CheckAndRequestPopups());
        map.Entered.Add(ThisFeature, () => MetaContainer.MetaGameController!.Object.Add(new RaceNews()));
        map.EndIcons.Add(ThisFeature, () => Parts.Part("race", new RocketTournamentIconView()));
        run.Get<LevelSockets>().PlayChosen.Add(ThisFeature, _ => SetItemsToCollect());
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new RocketTournamentOptions());
        run.Get<DebugSockets>().Options.Add(ThisFeature, new TestRacerOptions(run));
    }

    /// <summary>Called when the player starts a level. Tells the level which items to collect for the race.</summary>
    static void SetItemsToCollect()
    {
        var nextLevel = CoreContainer.GameLevelController;
        nextLevel.IsCollectItemModeForRocketTournamentActive = Logic.CanCollectItem();
        nextLevel.GetCollectItemTypesForRocketTournament = Logic.Config.CollectInfo.ItemMustCollect;
    }

    /// <summary>Called when a level's scene is built. Adds the items that the player collects there to the race.</summary>
    static void ConnectToLevel(LevelParts parts)
    {
        var items = parts.Collectors.RocketTournament;
        if (!items.IsActive) return;

        // When the player loses the level, the lose dialog shows the items that they lose.
        parts.AttemptSockets.LoseNotices.Add(ThisFeature, () => LoseNotice.Of(items));

        int alreadyAdded = 0;
        parts.AttemptSockets.Won.Add(ThisFeature, AddCollectedItems);
        // The last move may still be clearing items after the level is won. Count them too.
        parts.Bonus.Finished += AddCollectedItems;

        void AddCollectedItems()
        {
            int collected = items.TotalItemCollected;
            Logic.Collect(collected - alreadyAdded);
            Logic.HasWonLevelThatCounts = true;
            alreadyAdded = collected;
        }
    }
}
