using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Plays the lesson of a level, step by step. A step ends when the player taps a cell or the step's button. After a tap on a cell, the next
/// step begins when the move has been subtracted.
/// </summary>
public sealed class TutorialManager(LevelParts parts, LevelHud hud) : Component
{
    /// <summary>Everything that the lesson has put on the screen.</summary>
    readonly List<SceneObject> shownObjects = [];

    /// <summary>
    /// The steps that haven't ended. Usually there is at most one. When the player selects a tool, the next step begins before the previous
    /// one has ended, and the locks of both apply.
    /// </summary>
    readonly List<CoreTutorialStep> activeSteps = [];

    int nextStepIndex;

    LevelManager Level => parts.Level;
    Grid Grid => parts.Grid;
    List<CoreTutorialStep> Steps => Level.CurrentLevelData.TutorialSteps;
    string ShownKey => $"core_tutorial_{Level.CurrentLevelData.LevelNumber}";  // SAVE: don't change this text
    LevelCamera BoardCamera => parts.Camera.Object.Find<LevelCamera>()!;
    bool IsLessonDue => Level.CurrentLevelData.HasTutorial && Run.Get<Prefs>().Int(ShownKey) != 1;

    public CoreTutorialStep? CurrentStep => activeSteps.Count == 0 ? null : activeSteps[^1];

    /// <summary>Whether a step of the lesson is on the screen. False between two steps.</summary>
    public bool IsTutorialShown => CurrentStep != null;

    bool HasNextStep => nextStepIndex < Steps.Count;
    bool HasPlayedAllSteps => !HasNextStep && !IsTutorialShown;

    /// <summary>Whether the player can use this tool without having one, because the running lesson explains it.</summary>
    public bool IsFree(BoosterType tool) => IsTutorialShown && IsGivenByLesson(tool);

    // PERF: A method of its own, because its lambda allocates memory with each call. IsFree is called in each frame, mostly without a
    // lesson.
    bool IsGivenByLesson(BoosterType tool) => Steps.Exists(step => StepGivesTool(step, tool));

    /// <summary>Whether this step gives the player this tool for free.</summary>
    public static bool StepGivesTool(CoreTutorialStep step, BoosterType tool) => tool switch
    {
        BoosterType.Trowel => step.IsTrowelSelectFree,
        BoosterType.Rake => step.IsRakeSelectFree,
        BoosterType.WaterPipe => step.IsWaterPipeSelectFree,
        _ => false,
    };

    protected override void Enabled()
    {
        parts.Start.BoardShown += StartLesson;
        Grid.TapAccepted += OnTapAccepted;
        Grid.MoveSpent += OnMoveSpent;
        Grid.ToolChanged += OnToolChanged;
        Level.Won += OnLevelEnded;
        Level.Lost += OnLevelEnded;
    }

    protected override void Disabled()
    {
        parts.Start.BoardShown -= StartLesson;
        Grid.TapAccepted -= OnTapAccepted;
        Grid.MoveSpent -= OnMoveSpent;
        Grid.ToolChanged -= OnToolChanged;
        Level.Won -= OnLevelEnded;
        Level.Lost -= OnLevelEnded;
    }

    protected override void Started()
    {
        if (!IsLessonDue) return;
        bool hasTextBelowBoard = Steps.Exists(step => step is { HasDialog: true, DialogAnchorPos: DialogAnchorType.BottomCenter });
        if (hasTextBelowBoard) Begin(KeepSpaceForText());
    }

    /// <summary>
    /// Keeps space for texts below the board until the lesson has ended. Then the board moves back, but only when no items fly to the
    /// target panel any more, because the view must not move during their flight.
    /// </summary>
    IEnumerator<Wait> KeepSpaceForText()
    {
        BoardCamera.KeepFreeBelow(LessonStepView.SpaceBelowBoard);
        yield return Wait.Until(() => HasPlayedAllSteps && Grid.IsSettled && !Level.ItemsMovingToTarget.Any);

        // While the board moves, a tap could hit another tile than the one that the player meant.
        using var touchLock = Grid.TouchLocker.Hold(this);
        yield return Wait.For(BoardCamera.ReturnToUsualView());
    }

    void StartLesson()
    {
        if (!IsLessonDue) return;
        // The player may have selected a tool already. During the lesson it couldn't be put back.
        if (Grid.SelectedTool != null) Grid.SelectTool(null);
        Level.tutorialShownInLevel = true;  // until the last step has ended
        LessonReports.LessonStarted(Level.CurrentLevelData);
        ShowCurrentStep();
    }

    void OnMoveSpent()
    {
        if (Level.tutorialShownInLevel) Begin(ShowStepAfterMove());
    }

    /// <summary>Begins the next step, unless this move has ended the level.</summary>
    IEnumerator<Wait> ShowStepAfterMove()
    {
        // Items count only when they arrive at the target panel. If those that are still flying may win the level, wait for them.
        int itemsToCollect = Level.Targets.GetTargets().Sum(target => target.Left);
        if (itemsToCollect <= Level.ItemsMovingToTarget.Count)
        {
            using var touchLock = Grid.TouchLocker.Hold(this);
            yield return Wait.Until(() => !Level.ItemsMovingToTarget.Any);
        }
        bool hasMovesLeft = Level.MoveCount > 0;
        if (Level.Outcome == LevelOutcome.Playing && hasMovesLeft) ShowCurrentStep();
    }

    void OnToolChanged()
    {
        bool isSelectedInLesson = Grid.SelectedTool != null && Level.tutorialShownInLevel;
        if (!isSelectedInLesson) return;
        if (HasNextStep) ShowCurrentStep();  // the next step, which says where to use the tool
        else LetToolBeUsedAnywhere();
    }

    /// <summary>Unlocks all cells, because no further step says where to use the tool.</summary>
    void LetToolBeUsedAnywhere() => Level.IsTutorialLockCells = false;

    /// <summary>Removes the lesson when the level is won or lost. The last move may have begun another step just before.</summary>
    void OnLevelEnded()
    {
        RememberUnfinishedLesson();
        activeSteps.Clear();
        ClearScreen();
    }

    /// <summary>
    /// A lesson that the end of the level has interrupted isn't shown again. A lesson that was played to its end is shown again in the next
    /// attempt.
    /// </summary>
    void RememberUnfinishedLesson()
    {
        if (!Level.tutorialShownInLevel) return;
        Run.Get<Prefs>().Set(ShownKey, 1);
        Run.Get<Prefs>().Save();
    }

    /// <summary>If the lesson has a next step, makes it the current step and shows it.</summary>
    public void ShowCurrentStep()
    {
        if (!HasNextStep) return;
        ClearScreen();
        var step = Steps[nextStepIndex];
        nextStepIndex++;
        activeSteps.Add(step);
        Show(step);
    }

    void Show(CoreTutorialStep step)
    {
        bool locksCells = activeSteps.Exists(active => active.IsDisableCell);
        Level.IsTutorialLockCells = locksCells;
        Level.IsTutorialLockSystems = locksCells;  // stops the board's own hints
        Level.IsTutorialLockBooster = activeSteps.Exists(active => active.IsBoosterDisable);
        Grid.LevelBuilder.CreateHorizontalRocket = true;  // if this step makes a rocket, the lesson describes a horizontal one
        AllowTaps(step);
        if (step.TutorialHighlightedCell.Count > 0 || step.ObjectToHighlight is { Count: > 0 }) Highlight(step);
        ShowTextAndPointers(step);
    }

    /// <summary>Lets the player tap the cells of this step, except for those that the lesson only shows.</summary>
    void AllowTaps(CoreTutorialStep step)
    {
        foreach (var highlight in step.TutorialHighlightedCell)
        {
            bool canBeTapped = !highlight.distableTouch;
            if (canBeTapped) Level.TutorialAllowCells.UnionWith(CellWithItsGroup(highlight));
        }
    }

    /// <summary>Darkens the screen except for the panels and cells that the lesson explains.</summary>
    void Highlight(CoreTutorialStep step)
    {
        bool isAlreadyDark = activeSteps.Count > 1;  // because of the step before this one
        var shade = new SceneObject("lesson", Grid.BoardRoot).Add(new LessonShade(Grid, hud, fadesIn: !isAlreadyDark));
        shownObjects.Add(shade.Object);
        Level.IsBoardDarkened = true;

        // If the step before this one is still active, its panels stay highlighted too.
        foreach (var panel in activeSteps.SelectMany(active => active.ObjectToHighlight ?? [])) shade.Highlight(panel);
        HighlightCells(step, shade);
    }

    /// <summary>Highlights the items on the board that this step explains. A hand points at those that the player should tap.</summary>
    void HighlightCells(CoreTutorialStep step, LessonShade shade)
    {
        var cells = new HashSet<Cell>();
        foreach (var highlight in step.TutorialHighlightedCell)
        {
            var cell = FindCell(highlight);
            if (cell?.CurrentItem == null) continue;
            cells.UnionWith(CellWithItsGroup(highlight));
            bool shouldBeTapped = highlight.isTouchAnimation;
            if (shouldBeTapped) PointAt(cell);
        }
        if (cells.Count > 0) shade.Highlight(cells);
    }

    /// <returns>Null if there is no such cell.</returns>
    Cell? FindCell(TutorialHighlighCell highlight)
    {
        bool isCellOfNewItem = highlight.isSelectPreviousCell;  // the special item that the player has just created
        return isCellOfNewItem ? Level.LastCreatedItem?.CurrentCell : Grid.GetCellAt(highlight.Indexes.X, highlight.Indexes.Y);
    }

    /// <summary>The highlighted cell. If the player should tap it, also the group of cells that this tap clears.</summary>
    Cell[] CellWithItsGroup(TutorialHighlighCell highlight)
    {
        var cell = FindCell(highlight);
        if (cell == null) return [];
        bool shouldBeTapped = highlight.isTouchAnimation;
        return shouldBeTapped ? [cell, .. CellsClearedByTap(cell)] : [cell];
    }

    /// <summary>The cells that a tap on this cell would clear, with the selected tool or without one.</summary>
    IEnumerable<Cell> CellsClearedByTap(Cell cell) => Grid.SelectedTool?.Type switch
    {
        null => Grid.ChainManager.ChainOf(cell)?.Cells ?? [],
        BoosterType.Rake => Grid.Cells.Where(other => other.IsExist && other.Y == cell.Y),
        BoosterType.WaterPipe => Grid.Cells.Where(other => other.IsExist && other.X == cell.X),
        _ => [],
    };

    /// <summary>Shows a hand that taps this cell.</summary>
    void PointAt(Cell cell)
    {
        // Not in the middle of the cell, because the hand would hide the item there.
        var hand = new SceneObject("hand", Grid.BoardRoot) { Position = cell.Position + new Vector3(.18f, -.14f, 0) };
        hand.Add(new Sprite { Picture = Run.Get<Pictures>().Of("hint-hand"), Layer = 22 });
        hand.MoveBy(new Vector3(0, -.3f, 0), 1).With(Ease.InOutSine).Loop(-1, yoyo: true);
        shownObjects.Add(hand);
    }

    void ShowTextAndPointers(CoreTutorialStep step)
    {
        var canvas = Canvas.InFrontOf(parts.Camera, layer: 21);
        shownObjects.Add(canvas.Object);

        var textStep = step;
        if (!HasTextOrArrow(step)) textStep = activeSteps.FindLast(HasTextOrArrow) ?? step;  // the text of an earlier step stays
        bool needsButton = step.HasDialogButton || !HasSomethingToDo(step);
        canvas.Open(new LessonStepView(textStep, needsButton ? NextOnClicked : null));
        hud.IsCharacterVisible = !textStep.HasDialog;  // with a dialog, LessonStepView shows the character itself

        if (step.HasArrow) return;  // LessonStepView draws an arrow, so the panels need no pointers
        foreach (var panel in step.ObjectToHighlight ?? []) new SceneObject("pointer", canvas.Object).Add(new LessonPointer(hud, panel));
    }

    static bool HasTextOrArrow(CoreTutorialStep step) => step.HasDialog || step.HasArrow;

    /// <summary>
    /// Whether the player can end this step by tapping a cell or a tool. If not, for example because the explained item has left the board,
    /// the step needs a button.
    /// </summary>
    bool HasSomethingToDo(CoreTutorialStep step)
    {
        var selectedTool = Grid.SelectedTool;
        bool canTapCell = Level.TutorialAllowCells.Any(
            cell => cell.HasContent && (selectedTool == null || selectedTool.CanBeUsedOn(cell.CurrentItem!)));
        if (canTapCell) return true;
        if (Level.IsTutorialLockBooster) return false;  // the tools are locked
        return ToolKind.All.Any(tool => StepGivesTool(step, tool.Type) && Level.CurrentLevelData.LevelNumber >= tool.UnlockLevel);
    }

    void NextOnClicked()
    {
        FinishStep();
        ShowCurrentStep();
    }

    void OnTapAccepted(Cell cell) => FinishStep();

    /// <summary>Ends the current step.</summary>
    public void FinishStep()
    {
        if (CurrentStep == null) return;
        LessonReports.StepFinished(Level.CurrentLevelData, CurrentStep);
        if (!HasNextStep) Level.tutorialShownInLevel = false;  // the lesson is over
        activeSteps.Clear();
        ClearScreen();
    }

    /// <summary>Removes the step's texts and highlights from the screen, and its locks from the level.</summary>
    void ClearScreen()
    {
        foreach (var shown in shownObjects) shown.Destroy();
        shownObjects.Clear();
        hud.IsCharacterVisible = true;
        Level.IsTutorialLockBooster = false;
        Level.IsTutorialLockCells = false;
        Level.IsTutorialLockSystems = false;
        Level.IsBoardDarkened = false;
        Level.TutorialAllowCells.Clear();
    }
}
