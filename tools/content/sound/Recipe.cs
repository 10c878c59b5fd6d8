namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// A sound as it is written in <c>sounds/</c>. It is recorded at several pitches, each a step of the scale higher than the one before. Of
/// each pitch there are several takes that differ slightly, so that repeated sounds don't seem mechanical.
/// </summary>
sealed record Recipe(string Name, Line SourceLine)
{
    public int PitchCount { get; init; } = 1;
    public int TakesPerPitch { get; init; } = 1;

    /// <summary>If the sound is played again within this many seconds, the next pitch is played. 0 if the game chooses the pitch.</summary>
    public double RiseSeconds { get; init; }

    /// <summary>
    /// The shortest time between two plays, in seconds. If many things ask for the sound at once, more copies would only be louder.
    /// </summary>
    public double Gap { get; init; }

    /// <summary>How many plays that come too early may wait for their turn. Further ones are dropped.</summary>
    public int MaxWaitingCalls { get; init; }

    /// <summary>The loudness of the first pitch, in LUFS.</summary>
    public double Loudness { get; init; } = -17;

    /// <summary>How much louder each pitch is than the one before, in decibels.</summary>
    public double GainPerPitch { get; init; }

    /// <summary>How much reverb the sound has, and how long. 0 is none.</summary>
    public double Reverb { get; init; }

    /// <summary>The scale in which the pitches and the notes of the layers rise.</summary>
    public Scale Scale { get; init; } = Scale.Default;
    public List<Layer> Layers { get; } = [];

    public bool IsStereo => Reverb > 0 || Layers.Exists(layer => layer.Pan != 0 || layer.RandomPan != 0);

    public static Recipe Read(Line line, BuildContext context)
    {
        string? mode = line.Option("mode");
        if (mode != null && !Scale.Modes.Contains(mode))
            line.AddMistake(context, $"there is no mode '{mode}'; there are {string.Join(", ", Scale.Modes)}");
        var recipe = new Recipe(line.Word(1), line)
        {
            PitchCount = ReadCount("rise"),
            TakesPerPitch = ReadCount("takes"),
            RiseSeconds = line.NumberOption("climbs", context, otherwise: 0),
            Gap = line.NumberOption("gap", context, otherwise: .05, min: 0, max: 60),
            MaxWaitingCalls = (int)line.NumberOption("waits", context, otherwise: 0, min: 0, max: 100),
            Loudness = line.NumberOption("loud", context, otherwise: -17, min: -60, max: 0),
            GainPerPitch = line.NumberOption("swell", context, otherwise: 0),
            Reverb = line.NumberOption("room", context, otherwise: 0, min: 0, max: 2),
        };
        line.RejectUnknownOptions(context);
        foreach (var child in line.Children)
        {
            var layer = Layer.Read(child, context);
            if (layer != null) recipe.Layers.Add(layer);
        }
        if (recipe.Layers.Count == 0)
        {
            line.AddMistake(context, $"'{recipe.Name}' has no layer that sounds");
            return recipe;
        }
        if (mode == null) return recipe;

        // The first note of the sound is the first note of its scale.
        var scale = Scale.Create(mode, recipe.Layers[0].Note.Hertz);
        return scale == null ? recipe : recipe with { Scale = scale };

        int ReadCount(string option) => Math.Max(1, (int)line.NumberOption(option, context, otherwise: 1));
    }
}
