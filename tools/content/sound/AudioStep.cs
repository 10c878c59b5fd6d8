using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes all sounds and tunes from what is written in <c>sounds/</c> and <c>tunes/</c>, and packs them.</summary>
sealed class AudioStep : IBuildStep
{
    /// <summary>Raise it when the same text shall sound different.</summary>
    const string Version = "6";
    const double MostBent = 6, MostSilence = .06;

    readonly Dictionary<string, Line> names = [];

    public void Build(BuildContext context)
    {
        List<Recipe> recipes = [];
        List<Score> scores = [];
        foreach (string file in (string[])[.. context.Files("sounds", "*.txt"), .. context.Files("tunes", "*.tune")])
            foreach (var line in Line.Read(file, context.Read(file), context)) Read(line, context, recipes, scores);
        context.Shared<WantedThings>().Check(MarkKind.Sound, names.Keys, context);
        if (context.Mistakes.Count > 0) return;

        var jobs = scores.OrderByDescending(s => s.Steps).Select(s => (s.Name, Make: (Func<List<Take>>)(() => Make(s, context))))
            .Concat(recipes.Select(r => (r.Name, Make: (Func<List<Take>>)(() => Make(r, context))))).ToArray();
        var made = new Dictionary<string, List<Take>>();
        var progress = new Progress("sounds and tunes made", jobs.Length);
        BuildContext.ForEach(jobs, job =>
        {
            var takes = job.Make();
            lock (made) made[job.Name] = takes;
            progress.OneMore();
        });
        Pack(context, recipes, scores, made);
    }

    void Read(Line line, BuildContext context, List<Recipe> recipes, List<Score> scores)
    {
        if (line.Word(0) is not ("sound" or "tune")) line.AddMistake(context, $"'{line.Word(0)}' is unknown here; a line begins with sound or tune");
        else if (line.Word(1) == "") line.AddMistake(context, "the name is missing");
        else if (!names.TryAdd(line.Word(1), line)) line.AddMistake(context, $"'{line.Word(1)}' is there already: {names[line.Word(1)].File}:{names[line.Word(1)].Number}");
        else if (line.Word(0) == "sound") recipes.Add(Recipe.Read(line, context));
        else scores.Add(Score.Read(line, context));
    }

    /// <summary>How long a sound is heard, by its longest take.</summary>
    public static double SecondsOf(Line line, BuildContext context) =>
        Recipe.Read(line, context) is { Layers.Count: > 0 } recipe ? TakesOf(recipe, context).Max(take => take.Frames) / (double)Mixer.Rate : 0;

    static List<Take> TakesOf(Recipe recipe, BuildContext context) => Kept(recipe.Line, context, () =>
        from step in Enumerable.Range(0, recipe.Steps)
        from take in Enumerable.Range(0, recipe.Takes)
        select Take.Of(new SoundMaker(recipe, step, take).Make(out double bent), recipe.IsStereo, bent));

    static List<Take> Make(Recipe recipe, BuildContext context) => Checked(recipe.Line, context, TakesOf(recipe, context));

    static List<Take> Make(Score score, BuildContext context) => Checked(score.Line, context, Kept(score.Line, context, () =>
        [Take.Packed(new TuneMaker(score).Make(out double bent), score.IsRing, bent)]));

    static List<Take> Kept(Line line, BuildContext context, Func<IEnumerable<Take>> make) => Take.Read(context.GetCached("audio", [Version, TextOf(line)], () =>
    {
        byte[] made = Take.Write(make());
        BuildContext.CollectGarbage();
        return made;
    }));

    static List<Take> Checked(Line line, BuildContext context, List<Take> takes)
    {
        double bent = takes.Max(t => t.Bent);
        if (bent > MostBent) line.AddMistake(context, $"its peaks are bent by {bent:0.0} dB to be so loud: lower loud by {Math.Ceiling(bent - MostBent)}");
        double silence = takes.Max(t => t.Silence);
        if (silence > MostSilence) line.AddMistake(context, $"it begins with {silence:0.00} s of silence: let its first layer begin at=0");
        return takes;
    }

    static string TextOf(Line line) =>
        $"{string.Join(' ', line.Words)} {string.Join(' ', line.Options.Select(p => $"{p.Key}={p.Value}"))}\n{string.Concat(line.Children.Select(TextOf))}";

    static void Pack(BuildContext context, List<Recipe> recipes, List<Score> scores, Dictionary<string, List<Take>> made)
    {
        var table = new AudioTable();
        var samples = new MemoryStream();
        foreach (var recipe in recipes)
            table.Sounds[recipe.Name] = new(recipe.Name)
            {
                Steps = recipe.Steps,
                Takes = recipe.Takes,
                Climbs = recipe.Climbs,
                Gap = recipe.Gap,
                Waits = recipe.Waits,
                Recordings = [.. made[recipe.Name].Select(t => Append(t, samples))],
            };
        foreach (var score in scores)
        {
            var take = made[score.Name][0];
            if (score.IsRing)
            {
                table.Tunes[score.Name] = take.Frames / (double)Mixer.Rate;
                context.Write($"audio/tunes/{score.Name}", take.Bytes);
            }
            else table.Sounds[score.Name] = new(score.Name) { IsSong = true, Recordings = [Append(take, samples)] };
        }
        context.Write("audio/sounds", samples.ToArray());
        context.Write("audio/table", table.Write());
    }

    static Recording Append(Take take, MemoryStream samples)
    {
        var recording = new Recording((int)samples.Position, take.Bytes.Length, take.Frames, take.Form);
        samples.Write(take.Bytes);
        if (samples.Position % 2 == 1) samples.WriteByte(0);  // samples of 16 bits begin at even places
        return recording;
    }
}
