using System.Numerics;

namespace Wemble.Host;

/// <summary>A node of the scene tree: a place, children and components.</summary>
public sealed class SceneObject
{
    readonly List<Component> components = [];
    readonly List<SceneObject> children = [];
    SceneObject? parent;
    bool active = true;
    bool awake;
    bool gone, finished;
    internal int RunningRoutines, RunningTweens;

    internal SceneObject(Run run, string name)
    {
        Run = run;
        Name = name;
        awake = true;
    }

    public SceneObject(string name, SceneObject parent)
    {
        if (parent.gone) throw new InvalidOperationException($"'{parent.Name}' is gone: nothing can be put under it.");
        Run = parent.Run;
        Name = name;
        this.parent = parent;
        awake = parent.awake;
        parent.children.Add(this);
    }

    public Run Run { get; }
    public string Name { get; set; }
    public SceneObject? Parent => parent;
    public ChildList Children => new(children);
    public IReadOnlyList<Component> Components => components;
    internal List<Component> ComponentList => components;
    public int Index => parent?.children.IndexOf(this) ?? 0;
    public bool IsGone => gone;

    public Vector3 Position { get; set; }
    public Quaternion Rotation { get; set; } = Quaternion.Identity;
    public Vector3 Scale { get; set; } = Vector3.One;

    /// <summary>Degrees, flat, counter-clockwise.</summary>
    public float Angle
    {
        get => MathF.Atan2(2 * (Rotation.W * Rotation.Z + Rotation.X * Rotation.Y), 1 - 2 * (Rotation.Y * Rotation.Y + Rotation.Z * Rotation.Z)) * 180 / MathF.PI;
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

    public T Add<T>() where T : Component, new() => Add(new T());

    /// <summary>On an awake object Created and Enabled run inside the call.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (gone) throw new InvalidOperationException($"'{Name}' is gone: {typeof(T).Name} can't be added.");
        component.Attach(this);
        components.Add(component);
        if (awake && ActiveInTree)
        {
            component.CreateOnce();
            component.Activate();
        }
        return component;
    }

    /// <summary>Adds something seen that lies behind what the object shows already.</summary>
    public T AddBehind<T>(T component) where T : Drawable
    {
        Add(component);
        components.Remove(component);
        components.Insert(0, component);
        return component;
    }

    /// <summary>Builds a child asleep, then wakes it as a whole: every Created runs before the first Enabled.</summary>
    public SceneObject Make(string name, Action<SceneObject> build)
    {
        var child = new SceneObject(name, this) { awake = false };
        build(child);
        if (awake) child.WakeTree();
        return child;
    }

    void WakeTree()
    {
        MarkAwake();
        Refresh();
    }

    void MarkAwake()
    {
        awake = true;
        foreach (var child in children) child.MarkAwake();
    }

    public T? Find<T>() where T : class
    {
        foreach (var c in components)
            if (c is T found) return found;
        return null;
    }

    public T? FindAbove<T>() where T : class
    {
        for (var o = this; o != null; o = o.parent)
            if (o.Find<T>() is { } found) return found;
        return null;
    }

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

    public void PutUnder(SceneObject newParent, bool keepPlace = true)
    {
        if (newParent == parent) return;
        for (var o = newParent; o != null; o = o.parent)
            if (o == this) throw new InvalidOperationException($"'{Name}' can't be put under itself.");
        var place = WorldPosition;
        parent?.children.Remove(this);
        parent = newParent;
        newParent.children.Add(this);
        if (keepPlace) WorldPosition = place;
        if (newParent.awake && !awake) MarkAwake();
        Refresh();
    }

    /// <summary>Own switch; what counts for components is <see cref="ActiveInTree"/>.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            Refresh();
        }
    }

    public bool ActiveInTree
    {
        get
        {
            for (var o = this; o != null; o = o.parent)
                if (!o.active || o.gone) return false;
            return true;
        }
    }

    /// <summary>Brings the components of this object and all below to what its place in the tree and its switches say.</summary>
    internal void Refresh()
    {
        if (!awake || gone) return;
        if (ActiveInTree)
        {
            var due = new List<Component>();
            CollectActive(due);
            due.Sort(PhaseList.InOrder);
            foreach (var c in due) if (!c.IsGone) c.CreateOnce();
            foreach (var c in due) if (!c.IsGone && c.Object.ActiveInTree) c.Activate();
        }
        PutToSleep(ActiveInTree);
    }

    void CollectActive(List<Component> due)
    {
        if (!active || gone) return;
        foreach (var c in components)
            if (!c.IsActive) due.Add(c);
        foreach (var child in children) child.CollectActive(due);
    }

    void PutToSleep(bool inTree)
    {
        inTree &= active && !gone;
        for (int i = components.Count - 1; i >= 0; i--)
            if (i < components.Count && components[i] is { IsActive: true } c && (!inTree || !c.On)) c.Deactivate();
        if (!inTree && RunningRoutines > 0) Run.Routines.StopAll(this);
        for (int i = children.Count - 1; i >= 0; i--)
            if (i < children.Count) children[i].PutToSleep(inTree);
    }

    /// <summary>Gone from here on; Disabled and Destroyed follow at the frame's end.</summary>
    public void Destroy()
    {
        if (gone) return;
        parent?.children.Remove(this);
        MarkGone();
        Run.RemoveAtFrameEnd(this);
    }

    public void DestroyNow()
    {
        if (finished) return;
        if (!gone)
        {
            parent?.children.Remove(this);
            MarkGone();
        }
        FinishDestroy();
    }

    void MarkGone()
    {
        gone = true;
        if (RunningRoutines > 0) Run.Routines.StopAll(this);
        if (RunningTweens > 0) Run.Tweens.StopAll(this);
        foreach (var child in children) child.MarkGone();
    }

    internal void FinishDestroy()
    {
        if (finished) return;
        finished = true;
        foreach (var c in components.ToArray()) c.Deactivate();
        foreach (var child in children.ToArray()) child.FinishDestroy();
        foreach (var c in components.ToArray()) c.TellDestroyed();
        children.Clear();
    }

    internal void Drop(Component c) => components.Remove(c);

    public override string ToString() => parent == null ? Name : $"{parent}/{Name}";
}

/// <summary>The children of an object, from the first to the last. They may be destroyed while they are walked.</summary>
public readonly struct ChildList(List<SceneObject> items)
{
    public int Count => items.Count;
    public SceneObject this[int index] => items[index];
    public Enumerator GetEnumerator() => new(items);

    public struct Enumerator(List<SceneObject> items)
    {
        int next;
        public SceneObject Current { get; private set; } = null!;

        public bool MoveNext()
        {
            // One destroyed behind us moves the rest down: go on after the one that was current.
            if (next > 0 && (next > items.Count || items[next - 1] != Current))
                next = items.IndexOf(Current) is >= 0 and var at ? at + 1 : next - 1;
            if (next >= items.Count) return false;
            Current = items[next++];
            return true;
        }
    }
}

/// <summary>A field for something that others may destroy: it reads empty then.</summary>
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
    /// <summary>Null when it is gone.</summary>
    public static T? OrNullIfGone<T>(this T? thing) where T : class => thing switch
    {
        SceneObject { IsGone: true } => null,
        Component { IsGone: true } => null,
        _ => thing,
    };
}
