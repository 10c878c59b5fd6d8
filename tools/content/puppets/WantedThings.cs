using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Collects the bursts and sounds that puppets and other files ask for. Whether they exist is checked later, by the steps that build bursts
/// and sounds.
/// </summary>
sealed class WantedThings
{
    readonly List<(MarkKind Kind, string Name, Line Line)> wanted = [];

    /// <param name="line">The line that asks for the thing. A mistake is reported there.</param>
    public void Add(MarkKind kind, string name, Line line)
    {
        lock (wanted) wanted.Add((kind, name, line));
    }

    /// <summary>Reports all wanted things of this kind that aren't among the known names.</summary>
    public void Check(MarkKind kind, IReadOnlyCollection<string> knownNames, BuildContext context)
    {
        string kindName = kind.ToString().ToLowerInvariant();
        foreach (var (wantedKind, name, line) in wanted)
        {
            if (wantedKind == kind) line.CheckName(context, kindName, name, knownNames);
        }
    }
}
