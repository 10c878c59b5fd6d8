namespace Wemble.Map;

/// <summary>Builds the scene object for one variant of an element.</summary>
/// <param name="Build">Sets the object's position, adds its parts and a <see cref="HostEngineContainer"/>.</param>
public sealed record ElementTemplate(string Key, Action<SceneObject> Build)
{
    /// <summary>Loads what the template needs beside its pictures. The object is built only after this task has ended.</summary>
    public Func<Task>? LoadResources { get; init; }

    /// <summary>The pictures that are loaded in the background before the object is built.</summary>
    public IEnumerable<Picture> Pictures { get; init; } = [];
}

/// <summary>Finds the template for a variant's <c>sceneObjectKey</c>. A key gives the same template during the whole run.</summary>
public sealed class ElementTemplates
{
    readonly List<Func<string, ElementTemplate?>> sources = [];
    readonly Dictionary<string, ElementTemplate> templates = [];

    /// <param name="source">Creates the template for a key. It returns null for keys that it doesn't know.</param>
    public void Add(Func<string, ElementTemplate?> source) => sources.Add(source);

    public ElementTemplate? Find(string key)
    {
        if (templates.TryGetValue(key, out var template)) return template;
        var newTemplate = sources.Select(source => source(key)).FirstOrDefault(found => found != null);
        if (newTemplate != null) templates[key] = newTemplate;
        return newTemplate;
    }
}
