namespace Wemble.ContentBuilder;

/// <summary>
/// One line of a content file: words and <c>name=value</c> pairs, with the lines indented below it.
/// </summary>
sealed class Line(string file, int number, int indent)
{
    readonly HashSet<string> asked = [];

    public string File { get; } = file;
    public int Number { get; } = number;
    public int Indent { get; } = indent;
    public List<string> Words { get; } = [];
    public Dictionary<string, string> Pairs { get; } = [];
    public List<Line> Below { get; } = [];

    public string Word(int i) => i < Words.Count ? Words[i] : "";

    public string? Text(string name)
    {
        asked.Add(name);
        return Pairs.GetValueOrDefault(name);
    }

    public double Number0(string name, double otherwise, Workshop shop, double least = double.MinValue, double most = double.MaxValue)
    {
        if (Text(name) is not { } text) return otherwise;
        if (Numbers.Read(text, out double value)) return Within($"{name}={text}", value, least, most, shop);
        Wrong(shop, $"{name}={text} is no number");
        return otherwise;
    }

    /// <summary>One of its words.</summary>
    public double NumberOf(string word, Workshop shop, double least = double.MinValue, double most = double.MaxValue)
    {
        if (Numbers.Read(word, out double value)) return Within(word, value, least, most, shop);
        Wrong(shop, $"'{word}' is no number");
        return 0;
    }

    double Within(string written, double value, double least, double most, Workshop shop)
    {
        if (value < least || value > most) Wrong(shop, $"{written} can't be: write {Numbers.Say(least)} to {Numbers.Say(most)}");
        return Math.Clamp(value, least, most);
    }

    /// <summary>A number, or a range <c>0.4..0.9</c> of which one value is drawn each time.</summary>
    public (double Least, double Most) Range(string name, double otherwise, Workshop shop)
    {
        if (Text(name) is not { } text) return (otherwise, otherwise);
        string[] ends = text.Split("..");
        if (ends.Length <= 2 && Numbers.Read(ends[0], out double a) && Numbers.Read(ends[^1], out double b)) return (a, b);
        Wrong(shop, $"{name}={text} is neither a number nor a range like 0.4..0.9");
        return (otherwise, otherwise);
    }

    public void Wrong(Workshop shop, string message) => shop.Mistake(File, Number, message);

    /// <summary>Whether the name is one of the known; if not, that is a mistake.</summary>
    public bool Knows(Workshop shop, string kind, string name, IEnumerable<string> known)
    {
        if (known.Contains(name)) return true;
        Wrong(shop, $"there is no {kind} '{name}'{Near.Offer(name, known)}");
        return false;
    }

    /// <summary>Call it after everything was asked for: an unknown name is a mistake, never ignored.</summary>
    public void RefuseOthers(Workshop shop)
    {
        foreach (string name in Pairs.Keys)
            if (!asked.Contains(name)) Wrong(shop, $"'{name}' is unknown here; allowed: {string.Join(", ", asked.Order())}");
    }

    public static List<Line> Read(string file, string text, Workshop shop)
    {
        var top = new List<Line>();
        var open = new Stack<Line>();
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string body = raw.TrimEnd();
            if (body.Contains('\t')) shop.Mistake(file, number, "a tab: use spaces");
            int indent = body.Length - body.TrimStart().Length;
            var line = new Line(file, number, indent);
            if (!line.Parse(body, shop)) continue;
            while (open.Count > 0 && open.Peek().Indent >= indent) open.Pop();
            (open.Count > 0 ? open.Peek().Below : top).Add(line);
            open.Push(line);
        }
        return top;
    }

    bool Parse(string body, Workshop shop)
    {
        int i = Indent;
        while (i < body.Length)
        {
            if (body[i] == ' ') { i++; continue; }
            if (body[i] == '#' && (i + 1 == body.Length || body[i + 1] == ' ')) break;
            int start = i;
            bool quoted = false;
            for (; i < body.Length && (quoted || body[i] != ' '); i++)
                if (body[i] == '"') quoted = !quoted;
            if (quoted) Wrong(shop, "a quotation mark is not closed");
            string token = body[start..i];
            int equals = token.IndexOf('=');
            if (equals > 0 && token[0] != '"')
            {
                if (!Pairs.TryAdd(token[..equals], token[(equals + 1)..].Trim('"'))) Wrong(shop, $"'{token[..equals]}' is given twice");
            }
            else Words.Add(token.Trim('"'));
        }
        return Words.Count + Pairs.Count > 0;
    }
}
