namespace Wemble.ContentBuilder.Sound;

/// <summary>A tune as it is written, its form played out: each player's strokes from the first bar to the last.</summary>
sealed class Score
{
    readonly Line line;
    readonly Workshop shop;
    readonly Dictionary<string, Line> sections = [];

    Score(Line line, Workshop shop)
    {
        this.line = line;
        this.shop = shop;
        Name = line.Word(1);
        IsRing = line.Word(2) != "once";
        StepsInBar = (int)line.Number0("bar", 8, shop, 1, 64);
        StepSeconds = 60 / line.Number0("tempo", 100, shop, 20, 400) / line.Number0("steps", 2, shop, 1, 16);
        Loud = line.Number0("loud", -20, shop, -60, 0);
        Room = line.Number0("room", .4, shop, 0, 2);
        Scale = ReadScale();
        line.RefuseOthers(shop);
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

    public static Score Read(Line line, Workshop shop) => new(line, shop);

    Scale ReadScale()
    {
        string key = line.Text("key") ?? "G4", mode = line.Text("mode") ?? "mahur";
        if (Scale.Pitch(key) is not { } home) line.Wrong(shop, $"key={key} is no pitch");
        else if (Scale.Of(mode, home) is { } scale) return scale;
        else line.Wrong(shop, $"there is no mode '{mode}'; there are {string.Join(", ", Scale.Modes)}");
        return Scale.Shared;
    }

    void ReadBelow()
    {
        Line? form = null;
        foreach (var below in line.Below)
        {
            if (below.Word(0) == "player" && Player.Read(below, shop) is { } player) Parts[player] = [];
            else if (below.Word(0) == "section") sections[below.Word(1)] = below;
            else if (below.Word(0) == "form") form = below;
            else if (below.Word(0) != "player") below.Wrong(shop, $"'{below.Word(0)}' is unknown in a tune; there are player, section and form");
        }
        if (form == null) line.Wrong(shop, "a tune needs a form: the order of its sections");
        else foreach (string name in form.Words.Skip(1)) PlayOut(name, form);
    }

    void PlayOut(string name, Line form)
    {
        if (!sections.TryGetValue(name, out var section))
        {
            form.Wrong(shop, $"there is no section '{name}'; there are {string.Join(", ", sections.Keys)}");
            return;
        }
        int bars = (int)section.Number0("bars", 4, shop, 1, 64);
        double gain = section.Number0("gain", 0, shop, -60, 24);
        section.RefuseOthers(shop);
        foreach (var part in section.Below)
        {
            if (Parts.Keys.FirstOrDefault(p => p.Name == part.Word(0)) is { } player)
                new PartReader(this, part, shop).Read(player, bars, Steps, gain, Parts[player]);
            else part.Wrong(shop, $"there is no player '{part.Word(0)}'; there are {string.Join(", ", Parts.Keys.Select(p => p.Name))}");
        }
        Steps += bars * StepsInBar;
    }
}
