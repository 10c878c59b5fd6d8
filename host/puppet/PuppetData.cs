namespace Wemble.Host;

/// <summary>
/// The built data of a puppet. The figure, which is needed for drawing and for the places of bones, is read when it is first asked for.
/// </summary>
sealed class PuppetData(string name, PuppetAnimation[] animations, Func<PuppetFigure>? readFigure = null)
{
    /// <summary>
    /// The index of each animation. Names are compared without case, because the story writes "Idle" and drawings write "idle".
    /// </summary>
    readonly Dictionary<string, int> indices =
        animations.Index().ToDictionary(a => a.Item.Name, a => a.Index, StringComparer.OrdinalIgnoreCase);
    readonly Lazy<PuppetFigure?> figure = new(() => readFigure?.Invoke());

    public string Name { get; } = name;
    public IReadOnlyList<string> AnimationNames { get; } = [.. animations.Select(a => a.Name)];
    public PuppetAnimation[] Animations => animations;

    /// <summary>Null if there is nothing to draw.</summary>
    public PuppetFigure? Figure => figure.Value;

    /// <summary>Returns null if there is no animation with this name.</summary>
    public PuppetAnimation? Animation(string name) => indices.TryGetValue(name, out int i) ? animations[i] : null;

    public PuppetMotion? Motion(PuppetAnimation animation) => animation.Number >= 0 ? Figure?.Motions[animation.Number] : null;
}
