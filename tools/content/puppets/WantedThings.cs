using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Bursts and sounds that puppets ask for, with the lines that do. The steps that make such things know whether they exist.</summary>
sealed class WantedThings
{
    readonly List<(MarkKind Kind, string Name, Line Line)> all = [];

    public void Add(MarkKind kind, string name, Line line)
    {
        lock (all) all.Add((kind, name, line));
    }

    public void Check(MarkKind kind, IReadOnlyCollection<string> known, BuildContext context)
    {
        foreach (var (wanted, name, line) in all)
            if (wanted == kind) line.CheckName(context, $"{kind}".ToLowerInvariant(), name, known);
    }
}
