namespace Wemble.Board;

/// <summary>Keeps copies of frequent templates asleep, so that play makes nothing new.</summary>
public sealed class ObjectPool(SceneObject home)
{
    readonly Templates templates = home.Run.Get<Templates>();
    readonly Dictionary<string, Stack<SceneObject>> idle = [];
    readonly Dictionary<SceneObject, string> busy = [];

    /// <summary>Does nothing for a template that has its pool already.</summary>
    public void CreatePool(string template, int size)
    {
        if (size <= 0 || idle.ContainsKey(template)) return;
        var copies = idle[template] = new(size);
        for (int i = 0; i < size; i++)
        {
            var copy = templates.Make(template, home);
            copy.Active = false;
            copies.Push(copy);
        }
    }

    /// <summary>A waiting copy, or a new one where none is left.</summary>
    public SceneObject Spawn(string template)
    {
        var copy = TakeIdle(template) ?? templates.Make(template, home);
        busy[copy] = template;
        copy.Active = true;
        return copy;
    }

    SceneObject? TakeIdle(string template)
    {
        if (idle.TryGetValue(template, out var copies))
            while (copies.TryPop(out var copy))
                if (!copy.IsGone) return copy;
        return null;
    }

    /// <summary>What did not come from here, or comes back twice, is destroyed.</summary>
    public void Recycle(SceneObject copy)
    {
        if (!busy.Remove(copy, out string? template))
        {
            copy.Destroy();
            return;
        }
        copy.StopMotion();  // nothing of this life may touch the next one
        copy.Active = false;
        if (!idle.TryGetValue(template, out var copies)) idle[template] = copies = new();
        copies.Push(copy);
    }
}
