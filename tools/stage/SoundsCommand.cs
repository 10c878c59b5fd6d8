using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>
/// <c>stage sounds</c>: measures every sound effect and tune as the game plays it, and warns about those that need work. So nobody has to
/// listen to all of them.
/// </summary>
sealed class SoundsCommand
{
    /// <summary>
    /// By how many decibels a sound effect must be louder than the music, in the octave where this difference is largest.
    /// </summary>
    const double MinAboveMusic = 10;

    /// <summary>How much quieter a sound effect may be on small speakers, in LU.</summary>
    const double MaxLossOnSmallSpeakers = 4;

    /// <summary>In decibels. 0 is full scale.</summary>
    const double MaxPeak = -.9;

    /// <summary>The largest result of <see cref="JumpAtRestart"/> without a warning.</summary>
    const double MaxJumpAtRestart = 1.2;

    const int BlockSamples = 2048;

    /// <summary>The music with which the sound effects are compared.</summary>
    const string LevelTune = "level-flow";

    readonly Run run;
    readonly AudioContent content;
    readonly Func<string, bool> isWanted;

    SoundsCommand(Run run, Options options)
    {
        this.run = run;
        content = run.Get<AudioContent>();
        isWanted = name => options.Words.Count == 0 || options.Words.Contains(name);
    }

    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        new SoundsCommand(run, options).Report();
        return 0;
    }

    void Report()
    {
        Console.WriteLine($"{"tune",-20}{"s",7}{"LUFS",7}{"peak",7}   {"125 .. 8000 Hz",-34}  warnings");
        foreach (string name in content.Table.Tunes.Keys.Where(isWanted)) ReportTune(name);
        var music = new OctaveLoudness(PlayTune(LevelTune));
        Console.WriteLine($"\n{"sound",-20}{"takes",6}{"s",7}{"LUFS",13}{"peak",7}{"above",7}{"small",7}  warnings");
        foreach (var sound in content.Table.Sounds.Values.Where(sound => isWanted(sound.Name))) ReportSound(sound, music);
    }

    void ReportTune(string name)
    {
        var tune = PlayTune(name);
        double peak = Loudness.ToDecibels(Loudness.Peak(tune));

        // If the sound jumps where the tune starts again, players hear a click. The result is this jump, divided by the largest jump in the
        // rest of the tune.
        double jumpAtRestart = JumpAtRestart(tune);
        string warnings = Warnings(
            (peak > MaxPeak, "peak"),
            (jumpAtRestart > MaxJumpAtRestart, $"seam {jumpAtRestart:0.0} times the largest step"));
        var octaves = new OctaveLoudness(tune);
        Console.WriteLine($"{name,-20}{tune.Seconds,7:0.0}{Loudness.OfWholePiece(tune),7:0.0}{peak,7:0.0}   {octaves,-34}  {warnings}");
    }

    /// <summary>
    /// Prints the table's line for a sound. Many sounds have several recordings, so the line shows their highest peak, their greatest loss
    /// and so on.
    /// </summary>
    void ReportSound(SoundEntry sound, OctaveLoudness music)
    {
        var recordings = sound.Recordings
            .Select(entry => Play(content.MakeTrack(sound.Name, entry), entry.Frames))
            .ToList();
        double quietest = recordings.Min(Loudness.OfLoudestMoment);
        double loudest = recordings.Max(Loudness.OfLoudestMoment);
        string loudness = loudest - quietest < .1 ? $"{loudest:0.0}" : $"{quietest:0.0}..{loudest:0.0}";
        double peak = Loudness.ToDecibels(recordings.Max(Loudness.Peak));

        // The game plays sound effects with this gain, which matters for the comparison with the music. The other columns show the
        // recordings at full volume.
        double gain = Loudness.ToDecibels(Mixer.EffectsGain);
        double aboveMusic = recordings.Min(recording => new OctaveLoudness(recording).DecibelsAbove(music)) + gain;
        double loss = recordings.Max(LossOnSmallSpeaker);
        string warnings = Warnings(
            (peak > MaxPeak, "peak"),
            (Math.Round(aboveMusic) < MinAboveMusic, "hidden by the music"),
            (loss > MaxLossOnSmallSpeakers, "lost on small speakers"));

        // The column "small" shows the change on a small speaker, so a loss is a negative number there.
        Console.WriteLine($"{sound.Name,-20}{sound.Recordings.Length,6}{recordings.Max(recording => recording.Seconds),7:0.00}"
            + $"{loudness,13}{peak,7:0.0}{aboveMusic,7:0}{-loss,7:0.0}  {warnings}");
    }

    /// <returns>How much quieter a sound is on a small speaker, in LU.</returns>
    static double LossOnSmallSpeaker(StereoBuffer sound) =>
        Loudness.OfLoudestMoment(sound) - Loudness.OfLoudestMoment(SmallSpeaker.Play(sound));

    static string Warnings(params (bool IsTrue, string Text)[] warnings) =>
        string.Join(", ", warnings.Where(warning => warning.IsTrue).Select(warning => warning.Text));

    /// <summary>
    /// Plays a tune, and its first second again. Tunes repeat in the game, so the step from the end to the start matters too.
    /// </summary>
    StereoBuffer PlayTune(string name)
    {
        run.Play(() => content.LoadTune(name));
        double seconds = content.Table.Tunes[name];
        int tuneFrames = (int)(seconds * Mixer.Rate);
        return Play(new TapeTrack(name, content.TapeOf(name)!), tuneFrames + Mixer.Rate);
    }

    static StereoBuffer Play(Track track, int frames)
    {
        // The track writes left and right samples in turn. It needs a second array for its own calculations.
        float[] stereo = new float[frames * 2];
        float[] buffer = new float[BlockSamples];
        for (int start = 0; start < stereo.Length && !track.IsOver; start += BlockSamples)
        {
            int count = Math.Min(BlockSamples, stereo.Length - start);
            track.AddTo(stereo.AsSpan(start, count), buffer.AsSpan(0, count));
        }
        var result = new StereoBuffer(frames);
        for (int i = 0; i < frames; i++)
        {
            result.Left[i] = stereo[2 * i];
            result.Right[i] = stereo[2 * i + 1];
        }
        return result;
    }

    /// <summary>Measures how far the sound jumps where the tune starts again. A large jump is heard as a click.</summary>
    /// <returns>The largest jump near that place, divided by the largest jump in the rest of the tune.</returns>
    static double JumpAtRestart(StereoBuffer tune)
    {
        int restart = tune.Frames - Mixer.Rate;  // the last second is the tune's start, played again
        double largestNearRestart = 0;
        double largestElsewhere = 0;
        for (int i = 1; i < tune.Frames; i++)
        {
            double jump = Math.Abs(tune.Left[i] - tune.Left[i - 1]);
            bool isNearRestart = Math.Abs(i - restart) < 4;
            if (isNearRestart) largestNearRestart = Math.Max(largestNearRestart, jump);
            else largestElsewhere = Math.Max(largestElsewhere, jump);
        }
        return largestNearRestart / largestElsewhere;
    }
}
