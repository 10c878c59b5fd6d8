namespace Wemble.Host;

/// <summary>The calls that components get. Each has the name of the method that is called.</summary>
[Flags]
enum Phase { Started = 1, PhysicsStep = 2, Frame = 4, LateFrame = 8, Created = 16, Enabled = 32, Disabled = 64, Destroyed = 128 }

/// <summary>Calls the Started, PhysicsStep, Frame and LateFrame methods of the run's active components, in order.</summary>
sealed class Phases(Run run)
{
    readonly PhaseList physicsSteps = new(Phase.PhysicsStep), frames = new(Phase.Frame), lateFrames = new(Phase.LateFrame);

    /// <summary>
    /// Components whose <see cref="Phase.Started"/> call is pending. The two lists take turns: one is filled while the other is called.
    /// </summary>
    List<Component> starting = [], startingNow = [];

    /// <summary>Called when a component becomes active.</summary>
    public void Register(Component c)
    {
        bool overridesStarted = (c.OverriddenPhases & Phase.Started) != 0;
        if (overridesStarted && !c.WasStarted && !c.IsStartPending)
        {
            c.IsStartPending = true;
            starting.Add(c);
        }
        // Each list takes only components that override its method.
        physicsSteps.Add(c);
        frames.Add(c);
        lateFrames.Add(c);
    }

    public void Call(Phase phase)
    {
        var list = phase switch { Phase.PhysicsStep => physicsSteps, Phase.Frame => frames, _ => lateFrames };
        list.CallAll();
    }

    /// <summary>
    /// Called before each phase and before drawing, so that every component is started before anything else happens to it.
    /// </summary>
    public void CallPendingStarts()
    {
        while (starting.Count > 0)  // starting a component may activate others
        {
            (starting, startingNow) = (startingNow, starting);
            startingNow.Sort(Component.CompareCallOrder);
            try
            {
                foreach (var c in startingNow)
                {
                    c.IsStartPending = false;
                    if (!c.IsActive || c.IsGone) continue;  // it is registered again when it becomes active again
                    c.WasStarted = true;
                    c.Call(Phase.Started);
                }
            }
            finally { startingNow.Clear(); }
        }
    }

    public void ForEachActive(Action<Component> call)
    {
        using var here = run.Enter();  // the components may use Run.Current
        var inOrder = Comparer<Component>.Create(Component.CompareCallOrder);
        var active = run.Root.FindAllBelow<Component>().Where(c => c.IsActive).Order(inOrder).ToArray();
        foreach (var c in active)
        {
            if (c.IsActive) call(c);  // an earlier call may have deactivated it
        }
    }
}

/// <summary>The components that override the method of one phase, in the order in which they are called.</summary>
sealed class PhaseList(Phase phase)
{
    readonly List<Component> items = [];

    /// <summary>Components that became active since the last <see cref="CallAll"/>. The next one puts them into the list.</summary>
    readonly List<Component> added = [];

    public void Add(Component c)
    {
        if ((c.OverriddenPhases & phase) == 0) return;
        if ((c.ListedPhases & phase) != 0) return;
        c.ListedPhases |= phase;
        added.Add(c);
    }

    /// <summary>Calls the method of this phase for all listed components.</summary>
    public void CallAll()
    {
        RemoveInactive();

        // Insert the components that became active since the last call.
        foreach (var c in added)
        {
            if (c.IsActive) Insert(c);
            else c.ListedPhases &= ~phase;  // so that the component can be added again when it becomes active
        }
        added.Clear();

        for (int i = 0; i < items.Count; i++)
        {
            var c = items[i];
            if (c.IsActive && !c.IsGone) c.Call(phase);
        }
    }

    /// <summary>Moves the active components together at the start of the list, and cuts off the rest.</summary>
    void RemoveInactive()
    {
        int activeCount = 0;
        for (int i = 0; i < items.Count; i++)
        {
            var c = items[i];
            if (c.IsActive) items[activeCount++] = c;
            else c.ListedPhases &= ~phase;
        }
        items.RemoveRange(activeCount, items.Count - activeCount);
    }

    /// <summary>Searches from the end, because new components usually belong there.</summary>
    void Insert(Component c)
    {
        int index = items.Count;
        while (index > 0 && Component.CompareCallOrder(items[index - 1], c) > 0) index--;
        items.Insert(index, c);
    }
}
