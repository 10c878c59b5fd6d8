using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Collects the bursts and sounds that puppets and other files ask for. Whether they exist is checked later, by the steps that build bursts
/// and sounds.
/// </summary>
sealed class EffectRequests
{
    readonly List<(MarkKind Kind, string Name, Line Line)> requests = [];

    /// <param name="line">The line that asks for the burst or the sound. A mistake is reported there.</param>
    public void Add(MarkKind kind, string name, Line line)
    {
        lock (requests) requests.Add((kind, name, line));
    }

    /// <summary>Reports all requests for a burst or a sound that isn't among the known names.</summary>
    public void ReportUnknown(MarkKind kind, IReadOnlyCollection<string> knownNames, BuildContext context)
    {
        string kindName = kind.ToString().ToLowerInvariant();
        foreach (var (requestedKind, name, line) in requests)
        {
            if (requestedKind == kind) line.CheckName(context, kindName, name, knownNames);
        }
    }
}
