using System.Globalization;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Builds the bursts in <c>bursts/</c>. A burst throws many small pictures, its particles, at once. In the text files a particle is called
/// a grain. Its picture is a part of the drawing <c>grains.svg</c>, or a picture of the game whose name begins with <c>fx-</c>.
/// </summary>
sealed class BurstStep : IBuildStep
{
    const string Folder = "bursts", DrawingFile = "bursts/grains.svg";

    /// <summary>How many steps of a particle's life are stored for its size and its alpha.</summary>
    const int CurveSteps = 32;

    readonly SortedDictionary<string, ParticleKind[]> bursts = new(StringComparer.Ordinal);

    /// <summary>Reads all bursts, writes them into one file for the game, and has the pictures of their particles rendered.</summary>
    public void Build(BuildContext context)
    {
        var drawing = new PartSheet(context);
        if (context.Files(Folder, "*.svg").Contains(DrawingFile)) drawing.AddDrawing(DrawingFile);
        var gamePictures = context.Files("pictures", "fx-*.svg").Select(file => Path.GetFileNameWithoutExtension(file));
        string[] pictures = [.. drawing.Parts.Select(part => part.Name), .. gamePictures];
        foreach (string file in context.Files(Folder, "*.txt"))
        {
            foreach (var line in Line.Read(file, context.Read(file), context)) ReadBurst(line, pictures, context);
        }
        // The particles belong to the pictures of the board, which the game loads for each level.
        foreach (var part in drawing.Parts)
        {
            string svg = part.SvgByLook[""];  // the normal look has no name
            context.Shared<PictureJobs>().Add(new(PictureNameOf(part.Name), Group: "board", svg, DrawingFile));
        }
        // Puppets and films ask for bursts by name. Names that weren't read above are reported as mistakes.
        context.Shared<EffectRequests>().ReportUnknown(MarkKind.Burst, knownNames: bursts.Keys, context);
        context.Write(BurstFile.Name, BurstFile.Write(bursts));
    }

    static string PictureNameOf(string part) => $"grain#{part}";

    /// <summary>Reads a burst. With the option <c>colours=</c>, there is one burst for each colour.</summary>
    void ReadBurst(Line line, string[] pictures, BuildContext context)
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
            ParticleKind[] kinds = [.. line.Children.Select(child => ReadParticleKind(child, colour, pictures, context))];
            if (!bursts.TryAdd(name, kinds)) line.AddMistake(context, $"the burst '{name}' is there twice: rename one");
        }
    }

    /// <param name="colour">The burst's swatch, such as <c>red</c>, or empty. It replaces a <c>*</c> in the name of the picture.</param>
    static ParticleKind ReadParticleKind(Line line, string colour, string[] pictures, BuildContext context)
    {
        string picture = line.Word(0).Replace("*", colour);
        if (!pictures.Contains(picture))
        {
            string suggestion = Spelling.Suggest(picture, pictures);
            line.AddMistake(context, $"there is no grain '{picture}' in {DrawingFile}, and no such picture{suggestion}");
        }
        bool glows = line.Word(1) == "glows";
        if (line.Words.Count > (glows ? 2 : 1))
            line.AddMistake(context, "after the grain's name only 'glows' can stand without a value");
        var kind = new ParticleKind
        {
            Picture = picture.StartsWith("fx-", StringComparison.Ordinal) ? picture : PictureNameOf(picture),
            Glows = glows,
            Count = (int)line.NumberOption("count", context, otherwise: 1, min: 0, max: 200),
            Life = Range("life", 1),
            Speed = Range("speed", 0),
            StartDistance = Range("from", 0),
            Spin = Range("spin", 0),
            Flips = Range("flips", 0),
            SwayWidth = Range("sways", 0),
            Scale = Range("scale", 1),
            Direction = (float)line.NumberOption("toward", context, otherwise: 0),
            Spread = (float)line.NumberOption("spread", context, otherwise: 360),
            BirthSeconds = (float)line.NumberOption("over", context, otherwise: 0),
            Gravity = (float)line.NumberOption("fall", context, otherwise: 0),
            Drag = (float)line.NumberOption("drag", context, otherwise: 0, min: 0, max: 50),
            SizeCurve = ReadCurve(line, "size", context),
            AlphaCurve = ReadCurve(line, "alpha", context),
            Tints = ReadTints(line, colour, context),
        };
        line.RejectUnknownOptions(context);
        foreach (var child in line.Children)
        {
            bool isKnown = child.Word(0) is "size" or "alpha" or "tint";
            if (!isKnown) child.AddMistake(context, $"'{child.Word(0)}' is unknown here; a grain has size, alpha and tint");
        }
        return kind;

        ParticleRange Range(string option, double otherwise)
        {
            var (min, max) = line.RangeOption(option, context, otherwise);
            return new((float)min, (float)max);
        }
    }

    /// <summary>Reads how a value changes over the life of a particle, from time 0 to 1.</summary>
    /// <returns>The values at equal distances of time. A single 1 if there is no line of this name.</returns>
    static float[] ReadCurve(Line particle, string name, BuildContext context)
    {
        var line = particle.Children.Find(child => child.Word(0) == name);
        if (line == null) return [1];
        var curve = Curve.Read(line.Words.Skip(1), line, context);
        if (curve == null) return [1];
        if (curve.EndTime > 1) line.AddMistake(context, "the curve runs over a life, from 0 to 1");
        return [.. Enumerable.Range(0, CurveSteps + 1).Select(i => (float)curve.At((double)i / CurveSteps))];
    }

    /// <summary>
    /// Reads the colours of a particle. They are written as <c>#RRGGBB</c>, or as names from the burst's swatch: <c>tint main light</c>.
    /// </summary>
    /// <param name="swatch">The name of a set of colours in <c>colours.txt</c>.</param>
    /// <returns>Only white, which changes nothing, if no colour is written.</returns>
    static uint[] ReadTints(Line particle, string swatch, BuildContext context)
    {
        var line = particle.Children.Find(child => child.Word(0) == "tint");
        if (line == null) return [uint.MaxValue];
        var tints = new List<uint>();
        foreach (string word in line.Words.Skip(1))
        {
            string? hexColour = word[0] == '#' ? word : Swatches.Of(context).FindColour(swatch, word);
            // #RRGGBB or #RRGGBBAA. The alpha isn't used: particles have a line "alpha" of their own.
            bool isColour = hexColour?.Length is 7 or 9;
            if (isColour && uint.TryParse(hexColour.AsSpan(1, 6), NumberStyles.HexNumber, null, out uint rgb)) tints.Add(0xFF000000 | rgb);
            else line.AddMistake(context, $"'{word}' is neither a colour nor a shade of '{swatch}'");
        }
        return tints.Count > 0 ? [.. tints] : [uint.MaxValue];
    }
}
