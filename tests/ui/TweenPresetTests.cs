using System.Numerics;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class TweenPresetTests
{
    sealed class Stage : IDisposable
    {
        public readonly Run Run = new(new() { Strict = true });
        public readonly SceneObject Panel;
        public readonly MiniTweenController Controller;
        public readonly List<double> Ends = [];

        public Stage(params MiniTweenBehaviour[] behaviours)
        {
            Panel = new SceneObject("panel", Run.Root);
            foreach (var behaviour in behaviours) Panel.Add(behaviour);
            Controller = Panel.Add<MiniTweenController>();
            Controller.Animators.Add(Panel);
            Controller.OnEnd += () => Ends.Add(Math.Round(Run.Clock.Time, 2));
        }

        public void Move(MiniTweenType type, MiniTweenMoveProperties how)
        {
            Panel.Add(new MiniTweenLocalMove(how, Panel) { Type = type });
            Controller.RefreshTweens();
        }

        public void Dispose() => Run.Dispose();
    }

    static readonly MiniTweenMoveProperties slowlyAway = new() { Position = new(10, 0, 0), Duration = .5f, Easing = Ease.Linear };

    [Fact]
    public void ThePresetTellsItsEndInMidMotion()
    {
        using var stage = new Stage();
        stage.Move(MiniTweenType.Exit, slowlyAway);
        stage.Controller.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        stage.Run.Play(seconds: .25);
        Assert.Equal([.2], stage.Ends);
        Assert.Equal(5, stage.Panel.Position.X, .01f);
    }

    [Fact]
    public void AnotherPresetFinishesTheFirstAndSilencesItsEnd()
    {
        using var stage = new Stage();
        stage.Move(MiniTweenType.Enter, slowlyAway);
        stage.Move(MiniTweenType.Exit, slowlyAway with { Position = new(20, 0, 0) });
        stage.Controller.FireTween(MiniTweenType.Enter, ignoreDelay: false);
        stage.Run.Play(seconds: .1);
        stage.Controller.FireTween(MiniTweenType.Exit, ignoreDelay: false);
        Assert.Equal(10, stage.Panel.Position.X);
        stage.Run.Play(seconds: .5);
        Assert.Equal([.3], stage.Ends);
        Assert.Equal(20, stage.Panel.Position.X);
    }

    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 5)]
    public void AFromTweenHoldsItsStartThroughTheDelayUnlessThatIsIgnored(bool ignoreDelay, float after)
    {
        using var stage = new Stage();
        stage.Move(MiniTweenType.Enter, slowlyAway with { From = true, Delay = .3f });
        stage.Controller.FireTween(MiniTweenType.Enter, ignoreDelay);
        Assert.Equal(10, stage.Panel.Position.X);
        stage.Run.Play(seconds: .25);
        Assert.Equal(after, stage.Panel.Position.X, .01f);
        stage.Run.Play(seconds: .6);
        Assert.Equal(0, stage.Panel.Position.X);
    }

    [Fact]
    public void AGroupArrivesOneAfterAnother()
    {
        using var run = new Run(new() { Strict = true });
        var panel = new SceneObject("panel", run.Root);
        var items = Enumerable.Range(0, 3).Select(i => new SceneObject($"{i}", panel) { Position = new(i, 0, 0) }).ToArray();
        panel.Add(new GroupTweenerMoveInRelative
        {
            GetChildrenOfObjects = true, ParentObjects = [panel], IgnoreObjects = [items[1]], FromPosition = new(0, -4, 0), Ease = Ease.Linear, PlayOnStart = true,
        });
        run.Step();
        Assert.Equal([-4, 0, -4], items.Select(o => o.Position.Y));
        run.Play(seconds: .6);
        Assert.Equal(0, items[0].Position.Y, .1f);
        Assert.Equal(-.8f, items[2].Position.Y, .15f);
        run.Play(seconds: .2);
        Assert.Equal([new(0, 0, 0), new(1, 0, 0), new Vector3(2, 0, 0)], items.Select(o => o.Position));
    }
}
