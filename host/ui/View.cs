namespace Wemble.Host;

/// <summary>
/// Base class of screens, dialogs and larger parts of them. <see cref="Build"/> is called shortly before the view is first shown, so it can
/// read properties that were set after the constructor.
/// </summary>
public abstract class View : LayersBox
{
    SceneObject? parts;
    bool isBuilt;

    /// <summary>The object that holds the parts. It stays when they are built again, so animations should move and fade this one.</summary>
    public SceneObject Inside { get; private set; } = null!;

    protected abstract Component Build();

    /// <summary>Replaces all parts by newly built ones, to show what has changed. Does nothing before the view is first built.</summary>
    public void Rebuild()
    {
        if (!isBuilt) return;
        parts?.Destroy();
        parts = Run.Get<Workbench>().BuildUnder(Inside, Build);
    }

    public virtual void Close() => Object.Destroy();

    internal override void PrepareCreated()
    {
        if (Object.Find<PartLayout>() == null) Object.Add(new PartLayout { Fills = true });
        Inside = new SceneObject("inside", Object);
        Inside.Add(new PartLayout { Fills = true });
        Inside.Add(new LayersBox());
    }

    // Empty, but needed: only components that override Started get that call, and PrepareStarted with it.
    protected override void Started() { }

    internal override void PrepareStarted()
    {
        isBuilt = true;
        Rebuild();
    }
}
