using System.Numerics;

namespace Wemble.Host;

/// <summary>A node of the scene tree. It has a position, child objects, and components that make it do something.</summary>
public sealed class SceneObject
{
    readonly List<Component> components = [];
    readonly List<SceneObject> children = [];
    SceneObject? parent;
    bool active = true;

    /// <summary>
    /// False while the object is being built by <see cref="Make"/>: its components get no calls until the whole is complete.
    /// </summary>
    bool isBuilt;
    bool isGone;

    /// <summary>Whether the components have been told that the object is destroyed.</summary>
    bool isDestroyFinished;

    /// <summary>How many routines and tweens this object has. PERF: if it has none, the run's lists needn't be searched for them.</summary>
    internal int RunningRoutines, RunningTweens;

    internal SceneObject(Run run, string name)
    {
        Run = run;
        Name = name;
        isBuilt = true;
    }

    /// <summary>Makes an object under a parent. It comes after the parent's other children.</summary>
    public SceneObject(string name, SceneObject parent)
    {
        if (parent.isGone) throw new InvalidOperationException($"'{parent.Name}' is gone: nothing can be put under it.");
        Run = parent.Run;
        Name = name;
        this.parent = parent;
        isBuilt = parent.isBuilt;  // while the parent is still being built, so is this object
        parent.children.Add(this);
    }

    public Run Run { get; }
    public string Name { get; set; }
    public SceneObject? Parent => parent;
    public ChildList Children => new(children);
    public IReadOnlyList<Component> Components => components;
    internal List<Component> ComponentList => components;  // PERF: a foreach over it allocates nothing

    /// <summary>Its index among the children of its parent.</summary>
    public int Index => parent?.children.IndexOf(this) ?? 0;

    /// <summary>Whether it was destroyed.</summary>
    public bool IsGone => isGone;

    /// <summary>
    /// The object's own switch. Its components are active only if all its parents are switched on too: see <see cref="ActiveInTree"/>.
    /// </summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            UpdateActiveComponents();
        }
    }

    public bool ActiveInTree
    {
        get
        {
            for (var o = this; o != null; o = o.parent)
                if (!o.active || o.isGone) return false;
            return true;
        }
    }

    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;

    /// <summary>The rotation around the z axis, in degrees counter-clockwise.</summary>
    public float Angle
    {
        get
        {
            float sin = 2 * (Rotation.W * Rotation.Z + Rotation.X * Rotation.Y);
            float cos = 1 - 2 * (Rotation.Y * Rotation.Y + Rotation.Z * Rotation.Z);
            return MathF.Atan2(sin, cos) * 180 / MathF.PI;
        }
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, value * MathF.PI / 180);
    }

    public Vector3 WorldPosition
    {
        get => parent == null ? Position : parent.ToWorld(Position);
        set => Position = parent == null ? value : parent.ToLocal(value);
    }

    public Matrix4x4 LocalMatrix =>
        Matrix4x4.CreateScale(Scale) * Matrix4x4.CreateFromQuaternion(Rotation) * Matrix4x4.CreateTranslation(Position);

    public Matrix4x4 WorldMatrix => parent == null ? LocalMatrix : LocalMatrix * parent.WorldMatrix;

    public Vector3 ToWorld(Vector3 local)
    {
        for (var o = this; o != null; o = o.parent)
        {
            local *= o.Scale;
            if (!o.Rotation.IsIdentity) local = Vector3.Transform(local, o.Rotation);
            local += o.Position;
        }
        return local;
    }

    public Vector3 ToLocal(Vector3 world)
    {
        if (parent != null) world = parent.ToLocal(world);
        world -= Position;
        if (!Rotation.IsIdentity) world = Vector3.Transform(world, Quaternion.Inverse(Rotation));
        return new(Divide(world.X, Scale.X), Divide(world.Y, Scale.Y), Divide(world.Z, Scale.Z));

        static float Divide(float a, float b) => b == 0 ? 0 : a / b;
    }

    /// <summary>
    /// Adds a component. If the object is active, its Created and Enabled methods run inside this call. But if the object is still being
    /// built by <see cref="Make"/>, they run when it is complete.
    /// </summary>
    public T Add<T>(T component) where T : Component
    {
        if (isGone) throw new InvalidOperationException($"'{Name}' is gone: {typeof(T).Name} can't be added.");
        component.Attach(this);
        components.Add(component);
        if (isBuilt && ActiveInTree)
        {
            component.CreateOnce();
            component.Activate();
        }
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>Adds a drawable behind those that the object already has.</summary>
    public T AddBehind<T>(T component) where T : Drawable
    {
        Add(component);
        components.Remove(component);
        components.Insert(0, component);  // the first component is drawn first
        return component;
    }

    internal void Detach(Component c) => components.Remove(c);

    /// <summary>
    /// Makes a child object, to which <paramref name="build"/> adds components and children. When all are added, first the Created methods
    /// of all components run, then their Enabled methods.
    /// </summary>
    public SceneObject Make(string name, Action<SceneObject> build)
    {
        var child = new SceneObject(name, this) { isBuilt = false };
        build(child);
        bool isParentBuilt = isBuilt;
        if (!isParentBuilt) return child;  // the child becomes active together with its parent
        child.MarkBuilt();
        child.UpdateActiveComponents();
        return child;
    }

    void MarkBuilt()
    {
        isBuilt = true;
        foreach (var child in children) child.MarkBuilt();
    }

    public T? Find<T>() where T : class
    {
        foreach (var c in components)
            if (c is T found) return found;
        return null;
    }

    /// <summary>Searches this object, then its parents from the nearest upwards.</summary>
    public T? FindAbove<T>() where T : class
    {
        for (var o = this; o != null; o = o.parent)
            if (o.Find<T>() is { } found) return found;
        return null;
    }

    /// <summary>Searches this object, then everything below it.</summary>
    public T? FindBelow<T>() where T : class
    {
        if (Find<T>() is { } own) return own;
        foreach (var child in children)
            if (child.FindBelow<T>() is { } found) return found;
        return null;
    }

    public IEnumerable<T> FindAllBelow<T>() where T : class =>
        components.OfType<T>().Concat(children.SelectMany(child => child.FindAllBelow<T>()));

    public SceneObject? Child(string name) => children.Find(c => c.Name == name);

    /// <summary>Moves this object, with everything below it, to another parent.</summary>
    /// <param name="keepPlace">
    /// Whether it stays at the same point of the world. Otherwise it keeps its position relative to the parent.
    /// </param>
    public void PutUnder(SceneObject newParent, bool keepPlace = true)
    {
        if (newParent == parent) return;
        for (var o = newParent; o != null; o = o.parent)
            if (o == this) throw new InvalidOperationException($"'{Name}' can't be put under itself.");
        var oldPosition = WorldPosition;
        parent?.children.Remove(this);
        parent = newParent;
        newParent.children.Add(this);
        if (keepPlace) WorldPosition = oldPosition;
        if (newParent.isBuilt && !isBuilt) MarkBuilt();
        UpdateActiveComponents();
    }

    /// <summary>Activates the components that are switched on, here and below, and deactivates the others.</summary>
    internal void UpdateActiveComponents()
    {
        if (!isBuilt || isGone) return;
        if (ActiveInTree)
        {
            var toActivate = new List<Component>();
            CollectComponentsToActivate(toActivate);
            toActivate.Sort(Component.CompareCallOrder);

            // Create all of them before the first is activated, because its Enabled method may use the others. Each call may destroy or
            // switch off objects whose components come later.
            foreach (var c in toActivate)
            {
                if (!c.IsGone) c.CreateOnce();
            }
            foreach (var c in toActivate)
            {
                if (!c.IsGone && c.Object.ActiveInTree) c.Activate();
            }
        }
        DeactivateWhereOff(canBeActive: ActiveInTree);
    }

    /// <summary>Collects the components to activate, here and below. Objects that are switched off are left out.</summary>
    void CollectComponentsToActivate(List<Component> toActivate)
    {
        if (!active || isGone) return;
        foreach (var c in components)
        {
            if (!c.IsActive) toActivate.Add(c);
        }
        foreach (var child in children) child.CollectComponentsToActivate(toActivate);
    }

    /// <summary>Deactivates the components, here and below, that are switched off or lie under an object that is switched off.</summary>
    /// <param name="canBeActive">False if an object above this one is switched off.</param>
    void DeactivateWhereOff(bool canBeActive)
    {
        bool isActiveInTree = canBeActive && active && !isGone;
        // Each call may remove components or children, so the index is checked again.
        for (int i = components.Count - 1; i >= 0; i--)
        {
            if (i >= components.Count) continue;
            var c = components[i];
            if (c.IsActive && (!isActiveInTree || !c.On)) c.Deactivate();
        }
        if (!isActiveInTree && RunningRoutines > 0) Run.Routines.StopAll(this);
        for (int i = children.Count - 1; i >= 0; i--)
        {
            if (i < children.Count) children[i].DeactivateWhereOff(isActiveInTree);
        }
    }

    /// <summary>
    /// Destroys the object with everything below it. <see cref="IsGone"/> is true at once; the components' Disabled and Destroyed methods
    /// are called at the end of the frame.
    /// </summary>
    public void Destroy()
    {
        if (isGone) return;
        parent?.children.Remove(this);
        MarkGone();
        Run.RemoveAtFrameEnd(this);
    }

    /// <summary>Like <see cref="Destroy"/>, but Disabled and Destroyed of the components are called at once.</summary>
    public void DestroyNow()
    {
        if (isDestroyFinished) return;
        if (!isGone)
        {
            parent?.children.Remove(this);
            MarkGone();
        }
        FinishDestroy();
    }

    void MarkGone()
    {
        isGone = true;
        if (RunningRoutines > 0) Run.Routines.StopAll(this);
        if (RunningTweens > 0) Run.Tweens.StopAll(this);
        foreach (var child in children) child.MarkGone();
    }

    /// <summary>Deactivates all components of this object and below it, and tells them that they are destroyed.</summary>
    internal void FinishDestroy()
    {
        if (isDestroyFinished) return;
        isDestroyFinished = true;
        // The loops use copies, because the called methods may remove components and children.
        foreach (var c in components.ToArray()) c.Deactivate();
        foreach (var child in children.ToArray()) child.FinishDestroy();
        foreach (var c in components.ToArray()) c.TellDestroyed();
        children.Clear();
    }

    public override string ToString() => parent == null ? Name : $"{parent}/{Name}";
}

/// <summary>The children of an object, in order. PERF: a <c>foreach</c> over it allocates nothing.</summary>
public readonly struct ChildList(List<SceneObject> items)
{
    public int Count => items.Count;
    public SceneObject this[int index] => items[index];
    public List<SceneObject>.Enumerator GetEnumerator() => items.GetEnumerator();
}

/// <summary>Holds an object or component that others may destroy. After that, <see cref="Value"/> is null.</summary>
public struct Slot<T> where T : class
{
    T? value;
    public T? Value
    {
        readonly get => value.OrNullIfGone();
        set => this.value = value;
    }
}

public static class SceneObjectExtensions
{
    /// <summary>Returns null if the object or component was destroyed.</summary>
    public static T? OrNullIfGone<T>(this T? value) where T : class => value switch
    {
        SceneObject { IsGone: true } => null,
        Component { IsGone: true } => null,
        _ => value,
    };
}
