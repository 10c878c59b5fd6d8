using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes all sounds and tunes from the text files in <c>sounds/</c> and <c>tunes/</c>, and packs them for the game.</summary>
sealed class AudioStep : IBuildStep
{
    /// <summary>Raise this number when the synthesizer changes. Otherwise the next build takes the old sounds from the cache.</summary>
    const string Version = "6";

    const double MaxPeakReduction = 6;  // in decibels
    const double MaxLeadingSilence = .06;  // in seconds

    readonly Dictionary<string, Line> linesByName = [];

    public void Build(BuildContext context)
    {
        string[] recordings = [".wav", ".ogg", ".mp3", ".flac", ".mid"];
        context.ReportUnreadFiles("sounds", recordings, "describe the sound in a .txt file");
        context.ReportUnreadFiles("tunes", recordings, "write the tune as a .tune file");

        List<Recipe> recipes = [];
        List<Score> scores = [];
        foreach (string file in (string[])[.. context.Files("sounds", "*.txt"), .. context.Files("tunes", "*.tune")])
        {
            foreach (var line in Line.Read(file, context.Read(file), context)) ReadSoundOrTune(line, context, recipes, scores);
        }
        // Puppets and films ask for sounds by name. Names that weren't read above are reported as mistakes.
        context.Shared<EffectRequests>().ReportUnknown(MarkKind.Sound, knownNames: linesByName.Keys, context);
        if (context.Mistakes.Count > 0) return;

        // The longest tunes start first. Otherwise the build would wait for one of them at the end.
        var jobs = new List<(string Name, Func<List<RenderedAudio>> Make)>();
        foreach (var score in scores.OrderByDescending(tune => tune.LengthInSteps)) jobs.Add((score.Name, () => MakeTune(score, context)));
        foreach (var recipe in recipes) jobs.Add((recipe.Name, () => MakeSound(recipe, context)));

        var recordingsByName = new Dictionary<string, List<RenderedAudio>>();
        var progress = new Progress("sounds and tunes made", jobs.Count);
        BuildContext.ForEach(jobs, job =>
        {
            var recordings = job.Make();
            lock (recordingsByName) recordingsByName[job.Name] = recordings;
            progress.CountOne();
        });
        Pack(context, recipes, scores, recordingsByName);
    }

    void ReadSoundOrTune(Line line, BuildContext context, List<Recipe> recipes, List<Score> scores)
    {
        string kind = line.Word(0), name = line.Word(1);
        bool isKnownKind = kind is "sound" or "tune";
        if (!isKnownKind)
        {
            line.AddMistake(context, $"'{kind}' is unknown here; a line begins with sound or tune");
            return;
        }
        if (name == "")
        {
            line.AddMistake(context, "the name is missing");
            return;
        }
        if (!linesByName.TryAdd(name, line))
        {
            var other = linesByName[name];
            line.AddMistake(context, $"'{name}' is there already: {other.File}:{other.Number}");
            return;
        }
        if (kind == "sound") recipes.Add(Recipe.Read(line, context));
        else scores.Add(Score.Read(line, context));
    }

    /// <summary>
    /// The length of the sound that a line describes. If it has several recordings, the longest one counts. Scenes that silence the music
    /// during a sound need this.
    /// </summary>
    public static double SecondsOf(Line line, BuildContext context)
    {
        var recipe = Recipe.Read(line, context);
        if (recipe.Layers.Count == 0) return 0;
        return GetRecordings(recipe, context).Max(recording => recording.Frames) / (double)Mixer.Rate;
    }

    static List<RenderedAudio> MakeSound(Recipe recipe, BuildContext context)
    {
        var recordings = GetRecordings(recipe, context);
        CheckQuality(recipe.SourceLine, context, recordings);
        return recordings;
    }

    static List<RenderedAudio> MakeTune(Score score, BuildContext context)
    {
        var recordings = GetCached(score.SourceLine, context, () =>
        {
            var buffer = new TuneMaker(score).Make(out double peakReduction);
            return [RenderedAudio.Compress(buffer, score.Loops, peakReduction)];
        });
        CheckQuality(score.SourceLine, context, recordings);
        return recordings;
    }

    static List<RenderedAudio> GetRecordings(Recipe recipe, BuildContext context) =>
        GetCached(recipe.SourceLine, context, () => Render(recipe));

    /// <summary>
    /// Makes all recordings of a sound. They have several pitches, each higher than the one before. Of each pitch there are several takes,
    /// which differ a little.
    /// </summary>
    static IEnumerable<RenderedAudio> Render(Recipe recipe)
    {
        for (int pitch = 0; pitch < recipe.PitchCount; pitch++)
        {
            for (int take = 0; take < recipe.TakesPerPitch; take++)
            {
                var buffer = new SoundMaker(recipe, pitch, take).Make(out double peakReduction);
                yield return RenderedAudio.From(buffer, recipe.IsStereo, peakReduction);
            }
        }
    }

    /// <summary>Makes the recordings, or takes them from the cache if the line and the lines indented under it are unchanged.</summary>
    static List<RenderedAudio> GetCached(Line line, BuildContext context, Func<IEnumerable<RenderedAudio>> make)
    {
        byte[] bytes = context.GetCached("audio", [Version, TextOf(line)], () =>
        {
            byte[] made = RenderedAudio.Write(make());
            BuildContext.CollectGarbage();  // a long tune leaves much memory behind
            return made;
        });
        return RenderedAudio.Read(bytes);
    }

    /// <summary>Reports sounds that are distorted because their option <c>loud=</c> is too high, and sounds that begin too late.</summary>
    static void CheckQuality(Line line, BuildContext context, List<RenderedAudio> recordings)
    {
        double peakReduction = recordings.Max(recording => recording.PeakReduction);
        if (peakReduction > MaxPeakReduction)
        {
            double excess = Math.Ceiling(peakReduction - MaxPeakReduction);
            line.AddMistake(context, $"its peaks are bent by {peakReduction:0.0} dB to be so loud: lower its loud= by {excess}");
        }
        double silence = recordings.Max(recording => recording.LeadingSilence);
        if (silence > MaxLeadingSilence)
            line.AddMistake(context, $"it begins with {silence:0.00} s of silence: let its first layer begin at=0");
    }

    /// <summary>The text of a line and of all lines below it, without comments and spacing. It is part of the key in the cache.</summary>
    static string TextOf(Line line)
    {
        string words = string.Join(' ', line.Words);
        string options = string.Join(' ', line.Options.Select(option => $"{option.Key}={option.Value}"));
        return $"{words} {options}\n{string.Concat(line.Children.Select(TextOf))}";
    }

    /// <summary>
    /// Writes the files for the game: one with all sounds, one for each tune that loops, and a table that says where each recording is.
    /// </summary>
    static void Pack(
        BuildContext context, List<Recipe> recipes, List<Score> scores, Dictionary<string, List<RenderedAudio>> recordingsByName)
    {
        var table = new AudioTable();
        var soundsFile = new MemoryStream();
        foreach (var recipe in recipes)
        {
            table.Sounds[recipe.Name] = new(recipe.Name)
            {
                PitchCount = recipe.PitchCount,
                TakesPerPitch = recipe.TakesPerPitch,
                RiseSeconds = recipe.RiseSeconds,
                Gap = recipe.Gap,
                MaxWaitingCalls = recipe.MaxWaitingCalls,
                Recordings = [.. recordingsByName[recipe.Name].Select(recording => Append(recording, soundsFile))],
            };
        }
        foreach (var score in scores)
        {
            var recording = recordingsByName[score.Name][0];
            if (score.Loops)
            {
                table.Tunes[score.Name] = recording.Frames / (double)Mixer.Rate;
                context.Write($"audio/tunes/{score.Name}", recording.Bytes);
            }
            else
            {
                // Tunes that don't loop are short melodies. The game calls them songs, and plays them like sounds.
                table.Sounds[score.Name] = new(score.Name) { IsSong = true, Recordings = [Append(recording, soundsFile)] };
            }
        }
        context.Write("audio/sounds", soundsFile.ToArray());
        context.Write("audio/table", table.Write());
    }

    static Recording Append(RenderedAudio audio, MemoryStream soundsFile)
    {
        var recording = new Recording((int)soundsFile.Position, audio.Bytes.Length, audio.Frames, audio.Form);
        soundsFile.Write(audio.Bytes);
        // Samples have 16 bits, so each recording must begin at an even position.
        if (soundsFile.Position % 2 == 1) soundsFile.WriteByte(0);
        return recording;
    }
}
