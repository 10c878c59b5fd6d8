namespace Wemble.Host;

/// <summary>
/// Holds new parts, which aren't active yet, until they are put into a box. Throws if a part is put into no box, or into two.
/// </summary>
sealed class Workbench
{
    /// <summary>The object under which new parts are made. Null while no view is being built.</summary>
    SceneObject? bench;

    /// <summary>Builds parts under an object. They become active together when all of them are built.</summary>
    public SceneObject BuildUnder(SceneObject parent, Func<Component?> build) => parent.Make("parts", parts =>
    {
        parts.Add(new PartLayout { Fills = true });
        parts.Add(new LayersBox());
        var outerBench = bench;  // a view may be built while another one is
        bench = parts;
        try
        {
            var built = build();
            CheckAllPlaced(parts, built == null ? null : ObjectOf(built));
        }
        finally { bench = outerBench; }
    });

    /// <summary>Every part except the outermost must have been moved from the bench into a box.</summary>
    static void CheckAllPlaced(SceneObject bench, SceneObject? outermost)
    {
        foreach (var part in bench.Children)
        {
            if (part != outermost)
                throw new InvalidOperationException($"'{part.Name}' was made but placed nowhere. Put it into a row, a column or layers.");
        }
    }

    /// <summary>Makes the object of a new part, with its layout.</summary>
    public T AddPart<T>(string name, T part) where T : Component
    {
        var o = new SceneObject(name, bench ?? throw new InvalidOperationException(
            $"'{name}' is made outside of a view's Build. Use Refill or Add of a box for parts that come later."));
        o.Add(new PartLayout());
        return o.Add(part);
    }

    /// <summary>Returns the object of a part. Components that have none yet, such as a view inside another view, get one.</summary>
    public SceneObject ObjectOf(Component part) => (part.IsAttached ? part : AddPart(part.GetType().Name, part)).Object;

    /// <summary>Moves a part from the bench into a box.</summary>
    public void PutIntoBox(Component part, SceneObject box)
    {
        var o = ObjectOf(part);
        if (o.Parent != bench)
            throw new InvalidOperationException($"'{o.Name}' lies in '{o.Parent?.Name}' already and can't be placed twice.");
        o.PutUnder(box, keepPlace: false);
    }
}
