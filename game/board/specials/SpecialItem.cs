using Wemble.Host;

namespace Wemble.Board;

/// <summary>Rockets, bombs, pinwheels and what touching ones turn into: they work once and are gone.</summary>
public abstract class SpecialItem : CellContent
{
    /// <summary>A copy of it flies to the target panel: the special itself no longer answers.</summary>
    protected bool HasGoneToTarget { get; private set; }

    /// <summary>It works, or has worked.</summary>
    public bool IsFired { get; private set; }

    protected Puppet Looks { get; private set; } = null!;
    protected abstract string PuppetName { get; }

    public override bool IsSpecialItem => true;
    public override bool CanHitBySpecialItem => !IsFired;
    public override int BaseSortingLayer => 40;

    protected override void Created()
    {
        base.Created();
        Looks = Content.Add(new Puppet(PuppetName));
    }

    /// <summary>A single special that a tap, a hit or a gathering reaches.</summary>
    protected void HitAsSingle(HitType type)
    {
        if (HasGoneToTarget) return;
        switch (type)
        {
            case HitType.UserMatchChain:
                RemoveSelf(canChangeTarget: !TryGoToTarget());
                break;
            case HitType.SpecialItem or HitType.SingleItemClick or HitType.ForceToDestructItem:
                TryGoToTarget();
                Fire();
                break;
        }
    }

    /// <summary>Starts its work, once.</summary>
    protected void Fire()
    {
        if (IsFired) return;
        IsFired = true;
        Begin(Work());
    }

    protected abstract IEnumerator<Wait> Work();

    /// <summary>Held from the first to the last moment of its work: the level isn't decided, and the grass does not spread.</summary>
    protected IDisposable StartWork()
    {
        return new Holds(Grid.SpecialsAtWork.Hold(this), Grid.LevelManager.WinLocker.Hold(this));
    }

    sealed record Holds(Lease Special, Lease Decision) : IDisposable
    {
        public void Dispose()
        {
            Special.Dispose();
            Decision.Dispose();
        }
    }

    /// <summary>Where the level counts specials, a copy flies to the panel and is counted when it arrives.</summary>
    bool TryGoToTarget()
    {
        foreach (var type in (ReadOnlySpan<ItemType>)[ItemType, ItemType.DiscoAndRocketAndBomb])
        {
            if (!Grid.Targets.CanAcceptAsTarget(type, MatchType.None)) continue;
            new SceneObject("copy", Grid.Items) { Position = Object.Position }.Add(new SpecialCopy(Grid, Looks.Name, Looks.Skin, type));
            return HasGoneToTarget = true;
        }
        return false;
    }
}
