using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes the sound of one thing that is struck, blown or rubbed. Each note comes out with a highest peak of 1.</summary>
abstract class Voice
{
    static readonly Dictionary<string, Voice> all = new()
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

    public static IEnumerable<string> Names => all.Keys;
    public static Voice? Of(string name) => all.GetValueOrDefault(name);

    /// <summary>Sounds only as long as somebody plays it; the others are struck and ring.</summary>
    public virtual bool IsHeld => false;

    /// <summary>Can follow a pitch that bends.</summary>
    public virtual bool Bends => true;

    /// <summary>Seconds that a held note takes to leave.</summary>
    public virtual double Release => 0;

    public float[] Play(Note note)
    {
        float[] sound = new float[note.Frames];
        Make(note, sound);
        float peak = 0;
        foreach (float x in sound) peak = Math.Max(peak, Math.Abs(x));
        if (peak > 0)
            foreach (ref float x in sound.AsSpan()) x /= peak;
        return sound;
    }

    protected abstract void Make(Note note, float[] sound);

    /// <summary>A soft start and an end without a click.</summary>
    protected static void Shape(float[] sound, double attack, double release = .004)
    {
        int up = Math.Clamp((int)(attack * Mixer.Rate), 1, sound.Length), down = Math.Clamp((int)(release * Mixer.Rate), 1, sound.Length);
        for (int i = 0; i < up; i++) sound[i] *= Rise(i / (float)up);
        for (int i = 0; i < down; i++) sound[^(i + 1)] *= Rise(i / (float)down);
    }

    static float Rise(float part) => part * part * (3 - 2 * part);
}
