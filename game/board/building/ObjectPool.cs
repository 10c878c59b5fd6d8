namespace Wemble.Board;

/// <summary>Keeps unused copies of frequent objects, so that no new ones have to be made during play.</summary>
/// <param name="parent">The parent of all copies.</param>
public sealed class ObjectPool(SceneObject parent)
{
    readonly Templates templates = parent.Run.Get<Templates>();
    readonly Dictionary<string, Stack<SceneObject>> unusedCopies = [];

    /// <summary>The copies in use, each with the name of its template.</summary>
    readonly Dictionary<SceneObject, string> usedCopies = [];

    /// <summary>Makes copies of a template in advance. Does nothing if the template has a pool already.</summary>
    public void CreatePool(string template, int size)
    {
        if (size <= 0 || unusedCopies.ContainsKey(template)) return;
        var copies = new Stack<SceneObject>(size);
        unusedCopies[template] = copies;
        for (int i = 0; i < size; i++)
        {
            var copy = templates.Make(template, parent);
            copy.Active = false;
            copies.Push(copy);
        }
    }

    /// <summary>Returns an unused copy, or a new one if none is left.</summary>
    public SceneObject Spawn(string template)
    {
        var copy = TakeUnused(template) ?? templates.Make(template, parent);
        usedCopies[copy] = template;
        copy.Active = true;
        return copy;
    }

    SceneObject? TakeUnused(string template)
    {
        if (!unusedCopies.TryGetValue(template, out var copies)) return null;
        while (copies.TryPop(out var copy))
            if (!copy.IsGone) return copy;
        return null;
    }

    /// <summary>Takes a copy back for later use. Objects that didn't come from the pool are destroyed.</summary>
    public void Recycle(SceneObject copy)
    {
        if (!usedCopies.Remove(copy, out string? template))
        {
            copy.Destroy();
            return;
        }
        copy.StopMotion();  // or a running animation would go on when the copy is used again
        copy.Active = false;
        if (!unusedCopies.TryGetValue(template, out var copies))
        {
            copies = new();
            unusedCopies[template] = copies;
        }
        copies.Push(copy);
    }
}
