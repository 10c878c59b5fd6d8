namespace Wemble.ContentBuilder;

/// <summary>Ready motions for any bone, shared by all puppets.</summary>
sealed class Motions
{
    public const string File = "puppets/motions.txt";

    public sealed record Motion(double Length, bool Repeats, IReadOnlyDictionary<Channel, Curve> Curves);

    readonly Dictionary<string, Motion> all = [];

    public string Text { get; private init; } = "";
    public IEnumerable<string> Names => all.Keys;
    public Motion? Of(string name) => all.GetValueOrDefault(name);

    public static Motions Read(BuildContext context)
    {
        if (!System.IO.File.Exists(Path.Combine(context.Content, File))) return new();
        var motions = new Motions { Text = context.Read(File) };
        foreach (var line in Line.Read(File, motions.Text, context)) motions.Read(line, context);
        return motions;
    }

    void Read(Line line, BuildContext context)
    {
        if (line.Word(0) != "motion" || !Numbers.TryParse(line.Word(2), out double length))
        {
            line.AddMistake(context, "write 'motion NAME LENGTH', and 'repeats' for a cycle");
            return;
        }
        bool repeats = line.Word(3) == "repeats";
        var curves = new Dictionary<Channel, Curve>();
        foreach (var below in line.Children)
        {
            if (!Channels.ByName.TryGetValue(below.Word(0), out var channel) || channel is Channel.Tint or Channel.Show)
                below.AddMistake(context, $"a motion can't move '{below.Word(0)}'; it moves {string.Join(", ", Channels.ByName.Keys.SkipLast(2))}");
            else if (ReadCurve(below, length, repeats, context) is { } curve) curves[channel] = curve;
        }
        if (!all.TryAdd(line.Word(1), new(length, repeats, curves))) line.AddMistake(context, $"the motion '{line.Word(1)}' is there twice: rename one");
    }

    static Curve? ReadCurve(Line line, double length, bool repeats, BuildContext context)
    {
        var curve = Curve.Read(line.Words.Skip(1), line, context, repeats);
        if (curve?.End > length + 1e-6) line.AddMistake(context, $"a key lies after the end at {Numbers.Format(length)}");
        return curve;
    }
}
