using Wemble.Level;
using Wemble.Meta;

namespace Wemble.Tournaments;

/// <summary>
/// The endless levels of the Champions' Contest: which board each level uses, how difficult it is, and how many cups a win gives. Boards
/// are drawn at random from the main game's levels from 49 on, 25 at a time.
/// </summary>
public static class TournamentLevels
{
    const int FirstBoard = 49, BoardsPerDraw = 25;

    /// <summary>Every fourth level can be difficult.</summary>
    const int DifficultyInterval = 4;

    /// <summary>True for the levels 5, 9, 13 and so on.</summary>
    static bool CanBeDifficult => TournamentPref.CurrentLevel > 1 && (TournamentPref.CurrentLevel - 1) % DifficultyInterval == 0;

    /// <summary>Counts the levels that can be difficult: from 1 to 5, again and again.</summary>
    static int NumberAmongFive { get => ChampionsPref.CurrentHardTurn; set => ChampionsPref.CurrentHardTurn = value; }

    /// <summary>
    /// Every fourth level can be difficult: the levels 5, 9, 13, 17, 21 and so on. Of each five such levels, the second is difficult, and
    /// the fifth is super difficult.
    /// </summary>
    public static DifficultyUi GetCurrentLevelDifficulty()
    {
        if (!CanBeDifficult) return DifficultyUi.Normal;
        return NumberAmongFive switch
        {
            2 => DifficultyUi.Difficult,
            5 => DifficultyUi.Super,
            _ => DifficultyUi.Normal,
        };
    }

    /// <param name="attemptNumber">Which attempt at the level was won, starting at 1.</param>
    public static int GetCupByPlayedTurn(int attemptNumber, DifficultyUi difficulty)
    {
        int cups = attemptNumber switch
        {
            <= 1 => 10,
            2 => 7,
            3 => 5,
            _ => 3,
        };
        return difficulty == DifficultyUi.Normal ? cups : 2 * cups;
    }

    /// <summary>Called when a level starts. Resets the attempt counter if the player hasn't played this level before.</summary>
    public static void StatPlayingLevel()
    {
        if (TournamentPref.LastLevelPlayed != TournamentPref.CurrentLevel) TournamentPref.LastLevelPlayedCount = 1;
        TournamentPref.LastLevelPlayed = TournamentPref.CurrentLevel;
    }

    /// <summary>Called when the player gives up a level. Later attempts give fewer cups.</summary>
    public static void CountFailedAttempt() => TournamentPref.LastLevelPlayedCount++;

    /// <summary>Called when the player has won a level.</summary>
    public static void GoToNextLevel()
    {
        TournamentPref.CurrentLevel++;
        if (CanBeDifficult) NumberAmongFive = NumberAmongFive % 5 + 1;  // counts levels that can be difficult: 1 to 5, again and again
    }

    /// <summary>
    /// Returns the number of the board for the current level. Boards are drawn for 25 levels at once. The levels 26, 51 and so on draw new
    /// boards each time they are opened.
    /// </summary>
    public static int ChooseBoardForCurrentLevel()
    {
        int index = Math.Max(0, TournamentPref.CurrentLevel - 1);
        var boards = ChampionsPref.DrawnBoards ?? [];
        bool needsNewBoards = boards.Count == 0 || (index > 0 && index % boards.Count == 0);
        if (needsNewBoards)
        {
            boards = DrawBoards();
            ChampionsPref.DrawnBoards = boards;
        }
        return boards[index % boards.Count];
    }

    /// <summary>Sets up the dialog before a level for the contest's current level.</summary>
    public static void SetUpLevelStart(LevelStartPanelManager panel)
    {
        panel.IsFromEndTournament = true;
        panel.TournamentDifficulty = GetCurrentLevelDifficulty();
        panel.SetCurrentLevel(ChooseBoardForCurrentLevel());
    }

    /// <summary>Closes all dialogs, and opens the one before the contest's next level.</summary>
    public static LevelStartPanelManager ShowLevelStart()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        panel.OnPlay = MetaContainer.MetaGameController!.LoadLevelScene;
        SetUpLevelStart(panel);
        return panel;
    }

    /// <summary>
    /// Draws 25 boards at random. The first one is easy. After that, every fourth one is hard, and the others are easy or medium. The same
    /// board can be drawn more than once.
    /// </summary>
    static List<int> DrawBoards()
    {
        var levels = Run.Current.Get<LevelSource>();
        int nextLevelToPlay = MainContainer.MetaInventory.LastLevel;
        int lastBoard = Math.Clamp(nextLevelToPlay - 1, 1, levels.LastLevel);  // the last one that the player has won
        int firstBoard = Math.Min(FirstBoard, lastBoard);
        var boards = Enumerable.Range(firstBoard, lastBoard - firstBoard + 1).Select(levels.Find).OfType<LevelModel>().ToList();
        int[] easy = NumbersOf(DifficultyLevel.Easy);
        int[] medium = NumbersOf(DifficultyLevel.Medium);
        int[] hard = NumbersOf(DifficultyLevel.Hard, DifficultyLevel.VeryHard);

        var random = Run.Current.GameRandom;
        var drawn = new List<int>();
        for (int index = 0; index < BoardsPerDraw; index++)
        {
            int[] pool;
            if (index == 0) pool = easy;
            else if (index % DifficultyInterval == 0) pool = hard;
            else pool = random.Next(2) == 0 ? easy : medium;
            drawn.Add(pool[random.Next(pool.Length)]);
        }
        return drawn;

        // Falls back to all boards if none has the wanted difficulty.
        int[] NumbersOf(params DifficultyLevel[] kinds)
        {
            var matching = kinds.SelectMany(kind => boards.Where(board => board.LevelDifficulty == kind)).ToList();
            return [.. (matching.Count > 0 ? matching : boards).Select(board => board.levelNumber)];
        }
    }
}
