using System.Reflection;

namespace Wemble.Host;

/// <summary>
/// Placed on a component class. In each phase of a frame, and when objects become active, components with a lower number are called first;
/// those with the same number in the order of their creation.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OrderAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}

/// <summary>
/// Adds behaviour to a <see cref="SceneObject"/>. Subclasses override methods such as <see cref="Created"/>, <see cref="Enabled"/> and
/// <see cref="Frame"/>, which the run calls. Values that <see cref="Created"/> needs must be passed to the constructor.
/// </summary>
public abstract class Component
{
    readonly ComponentType componentType;
    SceneObject? owner;
    bool isOn = true;
    bool isCreated;
    List<Lease>? leases;

    /// <summary>Whether the component gets its calls: it is switched on, and its object is active.</summary>
    internal bool IsActive;

    /// <summary>Whether <see cref="Started"/> will be called before the next phase.</summary>
    internal bool IsStartPending;

    /// <summary>Whether <see cref="Started"/> has been called.</summary>
    internal bool WasStarted;

    /// <summary>The phases whose lists contain this component.</summary>
    internal Phase ListedPhases;
    internal long CreationNumber;

    protected Component() => componentType = ComponentType.Of(GetType());

    public SceneObject Object => owner ?? throw new InvalidOperationException($"{GetType().Name} is on no object yet.");
    public Run Run => Object.Run;
    public Clock Clock => Run.Clock;
    internal Phase OverriddenPhases => componentType.OverriddenPhases;
    internal bool IsAttached => owner != null;

    /// <summary>Whether its object was destroyed, or it has none.</summary>
    public bool IsGone => owner == null || owner.IsGone;

    /// <summary>The component's own switch. It gets its calls only while its object is active too.</summary>
    public bool On
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            if (owner != null) owner.UpdateActiveComponents();
        }
    }

    /// <summary>Takes the component off its object.</summary>
    public void Remove()
    {
        if (owner == null) return;
        Deactivate();
        TellDestroyed();
        owner.Detach(this);
    }

    /// <summary>Called once, when the object is active for the first time.</summary>
    protected virtual void Created() { }

    /// <summary>Called each time the component becomes active.</summary>
    protected virtual void Enabled() { }

    /// <summary>Called once, after the first <see cref="Enabled"/> and before the first frame.</summary>
    protected virtual void Started() { }
    protected virtual void PhysicsStep() { }
    protected virtual void Frame() { }

    /// <summary>Called after the <see cref="Frame"/> of all components, and after routines, tweens and puppets have moved.</summary>
    protected virtual void LateFrame() { }

    /// <summary>Called each time the component stops being active.</summary>
    protected virtual void Disabled() { }
    protected virtual void Destroyed() { }

    /// <summary>Called when the window is minimised, and with false when it is opened again.</summary>
    protected virtual void Paused(bool isPaused) { }
    protected virtual void Focused(bool isFocused) { }
    protected virtual void Quitting() { }

    // For the host's own base classes, such as View: their subclasses may override Created and Started without calling base.
    internal virtual void PrepareCreated() { }
    internal virtual void PrepareStarted() { }

    /// <summary>
    /// Starts a routine. Its steps up to the first wait run inside this call. It is stopped when this component's object is deactivated or
    /// destroyed.
    /// </summary>
    public Routine Begin(IEnumerator<Wait> steps) => Run.Routines.Begin(Object, steps, GetType().Name);

    internal void Attach(SceneObject o)
    {
        if (owner != null) throw new InvalidOperationException($"{GetType().Name} is on '{owner.Name}' already.");
        owner = o;
        CreationNumber = o.Run.NextCreationNumber();
    }

    /// <summary>Compares two components for sorting: the one that is called first comes first.</summary>
    internal static int CompareCallOrder(Component a, Component b)
    {
        int byOrder = a.componentType.Order.CompareTo(b.componentType.Order);
        return byOrder != 0 ? byOrder : a.CreationNumber.CompareTo(b.CreationNumber);
    }

    internal void CreateOnce()
    {
        if (isCreated) return;
        isCreated = true;
        PrepareCreated();
        Call(Phase.Created);
    }

    internal void Activate()
    {
        if (IsActive || !isOn || IsGone) return;
        IsActive = true;
        Run.Phases.Register(this);
        Call(Phase.Enabled);
    }

    internal void Deactivate()
    {
        if (!IsActive) return;
        IsActive = false;
        if (leases != null)
        {
            // End the leases, so that nothing stays locked because of this component. Disposing of a lease removes it from the list.
            while (leases.Count > 0) leases[^1].Dispose();
        }
        Call(Phase.Disabled);
    }

    internal void TellDestroyed()
    {
        if (isCreated) Call(Phase.Destroyed);
    }

    /// <summary>
    /// Calls the method of a phase and reports its exceptions. PERF: a switch instead of a delegate, because many components are activated
    /// when a dialog opens.
    /// </summary>
    internal void Call(Phase phase)
    {
        try
        {
            switch (phase)
            {
                case Phase.Created: Created(); break;
                case Phase.Enabled: Enabled(); break;
                case Phase.Started: PrepareStarted(); Started(); break;  // base classes override PrepareStarted, their subclasses Started
                case Phase.PhysicsStep: PhysicsStep(); break;
                case Phase.Frame: Frame(); break;
                case Phase.LateFrame: LateFrame(); break;
                case Phase.Disabled: Disabled(); break;
                case Phase.Destroyed: Destroyed(); break;
            }
        }
        catch (Exception e) { Run.Report(e, $"{GetType().Name}.{phase} of '{owner?.Name}'"); }
    }

    internal void TellPaused(bool isPaused) => CallSafely(() => Paused(isPaused), nameof(Paused));
    internal void TellFocused(bool isFocused) => CallSafely(() => Focused(isFocused), nameof(Focused));
    internal void TellQuitting() => CallSafely(Quitting, nameof(Quitting));

    internal void AddLease(Lease lease) => (leases ??= []).Add(lease);
    internal void RemoveLease(Lease lease) => leases?.Remove(lease);

    /// <summary>
    /// Calls something for this component. An exception is reported with the component's name. It doesn't stop the caller, except in a
    /// strict run.
    /// </summary>
    internal void CallSafely(Action call, string name)
    {
        try { call(); }
        catch (Exception e) { Run.Report(e, $"{GetType().Name}.{name} of '{owner?.Name}'"); }
    }

    /// <summary>What is known of a component class.</summary>
    /// <param name="Order">The number of its <see cref="OrderAttribute"/>, or 0.</param>
    /// <param name="OverriddenPhases">
    /// Which of the methods Started, PhysicsStep, Frame and LateFrame it overrides. PERF: the others are empty, so they aren't called.
    /// </param>
    sealed record ComponentType(int Order, Phase OverriddenPhases)
    {
        static readonly System.Collections.Concurrent.ConcurrentDictionary<Type, ComponentType> known = new();

        public static ComponentType Of(Type type) => known.GetOrAdd(type, static type =>
        {
            Phase overridden = 0;
            foreach (Phase phase in new[] { Phase.Started, Phase.PhysicsStep, Phase.Frame, Phase.LateFrame })
            {
                if (Overrides(type, phase)) overridden |= phase;
            }
            return new(type.GetCustomAttribute<OrderAttribute>()?.Value ?? 0, overridden);
        });

        /// <summary>Whether the class overrides the method with the name of this phase.</summary>
        static bool Overrides(Type type, Phase phase)
        {
            var method = type.GetMethod(phase.ToString(), BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
            if (method == null) return false;
            return method.GetBaseDefinition().DeclaringType == typeof(Component) && method.DeclaringType != typeof(Component);
        }
    }
}
