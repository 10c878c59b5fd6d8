using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Plays a level's lesson, step by step: the next step comes when a move is charged, the present one ends when the player
/// did something. SAVE: the name of the key.
/// </summary>
public sealed class TutorialManager(LevelParts parts, LevelHud hud) : Component
{
    readonly List<SceneObject> shown = [];

    /// <summary>More than one where a step came before the last was done, as when a tool is picked up: its locks and lights stay.</summary>
    readonly List<CoreTutorialStep> onScreen = [];
    int nextStep;

    LevelManager Level => parts.Level;
    Grid Grid => parts.Grid;
    List<CoreTutorialStep> Steps => Level.CurrentLevelData.TutorialSteps;
    string ShownKey => $"core_tutorial_{Level.CurrentLevelData.LevelNumber}";
    LevelCamera View => parts.Camera.Object.Find<LevelCamera>()!;
    bool IsDue => Level.CurrentLevelData.HasTutorial && Run.Get<Prefs>().Int(ShownKey) != 1;

    public CoreTutorialStep? CurrentStep => onScreen is [.., var last] ? last : null;
    public bool IsTutorialShown => CurrentStep != null;

    /// <summary>Taken for nothing: some step of this lesson gives the tool, and a step is on the screen.</summary>
    public bool IsFree(BoosterType tool) => IsTutorialShown && IsGiven(tool);

    // PERF: on its own, so that the question above makes no garbage in each frame without a lesson.
    bool IsGiven(BoosterType tool) => Steps.Exists(step => Gives(step, tool));

    public static bool Gives(CoreTutorialStep step, BoosterType tool) => tool switch
    {
        BoosterType.Trowel => step.IsTrowelSelectFree,
        BoosterType.Rake => step.IsRakeSelectFree,
        BoosterType.WaterPipe => step.IsWaterPipeSelectFree,
        _ => false,
    };

    protected override void Enabled()
    {
        parts.Start.BoardShown += Begin;
        Grid.Played += Finish;
        Grid.MoveSpent += GoOn;
        Grid.ToolChanged += ToolChanged;
        Level.Won += EndWithLevel;
        Level.Lost += EndWithLevel;
    }

    protected override void Disabled()
    {
        parts.Start.BoardShown -= Begin;
        Grid.Played -= Finish;
        Grid.MoveSpent -= GoOn;
        Grid.ToolChanged -= ToolChanged;
        Level.Won -= EndWithLevel;
        Level.Lost -= EndWithLevel;
    }

    protected override void Started()
    {
        if (IsDue && Steps.Exists(step => step is { HasDialog: true, DialogAnchorPos: DialogAnchorType.BottomCenter })) Begin(KeepRoomForWords());
    }

    /// <summary>From before the board is seen until all has landed after the last step: the view must not move under a flight.</summary>
    IEnumerator<Wait> KeepRoomForWords()
    {
        View.KeepFreeBelow(LessonWords.Room, seconds: 0);
        yield return Wait.Until(() => nextStep >= Steps.Count && !IsTutorialShown && Grid.IsSettled && !Level.ItemsMovingToTarget.Any);
        View.KeepFreeBelow(0, seconds: .5);
    }

    void Begin()
    {
        if (!IsDue) return;
        // A tool picked up while the curtain rose could not be laid back under the lesson's locks.
        if (Grid.SelectedTool != null) Grid.SelectTool(null);
        Level.tutorialShownInLevel = true;
        LessonReports.Began(Level.CurrentLevelData);
        ShowCurrentStep();
    }

    void GoOn()
    {
        if (Level.tutorialShownInLevel) ShowCurrentStep();
    }

    void ToolChanged()
    {
        if (Grid.SelectedTool == null || !Level.tutorialShownInLevel) return;
        if (nextStep < Steps.Count) ShowCurrentStep();
        else Level.IsTutorialLockCells = false;  // no step says where: a server's lesson may end too early
    }

    /// <summary>The move that decided the level may have brought a next step.</summary>
    void EndWithLevel()
    {
        Remember();
        onScreen.Clear();
        Clear();
    }

    /// <summary>A lesson that ran to its end comes again with the next try; one that was cut short does not.</summary>
    void Remember()
    {
        if (!Level.tutorialShownInLevel) return;
        Run.Get<Prefs>().Set(ShownKey, 1);
        Run.Get<Prefs>().Save();
    }

    public void ShowCurrentStep()
    {
        if (nextStep >= Steps.Count) return;
        Clear();
        onScreen.Add(Steps[nextStep++]);
        Show(onScreen[^1]);
    }

    void Show(CoreTutorialStep step)
    {
        Level.IsTutorialLockCells = Level.IsTutorialLockSystems = onScreen.Exists(s => s.IsDisableCell);
        Level.IsTutorialLockBooster = onScreen.Exists(s => s.IsBoosterDisable);
        Grid.LevelBuilder.CreateHorizontalRocket = true;
        if (step.TutorialHighlightedCell.Count > 0 || step.ObjectToHighlight is { Count: > 0 }) Light(step);
        Speak(step);
    }

    void Speak(CoreTutorialStep step)
    {
        var canvas = Canvas.InFrontOf(parts.Camera, layer: 21);
        shown.Add(canvas.Object);
        var said = onScreen.FindLast(s => s.HasDialog || s.HasArrow) ?? step;
        canvas.Open(new LessonWords(said, step.HasDialogButton || !HasSomethingToDo(step) ? NextOnClicked : null));
        hud.IsGirlSeen = !said.HasDialog;
        if (step.HasArrow) return;
        foreach (var item in step.ObjectToHighlight ?? []) new SceneObject("pointer", canvas.Object).Add(new LessonPointer(hud, item));
    }

    /// <summary>Else it only explains, or what it would point at is gone: a button leads on.</summary>
    bool HasSomethingToDo(CoreTutorialStep step) =>
        Level.TutorialAllowCells.Any(cell => cell.HasContent && Grid.SelectedTool?.CanBeUsedOn(cell.CurrentItem!) != false)
        || (!Level.IsTutorialLockBooster && ToolKind.All.Any(tool => Gives(step, tool.Type) && Level.CurrentLevelData.LevelNumber >= tool.UnlockLevel));

    void Light(CoreTutorialStep step)
    {
        var sheet = new SceneObject("lesson", Grid.BoardRoot).Add(new LessonSheet(Grid, hud, fadesIn: onScreen.Count == 1));
        shown.Add(sheet.Object);
        Level.IsBoardDarkened = true;
        foreach (var item in onScreen.SelectMany(s => s.ObjectToHighlight ?? [])) sheet.Light(item);
        var lit = new HashSet<Cell>();
        foreach (var light in step.TutorialHighlightedCell)
        {
            var cell = light.isSelectPreviousCell ? Level.LastCreatedItem?.CurrentCell : Grid.GetCellAt(light.Indexes.X, light.Indexes.Y);
            if (cell == null) continue;
            Cell[] group = light.isTouchAnimation ? [cell, .. ReachOfTap(cell)] : [cell];
            if (!light.distableTouch) Level.TutorialAllowCells.UnionWith(group);
            if (cell.CurrentItem == null) continue;
            lit.UnionWith(group);
            if (light.isTouchAnimation) PointAt(cell);
        }
        if (lit.Count > 0) sheet.Light(lit);
    }

    /// <summary>All that a tap there would clear is lit, and takes the tap as well.</summary>
    IEnumerable<Cell> ReachOfTap(Cell cell) => Grid.SelectedTool?.Type switch
    {
        null => Grid.ChainManager.ChainOf(cell)?.Cells ?? [],
        BoosterType.Rake => Grid.Cells.Where(other => other.IsExist && other.Y == cell.Y),
        BoosterType.WaterPipe => Grid.Cells.Where(other => other.IsExist && other.X == cell.X),
        _ => [],
    };

    void PointAt(Cell cell)
    {
        // Off the middle, or it would hide a single special.
        var hand = new SceneObject("hand", Grid.BoardRoot) { Position = cell.Position + new Vector3(.18f, -.14f, 0) };
        hand.Add(new Sprite { Picture = Run.Get<Pictures>().Of("hint-hand"), Layer = 22 });
        hand.MoveTo(new Vector3(.14f, -.2f, 0), .5).By().With(Ease.InOutSine).Loop(-1, yoyo: true);
        shown.Add(hand);
    }

    void NextOnClicked()
    {
        Finish();
        ShowCurrentStep();
    }

    void Finish(Cell cell) => Finish();

    public void Finish()
    {
        if (CurrentStep == null) return;
        LessonReports.Finished(Level.CurrentLevelData, CurrentStep);
        if (nextStep >= Steps.Count) Level.tutorialShownInLevel = false;
        onScreen.Clear();
        Clear();
    }

    void Clear()
    {
        foreach (var seen in shown) seen.Destroy();
        shown.Clear();
        hud.IsGirlSeen = true;
        Level.IsTutorialLockBooster = Level.IsTutorialLockCells = Level.IsTutorialLockSystems = Level.IsBoardDarkened = false;
        Level.TutorialAllowCells.Clear();
    }
}
