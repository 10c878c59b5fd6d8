using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Makes all sounds and tunes from what is written in <c>sounds/</c> and <c>tunes/</c>, and packs them.</summary>
sealed class AudioStep : IBuildStep
{
    /// <summary>Raise it when the same text shall sound different.</summary>
    const string Version = "6";
    const double MostBent = 6, MostSilence = .06;

    readonly Dictionary<string, Line> names = [];

    public void Build(Workshop shop)
    {
        List<Recipe> recipes = [];
        List<Score> scores = [];
        foreach (string file in (string[])[.. shop.Files("sounds", "*.txt"), .. shop.Files("tunes", "*.tune")])
            foreach (var line in Line.Read(file, shop.Read(file), shop)) Read(line, shop, recipes, scores);
        shop.Shared<WantedThings>().Check(MarkKind.Sound, names.Keys, shop);
        if (shop.Mistakes.Count > 0) return;

        var jobs = scores.OrderByDescending(s => s.Steps).Select(s => (s.Name, Make: (Func<List<Take>>)(() => Make(s, shop))))
            .Concat(recipes.Select(r => (r.Name, Make: (Func<List<Take>>)(() => Make(r, shop))))).ToArray();
        var made = new Dictionary<string, List<Take>>();
        var progress = new Progress("sounds and tunes made", jobs.Length);
        Workshop.ForEach(jobs, job =>
        {
            var takes = job.Make();
            lock (made) made[job.Name] = takes;
            progress.OneMore();
        });
        Pack(shop, recipes, scores, made);
    }

    void Read(Line line, Workshop shop, List<Recipe> recipes, List<Score> scores)
    {
        if (line.Word(0) is not ("sound" or "tune")) line.Wrong(shop, $"'{line.Word(0)}' is unknown here; a line begins with sound or tune");
        else if (line.Word(1) == "") line.Wrong(shop, "the name is missing");
        else if (!names.TryAdd(line.Word(1), line)) line.Wrong(shop, $"'{line.Word(1)}' is there already: {names[line.Word(1)].File}:{names[line.Word(1)].Number}");
        else if (line.Word(0) == "sound") recipes.Add(Recipe.Read(line, shop));
        else scores.Add(Score.Read(line, shop));
    }

    /// <summary>How long a sound is heard, by its longest take.</summary>
    public static double SecondsOf(Line line, Workshop shop) =>
        Recipe.Read(line, shop) is { Layers.Count: > 0 } recipe ? TakesOf(recipe, shop).Max(take => take.Frames) / (double)Mixer.Rate : 0;

    static List<Take> TakesOf(Recipe recipe, Workshop shop) => Kept(recipe.Line, shop, () =>
        from step in Enumerable.Range(0, recipe.Steps)
        from take in Enumerable.Range(0, recipe.Takes)
        select Take.Of(new SoundMaker(recipe, step, take).Make(out double bent), recipe.IsStereo, bent));

    static List<Take> Make(Recipe recipe, Workshop shop) => Checked(recipe.Line, shop, TakesOf(recipe, shop));

    static List<Take> Make(Score score, Workshop shop) => Checked(score.Line, shop, Kept(score.Line, shop, () =>
        [Take.Packed(new TuneMaker(score).Make(out double bent), score.IsRing, bent)]));

    static List<Take> Kept(Line line, Workshop shop, Func<IEnumerable<Take>> make) => Take.Read(shop.Kept("audio", [Version, TextOf(line)], () =>
    {
        byte[] made = Take.Write(make());
        Workshop.ClearUp();
        return made;
    }));

    static List<Take> Checked(Line line, Workshop shop, List<Take> takes)
    {
        double bent = takes.Max(t => t.Bent);
        if (bent > MostBent) line.Wrong(shop, $"its peaks are bent by {bent:0.0} dB to be so loud: lower loud by {Math.Ceiling(bent - MostBent)}");
        double silence = takes.Max(t => t.Silence);
        if (silence > MostSilence) line.Wrong(shop, $"it begins with {silence:0.00} s of silence: let its first layer begin at=0");
        return takes;
    }

    static string TextOf(Line line) =>
        $"{string.Join(' ', line.Words)} {string.Join(' ', line.Pairs.Select(p => $"{p.Key}={p.Value}"))}\n{string.Concat(line.Below.Select(TextOf))}";

    static void Pack(Workshop shop, List<Recipe> recipes, List<Score> scores, Dictionary<string, List<Take>> made)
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
                shop.Write($"audio/tunes/{score.Name}", take.Bytes);
            }
            else table.Sounds[score.Name] = new(score.Name) { IsSong = true, Recordings = [Append(take, samples)] };
        }
        shop.Write("audio/sounds", samples.ToArray());
        shop.Write("audio/table", table.Write());
    }

    static Recording Append(Take take, MemoryStream samples)
    {
        var recording = new Recording((int)samples.Position, take.Bytes.Length, take.Frames, take.Form);
        samples.Write(take.Bytes);
        if (samples.Position % 2 == 1) samples.WriteByte(0);  // samples of 16 bits begin at even places
        return recording;
    }
}
