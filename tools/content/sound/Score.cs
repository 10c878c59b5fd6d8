namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A tune as it is written in <c>tunes/</c>: its musicians, its sections, and the form, which is the order in which the sections are
/// played. After reading, <see cref="Parts"/> has all notes of each musician from the first bar to the last.
/// </summary>
sealed class Score
{
    readonly Line line;
    readonly BuildContext context;
    readonly Dictionary<string, Line> sections = [];

    Score(Line line, BuildContext context)
    {
        this.line = line;
        this.context = context;
        Name = line.Word(1);
        Loops = line.Word(2) != "once";
        StepsInBar = (int)line.NumberOption("bar", context, otherwise: 8, min: 1, max: 64);
        double beatsPerMinute = line.NumberOption("tempo", context, otherwise: 100, min: 20, max: 400);
        double stepsPerBeat = line.NumberOption("steps", context, otherwise: 2, min: 1, max: 16);
        StepSeconds = 60 / beatsPerMinute / stepsPerBeat;
        Loudness = line.NumberOption("loud", context, otherwise: -20, min: -60, max: 0);
        ReverbSize = line.NumberOption("room", context, otherwise: .4, min: 0, max: 2);
        Scale = ReadScale();
        line.RejectUnknownOptions(context);
        ReadTune();
    }

    public Line SourceLine => line;
    public string Name { get; }

    /// <summary>
    /// Whether the game repeats the tune. Its last notes then ring on at its start. Otherwise they ring out after the end.
    /// </summary>
    public bool Loops { get; }

    /// <summary>A step is the unit of time in which notes are written.</summary>
    public int StepsInBar { get; }
    public double StepSeconds { get; }

    /// <summary>In LUFS.</summary>
    public double Loudness { get; }
    public double ReverbSize { get; }
    public Scale Scale { get; }

    public int LengthInSteps { get; private set; }
    public double Seconds => LengthInSteps * StepSeconds;
    public Dictionary<Musician, List<WrittenNote>> Parts { get; } = [];

    public static Score Read(Line line, BuildContext context) => new(line, context);

    Scale ReadScale()
    {
        string key = line.Option("key") ?? "G4";
        string mode = line.Option("mode") ?? "mahur";
        double? firstHertz = Scale.ReadPitch(key);
        if (firstHertz == null)
        {
            line.AddMistake(context, $"key={key} is no pitch");
            return Scale.Default;
        }
        var scale = Scale.Create(mode, firstHertz.Value);
        if (scale != null) return scale;
        line.AddMistake(context, $"there is no mode '{mode}'; there are {string.Join(", ", Scale.Modes)}");
        return Scale.Default;
    }

    /// <summary>Reads the musicians and the sections, and adds the sections to the score in the order that the tune's form says.</summary>
    void ReadTune()
    {
        Line? sectionOrder = null;
        foreach (var child in line.Children)
        {
            switch (child.Word(0))
            {
                case "player":
                    var musician = Musician.Read(child, context);
                    if (musician != null) Parts[musician] = [];
                    break;
                case "section":
                    sections[child.Word(1)] = child;
                    break;
                case "form":
                    sectionOrder = child;
                    break;
                default:
                    child.AddMistake(context, $"'{child.Word(0)}' is unknown in a tune; there are player, section and form");
                    break;
            }
        }
        if (sectionOrder == null)
        {
            line.AddMistake(context, "a tune needs a form: the order of its sections");
            return;
        }
        foreach (string section in sectionOrder.Words.Skip(1)) AppendSection(section, sectionOrder);
    }

    /// <summary>Adds the notes of a section to the end of the tune.</summary>
    /// <param name="sectionOrder">The line that lists the sections of the tune.</param>
    void AppendSection(string name, Line sectionOrder)
    {
        if (!sections.TryGetValue(name, out var section))
        {
            sectionOrder.AddMistake(context, $"there is no section '{name}'; there are {string.Join(", ", sections.Keys)}");
            return;
        }
        int bars = (int)section.NumberOption("bars", context, otherwise: 4, min: 1, max: 64);
        double gain = section.NumberOption("gain", context, otherwise: 0, min: -60, max: 24);
        section.RejectUnknownOptions(context);
        foreach (var musicianLine in section.Children)
        {
            var musician = Parts.Keys.FirstOrDefault(candidate => candidate.Name == musicianLine.Word(0));
            if (musician == null)
            {
                string names = string.Join(", ", Parts.Keys.Select(known => known.Name));
                musicianLine.AddMistake(context, $"there is no player '{musicianLine.Word(0)}'; there are {names}");
                continue;
            }
            new PartReader(this, musicianLine, context).Read(musician, bars, firstStep: LengthInSteps, gain, Parts[musician]);
        }
        LengthInSteps += bars * StepsInBar;
    }
}
