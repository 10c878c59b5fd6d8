namespace Wemble.ContentBuilder.Sound;

/// <summary>
/// Reads the notes of one musician in one section of a tune, such as <c>3 - 4 5/6 . 1'~ | %</c>. A bar is a row of steps of equal length:
/// <c>-</c> holds the note before, <c>.</c> is a rest, and <c>5/6</c> plays two notes within one step. A bar <c>%</c> repeats the one
/// before.
/// </summary>
sealed class PartReader(Score score, Line line, BuildContext context)
{
    /// <summary>Adds the notes to those of the musician. If the text has fewer bars than the section, it is repeated.</summary>
    /// <param name="bars">The number of bars in the section.</param>
    /// <param name="firstStep">The step of the tune at which the section begins.</param>
    /// <param name="gain">The gain of the section, in decibels.</param>
    public void Read(Musician musician, int bars, int firstStep, double gain, List<WrittenNote> notes)
    {
        var writtenBars = ReadBars();
        if (writtenBars.Count == 0 || bars % writtenBars.Count != 0)
        {
            line.AddMistake(context, $"{writtenBars.Count} bars do not fill a section of {bars}");
            return;
        }
        for (int bar = 0; bar < bars; bar++)
        {
            string[] steps = writtenBars[bar % writtenBars.Count];
            int barStart = firstStep + bar * score.StepsInBar;
            for (int i = 0; i < steps.Length; i++) ReadStep(musician, steps[i], barStart + i, gain, notes);
        }
    }

    /// <summary>Splits the line, after the musician's name, into bars, and each bar into the texts of its steps.</summary>
    List<string[]> ReadBars()
    {
        var bars = new List<string[]>();
        foreach (string text in string.Join(' ', line.Words.Skip(1)).Split('|'))
        {
            string[] steps = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (steps is ["%"] && bars.Count > 0) bars.Add(bars[^1]);  // % repeats the bar before it
            else if (steps.Length == score.StepsInBar) bars.Add(steps);
            else
            {
                int number = bars.Count + 1;
                line.AddMistake(context, $"bar {number} of '{line.Word(0)}' has {steps.Length} steps instead of {score.StepsInBar}");
                bars.Add([.. Enumerable.Repeat(".", score.StepsInBar)]);
            }
        }
        return bars;
    }

    /// <summary>
    /// Reads one step of a bar: a rest (<c>.</c>), a <c>-</c> that lengthens the note before it, or notes, with <c>/</c> between those that
    /// follow each other within the step.
    /// </summary>
    void ReadStep(Musician musician, string text, int step, double gain, List<WrittenNote> notes)
    {
        if (text == ".") return;
        if (text == "-")
        {
            // Lengthen the last note, unless a rest has ended it.
            if (notes.Count == 0) return;
            var last = notes[^1];
            bool lastsUntilHere = last.Start + last.Length >= step - 1e-6;
            if (lastsUntilHere) notes[^1] = last with { Length = step + 1 - last.Start };
            return;
        }
        string[] parts = text.Split('/');
        for (int i = 0; i < parts.Length; i++)
        {
            if (parts[i] == ".") continue;
            var note = ReadNote(musician, parts[i]);
            if (note == null)
            {
                line.AddMistake(context, $"'{parts[i]}' is no note: write a step of the mode as 5, 5', 7k, 1+5, 4^5, 1~, 5! or 5?");
                continue;
            }
            double start = step + i / (double)parts.Length;
            notes.Add(note with { Start = start, Length = 1.0 / parts.Length, Gain = gain });
        }
    }

    /// <summary>
    /// Reads a note or a chord: <c>1+5</c> is a chord, <c>4^5</c> a grace note before the 5, <c>~</c> a tremolo, <c>!</c> loud and <c>?</c>
    /// soft.
    /// </summary>
    /// <returns>Null if the text is wrong.</returns>
    WrittenNote? ReadNote(Musician musician, string text)
    {
        string notes = text.TrimEnd('~', '!', '?');
        string signs = text[notes.Length..];
        double? graceNote = null;
        if (notes.Split('^') is [var before, var after])
        {
            graceNote = ReadPitch(musician, before);
            if (graceNote == null) return null;
            notes = after;
        }
        var pitches = new List<double>();
        foreach (string note in notes.Split('+'))
        {
            double? pitch = ReadPitch(musician, note);
            if (pitch == null) return null;
            pitches.Add(pitch.Value);
        }
        int force = 0;
        if (signs.Contains('!')) force = 1;
        else if (signs.Contains('?')) force = -1;
        // The caller sets the start and the length.
        return new(Start: 0, Length: 0, [.. pitches]) { GraceNote = graceNote, IsTremolo = signs.Contains('~'), Force = force };
    }

    /// <summary>
    /// Reads a note such as <c>5'</c>: a step of the tune's mode, from 1 to 7, and signs that make the note higher or lower.
    /// </summary>
    /// <returns>Hertz, or for a drum the number of its stroke. Null if the text is wrong.</returns>
    double? ReadPitch(Musician musician, string text)
    {
        if (text.Length == 0 || text[0] is < '1' or > '7') return null;
        int number = text[0] - '0';
        if (musician.IsDrum) return text is "1" or "2" or "3" ? number : null;
        int octave = 0;
        double alteredCents = 0;
        foreach (char sign in text.AsSpan(1))
        {
            if (sign == '\'') octave++;
            else if (sign == ',') octave--;
            else
            {
                double? cents = Scale.CentsOf(sign);
                if (cents == null) return null;
                alteredCents += cents.Value;
            }
        }
        return score.Scale.Hertz(step: number - 1, alteredCents) * Math.Pow(2, octave);
    }
}
