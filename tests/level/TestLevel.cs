using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

/// <summary>The real level scene, with one of the game's levels or with a level in JSON. Its lesson is switched off by default.</summary>
sealed class TestLevel : InsideRun
{
    /// <param name="before">Called before the level scene opens.</param>
    public TestLevel(int number, string? json = null, int seed = 1, Action? before = null, bool hasLesson = false)
        : base(new() { Seed = seed })
    {
        Game.Prepare(Run);
        if (!hasLesson) Run.Get<Prefs>().Set($"core_tutorial_{number}", 1);
        if (json != null) ABTestRepository.SaveLevelForABTest(number, json);
        CoreContainer.GameLevelController.LoadedLevelNumber = number;
        before?.Invoke();
        var load = Run.Scenes.Open(LevelScene.Path);
        Run.PlayUntil(() => load.IsDone);
    }

    public LevelManager Level => CoreContainer.LevelManager!;
    public Grid Grid => Level.Grid;

    public void Settle() =>
        Assert.True(Run.PlayUntil(() => Grid.IsSettled && !Level.LoadingState.Any && !Level.IsCheckingState, atMost: 60));

    /// <summary>Taps the largest group. If several are equally large, it is always the same one.</summary>
    public void TapLargestGroup()
    {
        Grid.UserClickOnCell(Grid.ChainManager.Chains.MaxBy(chain => chain.Size)!.Cells[0]);
        Run.Step();
    }
}
