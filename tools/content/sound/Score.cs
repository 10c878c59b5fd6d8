namespace Wemble.ContentBuilder.Sound;

/// <summary>A tune as it is written, its form played out: each player's strokes from the first bar to the last.</summary>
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
        IsRing = line.Word(2) != "once";
        StepsInBar = (int)line.NumberOption("bar", 8, context, 1, 64);
        StepSeconds = 60 / line.NumberOption("tempo", 100, context, 20, 400) / line.NumberOption("steps", 2, context, 1, 16);
        Loud = line.NumberOption("loud", -20, context, -60, 0);
        Room = line.NumberOption("room", .4, context, 0, 2);
        Scale = ReadScale();
        line.RejectUnknownOptions(context);
        ReadBelow();
    }

    public Line Line => line;
    public string Name { get; }

    /// <summary>Its end leads into its start; otherwise it rings out.</summary>
    public bool IsRing { get; }
    public int StepsInBar { get; }
    public double StepSeconds { get; }
    public double Loud { get; }
    public double Room { get; }
    public Scale Scale { get; }
    public int Steps { get; private set; }
    public double Seconds => Steps * StepSeconds;
    public Dictionary<Player, List<Stroke>> Parts { get; } = [];

    public static Score Read(Line line, BuildContext context) => new(line, context);

    Scale ReadScale()
    {
        string key = line.Option("key") ?? "G4", mode = line.Option("mode") ?? "mahur";
        if (Scale.Pitch(key) is not { } home) line.AddMistake(context, $"key={key} is no pitch");
        else if (Scale.Of(mode, home) is { } scale) return scale;
        else line.AddMistake(context, $"there is no mode '{mode}'; there are {string.Join(", ", Scale.Modes)}");
        return Scale.Shared;
    }

    void ReadBelow()
    {
        Line? form = null;
        foreach (var below in line.Children)
        {
            if (below.Word(0) == "player" && Player.Read(below, context) is { } player) Parts[player] = [];
            else if (below.Word(0) == "section") sections[below.Word(1)] = below;
            else if (below.Word(0) == "form") form = below;
            else if (below.Word(0) != "player") below.AddMistake(context, $"'{below.Word(0)}' is unknown in a tune; there are player, section and form");
        }
        if (form == null) line.AddMistake(context, "a tune needs a form: the order of its sections");
        else foreach (string name in form.Words.Skip(1)) PlayOut(name, form);
    }

    void PlayOut(string name, Line form)
    {
        if (!sections.TryGetValue(name, out var section))
        {
            form.AddMistake(context, $"there is no section '{name}'; there are {string.Join(", ", sections.Keys)}");
            return;
        }
        int bars = (int)section.NumberOption("bars", 4, context, 1, 64);
        double gain = section.NumberOption("gain", 0, context, -60, 24);
        section.RejectUnknownOptions(context);
        foreach (var part in section.Children)
        {
            if (Parts.Keys.FirstOrDefault(p => p.Name == part.Word(0)) is { } player)
                new PartReader(this, part, context).Read(player, bars, Steps, gain, Parts[player]);
            else part.AddMistake(context, $"there is no player '{part.Word(0)}'; there are {string.Join(", ", Parts.Keys.Select(p => p.Name))}");
        }
        Steps += bars * StepsInBar;
    }
}
