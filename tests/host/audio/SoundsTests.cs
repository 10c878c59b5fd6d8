/*
 * Checks how played sounds become audible, and which recording a call gets. The first three tests
 * go through a whole Run: Play is called on its Sounds, and the result is read from the log, from
 * mixed samples or from the Played event. The last two ask a RecordingChooser directly with
 * made-up times, so no clock or mixer takes part.
 */
namespace Wemble.Tests.Host.Audio;

public class SoundsTests
{
    static Run NewRun(params SoundEntry[] sounds)
    {
        var run = new Run(new() { Strict = true });
        foreach (var sound in sounds) run.Get<AudioContent>().Table.Sounds[sound.Name] = sound;
        return run;
    }

    /// <summary>
    /// Each recording carries its index as Frames, so a test can tell from the answer which one was
    /// chosen.
    /// </summary>
    static Recording[] Recordings(int count) => [.. Enumerable.Range(0, count).Select(i => new Recording(0, 0, i, RecordingForm.Mono))];

    [Fact]
    public void MissingSoundIsLoggedOnce()
    {
        using var run = NewRun();
        for (int i = 0; i < 3; i++) run.Get<Sounds>().Play("nobody made it");
        Assert.Single(run.Log);
    }

    [Fact]
    public void SoundIsHeardAtItsFirstCall()
    {
        using var run = NewRun();
        var mixer = run.Get<Mixer>();
        mixer.StartMixing();
        run.Get<Sounds>().Play("COINS");
        // The first buffer filled after the call must hold the sound, so a Play that left it for a
        // later Fill would fail.
        var samples = new float[Mixer.Rate / 5];
        mixer.Fill(samples);
        Assert.True(samples.Max() > .05f);
    }

    [Fact]
    public void SoundThatIsPlayedAgainTooSoonIsDropped()
    {
        using var run = NewRun(new SoundEntry("tick") { Gap = .1, Recordings = Recordings(1) });
        int heard = 0;
        run.Get<Sounds>().Played += _ => heard++;
        // Play is called in all 60 frames; if Gap were ignored, heard would be 60.
        for (int frame = 0; frame < 60; frame++)
        {
            run.Get<Sounds>().Play("tick");
            run.Step();
        }
        Assert.InRange(heard, 8, 10);
    }

    [Theory]
    [InlineData(0, "3 3 1")]      // the caller names the pitch, at most the highest
    [InlineData(.5, "1 2 1")]     // a quick second call gets the next pitch, a late third one the first again
    public void SoundWithSeveralPitchesRisesWithQuickCalls(double climbs, string expected)
    {
        var bell = new SoundEntry("bell") { PitchCount = 3, TakesPerPitch = 2, RiseSeconds = climbs, Recordings = Recordings(6) };
        var chooser = new RecordingChooser(bell);
        (double Time, int Pitch)[] calls = [(0, 7), (.2, 3), (5, 1)];
        // Six recordings are three pitches of two takes: Frames 0 and 1 give pitch 1, 2 and 3 give
        // 2, 4 and 5 give 3. The take may therefore vary without changing the result.
        var pitches = calls.Select(call => chooser.Next(call.Time, call.Pitch, out _)!.Value.Frames / 2 + 1);
        Assert.Equal(expected, string.Join(' ', pitches));
    }

    [Fact]
    public void CallsAtTheSameTimeArePlayedOneAfterAnotherUpAndDownTheScale()
    {
        var sound = new SoundEntry("bell") { PitchCount = 3, RiseSeconds = .5, Gap = .1, MaxWaitingCalls = 5, Recordings = Recordings(3) };
        var chooser = new RecordingChooser(sound);
        var heard = new List<string>();
        // Of 18 calls at time 7, one sounds at once and five wait, each .1 longer than the one
        // before. The other twelve get null and add nothing.
        for (int call = 0; call < 18; call++)
            if (chooser.Next(time: 7, pitch: 1, out double wait) is { } bell) heard.Add($"{bell.Frames + 1} at {wait:0.0}");
        Assert.Equal(["1 at 0.0", "2 at 0.1", "3 at 0.2", "2 at 0.3", "1 at 0.4", "2 at 0.5"], heard);
    }
}
