using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>
/// Plays a level's lesson, step by step: the next step comes when a move is charged, the present one ends when the player
/// did something. SAVE: the name of the key.
/// </summary>
public sealed class TutorialManager(LevelParts parts, LevelHud hud) : Component
{
    readonly List<SceneObject> shown = [];
    int nextStep;

    LevelManager Level => parts.Level;
    Grid Grid => parts.Grid;
    List<CoreTutorialStep> Steps => Level.CurrentLevelData.TutorialSteps;
    string ShownKey => $"core_tutorial_{Level.CurrentLevelData.LevelNumber}";

    public CoreTutorialStep? CurrentStep { get; private set; }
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
        Grid.MoveCharged += GoOn;
        Grid.ToolChanged += ToolChanged;
        Level.Won += EndWithLevel;
        Level.Lost += EndWithLevel;
    }

    protected override void Disabled()
    {
        parts.Start.BoardShown -= Begin;
        Grid.Played -= Finish;
        Grid.MoveCharged -= GoOn;
        Grid.ToolChanged -= ToolChanged;
        Level.Won -= EndWithLevel;
        Level.Lost -= EndWithLevel;
    }

    void Begin()
    {
        if (!Level.CurrentLevelData.HasTutorial || Run.Get<Prefs>().Int(ShownKey) == 1) return;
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
        if (Grid.SelectedTool != null && Level.tutorialShownInLevel) ShowCurrentStep();
    }

    /// <summary>The move that decided the level may have brought a next step.</summary>
    void EndWithLevel()
    {
        Remember();
        CurrentStep = null;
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
        CurrentStep = Steps[nextStep++];
        Show(CurrentStep);
    }

    void Show(CoreTutorialStep step)
    {
        Level.IsTutorialLockCells = Level.IsTutorialLockSystems = step.IsDisableCell;
        Level.IsTutorialLockBooster = step.IsBoosterDisable;
        Grid.LevelBuilder.CreateHorizontalRocket = true;
        Canvas words = Canvas.InFrontOf(parts.Camera, layer: 21);
        words.Open(new LessonWords(step, NextOnClicked));
        shown.Add(words.Object);
        hud.IsGirlSeen = !step.HasDialog;
        if (step.TutorialHighlightedCell.Count > 0 || step.ObjectToHighlight is { Count: > 0 }) Light(step);
    }

    void Light(CoreTutorialStep step)
    {
        var sheet = new SceneObject("lesson", Grid.Items).Add(new LessonSheet(Grid));
        shown.Add(sheet.Object);
        foreach (var item in step.ObjectToHighlight ?? [])
            if (hud.PartOf(item) is { } part) sheet.Light(part);
        var lit = new HashSet<Cell>();
        foreach (var light in step.TutorialHighlightedCell)
        {
            var cell = light.isSelectPreviousCell ? Level.LastCreatedItem?.CurrentCell : Grid.GetCellAt(light.Indexes.X, light.Indexes.Y);
            if (cell == null) continue;
            var group = light.isTouchAnimation ? Grid.ChainManager.ChainOf(cell)?.Cells ?? [cell] : [cell];
            if (!light.distableTouch) Level.TutorialAllowCells.UnionWith(group);
            if (cell.CurrentItem == null) continue;
            lit.UnionWith(group);
            if (light.isTouchAnimation) PointAt(cell);
        }
        if (lit.Count > 0) sheet.Light(lit);
    }

    void PointAt(Cell cell)
    {
        var hand = new SceneObject("hand", Grid.Items) { Position = cell.Position };
        hand.Add(new Sprite { Picture = Run.Get<Pictures>().Of("hint-hand"), Layer = 22 });
        hand.MoveTo(cell.Position - new System.Numerics.Vector3(0, .25f, 0), .5).With(Ease.InOutSine).Loop(-1, yoyo: true);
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
        CurrentStep = null;
        Clear();
    }

    void Clear()
    {
        foreach (var seen in shown) seen.Destroy();
        shown.Clear();
        hud.IsGirlSeen = true;
        Level.IsTutorialLockBooster = Level.IsTutorialLockCells = Level.IsTutorialLockSystems = false;
        Level.TutorialAllowCells.Clear();
    }
}
