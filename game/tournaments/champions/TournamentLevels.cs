using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>The contest's levels without end: which board each plays, how hard it counts, and what a win brings.</summary>
public static class TournamentLevels
{
    const int FirstBoard = 49, InADraw = 25, InABlock = 4, Blocks = 5, DifficultBlock = 2;

    public static DifficultyUi GetCurrentLevelDifficulty() => TournamentPref.CurrentLevel == 1 || !BeginsBlock ? DifficultyUi.Normal : ChallengePref.CurrentHardTurn switch
    {
        DifficultBlock => DifficultyUi.Difficult,
        Blocks => DifficultyUi.Super,
        _ => DifficultyUi.Normal,
    };

    static bool BeginsBlock => (TournamentPref.CurrentLevel - 1) % InABlock == 0;

    public static int GetCupByPlayedTurn(int turn, DifficultyUi difficulty) =>
        (difficulty == DifficultyUi.Normal ? 1 : 2) * turn switch { <= 1 => 10, 2 => 7, 3 => 5, _ => 3 };

    public static void StatPlayingLevel()
    {
        if (TournamentPref.LastLevelPlayed != TournamentPref.CurrentLevel) TournamentPref.LastLevelPlayedCount = 1;
        TournamentPref.LastLevelPlayed = TournamentPref.CurrentLevel;
    }

    public static void GoToNextLevel()
    {
        TournamentPref.CurrentLevel++;
        if (BeginsBlock) ChallengePref.CurrentHardTurn = ChallengePref.CurrentHardTurn % Blocks + 1;
    }

    /// <summary>The first level of each further draw draws anew whenever it is asked for.</summary>
    public static int GetCurrentRealLevelNumber()
    {
        int index = Math.Max(0, TournamentPref.CurrentLevel - 1);
        if (ChallengePref.Levels is not { Count: > 0 } levels || (index > 0 && index % levels.Count == 0)) ChallengePref.Levels = levels = Draw();
        return levels[index % levels.Count];
    }

    /// <summary>Tells a pre-level panel that it leads into the contest.</summary>
    public static void Offer(LevelStartPanelManager panel)
    {
        (panel.IsFromEndTournament, panel.OwnDifficulty) = (true, GetCurrentLevelDifficulty());
        panel.SetCurrentLevel(GetCurrentRealLevelNumber());
    }

    /// <summary>Closes all dialogs, and opens the panel before the contest's next level.</summary>
    public static LevelStartPanelManager ShowLevelStart()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        panel.OnPlay = MetaContainer.MetaGameController!.LoadLevelScene;
        Offer(panel);
        return panel;
    }

    /// <summary>A board may come more than once.</summary>
    static List<int> Draw()
    {
        var source = Run.Current.Get<LevelSource>();
        int last = Math.Clamp(MainContainer.MetaInventory.LastLevel - 1, 1, source.LastLevel), first = Math.Min(FirstBoard, last);
        var boards = Enumerable.Range(first, last - first + 1).Select(source.Find).OfType<LevelModel>().ToList();
        int[] all = [.. boards.Select(board => board.levelNumber)];
        var byDifficulty = boards.ToLookup(board => board.LevelDifficulty, board => board.levelNumber);
        int[] Pool(params DifficultyLevel[] kinds) => kinds.SelectMany(kind => byDifficulty[kind]).ToArray() is { Length: > 0 } own ? own : all;
        int[] easy = Pool(DifficultyLevel.Easy), medium = Pool(DifficultyLevel.Medium), hard = Pool(DifficultyLevel.Hard, DifficultyLevel.VeryHard);

        var chance = Run.Current.Rules;
        int[] PoolAt(int place) => place == 0 ? easy : place % InABlock == 0 ? hard : chance.Next(2) == 0 ? easy : medium;
        return [.. Enumerable.Range(0, InADraw).Select(PoolAt).Select(pool => pool[chance.Next(pool.Length)])];
    }
}
