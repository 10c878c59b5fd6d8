namespace Wemble.Host;

/// <summary>What the content builder worked out of a puppet's files.</summary>
sealed class PuppetData(string name, PuppetAnimation[] animations)
{
    readonly Dictionary<string, PuppetAnimation> byName = animations.ToDictionary(a => a.Name, StringComparer.OrdinalIgnoreCase);

    public string Name { get; } = name;
    public IReadOnlyList<string> Animations { get; } = [.. animations.Select(a => a.Name)];

    /// <summary>Large and small letters are the same: story data says "Idle", drawings say idle.</summary>
    public PuppetAnimation? Animation(string name) => byName.GetValueOrDefault(name);
}
