using Wemble.Ui;

namespace Wemble.Tests.Ui;

public sealed class DayControllerTests : InsideRun
{
    [Theory]
    [InlineData(0, 0, false, 2.2)]   // it stays for one second, then fades out
    [InlineData(3, 0, false, 4.2)]
    [InlineData(3, .5, true, 5.9)]
    [InlineData(0, 0, true, 4.4)]
    public void CaptionStaysAsLongAsConfigured(float time, float delay, bool fadeIn, double seconds)
    {
        var day = DayController.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
        double? finishedAt = null;
        day.ShowWithConfig("Day 3", time, delay, fadeIn, disableFadeOut: false, () => finishedAt = Run.Clock.Time);
        Run.Play(seconds - .3 - 1);
        Assert.True(Hand.Sees("Day 3"));
        Run.Play(2);
        Assert.NotNull(finishedAt);
        Assert.InRange(finishedAt.Value, seconds - .05, seconds + .05);
        Assert.False(Hand.Sees("Day 3"));
    }

    [Fact]
    public void ANewCaptionReplacesTheRunningOneAndStillCallsItsCallback()
    {
        var day = DayController.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
        int told = 0;
        day.ShowWithConfig("Night", 1, delay: 0, fadeIn: false, disableFadeOut: false, () => told++);
        Run.Play(.5);
        day.ShowWithConfig("Day 4", 5, delay: 0, fadeIn: false, disableFadeOut: false, finished: null);
        Run.Play(4);
        Assert.True(Hand.Sees("Day 4"));
        Assert.Equal((1, 1f), (told, day.Object.Find<Shade>()!.Alpha));
    }

    [Fact]
    public void SkippedSceneIsFinishedBehindTheBlackScreen()
    {
        var day = DayController.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
        float coveredBy = 0;
        day.ShowForSkip(() => coveredBy = day.Object.Find<Shade>()!.Alpha);
        Run.Play(2);
        Assert.Equal(1, coveredBy);
        Run.Play(1.5);
        Assert.False(day.Object.Find<Shade>()!.On);
    }
}
