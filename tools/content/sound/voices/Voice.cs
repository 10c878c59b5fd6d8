using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>An instrument, animal or thing that can play notes. The highest peak of each note is 1.</summary>
abstract class Voice
{
    static readonly Dictionary<string, Voice> voices = new()
    {
        ["pop"] = new Pop(),
        ["bell"] = new Bell(),
        ["glass"] = new Glass(),
        ["wood"] = new Wood(),
        ["string"] = new StruckString(),
        ["lute"] = new Lute(),
        ["pad"] = new Pad(),
        ["flute"] = new Flute(),
        ["drum"] = new Drum(),
        ["noise"] = new Noise(),
        ["whoosh"] = new Whoosh(),
        ["throat"] = new Throat(),
    };

    public static IEnumerable<string> Names => voices.Keys;

    /// <summary>Returns null if there is no voice of this name.</summary>
    public static Voice? Find(string name) => voices.GetValueOrDefault(name);

    /// <summary>Whether a note sounds only as long as it is played, like that of a flute. Other voices are struck and ring.</summary>
    public virtual bool IsSustained => false;

    /// <summary>Whether the pitch can change within a note.</summary>
    public virtual bool CanGlide => true;

    /// <summary>How long a sustained note takes to fade out.</summary>
    public virtual double ReleaseSeconds => 0;

    public float[] Play(Note note)
    {
        float[] samples = new float[note.Frames];
        Synthesize(note, samples);

        // Make the highest peak 1.
        float peak = 0;
        foreach (float sample in samples) peak = Math.Max(peak, Math.Abs(sample));
        if (peak > 0)
        {
            foreach (ref float sample in samples.AsSpan()) sample /= peak;
        }
        return samples;
    }

    /// <summary>Fills the array, which contains only zeros, with the sound of the note.</summary>
    protected abstract void Synthesize(Note note, float[] samples);

    /// <summary>Fades the sound in and out, so that no click is heard at its ends.</summary>
    protected static void Fade(float[] samples, double attackSeconds, double releaseSeconds)
    {
        int attackFrames = Math.Clamp((int)(attackSeconds * Mixer.Rate), 1, samples.Length);
        int releaseFrames = Math.Clamp((int)(releaseSeconds * Mixer.Rate), 1, samples.Length);
        for (int i = 0; i < attackFrames; i++) samples[i] *= Smooth(i / (float)attackFrames);
        for (int i = 0; i < releaseFrames; i++) samples[^(i + 1)] *= Smooth(i / (float)releaseFrames);
    }

    /// <summary>Goes from 0 to 1 like its argument, but begins and ends gently.</summary>
    public static float Smooth(float part) => part * part * (3 - 2 * part);
}
