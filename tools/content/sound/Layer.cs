namespace Wemble.ContentBuilder.Sound;

/// <summary>One line of a sound: a voice, its note, and how often and how unevenly it is repeated.</summary>
sealed record Layer(Voice Voice, Note Note)
{
    public double At { get; init; }
    public double Gain { get; init; }
    public double Pan { get; init; }

    /// <summary>How far its repeats lie apart, from the middle to both sides.</summary>
    public double Wide { get; init; }

    /// <summary>Cents by which it may be off.</summary>
    public double Loose { get; init; }
    public int Times { get; init; } = 1;
    public double Every { get; init; } = .1;

    /// <summary>Steps of the scale from each repeat to the next.</summary>
    public double Step { get; init; }

    /// <summary>Decibels from each repeat to the next.</summary>
    public double Fade { get; init; }
    public double Scatter { get; init; }
    public double Spread { get; init; }

    /// <summary>Repeats added with each step of the sound's own rise.</summary>
    public double Grows { get; init; }

    /// <summary>Steps of the scale by which each take is moved, in turn.</summary>
    public int[] Sings { get; init; } = [0];

    /// <summary>Goes up with the sound.</summary>
    public bool Rises { get; init; } = true;

    public static Layer? Read(Line line, BuildContext context)
    {
        if (Voice.Of(line.Word(0)) is not { } voice)
        {
            line.AddMistake(context, $"there is no voice '{line.Word(0)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        if (Scale.Pitch(line.Word(1)) is not { } hertz)
        {
            line.AddMistake(context, $"'{line.Word(1)}' is no pitch: write C5, F#4, Bb3, Ek4 or Hertz");
            return null;
        }
        var layer = new Layer(voice, ReadNote(line, context, hertz))
        {
            At = line.NumberOption("at", 0, context, 0, 30),
            Gain = line.NumberOption("gain", 0, context, -60, 24),
            Pan = line.NumberOption("pan", 0, context, -1, 1),
            Wide = line.NumberOption("wide", 0, context, 0, 2),
            Loose = line.NumberOption("loose", 0, context),
            Times = (int)line.NumberOption("times", 1, context, 1, 200),
            Every = line.NumberOption("every", .1, context, 0, 10),
            Step = line.NumberOption("step", 0, context),
            Fade = line.NumberOption("fade", 0, context, -60, 60),
            Scatter = line.NumberOption("scatter", 0, context),
            Spread = line.NumberOption("spread", 0, context),
            Grows = line.NumberOption("grows", 0, context),
            Sings = ReadSteps(line, context),
            Rises = line.NumberOption("rises", 1, context) != 0,
        };
        if (!voice.Bends && (layer.Note.To ?? (object?)layer.Note.Bend) != null) line.AddMistake(context, $"a {line.Word(0)} can't glide");
        line.RejectUnknownOptions(context);
        return layer;
    }

    static int[] ReadSteps(Line line, BuildContext context)
    {
        int[] steps = [.. (line.Option("sings") ?? "0").Split(',').Select(word => int.TryParse(word, out int step) ? step : int.MaxValue)];
        if (!steps.Contains(int.MaxValue)) return steps;
        line.AddMistake(context, "sings= takes steps of the scale, such as 0,2,1");
        return [0];
    }

    static Note ReadNote(Line line, BuildContext context, double hertz)
    {
        string? to = line.Option("to"), says = line.Option("says");
        if (to != null && Scale.Pitch(to) == null) line.AddMistake(context, $"to={to} is no pitch");
        if (says != null && !Throat.CanSay(says)) line.AddMistake(context, $"says={says}: a throat says a, e, i, o, u and m");
        double seconds = line.NumberOption("length", .3, context, 0, 30);
        if (seconds <= 0) line.AddMistake(context, "the length must be above 0");
        return new(hertz, Math.Max(seconds, .001))
        {
            To = to == null ? null : Scale.Pitch(to),
            Bend = line.Words.Count > 2 ? Curve.Read(line.Words.Skip(2), line, context) : null,
            Bright = line.NumberOption("bright", .5, context, 0, 4),
            Attack = line.Option("attack") == null ? null : line.NumberOption("attack", 0, context, 0, 30),
            Narrow = line.NumberOption("narrow", 1, context),
            Rough = line.NumberOption("rough", 0, context),
            Says = says != null && Throat.CanSay(says) ? says : "a",
            Size = line.NumberOption("size", 1, context, .01, 20),
        };
    }
}
