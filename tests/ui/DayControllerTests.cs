using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class DayControllerTests
{
    [Theory]
    [InlineData(0, 0, false, 2.2)]   // a second at rest, then it fades
    [InlineData(3, 0, false, 4.2)]
    [InlineData(3, .5, true, 5.9)]
    [InlineData(0, 0, true, 4.4)]
    public void ACaptionLastsAsLongAsItsStepSays(float time, float delay, bool fadeIn, double seconds)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var day = DayController.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());
        var hand = new Hand(run);
        double? finishedAt = null;
        day.ShowWithConfig("Day 3", time, delay, fadeIn, disableFadeOut: false, () => finishedAt = run.Clock.Time);
        run.Play(seconds - .3 - 1);
        Assert.True(hand.Sees("Day 3"));
        run.Play(2);
        Assert.NotNull(finishedAt);
        Assert.InRange(finishedAt.Value, seconds - .05, seconds + .05);
        Assert.False(hand.Sees("Day 3"));
    }

    [Fact]
    public void ANewCaptionReplacesARunningOneWhoseCallerIsStillTold()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var day = DayController.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());
        int told = 0;
        day.ShowWithConfig("Night", 1, delay: 0, fadeIn: false, disableFadeOut: false, () => told++);
        run.Play(.5);
        day.ShowWithConfig("Day 4", 5, delay: 0, fadeIn: false, disableFadeOut: false, finished: null);
        run.Play(4);
        Assert.True(new Hand(run).Sees("Day 4"));
        Assert.Equal((1, 1f), (told, day.Object.Find<Shade>()!.Alpha));
    }

    [Fact]
    public void WhatIsSkippedIsDoneBehindTheBlack()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var day = DayController.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());
        float coveredBy = 0;
        day.ShowForSkip(() => coveredBy = day.Object.Find<Shade>()!.Alpha);
        run.Play(2);
        Assert.Equal(1, coveredBy);
        run.Play(1.5);
        Assert.False(day.Object.Find<Shade>()!.On);
    }
}
