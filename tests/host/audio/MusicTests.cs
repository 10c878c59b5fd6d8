namespace Wemble.Tests.Host.Audio;

public class MusicTests
{
    [Fact]
    public void TuneContinuesWhereItWasStopped()
    {
        using var run = new Run(new() { Strict = true });
        var tune = run.Get<Music>().Of("map");
        tune.Play();
        run.Play(seconds: 10);
        tune.Stop();
        run.Play(seconds: 5);
        Assert.False(tune.IsPlaying);
        tune.Play();
        Assert.Equal(10, tune.Position, 1e-6);
        tune.Play(fromStart: true);
        Assert.Equal(0, tune.Position);
    }

    [Fact]
    public void TuneThatStartsAgainDuringItsFadeOutKeepsPlaying()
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

    [Fact]
    public void TuneContinuesSilentlyWhileMusicIsSwitchedOff()
    {
        using var run = new Run(new() { Strict = true });
        var mixer = run.Get<Mixer>();
        mixer.StartMixing();
        var tune = run.Get<Music>().Of("map");
        run.Play(() => run.Get<AudioContent>().LoadTune("map"));
        tune.Play();
        run.Play(seconds: 3);
        Assert.InRange(Loudest(mixer), .01f, 1);
        run.Get<Music>().On = false;
        run.Play(seconds: 3);
        Loudest(mixer);  // the tune fades out first, so that no click is heard
        Assert.Equal(0, Loudest(mixer));
        run.Get<Music>().On = true;
        run.Play(seconds: 1);
        Assert.InRange(Loudest(mixer), .01f, 1);
        Assert.Equal(7, tune.Position, 1e-6);
    }

    [Fact]
    public void TuneIsSilentAsLongAsASongLasts()
    {
        using var run = new Run(new() { Strict = true });
        var music = run.Get<Music>();
        double seconds = run.Get<AudioContent>().Table.Sounds["SANTUR"].Recordings[0].Seconds;
        run.Get<Sounds>().Play("SANTUR");
        run.Play(seconds: 1);
        Assert.Equal(0, music.VolumeBesideSong);
        run.Play(seconds - 2.5);
        Assert.Equal(0, music.VolumeBesideSong);
        run.Play(seconds: 2);
        Assert.Equal(1, music.VolumeBesideSong);

        run.Get<Sounds>().Play("SANTUR");
        run.Play(seconds: 2);
        music.EndSong();
        run.Play(seconds: 2);
        Assert.Equal(1, music.VolumeBesideSong);
    }

    [Fact]
    public void ASecondSongEndsTheFirst()
    {
        using var run = new Run(new() { Strict = true });
        var mixer = run.Get<Mixer>();
        mixer.StartMixing();
        run.Draw += () => mixer.Fill(new float[1600]);
        run.Get<Sounds>().Play("SANTUR");
        run.Play(seconds: 2);
        run.Get<Sounds>().Play("SONG_CLIP_1");
        run.Play(seconds: 1);
        Assert.Equal("SONG_CLIP_1", Assert.Single(mixer.Tracks).Name);
    }

    static float Loudest(Mixer mixer)
    {
        float[] stereo = new float[48_000];
        mixer.Fill(stereo);
        return stereo.Max(Math.Abs);
    }
}
