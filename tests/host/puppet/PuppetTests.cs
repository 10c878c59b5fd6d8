/*
 * Checks when a puppet's animations start, reach their events, complete and end. The constructor
 * registers a lamp with three short animations and writes each report with its time into heard, so
 * a test plays something, lets the Run's clock advance and compares the list. The order of the
 * entries counts as much as their times.
 */
namespace Wemble.Tests.Host.Puppets;

public sealed class PuppetTests : IDisposable
{
    readonly Run run = new(new() { Strict = true });
    readonly List<string> heard = [];
    readonly Puppet lamp;

    public PuppetTests()
    {
        // The idle animation lasts 1 second and loops, tap lasts .5 with an event at .2 and leads
        // to idle, and break lasts .25 with nothing after it.
        run.Get<PuppetLibrary>().Add(new PuppetData("lamp",
        [
            new("idle", 1, Loops: true),
            new("tap", .5, NextAnimation: "idle") { Marks = [new(.2, MarkKind.Event, "rung")] },
            new("break", .25),
        ]));
        lamp = new SceneObject("lamp", run.Root).Add(new Puppet("lamp"));
        // Completed means that the animation reached its last moment, which a loop does in each
        // round. Ended means that it is over, be it finished or replaced.
        lamp.Completed += playback => heard.Add($"{playback.Name} complete {Now}");
        lamp.Ended += playback => heard.Add($"{playback.Name} end {Now}");
        lamp.EventReached += (playback, name) => heard.Add($"{playback.Name} {name} {Now}");
    }

    string Now => run.Clock.Time.ToString("0.0#");

    public void Dispose() => run.Dispose();

    [Fact]
    public void AnimationReportsItsEventsAndItsEndAndStartsTheNextOne()
    {
        lamp.Play("tap");
        run.Play(seconds: 1.6);
        // The tap ends at .5 and idle follows at once, so its first round is complete at 1.5. As a
        // loop it goes on and reports no end.
        Assert.Equal(["tap rung 0.2", "tap complete 0.5", "tap end 0.5", "idle complete 1.5"], heard);
        Assert.Equal("idle", lamp.CurrentAnimation()!.Name);
    }

    [Fact]
    public void ReplacedAnimationEndsAtOnce()
    {
        var first = lamp.Play("tap");
        run.Play(seconds: .1);
        lamp.Play("break").OnEnd(() => lamp.Play("idle"));
        Assert.True(first.IsOver);
        // The replaced animation reports its end without being complete, already during the call
        // of Play and before the clock moves on.
        Assert.Equal(["tap end 0.1"], heard);
        run.Play(seconds: .3);
        // The break runs from .1 to .35, so its OnEnd has started idle by .4.
        Assert.Equal("idle", lamp.CurrentAnimation()!.Name);
    }

    [Fact]
    public void QueuedAnimationsWaitForTheEndOrForTheirDelay()
    {
        lamp.Play("idle", loop: false);
        // The delay counts from the start of idle and cuts it off at .5, so idle has no
        // completion. The last entry has no delay and waits for the end of break at .75.
        lamp.QueueWithDelay("break", delay: .5);
        lamp.Queue("idle");
        run.Play(seconds: 2);
        Assert.Equal(["idle end 0.5", "break complete 0.75", "break end 0.75", "idle complete 1.75"], heard);
    }

    [Fact]
    public void AnimationPausesWhileItsObjectIsInactiveAndFollowsItsRate()
    {
        lamp.Play("tap");
        run.Play(seconds: .1);
        lamp.Object.Active = false;
        run.Play(seconds: 3);
        lamp.Object.Active = true;
        lamp.Rate = .5;
        run.Play(seconds: .3);
        // The tap is at .1 when it pauses, until 3.1. The remaining .1 up to the event takes .2 at
        // half rate, which gives 3.3.
        Assert.Equal(["tap rung 3.3"], heard);
    }

    [Fact]
    public void SettingTheSameRateInEachFrameDoesNotSpeedItUp()
    {
        lamp.Play("tap");
        run.Play(seconds: .1);
        // Twelve frames are .2 seconds, in which half rate covers the .1 still missing to the
        // event. It is due at .3 if setting an equal rate changes nothing.
        for (int frame = 0; frame < 12; frame++)
        {
            lamp.Rate = .5;
            run.Play(seconds: 1 / 60.0);
        }
        Assert.Equal(["tap rung 0.3"], heard);
    }

    [Fact]
    public void MissingPuppetsAndAnimationsAreLoggedOnceAndStillEnd()
    {
        var ghost = new SceneObject("ghost", run.Root).Add(new Puppet("ghost"));
        int ends = 0;
        ghost.Play("boo").OnEnd(() => ends++);
        lamp.Play("fly").OnEnd(() => ends++);
        ghost.Play("boo").OnEnd(() => ends++);
        run.Play(seconds: .4);
        // Something missing still ends, so code that waits for OnEnd goes on. Three calls give
        // three ends but two log entries, as the second ghost call repeats the first.
        Assert.Equal(3, ends);
        Assert.Equal(["There is no puppet 'ghost'.", "Puppet 'lamp' has no animation 'fly'; it has idle, tap, break."], run.Log);
    }

    [Fact]
    public void AnimationOfADestroyedPuppetIsOver()
    {
        var playback = lamp.Play("tap");
        lamp.Object.Destroy();
        run.Step();
        Assert.True(playback.IsOver);
    }
}
