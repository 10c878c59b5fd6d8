using Wemble.Events;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;
using Wemble.Passes;

namespace Wemble.Level;

/// <summary>What passes, events and the tournament have riding on a level: they hear how it ends, and get what it brought.</summary>
public sealed class LevelStakes(LevelParts parts) : Component
{
    readonly LevelManager level = parts.Level;
    int tournamentTry;

    public LevelCollectors Collectors => parts.Root.Find<LevelCollectors>()!;
    public BeginnersLuckLogic Luck => Run.Get<BeginnersLuckLogic>();

    /// <summary>Wins in a row when the level began.</summary>
    public int StreakBefore { get; } = HotStreakLogic.GetLevel();

    /// <summary>Those that this level brings points.</summary>
    public IEnumerable<Pass> Passes
    {
        get
        {
            if (Asked.IsSesonPassActiveAndCanGetReward) yield return MainContainer.SeasonPassContainer;
            if (Asked.IsMiniSesonPassActiveAndCanGetReward) yield return MainContainer.MiniSeasonPassContainer;
        }
    }

    /// <summary>What a win brings in the tournament: the items that it collects, or else cups, fewer with each try.</summary>
    public int TournamentLevelReward => Collectors.Tournament.IsActive ? Collectors.Tournament.TotalItemCollected : CupsAt(tournamentTry);
    public int CupsOfNextTry => CupsAt(tournamentTry + 1);
    public bool IsFirstTournamentTry => tournamentTry == 1;

    int CupsAt(int turn) => TournamentLogic.GetCupByPlayedTurn(turn, isHard: level.CurrentLevelData.DifficultyUi != DifficultyUi.Normal);

    static GameLevelController Asked => CoreContainer.GameLevelController;
    int LevelIndex => level.IsTournamentMode() ? TournamentPref.CurrentLevel : level.CurrentLevelData.LevelNumber;

    protected override void Enabled()
    {
        parts.Start.BoardBuilt += CountStart;
        level.Won += CountWin;
        level.GivenUp += CountLoss;
    }

    protected override void Disabled()
    {
        parts.Start.BoardBuilt -= CountStart;
        level.Won -= CountWin;
        level.GivenUp -= CountLoss;
    }

    void CountStart()
    {
        if (MainContainer.MiniSeasonPassContainer.IsCurrentlyActivated) Asked.IsMiniSesonPassActiveAndCanGetReward = true;
        Luck.OnLevelStart(LevelIndex);
        if (!level.IsTournamentMode()) return;
        TournamentLogic.StatPlayingLevel();
        tournamentTry = TournamentPref.LastLevelPlayedCount;
    }

    void CountWin()
    {
        HotStreakLogic.IncreaseLevel();
        Luck.OnWin(LevelIndex);
        if (!level.IsTournamentMode()) return;
        TournamentLogic.GoToNextLevel();
        if (IsFirstTournamentTry) TournamentPref.CurrentGoldMedal++;
    }

    void CountLoss()
    {
        if (level.IsTournamentMode()) TournamentPref.LastLevelPlayedCount++;
        if (Passes.Any()) MainContainer.LastLevelStateModel.LoseLastLevel = true;
        HotStreakLogic.ResetHotStreakLevel();
        Luck.OnLevelLose();
    }

    /// <summary>With the coins of the win.</summary>
    public void HandOver()
    {
        Collectors.HandOver();
        foreach (var pass in Passes) pass.ClaimLevel();
    }
}
