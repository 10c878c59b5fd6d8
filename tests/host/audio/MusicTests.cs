using Wemble.Host;

namespace Wemble.Tests.Host.Audio;

public class MusicTests
{
    [Fact]
    public void ATuneGoesOnWhereStopWasCalled()
    {
        using var run = new Run(new() { Strict = true });
        var tune = run.Get<Music>().Of("map");
        tune.Play();
        run.Play(seconds: 10);
        tune.Stop();
        run.Play(seconds: 5);
        Assert.False(tune.IsPlaying);
        tune.Play();
        Assert.Equal(10, tune.Place, 1e-6);
        tune.Play(fromStart: true);
        Assert.Equal(0, tune.Place);
    }

    [Fact]
    public void AStopThatIsStillFadingDoesNotSilenceWhatStartsAfterIt()
    {
        using var run = new Run(new() { Strict = true });
        var tune = run.Get<Music>().Of("map");
        tune.Play(volume: .8f);
        run.Play(seconds: 2);
        tune.Stop();
        run.Play(seconds: .3);
        tune.Play(volume: .8f);
        run.Play(seconds: 2);
        Assert.True(tune.IsPlaying);
        Assert.Equal(.8f, tune.Volume);
    }
}
