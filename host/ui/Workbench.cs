namespace Wemble.Host;

/// <summary>Where new parts lie, asleep, until a box takes them in. What is forgotten or placed twice is told by name.</summary>
sealed class Workbench
{
    SceneObject? bench;

    /// <summary>Builds parts under an object and wakes them as a whole.</summary>
    public SceneObject Make(SceneObject under, Func<Component?> build) => under.Make("parts", parts =>
    {
        parts.Add(new Seat { Fills = true });
        parts.Add(new LayersBox());
        var before = bench;
        bench = parts;
        try
        {
            if (build() is { } part) CheckAllPlaced(parts, ObjectOf(part));
            else CheckAllPlaced(parts, null);
        }
        finally { bench = before; }
    });

    static void CheckAllPlaced(SceneObject parts, SceneObject? built)
    {
        foreach (var lying in parts.Children)
            if (lying != built)
                throw new InvalidOperationException($"'{lying.Name}' was made but placed nowhere. Put it into a row, a column or layers.");
    }

    public T Lay<T>(string name, T part) where T : Component
    {
        var o = new SceneObject(name, bench ?? throw new InvalidOperationException(
            $"'{name}' is made outside of a view's Build. Use Refill or Add of a box for parts that come later."));
        o.Add(new Seat());
        return o.Add(part);
    }

    /// <summary>Plain components, such as a view within a view, get their place here.</summary>
    public SceneObject ObjectOf(Component part) => (part.IsAttached ? part : Lay(part.GetType().Name, part)).Object;

    public void Place(Component part, SceneObject into)
    {
        var o = ObjectOf(part);
        if (o.Parent != bench) throw new InvalidOperationException($"'{o.Name}' lies in '{o.Parent?.Name}' already and can't be placed twice.");
        o.PutUnder(into, keepPlace: false);
    }
}
