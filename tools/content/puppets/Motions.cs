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

    public static Motions Read(Workshop shop)
    {
        if (!System.IO.File.Exists(Path.Combine(shop.Content, File))) return new();
        var motions = new Motions { Text = shop.Read(File) };
        foreach (var line in Line.Read(File, motions.Text, shop)) motions.Read(line, shop);
        return motions;
    }

    void Read(Line line, Workshop shop)
    {
        if (line.Word(0) != "motion" || !Numbers.Read(line.Word(2), out double length))
        {
            line.Wrong(shop, "write 'motion NAME LENGTH', and 'repeats' for a cycle");
            return;
        }
        bool repeats = line.Word(3) == "repeats";
        var curves = new Dictionary<Channel, Curve>();
        foreach (var below in line.Below)
        {
            if (!Channels.ByName.TryGetValue(below.Word(0), out var channel) || channel is Channel.Tint or Channel.Show)
                below.Wrong(shop, $"a motion can't move '{below.Word(0)}'; it moves {string.Join(", ", Channels.ByName.Keys.SkipLast(2))}");
            else if (ReadCurve(below, length, repeats, shop) is { } curve) curves[channel] = curve;
        }
        if (!all.TryAdd(line.Word(1), new(length, repeats, curves))) line.Wrong(shop, $"the motion '{line.Word(1)}' is there twice: rename one");
    }

    static Curve? ReadCurve(Line line, double length, bool repeats, Workshop shop)
    {
        var curve = Curve.Read(line.Words.Skip(1), line, shop, repeats);
        if (curve?.End > length + 1e-6) line.Wrong(shop, $"a key lies after the end at {Numbers.Say(length)}");
        return curve;
    }
}
