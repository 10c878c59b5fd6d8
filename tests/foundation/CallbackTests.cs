namespace Wemble.Tests.Foundation;

public sealed class CallbackTests : IDisposable
{
    sealed class Host : Component;

    readonly Run run = new(new() { Strict = true });
    readonly Host host;
    int calls;

    public CallbackTests() => host = new SceneObject("host", run.Root).Add<Host>();

    public void Dispose() => run.Dispose();

    void Call() => calls++;

    [Fact]
    public void DelayOfZeroSecondsEndsInALaterFrameAndOneOfZeroFramesAtOnce()
    {
        Assert.NotNull(host.DelayCallback(0f, Call));
        Assert.Equal(0, calls);
        run.Step();
        Assert.Equal(1, calls);
        host.DelayCallback(0, Call);
        Assert.Equal(2, calls);
        host.DelayCallback(2, Call);
        run.Step();
        Assert.Equal(2, calls);
        run.Step();
        Assert.Equal(3, calls);
    }

    sealed class Asker : Component
    {
        public readonly List<long> Asked = [], Called = [];

        protected override void Frame()
        {
            if (Asked.Count > 1) return;
            Asked.Add(Clock.Frame);
            this.DelayCallback(0f, () => Called.Add(Clock.Frame));
        }
    }

    [Fact]
    public void DelayOfZeroSecondsTakesOneFrameAlsoIfItStartsDuringAFrame()
    {
        var asker = host.Object.Add<Asker>();
        run.Play(seconds: .1);
        Assert.Equal(asker.Asked.Select(frame => frame + 1), asker.Called);
    }

    [Fact]
    public void InactiveComponentNeverRunsItsCallbacks()
    {
        host.Object.Active = false;
        Assert.Null(host.DelayCallback(0f, Call));
        Assert.Null(host.ConditionalDelayCallBack(() => true, Call));
        host.DelayCallback(0, Call);
        host.Object.Active = true;
        host.DelayCallback(.05f, Call);
        host.Object.Destroy();
        run.Play(seconds: .2);
        Assert.Equal(0, calls);
    }

    [Fact]
    public void FirstSchedulerIsKeptUntilItIsDestroyed()
    {
        using var here = run.Enter();
        var first = new SceneObject("first", run.Root).Add<MethodTimeScheduler>();
        var second = new SceneObject("second", run.Root).Add<MethodTimeScheduler>();
        Assert.True(MainContainer.InjectMethodTimeScheduler(first));
        Assert.False(MainContainer.InjectMethodTimeScheduler(second));
        Assert.Same(first, MainContainer.MethodTimeScheduler);
        first.Object.Destroy();
        Assert.True(MainContainer.InjectMethodTimeScheduler(second));
    }
}
