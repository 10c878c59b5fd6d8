using Wemble.Board;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

static class TournamentSetup
{
    const FeaturesType Me = FeaturesType.Tournament;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<TournamentStartPopup>(TournamentStartPopup.Path);
        templates.Register<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        templates.Register<UpdateForNewLevel>(MetaGameController.NewLevelsPath);
        var map = run.Get<MapSockets>();
        map.Built.Add(Me, _ => TournamentLogic.Current.CheckAndStartTournament());
        map.BackFromLevel.Add(Me, GreetAfterLevel);
        map.LeftIcons.Add(Me, TournamentIconView.Make);
        run.Get<LevelSockets>().PlayChosen.Add(Me, AskForItems);
        run.Get<LevelScene>().Built += JoinLevel;
        run.Get<DebugSockets>().Options.Add(Me, new TournamentOptions());
    }

    static void GreetAfterLevel()
    {
        if (!CoreContainer.GameLevelController.IsEndLevelTournament()) return;
        if (!ChallengePref.IsUserAddedToTournament) MetaPopupWrapper.RequestToShowPopup(PopupName.StartTournament);
        else if (ContestParts.NeedsNetwork(LocalizationTerms.Fixed.Tournament.Offline)) MetaPopupWrapper.RequestToShowPopup(PopupName.Tournament);
    }

    static void AskForItems(LevelStartPanelManager panel)
    {
        var next = CoreContainer.GameLevelController;
        next.TournamentItemType = panel.IsFromEndTournament ? TournamentLogic.ItemTypeToCollect : ItemType.None;
        next.TournamentHasItemType = next.TournamentItemType != ItemType.None;
    }

    static void JoinLevel(LevelParts parts)
    {
        if (!parts.Level.IsTournamentMode()) return;
        TournamentLogic.Current.CheckAndStartTournament();
        var attempt = new TournamentAttempt(parts);
        // A lesson that was finished would come back with every draw.
        (parts.Level.CurrentLevelData.DifficultyUi, parts.Level.CurrentLevelData.HasTutorial) = (attempt.Difficulty, false);
        parts.Start.BoardShown += attempt.ShowStake;
        parts.Stakes.Begun.Add(Me, attempt.Begin);
        parts.Stakes.Won.Add(Me, attempt.Win);
        parts.Stakes.GivenUp.Add(Me, () => TournamentPref.LastLevelPlayedCount++);
        parts.Stakes.LoseNotices.Add(Me, () => attempt.Notice);
        parts.Stakes.Contest.Add(Me, () => attempt);
    }
}
