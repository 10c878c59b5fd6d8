namespace Wemble.Host;

[Flags]
enum Phase { Started = 1, PhysicsStep = 2, Frame = 4, LateFrame = 8, Created = 16, Enabled = 32, Disabled = 64, Destroyed = 128 }

/// <summary>Who is called in which phase, in the order of their numbers.</summary>
sealed class Phases(Run run)
{
    readonly PhaseList steps = new(Phase.PhysicsStep), frames = new(Phase.Frame), lateFrames = new(Phase.LateFrame);
    List<Component> starting = [], startingNow = [];

    public void Register(Component c)
    {
        if ((c.OverriddenPhases & Phase.Started) != 0 && !c.IsStartPending && (c.ListedPhases & Phase.Started) == 0)
        {
            c.IsStartPending = true;
            starting.Add(c);
        }
        steps.Add(c);
        frames.Add(c);
        lateFrames.Add(c);
    }

    public void Run(Phase phase)
    {
        CallPendingStarts();
        (phase switch { Phase.PhysicsStep => steps, Phase.Frame => frames, _ => lateFrames }).Run();
    }

    /// <summary>Nothing is stepped or seen before it is started.</summary>
    public void CallPendingStarts()
    {
        while (starting.Count > 0)
        {
            (starting, startingNow) = (startingNow, starting);
            startingNow.Sort(PhaseList.InOrder);
            try
            {
                foreach (var c in startingNow)
                {
                    c.IsStartPending = false;
                    if (!c.IsActive || c.IsGone) continue;  // it is due again at its next activation
                    c.ListedPhases |= Phase.Started;
                    c.Call(Phase.Started);
                }
            }
            finally { startingNow.Clear(); }
        }
    }

    public void Tell(Action<Component> news)
    {
        using var here = run.Enter();
        foreach (var c in run.Root.FindAllBelow<Component>().Where(c => c.IsActive).Order(Comparer<Component>.Create(PhaseList.InOrder)).ToArray())
            if (c.IsActive) news(c);
    }
}

/// <summary>Kept in order on insertion; who fell asleep is swept out before the next round.</summary>
sealed class PhaseList(Phase phase)
{
    readonly List<Component> items = [];
    readonly List<Component> added = [];

    public static int InOrder(Component a, Component b)
    {
        int byOrder = a.OrderNumber.CompareTo(b.OrderNumber);
        return byOrder != 0 ? byOrder : a.CreationNumber.CompareTo(b.CreationNumber);
    }

    public void Add(Component c)
    {
        if ((c.OverriddenPhases & phase) == 0 || (c.ListedPhases & phase) != 0) return;
        c.ListedPhases |= phase;
        added.Add(c);
    }

    public void Run()
    {
        int kept = 0;
        for (int i = 0; i < items.Count; i++)
        {
            var c = items[i];
            if (c.IsActive) items[kept++] = c;
            else c.ListedPhases &= ~phase;
        }
        items.RemoveRange(kept, items.Count - kept);

        foreach (var c in added)
            if (c.IsActive) Insert(c);
            else c.ListedPhases &= ~phase;
        added.Clear();

        for (int i = 0; i < items.Count; i++)
            if (items[i] is { IsActive: true, IsGone: false } c) c.Call(phase);
    }

    void Insert(Component c)
    {
        int at = items.Count;
        while (at > 0 && InOrder(items[at - 1], c) > 0) at--;
        items.Insert(at, c);
    }
}
