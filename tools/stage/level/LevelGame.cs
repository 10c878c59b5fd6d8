using System.Globalization;
using System.Text.Json;
using Wemble.Board;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>
/// One game of a level, in its own run and without a window. The board is there after <see cref="Open"/>. After each tap, the game plays on
/// until the board has settled.
/// </summary>
sealed class LevelGame : IDisposable
{
    // Longer than any chain of effects that a tap can start.
    const double MaxSecondsToSettle = 120;

    // The level's lesson appears within this time.
    const double MaxSecondsToLesson = 3;

    readonly Run.Entered entered;
    readonly Hand hand;
    readonly string numberOrFile;
    readonly bool hasLesson;
    int tapsWithoutProgress;

    /// <param name="numberOrFile">The number of a level, or the path of a file.</param>
    /// <param name="data">The folder with the player's save. Null: a new player.</param>
    /// <param name="draws">Whether the game is drawn, so that pictures can be taken.</param>
    /// <param name="hasLesson">Whether the level shows its lesson, which refuses all taps that it doesn't ask for.</param>
    public LevelGame(string numberOrFile, int seed, string? data = null, bool draws = false, bool hasLesson = false)
    {
        this.numberOrFile = numberOrFile;
        this.hasLesson = hasLesson;
        Run = new(new() { Seed = seed, Data = data, Unseen = !draws });
        entered = Run.Enter();
        hand = new(Run);
        Game.Prepare(Run);

        DifficultyConfig.Current.IsActive = false;  // otherwise the game could make the level easier or harder for this player
    }

    public Run Run { get; }
    public Grid Grid { get; private set; } = null!;
    public LevelManager Level => Grid.LevelManager;
    public bool IsPlaying => Level.Outcome == LevelOutcome.Playing;
    public bool IsSettled => Grid.IsSettled && !Level.LoadingState.Any && !Level.IsCheckingState;

    /// <summary>
    /// What happens if the level's file can't be played. True: the game's own level with the same number opens. False: <see cref="Open"/>
    /// throws.
    /// </summary>
    public bool PlaysOwnLevelIfFileIsBroken { get; init; }

    public int Taps { get; private set; }
    public int Shuffles { get; private set; }

    /// <summary>The moves that were left at the moment of the win. After it, the game spends them on fireworks.</summary>
    public int MovesLeft { get; private set; }

    /// <summary>The largest number of taps in a row that brought the player no nearer to a target.</summary>
    public int MaxTapsWithoutProgress { get; private set; }

    /// <summary>How many items the player still has to collect.</summary>
    int ItemsToCollect => Level.Targets.GetTargets().Sum(target => target.Left);

    /// <summary>
    /// Sets the window's size, the language and the events from the command line. <c>--streak N</c>: a streak of N wins.
    /// <c>--currency N</c>: N percent of the tiles carry the currency of an event. Call this before <see cref="Open"/>.
    /// </summary>
    public void SetUp(Options options)
    {
        Run.Get<Screen>().Resize(options.Size);
        options.SetLanguage(Run);
        if (options.Has("streak"))
        {
            HotStreakPref.IsActive = true;
            HotStreakPref.Level = options.Int("streak", 0);
        }
        if (options.Has("currency"))
        {
            MainContainer.CurrencyInfoModel.IsActive = true;
            MainContainer.CurrencyInfoModel.Sprite = Run.Get<Pictures>().Of("blossom-2");
            MainContainer.CurrencyCollectionModel.MaxCount = int.MaxValue;
            MainContainer.CurrencyCollectionModel.Chance = options.Int("currency", 0);
        }
    }

    /// <summary>
    /// Replaces the designed refills (the tiles that fall into the board) by one of the level's lists that make it easier or harder. Call
    /// this before <see cref="Open"/>.
    /// </summary>
    /// <param name="chooseList">Returns null to keep the designed refills.</param>
    public void UseRefills(Func<LevelRuntimeModel, SpwanDataModel?> chooseList) => Run.Get<LevelScene>().Built += parts =>
        parts.Start.BoardBuilt += () => parts.Root.Find<DifficultyManager>()!.ReplaceRefills(chooseList(parts.Level.CurrentLevelData));

    public void Open()
    {
        bool isNumber = int.TryParse(numberOrFile, out int number);
        if (!isNumber) number = ReplaceLevelByFile(path: numberOrFile);
        CoreContainer.GameLevelController.LoadedLevelNumber = number;
        if (!hasLesson) Run.Get<Prefs>().Set($"core_tutorial_{number}", 1);  // marks the lesson as seen

        var load = Run.Scenes.Open(LevelScene.Path);
        Run.PlayUntil(() => load.IsDone);
        Grid = CoreContainer.LevelManager!.Grid;
        Grid.ShuffleManager.ShuffleStarted += () => Shuffles++;
        Level.Won += () => MovesLeft = Level.MoveCount;  // MoveCount goes down with each move
        WaitUntilSettled();
        if (hasLesson && Level.CurrentLevelData.HasTutorial) Run.PlayUntil(() => Level.tutorialShownInLevel, MaxSecondsToLesson);
    }

    /// <summary>Makes the game play the level in this file, in place of its own level with the same number.</summary>
    /// <returns>The number of the level to open.</returns>
    int ReplaceLevelByFile(string path)
    {
        string json = File.ReadAllText(path);
        int number = 1;  // if the file can't be read
        try
        {
            var model = LevelJson.Read(json);
            number = model.levelNumber;
            LevelModelConvertor.ConvertLevelModel(model);  // only to find out whether the level can be built
            Run.Get<LevelSource>().ReplaceForPlay(model);
            return number;
        }
        catch (Exception e) when (e is JsonException or BrokenLevelException)
        {
            string fault = $"{path} can't be played: {e.Message}";
            if (!PlaysOwnLevelIfFileIsBroken) throw new FormatException(fault);
            number = Math.Clamp(number, 1, Run.Get<LevelSource>().LastLevel);
            Run.Note($"{fault} The game's own level {number} is played instead.");
            return number;
        }
    }

    void WaitUntilSettled()
    {
        if (Run.PlayUntil(() => IsSettled, MaxSecondsToSettle)) return;
        string locks = string.Join("; ", Level.LoadingState, Grid.TouchLocker, Grid.FallManager.FallBlocker,
            Grid.FallManager.MechanicAnimation, Level.WinLocker, Level.ItemsMovingToTarget);
        throw new TimeoutException($"Level {numberOrFile}, seed {Run.Setup.Seed}, tap {Taps}: the board does not come to rest. "
            + $"State {Grid.CurrentState}; {locks}");
    }

    public void Tap(Cell cell)
    {
        int itemsBefore = ItemsToCollect;
        Taps++;
        Grid.UserClickOnCell(cell);
        Run.Step();
        WaitUntilSettled();
        bool hasProgress = ItemsToCollect < itemsBefore;
        tapsWithoutProgress = hasProgress ? 0 : tapsWithoutProgress + 1;
        MaxTapsWithoutProgress = Math.Max(MaxTapsWithoutProgress, tapsWithoutProgress);
    }

    /// <summary>
    /// If the lesson on the screen asks for a button, presses it. This counts as a tap, so that a bot can't press the same button for ever.
    /// </summary>
    /// <returns>False if the lesson asks for no button, or if there is no lesson.</returns>
    public bool PressLessonButton()
    {
        string? button = LessonTaps.FindWantedTap(Grid)?.Button;
        if (button == null) return false;
        Taps++;
        hand.TryTap(button);
        Run.Play(seconds: .5);
        WaitUntilSettled();
        return true;
    }

    /// <returns>
    /// The cell that the lesson asks for. Without a lesson it is the bot's choice, or null if the bot finds nothing to tap.
    /// </returns>
    public Cell? ChooseCell(IBotMind bot) => LessonTaps.FindWantedTap(Grid)?.Cell ?? bot.Choose(Grid);

    /// <summary>Makes the next tap of a bot. If there is a lesson, the bot follows it.</summary>
    /// <returns>False if the bot found nothing to tap.</returns>
    public bool Tap(IBotMind bot)
    {
        if (PressLessonButton()) return true;
        var cell = ChooseCell(bot);
        if (cell == null) return false;
        Tap(cell);
        return true;
    }

    public void UseTool(string tool, Cell cell)
    {
        StartTool(tool, cell);
        Run.Step();
        WaitUntilSettled();
    }

    /// <summary>Uses a tool on a cell without waiting until the board has settled.</summary>
    public void StartTool(string name, Cell cell)
    {
        ITool tool = name switch
        {
            "trowel" => new Trowel(Grid),
            "pipe" => new WaterPipe(Grid),
            "rake" => new Rake(Grid),
            _ => throw new FormatException($"There is no tool '{name}': there are trowel, pipe and rake"),
        };
        if (cell.HasContent && tool.CanBeUsedOn(cell.CurrentItem!)) tool.Use(cell);
    }

    /// <param name="place">The column and the row, for example "3,4". Both begin with 0.</param>
    /// <exception cref="FormatException">The board has no such cell.</exception>
    public Cell CellAt(string place)
    {
        string[] numbers = place.Split(',');
        if (numbers.Length == 2
            && int.TryParse(numbers[0], CultureInfo.InvariantCulture, out int x)
            && int.TryParse(numbers[1], CultureInfo.InvariantCulture, out int y))
        {
            var cell = Grid.GetCellAt(x, y);
            if (cell != null) return cell;
        }
        string lastCell = $"{Grid.ColCount - 1},{Grid.RowCount - 1}";
        throw new FormatException($"'{place}' is no cell of this board: write column,row from 0,0 to {lastCell}");
    }

    public void Dispose()
    {
        entered.Dispose();
        Run.Dispose();
    }
}
