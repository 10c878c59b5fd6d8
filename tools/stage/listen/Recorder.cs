using System.Text;
using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>Stands for the loudspeakers of a run that plays faster than real time, and measures what they would give out.</summary>
sealed class Recorder : IDisposable
{
    const int Channels = 2, HeaderBytes = 44;
    const float Heard = .05f;

    readonly Run run;
    readonly Mixer mixer;
    readonly LoudnessMeter whole = new(), music = new(), effects = new();
    readonly BentSamples bent = new();
    readonly BinaryWriter? wav;
    float[] heard = [];
    double until;
    float peak, grip = 1;

    /// <param name="file">Null: only measured.</param>
    public Recorder(Run run, string? file)
    {
        this.run = run;
        mixer = run.Get<Mixer>();
        mixer.Listen();
        mixer.Mixed = Measure;
        if (file != null) wav = new(File.Create(file));
        WriteHeader(0);
        until = run.Clock.Real;
        run.Draw += Record;
    }

    public ListenResult Result => new(
        Round(whole.OfWholePiece), Round(effects.OfWholePiece - music.OfWholePiece), Round(Loudness.ToDecibels(peak)), Round(-Loudness.ToDecibels(grip)), Math.Round(bent.Share, 6));

    /// <summary>The longest time that two pieces of music were heard at once.</summary>
    public double SecondsTogether { get; private set; }
    public string Together { get; private set; } = "";
    double together;

    static double Round(double decibels) => Math.Round(decibels, 1) + 0;  // no -0

    void Record()
    {
        int frames = (int)Math.Round((run.Clock.Real - until) * Mixer.Rate);
        until += frames / (double)Mixer.Rate;
        if (heard.Length != frames * Channels) heard = new float[frames * Channels];
        mixer.Fill(heard);
        grip = Math.Min(grip, mixer.Grip);
        for (int i = 0; i < heard.Length; i += Channels) whole.AddSamples(heard[i], heard[i + 1]);
        bent.Hear(heard);
        WatchTunes(frames / (double)Mixer.Rate);
        wav?.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(heard.AsSpan()));
    }

    void WatchTunes(double seconds)
    {
        var songs = run.Get<AudioContent>().Table.Sounds;
        var playing = mixer.Tracks.Where(track => track.Gain > Heard && (!track.IsEffect || songs[track.Name].IsSong)).Select(track => track.Name).ToList();
        together = playing.Count > 1 ? together + seconds : 0;
        if (together > SecondsTogether) (SecondsTogether, Together) = (together, string.Join(", ", playing));
    }

    void Measure(ReadOnlySpan<float> musicAlone, ReadOnlySpan<float> effectsAlone)
    {
        for (int i = 0; i < musicAlone.Length; i += Channels)
        {
            music.AddSamples(musicAlone[i], musicAlone[i + 1]);
            effects.AddSamples(effectsAlone[i], effectsAlone[i + 1]);
        }
        for (int i = 0; i < musicAlone.Length; i++) peak = Math.Max(peak, Math.Abs(musicAlone[i] + effectsAlone[i]));
        bent.Expect(musicAlone, effectsAlone);
    }

    public void Dispose()
    {
        run.Draw -= Record;
        mixer.Mixed = null;
        if (wav == null) return;
        WriteHeader((int)wav.BaseStream.Length - HeaderBytes);
        wav.Dispose();
    }

    /// <summary>Samples are floats, as the mixer gives them.</summary>
    void WriteHeader(int bytes)
    {
        if (wav == null) return;
        const short Floats = 3, SampleBytes = sizeof(float);
        wav.Seek(0, SeekOrigin.Begin);
        wav.Write(Encoding.ASCII.GetBytes("RIFF"));
        wav.Write(HeaderBytes - 8 + bytes);
        wav.Write(Encoding.ASCII.GetBytes("WAVEfmt "));
        wav.Write(16);
        wav.Write(Floats);
        wav.Write((short)Channels);
        wav.Write(Mixer.Rate);
        wav.Write(Mixer.Rate * Channels * SampleBytes);
        wav.Write((short)(Channels * SampleBytes));
        wav.Write((short)(8 * SampleBytes));
        wav.Write(Encoding.ASCII.GetBytes("data"));
        wav.Write(bytes);
    }
}
