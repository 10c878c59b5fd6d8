namespace Wemble.ContentBuilder;

/// <summary>Bursts that puppets throw, with the lines that ask for them: the burst step knows whether they exist.</summary>
sealed class WantedBursts
{
    readonly List<(string Name, Line Line)> all = [];

    public void Add(string name, Line line)
    {
        lock (all) all.Add((name, line));
    }

    public IReadOnlyList<(string Name, Line Line)> All => all;
}
