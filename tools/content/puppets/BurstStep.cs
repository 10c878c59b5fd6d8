using System.Globalization;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Bursts: a few kinds of grain thrown at once, some in the colours of the tiles. A grain is a part of the common drawing, or
/// a picture whose name begins with fx-; a * in its name stands for the colour.
/// </summary>
sealed class BurstStep : IBuildStep
{
    const string Folder = "bursts", GrainFile = "bursts/grains.svg";
    const int CurveSteps = 32;

    readonly SortedDictionary<string, BurstParticle[]> bursts = new(StringComparer.Ordinal);

    public void Build(BuildContext context)
    {
        var sheet = new PartSheet(context);
        if (context.Files(Folder, "*.svg").Contains(GrainFile)) sheet.AddDrawing(GrainFile);
        string[] known = [.. sheet.Parts.Select(p => p.Name), .. context.Files("pictures", "fx-*.svg").Select(f => Path.GetFileNameWithoutExtension(f))];
        foreach (string file in context.Files(Folder, "*.txt"))
            foreach (var line in Line.Read(file, context.Read(file), context)) Read(line, known, context);
        context.Shared<PictureJobs>().AddRange(sheet.Parts.Select(p => new PictureJob(GrainName(p.Name), "board", p.Looks[""], GrainFile)));
        context.Shared<WantedThings>().Check(MarkKind.Burst, bursts.Keys, context);
        context.Write(BurstFile.Name, BurstFile.Write(bursts));
    }

    static string GrainName(string part) => $"grain#{part}";

    void Read(Line line, string[] pictures, BuildContext context)
    {
        if (line.Word(0) != "burst" || line.Words.Count != 2)
        {
            line.AddMistake(context, "write 'burst NAME', and the grains below it");
            return;
        }
        string[] colours = line.Option("colours")?.Split(',') ?? [""];
        line.RejectUnknownOptions(context);
        foreach (string colour in colours)
        {
            string name = colour.Length > 0 ? $"{line.Word(1)}-{colour}" : line.Word(1);
            if (!bursts.TryAdd(name, [.. line.Children.Select(grain => ReadGrain(grain, colour, pictures, context))])) line.AddMistake(context, $"the burst '{name}' is there twice: rename one");
        }
    }

    static BurstParticle ReadGrain(Line line, string colour, string[] pictures, BuildContext context)
    {
        string picture = line.Word(0).Replace("*", colour);
        if (!pictures.Contains(picture)) line.AddMistake(context, $"there is no grain '{picture}' in {GrainFile}, and no such picture{Spelling.Suggest(picture, pictures)}");
        if (line.Words.Count > 2 || line.Words.Count == 2 && line.Word(1) != "glows") line.AddMistake(context, "after the grain's name only 'glows' can stand without a value");
        ParticleRange Range(string name, double otherwise)
        {
            var (least, most) = line.RangeOption(name, otherwise, context);
            return new((float)least, (float)most);
        }
        var grain = new BurstParticle
        {
            Picture = picture.StartsWith("fx-", StringComparison.Ordinal) ? picture : GrainName(picture),
            Glows = line.Word(1) == "glows",
            Count = (int)line.NumberOption("count", 1, context, 0, 200),
            Life = Range("life", 1),
            Speed = Range("speed", 0),
            StartDistance = Range("from", 0),
            Spin = Range("spin", 0),
            Flips = Range("flips", 0),
            SwayWidth = Range("sways", 0),
            Scale = Range("scale", 1),
            Direction = (float)line.NumberOption("toward", 0, context),
            Spread = (float)line.NumberOption("spread", 360, context),
            BirthSeconds = (float)line.NumberOption("over", 0, context),
            Gravity = (float)line.NumberOption("fall", 0, context),
            Drag = (float)line.NumberOption("drag", 0, context, 0, 50),
            Size = ReadCurve(line, "size", context),
            Alpha = ReadCurve(line, "alpha", context),
            Tints = ReadTints(line, colour, context),
        };
        line.RejectUnknownOptions(context);
        return grain;
    }

    static float[] ReadCurve(Line grain, string name, BuildContext context)
    {
        if (grain.Children.Find(l => l.Word(0) == name) is not { } line || Curve.Read(line.Words.Skip(1), line, context) is not { } curve) return [1];
        if (curve.End > 1) line.AddMistake(context, "the curve runs over a life, from 0 to 1");
        return [.. Enumerable.Range(0, CurveSteps + 1).Select(i => (float)curve.At((double)i / CurveSteps))];
    }

    /// <summary>Colours as they stand, or shades of the burst's own colour: <c>tint main light</c>.</summary>
    static uint[] ReadTints(Line grain, string colour, BuildContext context)
    {
        foreach (var below in grain.Children)
            if (below.Word(0) is not ("size" or "alpha" or "tint")) below.AddMistake(context, $"'{below.Word(0)}' is unknown here; a grain has size, alpha and tint");
        if (grain.Children.Find(l => l.Word(0) == "tint") is not { } line) return [uint.MaxValue];
        var tints = new List<uint>();
        foreach (string word in line.Words.Skip(1))
        {
            string written = word[0] == '#' ? word : Swatches.Of(context).Apply($"var(--{word},?)", colour);
            if (written.Length is 7 or 9 && uint.TryParse(written.AsSpan(1, 6), NumberStyles.HexNumber, null, out uint rgb)) tints.Add(0xFF000000 | rgb);
            else line.AddMistake(context, $"'{word}' is neither a colour nor a shade of '{colour}'");
        }
        return tints.Count > 0 ? [.. tints] : [uint.MaxValue];
    }
}
