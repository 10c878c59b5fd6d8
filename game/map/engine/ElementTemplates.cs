namespace Wemble.Map;

/// <summary>How one variant of an element is built. <paramref name="Build"/> places the root and gives it a <see cref="HostEngineContainer"/>.</summary>
public sealed record ElementTemplate(string Key, Action<SceneObject> Build)
{
    /// <summary>Gives what has to be there before the object is made, such as its pictures; the load lasts as long.</summary>
    public Func<Task>? Ready { get; init; }

    /// <summary>Read on other threads before the object is made.</summary>
    public IEnumerable<Picture> Pictures { get; init; } = [];
}

/// <summary>What a variant's <c>sceneObjectKey</c> stands for. One key is one template throughout a run.</summary>
public sealed class ElementTemplates
{
    readonly List<Func<string, ElementTemplate?>> sources = [];
    readonly Dictionary<string, ElementTemplate> known = [];

    /// <param name="source">Null for a key that is not its own.</param>
    public void Add(Func<string, ElementTemplate?> source) => sources.Add(source);

    public ElementTemplate? Find(string key)
    {
        if (known.TryGetValue(key, out var template)) return template;
        return sources.Select(source => source(key)).FirstOrDefault(found => found != null) is { } made ? known[key] = made : null;
    }
}
