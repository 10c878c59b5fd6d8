using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class TutorialTests
{
    [Fact]
    public void OnlyTheCellThatMayBeTappedTakesTaps()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        LevelParts level = null!;
        run.Get<LevelScene>().Built += parts =>
        {
            level = parts;
            parts.Level.CurrentLevelData.HasTutorial = true;
            parts.Level.CurrentLevelData.TutorialSteps =
            [
                new()
                {
                    HasDialog = true, IsDisableCell = true, IsTrowelSelectFree = true,
                    TutorialHighlightedCell = [new() { Indexes = new(0, 0) }, new() { Indexes = new(1, 0), distableTouch = true }],
                },
            ];
        };
        run.Scenes.Open(LevelScene.Path);
        run.Play(seconds: 5);

        var lesson = level.Root.Find<TutorialManager>()!;
        Assert.True(lesson.IsTutorialShown && lesson.IsFree(BoosterType.Trowel) && !lesson.IsFree(BoosterType.Rake));
        Assert.Equal([true, false, false], new[] { 0, 1, 2 }.Select(x => level.Level.IsCellAllowToSelect(level.Grid.GetCellAt(x, 0)!)));
        lesson.Finish();
        Assert.True(level.Level.IsCellAllowToSelect(level.Grid.GetCellAt(2, 0)!));
    }
}
