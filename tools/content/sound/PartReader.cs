namespace Wemble.ContentBuilder.Sound;

/// <summary>Reads what one player has in one section: <c>3 - 4 5/6 . 1'~ | %</c>.</summary>
sealed class PartReader(Score score, Line line, BuildContext context)
{
    public void Read(Player player, int bars, int from, double gain, List<Stroke> to)
    {
        var written = Bars();
        if (written.Count == 0 || bars % written.Count != 0)
        {
            line.AddMistake(context, $"{written.Count} bars do not fill a section of {bars}");
            return;
        }
        for (int bar = 0; bar < bars; bar++)
            for (int step = 0; step < score.StepsInBar; step++)
                ReadStep(player, written[bar % written.Count][step], from + bar * score.StepsInBar + step, gain, to);
    }

    List<string[]> Bars()
    {
        var bars = new List<string[]>();
        foreach (string text in string.Join(' ', line.Words.Skip(1)).Split('|'))
        {
            string[] steps = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (steps is ["%"] && bars.Count > 0) bars.Add(bars[^1]);
            else if (steps.Length == score.StepsInBar) bars.Add(steps);
            else
            {
                line.AddMistake(context, $"bar {bars.Count + 1} of '{line.Word(0)}' has {steps.Length} steps instead of {score.StepsInBar}");
                bars.Add([.. Enumerable.Repeat(".", score.StepsInBar)]);
            }
        }
        return bars;
    }

    void ReadStep(Player player, string text, int at, double gain, List<Stroke> to)
    {
        if (text == ".") return;
        if (text == "-")
        {
            // A rest ends a note, so only what lasts up to here is held on.
            if (to.Count > 0 && to[^1].At + to[^1].Steps >= at - 1e-6) to[^1] = to[^1] with { Steps = at + 1 - to[^1].At };
            return;
        }
        string[] parts = text.Split('/');
        for (int i = 0; i < parts.Length; i++)
        {
            if (parts[i] == ".") continue;
            if (ReadStroke(player, parts[i]) is { } stroke)
                to.Add(stroke with { At = at + i / (double)parts.Length, Steps = 1.0 / parts.Length, Gain = gain });
            else line.AddMistake(context, $"'{parts[i]}' is no note: write a step of the mode as 5, 5', 7k, 1+5, 4^5, 1~, 5! or 5?");
        }
    }

    Stroke? ReadStroke(Player player, string text)
    {
        string note = text.TrimEnd('~', '!', '?'), signs = text[note.Length..];
        double? grace = null;
        if (note.Split('^') is [var before, var after])
        {
            if ((grace = Pitch(player, before)) == null) return null;
            note = after;
        }
        var pitches = note.Split('+').Select(p => Pitch(player, p)).ToArray();
        if (pitches.Contains(null)) return null;
        return new(0, 0, [.. pitches.Select(p => p!.Value)])
        {
            Grace = grace,
            IsTremolo = signs.Contains('~'),
            Force = signs.Contains('!') ? 1 : signs.Contains('?') ? -1 : 0,
        };
    }

    double? Pitch(Player player, string text)
    {
        if (text.Length == 0 || text[0] is < '1' or > '7') return null;
        int step = text[0] - '1', octave = 0;
        if (player.IsDrum) return text is "1" or "2" or "3" ? step + 1 : null;
        double altered = 0;
        foreach (char sign in text.AsSpan(1))
        {
            if (sign == '\'') octave++;
            else if (sign == ',') octave--;
            else if (Scale.AlteredBy(sign) is { } cents) altered += cents;
            else return null;
        }
        return score.Scale.Hertz(step, altered) * Math.Pow(2, octave);
    }
}
