namespace Wemble.Host;

/// <summary>What the content builder worked out of a puppet's files.</summary>
sealed class PuppetData(string name, PuppetAnimation[] animations, Func<PuppetFigure>? readFigure = null)
{
    readonly Dictionary<string, int> byName = animations.Index().ToDictionary(a => a.Item.Name, a => a.Index, StringComparer.OrdinalIgnoreCase);
    readonly Lazy<PuppetFigure?> figure = new(() => readFigure?.Invoke());

    public string Name { get; } = name;
    public IReadOnlyList<string> Names { get; } = [.. animations.Select(a => a.Name)];
    public PuppetAnimation[] Animations => animations;

    /// <summary>Null where there is nothing to draw.</summary>
    public PuppetFigure? Figure => figure.Value;

    /// <summary>Large and small letters are the same: story data says "Idle", drawings say idle.</summary>
    public PuppetAnimation? Animation(string name) => byName.TryGetValue(name, out int i) ? animations[i] : null;

    public PuppetMotion? Motion(PuppetAnimation animation) => animation.Number >= 0 ? Figure?.Motions[animation.Number] : null;
}
