using Wemble.Board;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>Connects the Champions' Contest to the map and to the levels that are played for it.</summary>
static class TournamentSetup
{
    const FeaturesType ThisFeature = FeaturesType.Tournament;

    public static void Register(Run run)
    {
        var templates = run.Get<Templates>();
        templates.Register<TournamentStartPopup>(TournamentStartPopup.Path);
        templates.Register<TournamentLeaderboardPopup>(TournamentLeaderboardPopup.Path);
        templates.Register<UpdateForNewLevel>(MetaGameController.NewLevelsPath);  // after the last level, this dialog offers the contest
        var map = run.Get<MapSockets>();
        map.Built.Add(ThisFeature, _ => TournamentLogic.Current.CheckAndStartTournament());
        map.BackFromLevel.Add(ThisFeature, OpenContestAfterLevel);
        map.EndIcons.Add(ThisFeature, TournamentIconView.Make);
        run.Get<LevelSockets>().PlayChosen.Add(ThisFeature, SetItemsToCollect);
        run.Get<LevelScene>().Built += ConnectToLevel;
        run.Get<DebugSockets>().Options.Add(ThisFeature, new TournamentOptions());
    }

    /// <summary>
    /// Called when the player returns to the map after a level. After a contest level, opens the contest's ranking. If the player isn't in
    /// a contest any more, invites them to the next one.
    /// </summary>
    static void OpenContestAfterLevel()
    {
        if (!CoreContainer.GameLevelController.IsEndLevelTournament()) return;
        if (!ChampionsPref.IsUserAddedToTournament)
        {
            MetaPopupWrapper.RequestToShowPopup(PopupName.StartTournament);
            return;
        }
        bool isOnline = ContestParts.CheckOnlineOrShowError(LocalizationTerms.Fixed.Tournament.Offline);
        if (isOnline) MetaPopupWrapper.RequestToShowPopup(PopupName.Tournament);
    }

    /// <summary>Called when the player starts a level. Tells the level which items to collect for the contest.</summary>
    static void SetItemsToCollect(LevelStartPanelManager panel)
    {
        var nextLevel = CoreContainer.GameLevelController;
        nextLevel.TournamentItemType = panel.IsFromEndTournament ? TournamentLogic.ItemTypeToCollect : ItemType.None;
        nextLevel.TournamentHasItemType = nextLevel.TournamentItemType != ItemType.None;
    }

    /// <summary>Called when a level's scene is built. Connects a contest level to the contest.</summary>
    static void ConnectToLevel(LevelParts parts)
    {
        if (!parts.Level.IsTournamentMode()) return;
        TournamentLogic.Current.CheckAndStartTournament();
        var attempt = new TournamentAttempt(parts);
        var level = parts.Level.CurrentLevelData;
        level.DifficultyUi = attempt.Difficulty;
        level.HasTutorial = false;  // the player already saw the tutorial when they first played this board
        parts.Start.BoardShown += attempt.ShowPossibleReward;
        parts.AttemptSockets.Begun.Add(ThisFeature, attempt.Begin);
        parts.AttemptSockets.Won.Add(ThisFeature, attempt.Win);
        parts.AttemptSockets.GivenUp.Add(ThisFeature, TournamentLevels.CountFailedAttempt);
        parts.AttemptSockets.LoseNotices.Add(ThisFeature, () => attempt.LoseNotice);
        parts.AttemptSockets.Contest.Add(ThisFeature, () => attempt);
    }
}
