namespace Wemble.Host;

/// <summary>
/// A screen, a dialog or a piece of one: its parts, and what gives them life. It is built when its maker has configured it,
/// before anything of it is seen, so <see cref="Build"/> can read what was set.
/// </summary>
public abstract class View : LayersBox
{
    SceneObject? parts;
    bool built;

    /// <summary>Holds the parts and stays when they are built anew: move and fade this one.</summary>
    public SceneObject Inside { get; private set; } = null!;

    protected abstract Component Build();

    /// <summary>Builds the parts anew, for what has changed since. Before the first building it does nothing.</summary>
    public void Rebuild()
    {
        if (!built) return;
        parts?.Destroy();
        parts = Run.Get<Workbench>().Make(Inside, Build);
    }

    public virtual void Close() => Object.Destroy();

    internal override void PrepareCreated()
    {
        if (Object.Find<Seat>() == null) Object.Add(new Seat { Fills = true });
        Inside = new SceneObject("inside", Object);
        Inside.Add(new Seat { Fills = true });
        Inside.Add(new LayersBox());
    }

    // Overridden here so that every view gets its start.
    protected override void Started() { }

    internal override void PrepareStarted()
    {
        built = true;
        Rebuild();
    }
}
