using System.Numerics;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class TweenPresetTests : InsideRun
{
    readonly SceneObject panel;
    readonly MiniTweenController presets;
    readonly List<double> ends = [];

    public TweenPresetTests()
    {
        panel = new("panel", Run.Root);
        presets = panel.Add(new MiniTweenController(type => type switch
        {
            MiniTweenType.Enter => [Away(10)],
            MiniTweenType.Exit => [Away(20)],
            _ => [Away(10).After(.3).Backwards()],
        }));
        presets.OnEnd += () => ends.Add(Math.Round(Run.Clock.Time, 2));
    }

    Tween Away(float x) => panel.MoveTo(new Vector3(x, 0, 0), .5).With(Ease.Linear);

    [Fact]
    public void OnEndIsCalledBeforeALongAnimationHasEnded()
    {
        presets.FireTween(MiniTweenType.Enter, ignoreDelay: false);
        Run.Play(seconds: .25);
        Assert.Equal([.2], ends);
        Assert.Equal(5, panel.Position.X, .01f);
    }

    [Fact]
    public void SecondAnimationCompletesTheFirstWithoutCallingItsOnEnd()
    {
        presets.FireTween(MiniTweenType.Enter, ignoreDelay: false);
        Run.Play(seconds: .1);
        presets.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        Assert.Equal(10, panel.Position.X);
        Run.Play(seconds: .5);
        Assert.Equal([.3], ends);
        Assert.Equal(20, panel.Position.X);
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 5)]
    public void BackwardsTweenWaitsAtItsStartDuringTheDelay(bool ignoreDelay, float after)
    {
        presets.FireTween(MiniTweenType.Custom, ignoreDelay);
        Assert.Equal(10, panel.Position.X);
        Run.Play(seconds: .25);
        Assert.Equal(after, panel.Position.X, .01f);
        Run.Play(seconds: .6);
        Assert.Equal(0, panel.Position.X);
    }

    [Fact]
    public void AGroupIsAnimatedOneAfterAnother()
    {
        var group = Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}", panel) { Position = new(i, 0, 0) })
            .InTurn(o => o.MoveTo(o.Position - new Vector3(0, 4, 0), .5).With(Ease.Linear).Backwards());
        Assert.Equal([-4, -4, -4], group.Select(o => o.Position.Y));
        Run.Play(seconds: .35);
        Assert.Equal([-2, -2.8f, -3.6f], group.Select(o => MathF.Round(o.Position.Y, 1)));
        Run.Play(seconds: .5);
        Assert.Equal([new(0, 0, 0), new(1, 0, 0), new Vector3(2, 0, 0)], group.Select(o => o.Position));
    }
}
