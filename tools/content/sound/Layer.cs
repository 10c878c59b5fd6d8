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

    public static Layer? Read(Line line, Workshop shop)
    {
        if (Voice.Of(line.Word(0)) is not { } voice)
        {
            line.Wrong(shop, $"there is no voice '{line.Word(0)}'; there are {string.Join(", ", Voice.Names)}");
            return null;
        }
        if (Scale.Pitch(line.Word(1)) is not { } hertz)
        {
            line.Wrong(shop, $"'{line.Word(1)}' is no pitch: write C5, F#4, Bb3, Ek4 or Hertz");
            return null;
        }
        var layer = new Layer(voice, ReadNote(line, shop, hertz))
        {
            At = line.Number0("at", 0, shop, 0, 30),
            Gain = line.Number0("gain", 0, shop, -60, 24),
            Pan = line.Number0("pan", 0, shop, -1, 1),
            Wide = line.Number0("wide", 0, shop, 0, 2),
            Loose = line.Number0("loose", 0, shop),
            Times = (int)line.Number0("times", 1, shop, 1, 200),
            Every = line.Number0("every", .1, shop, 0, 10),
            Step = line.Number0("step", 0, shop),
            Fade = line.Number0("fade", 0, shop, -60, 60),
            Scatter = line.Number0("scatter", 0, shop),
            Spread = line.Number0("spread", 0, shop),
            Grows = line.Number0("grows", 0, shop),
            Sings = ReadSteps(line, shop),
            Rises = line.Number0("rises", 1, shop) != 0,
        };
        if (!voice.Bends && (layer.Note.To ?? (object?)layer.Note.Bend) != null) line.Wrong(shop, $"a {line.Word(0)} can't glide");
        line.RefuseOthers(shop);
        return layer;
    }

    static int[] ReadSteps(Line line, Workshop shop)
    {
        int[] steps = [.. (line.Text("sings") ?? "0").Split(',').Select(word => int.TryParse(word, out int step) ? step : int.MaxValue)];
        if (!steps.Contains(int.MaxValue)) return steps;
        line.Wrong(shop, "sings= takes steps of the scale, such as 0,2,1");
        return [0];
    }

    static Note ReadNote(Line line, Workshop shop, double hertz)
    {
        string? to = line.Text("to"), says = line.Text("says");
        if (to != null && Scale.Pitch(to) == null) line.Wrong(shop, $"to={to} is no pitch");
        if (says != null && !Throat.CanSay(says)) line.Wrong(shop, $"says={says}: a throat says a, e, i, o, u and m");
        double seconds = line.Number0("length", .3, shop, 0, 30);
        if (seconds <= 0) line.Wrong(shop, "the length must be above 0");
        return new(hertz, Math.Max(seconds, .001))
        {
            To = to == null ? null : Scale.Pitch(to),
            Bend = line.Words.Count > 2 ? Curve.Read(line.Words.Skip(2), line, shop) : null,
            Bright = line.Number0("bright", .5, shop, 0, 4),
            Attack = line.Text("attack") == null ? null : line.Number0("attack", 0, shop, 0, 30),
            Narrow = line.Number0("narrow", 1, shop),
            Rough = line.Number0("rough", 0, shop),
            Says = says != null && Throat.CanSay(says) ? says : "a",
            Size = line.Number0("size", 1, shop, .01, 20),
        };
    }
}
