using System.Globalization;
using System.Text.Json;
using Wemble.Board;
using Wemble.DevTools;
using Wemble.Events;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>One level, played in its own run without a window. Each tap waits until the board has settled.</summary>
sealed class LevelGame : IDisposable
{
    // Longer than any chain of effects that a tap can start.
    const double MostSecondsToSettle = 120, SecondsToLesson = 3;

    readonly Run.Entered entered;
    readonly Hand hand;
    readonly string level;
    readonly bool hasLesson;

    /// <param name="hasLesson">A lesson refuses all taps but its own: given taps do without, bots follow it.</param>
    public LevelGame(string level, int seed, string data = "", bool draws = false, bool hasLesson = false)
    {
        this.level = level;
        this.hasLesson = hasLesson;
        Run = new(new() { Seed = seed, Data = data == "" ? null : data, Unseen = !draws });
        entered = Run.Enter();
        hand = new(Run);
        Game.Prepare(Run);
        DifficultyConfig.Current.IsActive = false;  // a level is judged as designed, or with the refills that are asked for
    }

    /// <summary>Before it opens: window, language, and the events that are asked for.</summary>
    public void SetUp(Options options)
    {
        Run.Get<Screen>().Resize(options.Size);
        options.SetLanguage(Run);
        if (options.Has("streak")) (HotStreakPref.IsActive, HotStreakPref.Level) = (true, options.Int("streak", 0));
        if (!options.Has("currency")) return;
        (MainContainer.CurrencyInfoModel.IsActive, MainContainer.CurrencyInfoModel.Sprite) = (true, Run.Get<Pictures>().Of("blossom-2"));
        (MainContainer.CurrencyCollectionModel.MaxCount, MainContainer.CurrencyCollectionModel.Chance) = (int.MaxValue, options.Int("currency", 0));
    }

    /// <summary>Before it opens: one of the lists that bend the level to its player takes the place of the designed refills.</summary>
    public void Refill(Func<LevelRuntimeModel, SpwanDataModel?> choose) => Run.Get<LevelScene>().Built += parts =>
        parts.Start.BoardBuilt += () => parts.Root.Find<DifficultyManager>()!.Apply(choose(parts.Level.CurrentLevelData));

    public Run Run { get; }
    public Grid Grid { get; private set; } = null!;
    public LevelManager Level => Grid.LevelManager;
    public bool IsPlaying => Level.Outcome == LevelOutcome.Playing;

    public bool IsSettled => Grid.IsSettled && !Level.LoadingState.Any && !Level.IsCheckingState;

    public int Taps { get; private set; }
    public int Shuffles { get; private set; }

    /// <summary>When it was decided: the show after a win spends the rest.</summary>
    public int MovesLeft { get; private set; }

    /// <summary>The longest row of taps that brought no target nearer.</summary>
    public int LongestDry { get; private set; }
    int dry;

    public void Open()
    {
        CoreContainer.GameLevelController.LoadedLevelNumber = int.TryParse(level, out int number) ? number : Take(File.ReadAllText(level));
        if (!hasLesson) Run.Get<Prefs>().Set($"core_tutorial_{CoreContainer.GameLevelController.LoadedLevelNumber}", 1);
        var load = Run.Scenes.Open(LevelScene.Path);
        Run.PlayUntil(() => load.IsDone);
        Grid = CoreContainer.LevelManager!.Grid;
        Grid.ShuffleManager.ShuffleStarted += () => Shuffles++;
        Level.Won += () => MovesLeft = Level.MoveCount;
        Settle();
        if (hasLesson && Level.CurrentLevelData.HasTutorial) Run.PlayUntil(() => Level.tutorialShownInLevel, SecondsToLesson);
    }

    /// <summary>In place of a file that can't be played the game's own level of that number opens. Else that is an error.</summary>
    public bool PlaysOwnInstead { get; init; }

    /// <summary>A level from a file may be any board.</summary>
    int Take(string json)
    {
        int number = 1;
        try
        {
            var model = LevelJson.Read(json);
            number = model.levelNumber;
            LevelModelConvertor.ConvertLevelModel(model);
            Run.Get<LevelSource>().SetTestLevel(model);
            return number;
        }
        catch (Exception e) when (e is JsonException or BrokenLevelException)
        {
            string fault = $"{level} can't be played: {e.Message}";
            if (!PlaysOwnInstead) throw new FormatException(fault);
            number = Math.Clamp(number, 1, Run.Get<LevelSource>().LastLevel);
            Run.Note($"{fault} The game's own level {number} is played instead.");
            return number;
        }
    }

    void Settle()
    {
        if (!Run.PlayUntil(() => IsSettled, MostSecondsToSettle))
            throw new TimeoutException($"Level {level}, seed {Run.Setup.Seed}, tap {Taps}: the board does not come to rest. State {Grid.CurrentState}; "
                + string.Join("; ", Level.LoadingState, Grid.TouchLocker, Grid.FallManager.FallBlocker, Grid.FallManager.MechanicAnimation, Level.WinLocker, Level.ItemsMovingToTarget));
    }

    public void Tap(Cell cell)
    {
        int before = Wanted;
        Taps++;
        Grid.UserClickOnCell(cell);
        Run.Step();
        Settle();
        dry = Wanted < before ? 0 : dry + 1;
        LongestDry = Math.Max(LongestDry, dry);
    }

    /// <summary>Presses the button that the lesson on the screen asks for. One that can't be followed uses up the taps.</summary>
    /// <returns>False: it asks for none.</returns>
    public bool PressForLesson()
    {
        if (LessonTaps.Wanted(Grid)?.Button is not { } button) return false;
        Taps++;
        hand.TryTap(button);
        Run.Play(seconds: .5);
        Settle();
        return true;
    }

    /// <summary>The cell that the lesson on the screen asks for, else the bot's own choice.</summary>
    public Cell? Choose(IBotMind mind) => LessonTaps.Wanted(Grid)?.Cell ?? mind.Choose(Grid);

    /// <returns>False when there was nothing to tap.</returns>
    public bool Tap(IBotMind mind)
    {
        if (PressForLesson()) return true;
        if (Choose(mind) is not { } cell) return false;
        Tap(cell);
        return true;
    }

    int Wanted => Level.Targets.GetTargets().Sum(target => target.Left);

    public void Use(string tool, Cell cell)
    {
        Begin(tool, cell);
        Run.Step();
        Settle();
    }

    /// <summary>Uses a tool without waiting for its end.</summary>
    public void Begin(string tool, Cell cell)
    {
        ITool used = tool switch
        {
            "trowel" => new Trowel(Grid),
            "pipe" => new WaterPipe(Grid),
            "rake" => new Rake(Grid),
            _ => throw new FormatException($"There is no tool '{tool}': there are trowel, pipe and rake"),
        };
        if (cell.HasContent && used.CanBeUsedOn(cell.CurrentItem!)) used.Use(cell);
    }

    /// <exception cref="FormatException">The place is no cell of this board.</exception>
    public Cell CellAt(string place)
    {
        string[] numbers = place.Split(',');
        if (numbers.Length == 2 && int.TryParse(numbers[0], CultureInfo.InvariantCulture, out int x)
            && int.TryParse(numbers[1], CultureInfo.InvariantCulture, out int y) && Grid.GetCellAt(x, y) is { } cell) return cell;
        throw new FormatException($"'{place}' is no cell of this board: write column,row from 0,0 to {Grid.ColCount - 1},{Grid.RowCount - 1}");
    }

    public void Dispose()
    {
        entered.Dispose();
        Run.Dispose();
    }
}
