using SkiaSharp;
using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Tells testers why a level is as hard as it is. Players never see it. SAVE: the name of the key.</summary>
sealed class DifficultyDebugger(DifficultyManager difficulty, LevelManager level) : View
{
    const string ShownKey = "difficulty_manager_debugger_shown";
    const float Aside = 770, SlideSeconds = .5f;
    static readonly SKColor ground = new(0xC0202028);

    bool isAside;

    public static void ShowIfNeed(LevelParts parts, DifficultyManager difficulty)
    {
        if (Run.Current.Get<Prefs>().Int(ShownKey) == 1) Canvas.InFrontOf(parts.Camera, layer: 30).Open(new DifficultyDebugger(difficulty, parts.Level));
    }

    public static void Toggle(LevelParts parts, DifficultyManager difficulty)
    {
        var shown = parts.Root.FindBelow<DifficultyDebugger>();
        Run.Current.Get<Prefs>().Set(ShownKey, shown == null ? 1 : 0);
        shown?.Close();
        ShowIfNeed(parts, difficulty);
    }

    protected override Component Build() =>
        Speech("").Sized(26).Coloured(SKColors.White).To(Side.Start).Shows(Describe, words => words).Pad(20, 14).On(ground, round: 16).At(0, .5f, Theme.Margin)
            .Tap(ToggleExpand).Named("reasons");

    /// <summary>Out of the way of what the tester wants to see, and back.</summary>
    void ToggleExpand()
    {
        isAside = !isAside;
        this.Slide(new(isAside ? Aside : 0, 0), SlideSeconds).With(Ease.OutBack);
    }

    string Describe() =>
        $"""
        {level.CurrentLevelData.Difficulty}
        losses {Digits(DifficultyPref.GetLoseCount())} of {(difficulty.LossesBeforeHelp is { } needed ? Digits(needed) : "-")}, wins {Digits(DifficultyPref.GetWinCount())}, eased {Digits(DifficultyPref.GetRound())}
        other refills: {difficulty.CanOverideDifficulty}, harder: {difficulty.IsLevelGetHarder}
        {string.Join(", ", (difficulty.AdjustedSpawns?.RuntimeSpawnItems ?? level.CurrentLevelData.GetRuntimeSpawnInfo(level)).Select(item => $"{item.Type}:{item.percent}"))}
        rich: {DifficultyPref.IsUserRich}
        since {DifficultyPref.LevelFirstTimePlayed:yyyy-MM-dd HH:mm}
        """;
}
