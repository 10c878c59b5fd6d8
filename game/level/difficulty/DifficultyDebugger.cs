using SkiaSharp;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Shows testers why the dynamic difficulty made the current level easier or harder, or left it. Players never see it.</summary>
sealed class DifficultyDebugger(DifficultyManager difficulty, LevelManager level) : View
{
    const string ShownKey = "difficulty_manager_debugger_shown";  // SAVE: don't change this name
    const float SlideDistance = 770, SlideSeconds = .5f;
    static readonly SKColor ground = new(0xC0202028);

    bool isAside;

    public static void ShowIfNeed(LevelParts parts, DifficultyManager difficulty)
    {
        bool isSwitchedOn = Run.Current.Get<Prefs>().Int(ShownKey) == 1;
        if (isSwitchedOn) Canvas.InFrontOf(parts.Camera, layer: 30).Open(new DifficultyDebugger(difficulty, parts.Level));
    }

    public static void Toggle(LevelParts parts, DifficultyManager difficulty)
    {
        var shown = parts.Root.FindBelow<DifficultyDebugger>();
        Run.Current.Get<Prefs>().Set(ShownKey, shown == null ? 1 : 0);
        shown?.Close();
        ShowIfNeed(parts, difficulty);
    }

    protected override Component Build() =>
        Speech("").Sized(26).Coloured(SKColors.White).To(Side.Start).Shows(Describe, words => words).Pad(20, 14)
            .On(ground, cornerRadius: 16).At(0, .5f, Theme.Margin).Tap(ToggleExpand).Named("reasons");

    /// <summary>Moves the text aside, so that the tester sees what is behind it, or back again.</summary>
    void ToggleExpand()
    {
        isAside = !isAside;
        this.Slide(new(isAside ? SlideDistance : 0, 0), SlideSeconds).With(Ease.OutBack);
    }

    string Describe()
    {
        string lossesNeeded = difficulty.LossesBeforeHelp == null ? "-" : Digits(difficulty.LossesBeforeHelp.Value);
        int losses = DifficultyPref.GetLoseCount();
        int wins = DifficultyPref.GetWinCount();
        int timesEased = DifficultyPref.GetRound();
        bool hasOtherRefills = difficulty.AdjustedRefills != null;
        var refills = difficulty.AdjustedRefills?.RuntimeSpawnItems ?? level.CurrentLevelData.GetRuntimeSpawnInfo(level);
        return $"""
            {level.CurrentLevelData.Difficulty}
            losses {Digits(losses)} of {lossesNeeded}, wins {Digits(wins)}, eased {Digits(timesEased)}
            other refills: {hasOtherRefills}, harder: {difficulty.IsLevelGetHarder}
            {string.Join(", ", refills.Select(item => $"{item.Type}:{item.percent}"))}
            rich: {DifficultyPref.IsUserRich}
            since {DifficultyPref.LevelFirstTimePlayed:yyyy-MM-dd HH:mm}
            """;
    }
}
