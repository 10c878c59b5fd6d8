using System.Text;
using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>
/// Takes the place of the loudspeakers in a run that plays faster than real time. Measures the sound, and writes it into a file if there is
/// one.
/// </summary>
sealed class Recorder : IDisposable
{
    const int Channels = 2, HeaderBytes = 44;

    /// <summary>Below this volume, a tune isn't heard beside another one.</summary>
    const float AudibleGain = .05f;

    readonly Run run;
    readonly Mixer mixer;
    readonly LoudnessMeter wholeMeter = new(), musicMeter = new(), effectsMeter = new();
    readonly DistortionMeter distortionMeter = new();
    readonly BinaryWriter? wav;

    /// <summary>The samples of the present frame, left and right in turn.</summary>
    float[] samples = [];

    /// <summary>The time up to which the sound has been taken from the mixer.</summary>
    double recordedUntil;

    float peakBeforeLimiter;

    /// <summary>The lowest volume to which the limiter turned the effects down. 1 means not at all.</summary>
    float lowestLimiterGain = 1;

    double presentOverlapSeconds;

    /// <param name="file">The WAV file to write, or null to measure only.</param>
    public Recorder(Run run, string? file)
    {
        this.run = run;
        mixer = run.Get<Mixer>();
        mixer.StartMixing();
        mixer.Mixed = MeasureBeforeLimiter;
        if (file != null) wav = new(File.Create(file));
        WriteHeader(dataBytes: 0);  // Dispose writes it again with the real size. Without a file, nothing is written.
        recordedUntil = run.Clock.Real;
        run.Draw += Record;
    }

    public ListenResult Result => new(
        Lufs: Round(wholeMeter.AverageLoudness),
        MusicBelow: Round(effectsMeter.AverageLoudness - musicMeter.AverageLoudness),
        PeakDb: Round(Loudness.ToDecibels(peakBeforeLimiter)),
        MaxReductionDb: Round(-Loudness.ToDecibels(lowestLimiterGain)),
        DistortedShare: Math.Round(distortionMeter.Share, 6));

    /// <summary>The longest time for which several tunes were heard at once.</summary>
    public double LongestOverlapSeconds { get; private set; }

    /// <summary>The names of the tunes that were heard at once for the longest time.</summary>
    public string OverlappingTunes { get; private set; } = "";

    static double Round(double decibels) => Math.Round(decibels, 1) + 0;  // adding 0 turns -0 into 0

    /// <summary>Called in each frame. Takes the sound since the last frame from the mixer.</summary>
    void Record()
    {
        int sampleFrames = (int)Math.Round((run.Clock.Real - recordedUntil) * Mixer.Rate);
        double seconds = sampleFrames / (double)Mixer.Rate;
        recordedUntil += seconds;  // not set to the present time, so that the rounding evens out
        if (samples.Length != sampleFrames * Channels) samples = new float[sampleFrames * Channels];
        mixer.Fill(samples);  // meanwhile, the mixer calls MeasureBeforeLimiter
        lowestLimiterGain = Math.Min(lowestLimiterGain, mixer.LimiterGain);
        for (int i = 0; i < samples.Length; i += Channels) wholeMeter.AddSamples(samples[i], samples[i + 1]);
        distortionMeter.AddOutput(samples);
        MeasureOverlapOfTunes(seconds);
        wav?.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(samples.AsSpan()));
    }

    /// <summary>Measures for how long several tunes sound at once. They should only do so while one fades into the next.</summary>
    void MeasureOverlapOfTunes(double seconds)
    {
        var sounds = run.Get<AudioContent>().Table.Sounds;
        bool IsTune(Track track) => !track.IsEffect || sounds[track.Name].IsSong;  // songs are short melodies, played like effects
        var tunes = mixer.Tracks.Where(track => track.Gain > AudibleGain && IsTune(track)).Select(track => track.Name).ToList();
        presentOverlapSeconds = tunes.Count > 1 ? presentOverlapSeconds + seconds : 0;
        if (presentOverlapSeconds <= LongestOverlapSeconds) return;
        LongestOverlapSeconds = presentOverlapSeconds;
        OverlappingTunes = string.Join(", ", tunes);
    }

    /// <summary>Called by the mixer while music and effects are still separate.</summary>
    void MeasureBeforeLimiter(ReadOnlySpan<float> music, ReadOnlySpan<float> effects)
    {
        for (int i = 0; i < music.Length; i += Channels)
        {
            musicMeter.AddSamples(music[i], music[i + 1]);
            effectsMeter.AddSamples(effects[i], effects[i + 1]);
        }
        for (int i = 0; i < music.Length; i++) peakBeforeLimiter = Math.Max(peakBeforeLimiter, Math.Abs(music[i] + effects[i]));
        distortionMeter.AddInput(music, effects);
    }

    public void Dispose()
    {
        run.Draw -= Record;
        mixer.Mixed = null;
        if (wav == null) return;
        WriteHeader((int)wav.BaseStream.Length - HeaderBytes);
        wav.Dispose();
    }

    /// <summary>Writes the header of a WAV file whose samples are floats, like those of the mixer.</summary>
    /// <param name="dataBytes">The size of all samples. It is only known at the end, so the header is written again then.</param>
    void WriteHeader(int dataBytes)
    {
        if (wav == null) return;
        const short FloatFormat = 3, SampleBytes = sizeof(float);
        wav.Seek(0, SeekOrigin.Begin);
        wav.Write(Encoding.ASCII.GetBytes("RIFF"));
        wav.Write(HeaderBytes - 8 + dataBytes);  // the size of all that follows
        wav.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        wav.Write(16);  // the size of the following six values
        wav.Write(FloatFormat);
        wav.Write((short)Channels);
        wav.Write(Mixer.Rate);
        wav.Write(Mixer.Rate * Channels * SampleBytes);  // bytes a second
        wav.Write((short)(Channels * SampleBytes));  // bytes a frame
        wav.Write((short)(8 * SampleBytes));  // bits a sample
        wav.Write(Encoding.ASCII.GetBytes("data"));
        wav.Write(dataBytes);
    }
}
