using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Plays the notes of a tune, each a little uneven, as if by hand. Then it adds reverb and brings the tune to the wanted loudness.
/// </summary>
sealed class TuneMaker
{
    /// <summary>
    /// How many versions of each struck note are made. They are used in random order, so that repeated notes don't sound the same.
    /// </summary>
    const int NoteVariants = 3;
    const double TremoloNoteSeconds = .085;

    /// <summary>The time in which the last notes of a tune that doesn't loop may ring out.</summary>
    const double TailSeconds = 4;

    readonly Score score;
    readonly StereoBuffer output, reverbInput;
    readonly Dictionary<(Musician, int Cents, int Frames, int Force, int Variant), float[]> madeNotes = [];
    StableRandom random;

    public TuneMaker(Score score)
    {
        this.score = score;
        int frames = FrameAt(score.Seconds + (score.Loops ? 0 : TailSeconds));
        output = new(frames);
        reverbInput = new(frames);
        random = new(StableRandom.SeedFrom(score.Name));
    }

    static int FrameAt(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    /// <param name="peakReduction">By how many decibels the highest peak was lowered.</param>
    public StereoBuffer Make(out double peakReduction)
    {
        foreach (var (musician, notes) in score.Parts)
        {
            foreach (var note in notes) Play(musician, note);
        }
        new Reverb(score.ReverbSize).AddTo(output, reverbInput, gain: .4, score.Loops);

        // Tunes that don't loop are short melodies, like the one for a won level. Their loudest moment is measured, as for sounds.
        Func<StereoBuffer, double> measure = score.Loops ? Loudness.OfWholePiece : Loudness.OfLoudestMoment;
        Leveller.SetLoudness(output, score.Loudness, measure, out peakReduction);
        if (!score.Loops) output.TrimEnd();
        return output;
    }

    /// <summary>Plays a note or a chord.</summary>
    void Play(Musician musician, WrittenNote note)
    {
        double start = note.Start * score.StepSeconds;
        double seconds = note.Length * score.StepSeconds;
        double accent = note.Start % score.StepsInBar == 0 ? 1 : 0;  // the first note of a bar is a little louder
        double randomGain = random.NextSigned() * 1.2;
        double gain = musician.Gain + note.Gain + note.Force * 4.5 + randomGain + accent;  // all in decibels
        start += random.NextSigned() * .005;  // a little early or late, as if played by hand
        if (note.GraceNote != null)
        {
            AddNote(musician, note.GraceNote.Value, start, seconds: .09, note.Force, gain - 4);
            start += .07;  // the main note begins just before the grace note ends
        }
        foreach (double pitch in note.Pitches)
        {
            if (note.IsTremolo) PlayTremolo(musician, pitch, start, seconds, note.Force, gain);
            else AddNote(musician, pitch, start, seconds, note.Force, gain);

            // The strings of a chord are struck one after the other.
            if (note.Pitches.Length > 1 && !musician.Voice.IsSustained) start += .012;
        }
    }

    /// <summary>
    /// Repeats a note very quickly, with light strokes after the first. Voices that are sung or blown alternate with the next higher note
    /// of the scale instead.
    /// </summary>
    /// <param name="gain">In decibels.</param>
    void PlayTremolo(Musician musician, double pitch, double start, double seconds, int force, double gain)
    {
        int count = Math.Max(2, (int)(seconds / TremoloNoteSeconds));
        for (int i = 0; i < count; i++)
        {
            bool isUpperNote = musician.Voice.IsSustained && i % 2 == 1;
            double notePitch = isUpperNote ? score.Scale.Transpose(pitch, 1) : pitch;
            double gainChange = i == 0 ? 0 : -5 + 2 * Math.Sin(Math.PI * i / count);  // the light strokes are loudest in the middle
            double noteStart = start + i * seconds / count + random.NextSigned() * .004;
            double secondsToNextNote = seconds / count;
            bool isLast = i == count - 1;
            // Each note but the last overlaps the next one a little, so that there is no gap between them.
            double noteSeconds = isLast ? TremoloNoteSeconds : secondsToNextNote * 1.2;
            AddNote(musician, notePitch, noteStart, noteSeconds, force, gain + gainChange);
        }
    }

    /// <summary>Adds a note to the tune, and to the sound that gets reverb later.</summary>
    void AddNote(Musician musician, double pitch, double start, double seconds, int force, double gain)
    {
        float[] samples = GetNote(musician, pitch, seconds, force);
        // The "pitch" of a drum is the number of its stroke. Number 3, a snap of the fingers, is quieter than the others.
        bool isSnap = musician.IsDrum && pitch == 3;
        double factor = Loudness.ToFactor(gain + (isSnap ? -5 : 0));
        int frame = FrameAt(start);
        if (!score.Loops) frame = Math.Max(0, frame);  // in a loop, a note may begin before the start
        output.Add(samples, frame, factor, musician.Pan, score.Loops);
        reverbInput.Add(samples, frame, factor * musician.Reverb, musician.Pan, score.Loops);
    }

    /// <summary>Makes a note. Equal notes are made only once for each variant.</summary>
    float[] GetNote(Musician musician, double pitch, double seconds, int force)
    {
        int frames = FramesOf(musician, seconds);
        int variant = musician.Voice.IsSustained ? 0 : DrawVariant();  // notes that are sung or blown have only one
        int cents = (int)Math.Round(1200 * Math.Log2(pitch));  // equal pitches can differ by a rounding error in Hertz
        var key = (musician, cents, frames, force, variant);
        if (madeNotes.TryGetValue(key, out float[]? known)) return known;
        float[] samples = MakeNote(musician, pitch, frames, force, variant);
        madeNotes[key] = samples;
        return samples;
    }

    int DrawVariant()
    {
        float number = random.NextSigned() + 1;  // from 0 to 2
        return (int)(number * NoteVariants / 2) % NoteVariants;
    }

    /// <summary>How many frames a note of this written length sounds. Struck notes ring on, unless the musician stops them.</summary>
    static int FramesOf(Musician musician, double seconds)
    {
        // A sung or blown note fades out mostly after its written end.
        if (musician.Voice.IsSustained) return FrameAt(seconds + musician.Voice.ReleaseSeconds * .7);
        int ringFrames = FrameAt(musician.RingSeconds);
        return musician.StopDelay == null ? ringFrames : Math.Min(ringFrames, FrameAt(seconds + musician.StopDelay.Value));
    }

    static float[] MakeNote(Musician musician, double pitch, int frames, int force, int variant)
    {
        // Loud notes are brighter than soft ones, and the variants differ a little.
        double brightness = Math.Clamp(musician.Brightness + .12 * force + .04 * (variant - 1), 0, 1);
        if (musician.IsDrum)
        {
            int stroke = (int)pitch;  // a drum has no pitches: the number says how it is struck
            return MakeDrumStroke(musician, stroke, brightness, variant);
        }
        double hertz = pitch * Math.Pow(2, musician.Octave);
        double seconds = musician.Voice.IsSustained ? frames / (double)Mixer.Rate : musician.RingSeconds;
        float[] samples = musician.Voice.Play(new(hertz, seconds) { Brightness = brightness, Vowels = musician.Vowels, Seed = variant });
        return frames < samples.Length ? StopAfter(samples, frames) : samples;
    }

    static float[] MakeDrumStroke(Musician musician, int stroke, double brightness, int variant)
    {
        var (hertz, seconds) = stroke switch
        {
            1 => (76, .42),   // deep, in the middle of the skin
            2 => (310, .13),  // on the rim
            _ => (470, .07),  // a snap of the fingers
        };
        return musician.Voice.Play(new(hertz, seconds) { Brightness = brightness, Seed = variant });
    }

    /// <summary>Ends a ringing note early with a short fade, as if a hand stopped the string.</summary>
    static float[] StopAfter(float[] samples, int frames)
    {
        float[] stopped = samples[..frames];
        int fadeFrames = Math.Min(frames, FrameAt(.09));
        for (int i = 0; i < fadeFrames; i++) stopped[^(i + 1)] *= Voice.Smooth(i / (float)fadeFrames);
        return stopped;
    }
}
