using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes one recording of a sound. A <see cref="Recipe"/> has several pitches, and several takes of each.</summary>
/// <param name="pitchIndex">0 for the lowest pitch of the sound. Each further pitch is one step of the scale higher.</param>
/// <param name="takeIndex">The takes of a pitch differ a little, so that repeated sounds don't seem mechanical.</param>
sealed class SoundMaker(Recipe recipe, int pitchIndex, int takeIndex)
{
    readonly List<(float[] Samples, double Start, double Gain, double Pan)> notes = [];
    StableRandom random = new(StableRandom.SeedFrom($"{recipe.Name}.{pitchIndex}.{takeIndex}"));
    int nextNoteSeed = StableRandom.SeedFrom($"{recipe.Name}/{takeIndex}");  // without the pitch, so that all pitches sound alike

    /// <summary>Mixes the notes of all layers, and gives the recording the loudness that the recipe asks for.</summary>
    /// <param name="peakReduction">By how many decibels the highest peak was lowered. With high values the sound is distorted.</param>
    public StereoBuffer Make(out double peakReduction)
    {
        foreach (var layer in recipe.Layers) AddNotes(layer);
        var buffer = new StereoBuffer(notes.Max(note => FrameAt(note.Start) + note.Samples.Length));
        foreach (var (samples, start, gain, pan) in notes) buffer.Add(samples, FrameAt(start), gain, pan);
        if (recipe.Reverb > 0) buffer = WithReverb(buffer);

        // Each sound is recorded at several pitches. The higher ones can be louder.
        double loudness = recipe.Loudness + recipe.GainPerPitch * pitchIndex;
        Leveller.SetLoudness(buffer, loudness, Loudness.OfLoudestMoment, out peakReduction);
        buffer.TrimEnd();
        return buffer;
    }

    static int FrameAt(double seconds) => (int)Math.Round(seconds * Mixer.Rate);

    /// <summary>Adds the notes of a layer. They differ a little from each other and from take to take, as if played by hand.</summary>
    void AddNotes(Layer layer)
    {
        const double MaxTakeGain = .8, MaxNoteLoss = 5;  // in decibels, like all gains
        double takeGain = takeIndex == 0 ? 0 : MaxTakeGain * random.NextSigned();  // the first take is as loud as written
        double takeCents = layer.RandomCents * random.NextSigned();  // a cent is a hundredth of a half-tone
        // Each sound is recorded at several pitches. In some layers, the recordings at higher pitches consist of more notes.
        int noteCount = layer.NoteCount + (int)(layer.ExtraNotesPerPitch * pitchIndex);
        for (int i = 0; i < noteCount; i++)
        {
            double delay = layer.Unevenness * layer.NoteInterval * random.NextSigned();
            if (i == 0) delay = 0;  // the first note is always on time
            double start = Math.Max(0, layer.Start + i * layer.NoteInterval + delay);

            double randomLoss = Math.Abs(random.NextSigned()) * layer.Unevenness * MaxNoteLoss;
            double gain = layer.Gain + i * layer.GainPerNote + takeGain - randomLoss;

            double scaleSteps = ChooseScaleSteps(layer, noteIndex: i);
            double pan = ChoosePan(layer);
            float[] samples = layer.Voice.Play(Transpose(layer.Note, scaleSteps, takeCents));
            notes.Add((samples, start, Loudness.ToFactor(gain), pan));
        }
    }

    /// <returns>How far the note is above the layer's written note, in steps of the musical scale.</returns>
    double ChooseScaleSteps(Layer layer, int noteIndex)
    {
        double maxRandomSteps = layer.RandomSteps / 2;  // half the range up, and half of it down
        double randomSteps = Math.Round(maxRandomSteps * random.NextSigned());
        double scaleSteps = noteIndex * layer.StepsPerNote + randomSteps;
        // The builder makes each sound at several pitches. Each pitch is one step higher than the one before.
        if (layer.FollowsPitch) scaleSteps += pitchIndex;
        // The builder makes several takes of each pitch. The game plays the takes in turn, so they can form a little melody.
        scaleSteps += layer.MelodyOfTakes[takeIndex % layer.MelodyOfTakes.Length];
        return scaleSteps;
    }

    /// <returns>Where a note of the layer is heard, from -1, left, to 1, right.</returns>
    double ChoosePan(Layer layer)
    {
        if (layer.RandomPan == 0) return layer.Pan;
        return Math.Clamp(layer.Pan + layer.RandomPan * random.NextSigned(), -1, 1);
    }

    Note Transpose(Note note, double scaleSteps, double cents)
    {
        double factor = recipe.Scale.Transpose(note.Hertz, scaleSteps) / note.Hertz * Math.Pow(2, cents / 1200);
        int seed = nextNoteSeed++;
        return note with { Hertz = note.Hertz * factor, TargetHertz = note.TargetHertz * factor, Seed = seed };
    }

    StereoBuffer WithReverb(StereoBuffer sound)
    {
        var reverb = new Reverb(recipe.Reverb);
        var result = new StereoBuffer(sound.Frames + FrameAt(reverb.Seconds * .8));  // the last fifth of the reverb is hardly heard
        result.Add(sound);
        reverb.AddTo(result, input: result.Copy(), gain: .12 + .5 * recipe.Reverb);
        return result;
    }
}
