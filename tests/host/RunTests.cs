using System.Numerics;

namespace Wemble.Tests.Host;

public class RunTests
{
    sealed class Diary(string name, List<string> lines) : Component
    {
        protected override void Created() => lines.Add($"{name} created");
        protected override void Enabled() => lines.Add($"{name} enabled");
        protected override void Started() => lines.Add($"{name} started");
        protected override void Frame() => lines.Add($"{name} frame");
        protected override void Disabled() => lines.Add($"{name} disabled");
        protected override void Destroyed() => lines.Add($"{name} destroyed");
    }

    sealed class Worker : Component
    {
        public readonly List<double> Times = [];

        public IEnumerator<Wait> Tick(double every, int times)
        {
            for (int i = 0; i < times; i++)
            {
                yield return Wait.Seconds(every);
                Times.Add(Clock.Time);
            }
        }

        public IEnumerator<Wait> HoldFor(Busy busy, double seconds)
        {
            using var hold = busy.Hold(this);
            yield return Wait.Seconds(seconds);
        }
    }

    static Run NewRun() => new(new() { Strict = true });

    [Fact]
    public void WaitingForTheDiskDoesNotChangeTheSimulatedTime()
    {
        using var run = NewRun();
        var disk = new TaskCompletionSource<bool>();
        using (run.Enter()) run.Watch(run.ExternalWork(disk.Task), "the disk");
        disk.SetResult(true);
        run.Play(seconds: 1);
        Assert.Equal(1, run.Clock.Time, 1e-9);
    }

    [Fact]
    public void ComponentsOfANewTreeAreCreatedTogetherWhenItIsComplete()
    {
        using var run = NewRun();
        var lines = new List<string>();
        var made = run.Root.Make("a", a =>
        {
            a.Add(new Diary("a", lines));
            new SceneObject("b", a).Add(new Diary("b", lines));
            Assert.Empty(lines);
        });
        Assert.Equal(["a created", "b created", "a enabled", "b enabled"], lines);
        lines.Clear();
        run.Step();
        Assert.Equal(["a started", "b started", "a frame", "b frame"], lines);
        lines.Clear();
        made.Destroy();
        Assert.Empty(lines);
        run.Step();
        Assert.Equal(["a disabled", "b disabled", "b destroyed", "a destroyed"], lines);
    }

    [Fact]
    public void ComponentsAreCreatedWhenTheirObjectIsFirstActive()
    {
        using var run = NewRun();
        var lines = new List<string>();
        var pool = new SceneObject("pool", run.Root) { Active = false };
        var item = new SceneObject("item", pool);
        item.Add(new Diary("item", lines));
        Assert.Empty(lines);
        item.PutUnder(run.Root);
        Assert.Equal(["item created", "item enabled"], lines);
    }

    [Fact]
    public void WaitsInARowDoNotDrift()
    {
        using var run = NewRun();
        var worker = new SceneObject("w", run.Root).Add<Worker>();
        worker.Begin(worker.Tick(every: .04, times: 50));
        run.Play(seconds: 3);
        Assert.InRange(worker.Times[^1], 2 - 1e-6, 2 + 1 / 60.0);
    }

    [Fact]
    public void HoldEndsWhenItsOwnerBecomesInactive()
    {
        using var run = NewRun();
        var busy = new Busy("taps");
        var worker = new SceneObject("w", run.Root).Add<Worker>();
        worker.Begin(worker.HoldFor(busy, seconds: 10));
        Assert.True(busy.Any);
        worker.Object.Active = false;
        Assert.False(busy.Any);
    }

    [Fact]
    public void CompletingAKilledSequenceMovesToItsEndWithoutCallingBack()
    {
        using var run = NewRun();
        var o = new SceneObject("o", run.Root);
        bool told = false;
        var way = o.Sequence().Then(o.MoveTo(new(1, 0, 0), 1)).Then(() => told = true).Then(o.MoveTo(new(1, 2, 0), 1));
        run.Play(seconds: .5);
        Assert.InRange(o.Position.X, .7, .8);
        way.Kill(complete: true);
        Assert.Equal(new Vector3(1, 2, 0), o.Position);
        Assert.False(told);
    }

    [Fact]
    public void AsyncWorkFollowsSimulatedTime()
    {
        using var run = NewRun();
        double end = 0;
        run.Play(async () =>
        {
            await Task.Delay(TimeSpan.FromSeconds(30), run.Clock);
            end = run.Clock.Time;
        });
        Assert.InRange(end, 30 - 1e-6, 30.1);
    }

    [Fact]
    public void ScenesOpenSinglyOrOnTop()
    {
        using var run = NewRun();
        run.Scenes.Register("Scenes/Map", _ => { });
        run.Scenes.Register("Level", _ => { });
        run.Scenes.Open("Map");
        run.Play(seconds: .2);
        var level = run.Scenes.OpenOnTop("Level");
        run.PlayUntil(() => level.IsDone);
        Assert.True(run.Scenes.IsOpen("Scenes/Map") && run.Scenes.IsOpen("Level"));
        Assert.Equal("Map", run.Scenes.Active);
        run.Scenes.Open("Level");
        run.Play(seconds: .2);
        Assert.False(run.Scenes.IsOpen("Map"));
        Assert.Equal("Level", run.Scenes.Active);
    }
}
