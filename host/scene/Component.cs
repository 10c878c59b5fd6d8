using System.Reflection;

namespace Wemble.Host;

/// <summary>On a component type: lower goes first in every phase. Ties keep the order of creation.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}

/// <summary>What gives a <see cref="SceneObject"/> life. What <see cref="Created"/> needs comes through the constructor.</summary>
public abstract class Component
{
    readonly Traits traits;
    SceneObject? owner;
    bool on = true;
    bool created;
    internal bool IsActive;      // enabled, on an object that is active in the tree
    internal bool IsStartPending;
    internal Phase ListedPhases;   // the phase lists that hold it
    internal long CreationNumber;
    List<Lease>? leases;

    protected Component() => traits = Traits.Of(GetType());

    public SceneObject Object => owner ?? throw new InvalidOperationException($"{GetType().Name} is on no object yet.");
    public Run Run => Object.Run;
    public Clock Clock => Run.Clock;
    internal int OrderNumber => traits.Order;
    internal Phase OverriddenPhases => traits.Uses;
    internal bool IsAttached => owner != null;
    public bool IsGone => owner == null || owner.IsGone;

    /// <summary>Switched on by itself; it works only while its object is active too.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value) return;
            on = value;
            if (owner != null) owner.Refresh();
        }
    }

    public void Remove()
    {
        if (owner == null) return;
        Deactivate();
        if (created) Call(Phase.Destroyed);
        owner.Drop(this);
    }

    protected virtual void Created() { }
    protected virtual void Enabled() { }
    protected virtual void Started() { }
    protected virtual void PhysicsStep() { }
    protected virtual void Frame() { }
    protected virtual void LateFrame() { }
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }
    protected virtual void Paused(bool now) { }
    protected virtual void Focused(bool now) { }
    protected virtual void Quitting() { }

    /// <summary>The host's own part of these calls: nobody has to remember to pass them on.</summary>
    internal virtual void PrepareCreated() { }
    internal virtual void PrepareStarted() { }

    /// <summary>Starts a routine that ends with this component's object. It runs to its first wait inside the call.</summary>
    public Routine Begin(IEnumerator<Wait> steps) => Run.Routines.Begin(Object, steps, GetType().Name);

    internal void Attach(SceneObject o)
    {
        if (owner != null) throw new InvalidOperationException($"{GetType().Name} is on '{owner.Name}' already.");
        owner = o;
        CreationNumber = o.Run.NextNumber();
    }

    internal void CreateOnce()
    {
        if (created) return;
        created = true;
        PrepareCreated();
        Call(Phase.Created);
    }

    internal void Activate()
    {
        if (IsActive || !on || IsGone) return;
        IsActive = true;
        Run.Phases.Register(this);
        Call(Phase.Enabled);
    }

    internal void Deactivate()
    {
        if (!IsActive) return;
        IsActive = false;
        if (leases != null)
            while (leases.Count > 0) leases[^1].Dispose();
        Call(Phase.Disabled);
    }

    internal void TellDestroyed()
    {
        if (created) Call(Phase.Destroyed);
    }

    /// <summary>PERF: a switch, not a delegate: thousands of components wake with a dialog.</summary>
    internal void Call(Phase phase)
    {
        try
        {
            switch (phase)
            {
                case Phase.Created: Created(); break;
                case Phase.Enabled: Enabled(); break;
                case Phase.Started: PrepareStarted(); Started(); break;
                case Phase.PhysicsStep: PhysicsStep(); break;
                case Phase.Frame: Frame(); break;
                case Phase.LateFrame: LateFrame(); break;
                case Phase.Disabled: Disabled(); break;
                case Phase.Destroyed: Destroyed(); break;
            }
        }
        catch (Exception e) { Run.Report(e, $"{GetType().Name}.{phase} of '{owner?.Name}'"); }
    }

    internal void TellPaused(bool now) => CallSafely(() => Paused(now), nameof(Paused));
    internal void TellFocused(bool now) => CallSafely(() => Focused(now), nameof(Focused));
    internal void TellQuitting() => CallSafely(Quitting, nameof(Quitting));

    internal void AddLease(Lease lease) => (leases ??= []).Add(lease);
    internal void RemoveLease(Lease lease) => leases?.Remove(lease);

    /// <summary>An error in what others hung on a component is reported under its name and ends nothing else.</summary>
    internal void CallSafely(Action call, string name)
    {
        var run = Run;
        try { call(); }
        catch (Exception e) { run.Report(e, $"{GetType().Name}.{name} of '{owner?.Name}'"); }
    }

    /// <summary>What a component type overrides, found once a type: nothing calls an empty method sixty times a second.</summary>
    sealed record Traits(int Order, Phase Uses)
    {
        static readonly System.Collections.Concurrent.ConcurrentDictionary<Type, Traits> known = new();

        public static Traits Of(Type type) => known.GetOrAdd(type, static t =>
        {
            Phase uses = 0;
            foreach (Phase phase in new[] { Phase.Started, Phase.PhysicsStep, Phase.Frame, Phase.LateFrame })
            {
                var method = t.GetMethod(phase.ToString(), BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
                if (method != null && method.GetBaseDefinition() is { } root && root.DeclaringType == typeof(Component) && method.DeclaringType != typeof(Component))
                    uses |= phase;
            }
            return new(t.GetCustomAttribute<OrderAttribute>()?.Value ?? 0, uses);
        });
    }
}
