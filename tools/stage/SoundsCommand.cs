using Wemble.ContentBuilder.Sound;

namespace Wemble.Stage;

/// <summary>
/// Plays every sound and tune as it comes to the game's mixer and measures it, for those who can't listen to all of them.
/// </summary>
sealed class SoundsCommand
{
    const double LeastAbove = 10, MostLostOnSmall = 4, HighestPeak = -.9, MostSeamStep = 1.2;
    const int BlockSamples = 2048;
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
        var under = new Bands(Tune(LevelTune));
        Console.WriteLine($"\n{"sound",-20}{"takes",6}{"s",7}{"LUFS",13}{"peak",7}{"above",7}{"small",7}  warnings");
        foreach (var sound in content.Table.Sounds.Values.Where(s => isWanted(s.Name))) ReportSound(sound, under);
    }

    void ReportTune(string name)
    {
        var sheet = Tune(name);
        double peak = Loudness.ToDecibels(Loudness.Peak(sheet)), seam = SeamStep(sheet);
        string warnings = Warnings((peak > HighestPeak, "peak"), (seam > MostSeamStep, $"seam {seam:0.0} times the largest step"));
        Console.WriteLine($"{name,-20}{sheet.Seconds,7:0.0}{Loudness.OfWholePiece(sheet),7:0.0}{peak,7:0.0}   {new Bands(sheet),-34}  {warnings}");
    }

    void ReportSound(SoundEntry sound, Bands under)
    {
        var sheets = sound.Recordings.Select(r => Play(content.TrackOf(sound.Name, r), r.Frames)).ToList();
        double least = sheets.Min(Loudness.OfLoudestMoment), most = sheets.Max(Loudness.OfLoudestMoment);
        double peak = Loudness.ToDecibels(sheets.Max(Loudness.Peak)), above = sheets.Min(s => new Bands(s).Above(under)) + Loudness.ToDecibels(Mixer.EffectsGain);
        double lost = sheets.Max(s => Loudness.OfLoudestMoment(s) - Loudness.OfLoudestMoment(SmallSpeaker.Play(s)));
        string warnings = Warnings((peak > HighestPeak, "peak"), (Math.Round(above) < LeastAbove, "hidden by the music"), (lost > MostLostOnSmall, "lost on small speakers"));
        Console.WriteLine($"{sound.Name,-20}{sound.Recordings.Length,6}{sheets.Max(s => s.Seconds),7:0.00}" +
            $"{(most - least < .1 ? $"{most:0.0}" : $"{least:0.0}..{most:0.0}"),13}{peak,7:0.0}{above,7:0}{-lost,7:0.0}  {warnings}");
    }

    static string Warnings(params (bool Holds, string Words)[] all) => string.Join(", ", all.Where(w => w.Holds).Select(w => w.Words));

    StereoBuffer Tune(string name)
    {
        run.Play(() => content.LoadTune(name));
        return Play(new TapeTrack(name, content.Tune(name)!), (int)(content.Table.Tunes[name] * Mixer.Rate) + Mixer.Rate);
    }

    static StereoBuffer Play(Track track, int frames)
    {
        float[] both = new float[frames * 2], own = new float[BlockSamples];
        for (int done = 0; done < both.Length && !track.IsOver; done += BlockSamples)
        {
            int count = Math.Min(BlockSamples, both.Length - done);
            track.AddTo(both.AsSpan(done, count), own.AsSpan(0, count));
        }
        var sheet = new StereoBuffer(frames);
        for (int i = 0; i < frames; i++) (sheet.Left[i], sheet.Right[i]) = (both[2 * i], both[2 * i + 1]);
        return sheet;
    }

    /// <summary>The jump from the end of a ring to its start, against the largest jump anywhere else: 1 is as smooth as the rest.</summary>
    static double SeamStep(StereoBuffer sheet)
    {
        int seam = sheet.Frames - Mixer.Rate;
        double largest = 0, atSeam = 0;
        for (int i = 1; i < sheet.Frames; i++)
        {
            double step = Math.Abs(sheet.Left[i] - sheet.Left[i - 1]);
            if (Math.Abs(i - seam) < 4) atSeam = Math.Max(atSeam, step);
            else largest = Math.Max(largest, step);
        }
        return atSeam / largest;
    }
}
