namespace Wemble.ContentBuilder;

/// <summary>
/// The ready motions of <c>puppets/motions.txt</c>, such as breathing or nodding. Every puppet can use them for any of its bones.
/// </summary>
sealed class Motions
{
    const string File = "puppets/motions.txt";

    /// <param name="Length">In seconds.</param>
    /// <param name="IsCycle">Whether the motion is a cycle without an end.</param>
    public sealed record Motion(double Length, bool IsCycle, IReadOnlyDictionary<Channel, Curve> Curves);

    readonly Dictionary<string, Motion> motions = [];

    /// <summary>The text of the file. Puppets have to be built again when it changes.</summary>
    public string Text { get; private init; } = "";
    public IEnumerable<string> Names => motions.Keys;

    /// <summary>Returns null if there is no motion of this name.</summary>
    public Motion? Find(string name) => motions.GetValueOrDefault(name);

    public static Motions Read(BuildContext context)
    {
        if (!context.Has(File)) return new();
        var motions = new Motions { Text = context.Read(File) };
        foreach (var line in Line.Read(File, motions.Text, context)) motions.ReadMotion(line, context);
        return motions;
    }

    /// <summary>Reads a ready motion, such as breathing.</summary>
    void ReadMotion(Line line, BuildContext context)
    {
        if (line.Word(0) != "motion" || !Numbers.TryParse(line.Word(2), out double length))
        {
            line.AddMistake(context, "write 'motion NAME LENGTH', and 'repeats' for a cycle");
            return;
        }
        string name = line.Word(1);
        bool isCycle = line.Word(3) == "repeats";
        var curves = new Dictionary<Channel, Curve>();
        foreach (var child in line.Children)
        {
            bool isChannel = Channels.ByName.TryGetValue(child.Word(0), out var channel);
            if (!isChannel || channel is Channel.Tint or Channel.Show)
            {
                string allowed = string.Join(", ", Channels.ByName.Keys.SkipLast(2));  // all but tint and show
                child.AddMistake(context, $"a motion can't move '{child.Word(0)}'; it moves {allowed}");
                continue;
            }
            var curve = Curve.Read(child.Words.Skip(1), child, context, isCycle);
            if (curve == null) continue;
            if (curve.EndTime > length + 1e-6) child.AddMistake(context, $"a key lies after the end at {Numbers.Format(length)}");
            curves[channel] = curve;
        }
        var motion = new Motion(length, isCycle, curves);
        if (!motions.TryAdd(name, motion)) line.AddMistake(context, $"the motion '{name}' is there twice: rename one");
    }
}
