using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Level;

namespace Wemble.Tests.Level;

/// <summary>Plays the lessons of the game's own levels by doing what they say.</summary>
public class LessonDataTests
{
    public static TheoryData<int> LevelsWithLessons()
    {
        using var run = new Run();
        using var here = run.Enter();
        var source = run.Get<LevelSource>();
        return [.. Enumerable.Range(1, source.LastLevel).Where(number => source.Load(number).HasTutorial)];
    }

    [Theory]
    [MemberData(nameof(LevelsWithLessons))]
    public void LessonEndsIfThePlayerFollowsIt(int number)
    {
        using var level = new TestLevel(number, hasLesson: true);
        int tools = MainContainer.MetaInventory.Trowel + MainContainer.MetaInventory.Rake + MainContainer.MetaInventory.WaterPipe;
        level.Settle();
        level.Run.Play(seconds: .5);
        for (int taps = 0; level.Level.tutorialShownInLevel; taps++)
        {
            Assert.True(taps < 5, "The lesson does not end.");
            DoWhatTheLessonSays(level);
            level.Settle();
        }
        Assert.False(level.Level.IsTutorialLockCells);
        Assert.Equal(tools, MainContainer.MetaInventory.Trowel + MainContainer.MetaInventory.Rake + MainContainer.MetaInventory.WaterPipe);
    }

    [Fact]
    public void EachReportedTutorialStepBelongsToALesson()
    {
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        var source = run.Get<LevelSource>();
        var steps = Enumerable.Range(1, source.LastLevel).SelectMany(number => source.Load(number).TutorialSteps)
            .Select(step => step.StepId);
        Assert.Empty(TrackingEvents.Current.AdjustTutorialSteps.Keys.Except(steps));
    }

    static void DoWhatTheLessonSays(TestLevel level)
    {
        var wanted = LessonTaps.FindWantedTap(level.Grid);
        if (wanted == null) level.TapLargestGroup();
        else if (wanted.Value.Button is { } button) new Hand(level.Run).Tap(button);
        else level.Grid.UserClickOnCell(wanted.Value.Cell!);
        level.Run.Step();
    }
}
