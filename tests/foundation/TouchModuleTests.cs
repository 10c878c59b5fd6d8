using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Foundation;

public class TouchModuleTests : InsideRun
{
    sealed class Listener : Component, IPinchHandler, ISingleFingerHandler
    {
        public List<string> Heard { get; } = [];

        public void OnPinchStart() => Heard.Add("start");
        public void OnPinchEnd() => Heard.Add("end");
        public void OnPinchZoom(float delta) => Heard.Add($"zoom {delta}");
        public void OnSingleFingerDown(Vector2 position) => Heard.Add($"down {position.X}");
        public void OnSingleFingerUp(Vector2 position) => Heard.Add($"up {position.X}");
        public void OnSingleFingerDrag(Vector2 delta) => Heard.Add($"drag {delta.X}");
    }

    readonly Listener listener = new();
    readonly Touch touch;

    public TouchModuleTests()
    {
        touch = Run.Get<Touch>();
    }

    void Watch(Component module) => Run.Root.Make("view", o =>
    {
        o.Add(new Camera());
        o.Add(listener);
        o.Add(module);
    });

    void Play(params string[] steps)
    {
        foreach (string step in steps)
        {
            int finger = step[1] - '0';
            var at = new Vector2(step.Length > 2 ? int.Parse(step[3..]) : 0, 500);
            if (step[0] == '+') touch.Press(finger, at);
            else if (step[0] == '-') touch.Release(finger, at);
            else touch.Move(finger, at);
            Run.Step();
        }
    }

    [Fact]
    public void PinchNeedsTwoFingersAndTheNextOneStartsOnlyAfterAllWereLifted()
    {
        Watch(new PinchInputModule());
        Play("+1 100", "+2 300", ">2 350", "+3 900", ">1 90", "-3 900", "-1 90", "+4 500", ">4 600", "-4 600", "-2 350");
        Assert.Equal(["start", "zoom 50", "end"], listener.Heard.Where(h => h != "zoom 0"));
        listener.Heard.Clear();
        Play("+1 100", "+2 300", "-2 300", "-1 100");
        Assert.Equal("start", listener.Heard[0]);
        Assert.Equal("end", listener.Heard[^1]);
    }

    [Fact]
    public void SecondFingerStopsTheDragOfTheFirst()
    {
        Watch(new SingleFingerInputModule());
        Play("+1 100", ">1 130", "+2 300", ">1 150", "-2 300", ">1 160", "-1 160");
        Assert.Equal(["down 100", "drag 30", "drag 10", "up 160"], listener.Heard.Where(h => h != "drag 0"));
    }

    sealed class Inbox(Action refreshed) : View
    {
        public Block Sign { get; private set; } = null!;

        protected override Component Build()
        {
            var sign = Text("new");
            Sign = sign.Object.Add(new Block());
            var list = Scroll(Space(300, 2000)).Size(400, 600);
            list.Object.Add(new RefreshRequestDetectorScrollViewFromTop(list, Sign)).Setup(refreshed);
            return Layers(list, sign);
        }
    }

    [Theory]
    [InlineData(30, false)]
    [InlineData(300, true)]
    public void AListThatIsPulledFarEnoughIsReloaded(int pull, bool isRefreshed)
    {
        int refreshed = 0;
        var inbox = Canvas.InFrontOf(Run.Root.Make("camera", o => o.Add(new Camera())).Find<Camera>()!).Open(new Inbox(() => refreshed++));
        Run.Step();
        touch.Press(0, new(960, 400));
        for (int i = 1; i <= 10; i++)
        {
            touch.Move(0, new(960, 400 + pull * i / 10));
            Run.Step();
        }
        Assert.Equal(isRefreshed, inbox.Sign.Alpha > .9f);
        touch.Release(0, new(960, 400 + pull));
        Run.Step();
        Assert.Equal((isRefreshed ? 1 : 0, 0f), (refreshed, inbox.Sign.Alpha));
    }
}
