namespace Wemble.Tests.Host.Audio;

public class SoundsTests
{
    static Run NewRun(params SoundEntry[] sounds)
    {
        var run = new Run(new() { Strict = true });
        foreach (var sound in sounds) run.Get<AudioContent>().Table.Sounds[sound.Name] = sound;
        return run;
    }

    static Recording[] Recordings(int count) => [.. Enumerable.Range(0, count).Select(i => new Recording(0, 0, i, RecordingForm.Mono))];

    [Fact]
    public void AMissingSoundIsOneLineInTheLog()
    {
        using var run = NewRun();
        for (int i = 0; i < 3; i++) run.Get<Sounds>().Play("nobody made it");
        Assert.Single(run.Log);
    }

    [Fact]
    public void ASoundIsHeardAtItsFirstCall()
    {
        using var run = NewRun();
        var mixer = run.Get<Mixer>();
        mixer.Listen();
        run.Get<Sounds>().Play("COINS");
        var samples = new float[Mixer.Rate / 5];
        mixer.Fill(samples);
        Assert.True(samples.Max() > .05f);
    }

    [Fact]
    public void ACallTooSoonAfterTheLastIsDropped()
    {
        using var run = NewRun(new SoundEntry("tick") { Gap = .1, Recordings = Recordings(1) });
        int heard = 0;
        run.Get<Sounds>().Played += _ => heard++;
        for (int frame = 0; frame < 60; frame++)
        {
            run.Get<Sounds>().Play("tick");
            run.Step();
        }
        Assert.InRange(heard, 8, 10);
    }

    [Theory]
    [InlineData(0, "3 3 1")]      // the caller names the step, at most the last
    [InlineData(.5, "1 2 1")]     // a quick second call climbs, a late third begins anew
    public void ASoundWithAScaleClimbs(double climbs, string expected)
    {
        var ladder = new Ladder(new("bell") { Steps = 3, Takes = 2, Climbs = climbs, Recordings = Recordings(6) });
        (double Time, int Rise)[] calls = [(0, 7), (.2, 3), (5, 1)];
        var steps = calls.Select(call => ladder.Next(call.Time, call.Rise)!.Value.Frames / 2 + 1);
        Assert.Equal(expected, string.Join(' ', steps));
    }
}
