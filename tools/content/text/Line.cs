namespace Wemble.ContentBuilder;

/// <summary>
/// One line of a text file in the content folder. It has words, options written as <c>name=value</c>, and the lines that are indented below
/// it.
/// </summary>
sealed class Line(string file, int number, int indent)
{
    /// <summary>The names of all options that the builder has read from this line. Any other option is a mistake.</summary>
    readonly HashSet<string> readOptions = [];

    public string File { get; } = file;
    public int Number { get; } = number;
    public int Indent { get; } = indent;
    public List<string> Words { get; } = [];
    public Dictionary<string, string> Options { get; } = [];

    /// <summary>The lines that are indented below this one.</summary>
    public List<Line> Children { get; } = [];

    /// <returns>Empty if the line has fewer words.</returns>
    public string Word(int index) => index < Words.Count ? Words[index] : "";

    /// <summary>
    /// Reads an option, and notes that lines of this kind can have it. <see cref="RejectUnknownOptions"/> needs to know that.
    /// </summary>
    /// <returns>Null if the line doesn't have the option.</returns>
    public string? Option(string name)
    {
        readOptions.Add(name);
        return Options.GetValueOrDefault(name);
    }

    /// <summary>The option's value as a number. A value that isn't a number between the limits is reported as a mistake.</summary>
    /// <param name="otherwise">The result if the line doesn't have the option.</param>
    public double NumberOption(
        string name, BuildContext context, double otherwise, double min = double.MinValue, double max = double.MaxValue)
    {
        string? text = Option(name);
        if (text == null) return otherwise;
        if (Numbers.TryParse(text, out double value)) return ClampAndReport($"{name}={text}", value, min, max, context);
        AddMistake(context, $"{name}={text} is no number");
        return otherwise;
    }

    /// <summary>
    /// Reads one of the line's words as a number. A word that isn't a number between the limits is reported as a mistake.
    /// </summary>
    public double ParseNumber(string word, BuildContext context, double min = double.MinValue, double max = double.MaxValue)
    {
        if (Numbers.TryParse(word, out double value)) return ClampAndReport(word, value, min, max, context);
        AddMistake(context, $"'{word}' is no number");
        return 0;
    }

    double ClampAndReport(string text, double value, double min, double max, BuildContext context)
    {
        if (value < min || value > max) AddMistake(context, $"{text} can't be: write {Numbers.Format(min)} to {Numbers.Format(max)}");
        return Math.Clamp(value, min, max);
    }

    /// <summary>The value of an option that is a number, or a range like <c>0.4..0.9</c>.</summary>
    /// <returns>The ends of the range. For a single number, both ends are that number.</returns>
    public (double Min, double Max) RangeOption(string name, BuildContext context, double otherwise)
    {
        string? text = Option(name);
        if (text == null) return (otherwise, otherwise);
        string[] ends = text.Split("..");
        if (ends.Length <= 2 && Numbers.TryParse(ends[0], out double min) && Numbers.TryParse(ends[^1], out double max)) return (min, max);
        AddMistake(context, $"{name}={text} is neither a number nor a range like 0.4..0.9");
        return (otherwise, otherwise);
    }

    /// <summary>Reports a mistake in this line.</summary>
    public void AddMistake(BuildContext context, string message) => context.AddMistake(File, Number, message);

    /// <summary>Checks that a name in this line is one of the known names. If it isn't, that is reported as a mistake.</summary>
    /// <param name="kind">What the name stands for, for the message: "picture", for example.</param>
    public bool CheckName(BuildContext context, string kind, string name, IEnumerable<string> known)
    {
        if (known.Contains(name)) return true;
        AddMistake(context, $"there is no {kind} '{name}'{Spelling.Suggest(name, known)}");
        return false;
    }

    /// <summary>
    /// Reports all options that nobody has read from this line, because their names are probably misspelt. Call it after the line's options
    /// were read.
    /// </summary>
    public void RejectUnknownOptions(BuildContext context)
    {
        foreach (string name in Options.Keys)
        {
            if (readOptions.Contains(name)) continue;
            AddMistake(context, $"'{name}' is unknown here; allowed: {string.Join(", ", readOptions.Order())}");
        }
    }

    /// <summary>Reads a whole file.</summary>
    /// <returns>The lines that aren't indented. The others are their <see cref="Children"/>.</returns>
    public static List<Line> Read(string file, string text, BuildContext context)
    {
        var topLines = new List<Line>();
        var parents = new Stack<Line>();  // the last line read and the lines above it in the tree
        int number = 0;
        foreach (string rawText in text.Split('\n'))
        {
            number++;
            string lineText = rawText.TrimEnd();
            if (lineText.Contains('\t')) context.AddMistake(file, number, "a tab: use spaces");
            int indent = lineText.Length - lineText.TrimStart().Length;
            var line = new Line(file, number, indent);
            if (!line.Parse(lineText, context)) continue;  // the line is empty or only a comment

            // The parent is the nearest line above that is indented less.
            while (parents.Count > 0 && parents.Peek().Indent >= indent) parents.Pop();
            var siblings = parents.Count > 0 ? parents.Peek().Children : topLines;
            siblings.Add(line);
            parents.Push(line);
        }
        return topLines;
    }

    /// <summary>Splits the text at its spaces into words and options. Text in quotation marks may contain spaces.</summary>
    /// <returns>False if the line is empty or only a comment.</returns>
    bool Parse(string text, BuildContext context)
    {
        int position = Indent;
        while (position < text.Length)
        {
            if (text[position] == ' ')
            {
                position++;
                continue;
            }
            // A # without a space after it may begin a colour, like #FFF3B0.
            bool isComment = text[position] == '#' && (position + 1 == text.Length || text[position + 1] == ' ');
            if (isComment) break;

            // Find the next space outside of quotation marks.
            int start = position;
            bool isQuoted = false;
            while (position < text.Length && (isQuoted || text[position] != ' '))
            {
                if (text[position] == '"') isQuoted = !isQuoted;
                position++;
            }
            if (isQuoted) AddMistake(context, "a quotation mark is not closed");
            AddWordOrOption(text[start..position], context);
        }
        return Words.Count + Options.Count > 0;
    }

    void AddWordOrOption(string text, BuildContext context)
    {
        int equalsSign = text.IndexOf('=');
        bool isOption = equalsSign > 0 && text[0] != '"';
        if (!isOption)
        {
            Words.Add(text.Trim('"'));
            return;
        }
        string name = text[..equalsSign];
        string value = text[(equalsSign + 1)..].Trim('"');
        if (!Options.TryAdd(name, value)) AddMistake(context, $"'{name}' is given twice");
    }
}
