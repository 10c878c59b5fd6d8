namespace Wemble.ContentBuilder.Sound;

/// <summary>A sound as it is written: its layers, and how many steps and takes are made of it.</summary>
sealed record Recipe(string Name, Line Line)
{
    /// <summary>What many things ask for in one frame is one sound: copies of it would only be louder.</summary>
    const double UsualGap = .05;

    public int Steps { get; init; } = 1;
    public int Takes { get; init; } = 1;
    public double Climbs { get; init; }
    public double Gap { get; init; }
    public int Waits { get; init; }
    public double Loud { get; init; } = -17;

    /// <summary>Decibels that each step is louder than the one before.</summary>
    public double Swell { get; init; }
    public double Room { get; init; }
    public Scale? Scale { get; init; }
    public List<Layer> Layers { get; } = [];

    public bool IsStereo => Room > 0 || Layers.Exists(l => l.Pan != 0 || l.Wide != 0);

    public static Recipe Read(Line line, BuildContext context)
    {
        string? mode = line.Option("mode");
        if (mode != null && !Scale.Modes.Contains(mode)) line.AddMistake(context, $"there is no mode '{mode}'; there are {string.Join(", ", Scale.Modes)}");
        var recipe = new Recipe(line.Word(1), line)
        {
            Steps = Count("rise"),
            Takes = Count("takes"),
            Climbs = line.NumberOption("climbs", 0, context),
            Gap = line.NumberOption("gap", UsualGap, context, 0, 60),
            Waits = (int)line.NumberOption("waits", 0, context, 0, 100),
            Loud = line.NumberOption("loud", -17, context, -60, 0),
            Swell = line.NumberOption("swell", 0, context),
            Room = line.NumberOption("room", 0, context, 0, 2),
            Scale = mode == null ? Scale.Shared : null,
        };
        line.RejectUnknownOptions(context);
        foreach (var below in line.Children)
            if (Layer.Read(below, context) is { } layer) recipe.Layers.Add(layer);
        if (recipe.Layers.Count == 0) line.AddMistake(context, $"'{recipe.Name}' has no layer that sounds");
        return recipe with { Scale = recipe.Scale ?? OwnScale(mode!, recipe) };

        int Count(string name) => Math.Max(1, (int)line.NumberOption(name, 1, context));
    }

    /// <summary>A mode that is named starts on the first note written.</summary>
    static Scale OwnScale(string mode, Recipe recipe) =>
        recipe.Layers.Count > 0 ? Scale.Of(mode, recipe.Layers[0].Note.Hertz) ?? Scale.Shared : Scale.Shared;
}
