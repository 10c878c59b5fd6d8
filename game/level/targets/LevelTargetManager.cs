using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>The targets of the level. The board reports each collected item here, and the target panel shows what is left.</summary>
public sealed class LevelTargetManager
{
    readonly List<LevelTarget> targets = [];

    /// <summary>False until the level has set its targets. Without this, a level without targets would count as won.</summary>
    bool areTargetsSet;

    /// <summary>Raised when the count of a target has changed. Both arguments are None if all targets were set anew.</summary>
    public event Action<ItemType, MatchType> TargetUpdated = (_, _) => { };

    /// <summary>Raised for each collected item that counts for a target.</summary>
    public event Action<ItemType, MatchType> TargetDecreased = (_, _) => { };

    /// <summary>Raised once, when the last target is reached.</summary>
    public event Action WinGame = () => { };

    /// <summary>Returns the world position of a target's icon, where collected items fly to. The target panel sets this function.</summary>
    public Func<ItemType, MatchType, Vector3> IconPosition { get; set; } = (_, _) => Vector3.Zero;

    /// <summary>The targets in the order of the level file.</summary>
    public IReadOnlyList<LevelTarget> GetTargets() => targets;

    /// <param name="wanted">If a kind and colour is listed twice, it becomes one target with the sum of both counts.</param>
    public void SetTargets(IEnumerable<LevelTargetModel> wanted)
    {
        targets.Clear();
        areTargetsSet = true;
        foreach (var (type, color, count) in wanted)
        {
            var target = FindExact(type, color);
            if (target == null)
            {
                target = new(type, color);
                targets.Add(target);
            }
            target.Left += Math.Max(0, count);
        }
        TargetUpdated(ItemType.None, MatchType.None);  // None stands for all targets
    }

    /// <summary>Whether an item of this kind and colour counts for a target that isn't reached yet.</summary>
    public bool CanAcceptAsTarget(ItemType type, MatchType color) => TargetOf(type, color) is { IsReached: false };

    /// <summary>Counts one collected item.</summary>
    public void Decrease(ItemType type, MatchType color)
    {
        var target = TargetOf(type, color);
        if (target == null || target.IsReached) return;
        target.Left--;
        if (target.IsReached && IsWinGame()) WinGame();
        // TargetDecreased is raised for collected items, TargetUpdated for every change of a target.
        TargetDecreased(type, color);
        TargetUpdated(type, color);
    }

    /// <summary>
    /// Asks for one more item, for example when a new one has grown on the board. A target that is reached stays reached.
    /// </summary>
    public void Increase(ItemType type, MatchType color)
    {
        var target = TargetOf(type, color);
        if (target == null || target.IsReached) return;
        target.Left++;
        TargetUpdated(type, color);
    }

    /// <summary>Whether there is a target with exactly this kind and colour.</summary>
    public bool HasTargetType(ItemType type, MatchType color) => FindExact(type, color) != null;

    /// <summary>How many items of this kind are still to be collected, in all colours.</summary>
    public int GetRemainingTargetCount(ItemType type)
    {
        int left = 0;
        foreach (var target in targets)
            if (target.Type == type) left += target.Left;
        return left;
    }

    /// <summary>How many items are left of the target with exactly this kind and colour. 0 if there is no such target.</summary>
    public int GetRemainingTargetCount(ItemType type, MatchType color) => FindExact(type, color)?.Left ?? 0;

    public bool IsWinGame() => TotalRemindTarget() <= 0;

    /// <summary>
    /// The number of targets that aren't reached yet. 1 until the level has set its targets, so that it doesn't count as won before.
    /// </summary>
    public int TotalRemindTarget() => areTargetsSet ? targets.Count(static target => !target.IsReached) : 1;

    public int GetTargetCount() => areTargetsSet ? targets.Count : 1;

    /// <summary>Where collected items fly to: the target's icon, but at the depth of the board.</summary>
    public Vector3 GetTargetPos(ItemType type, MatchType color)
    {
        var icon = IconPosition(type, color);
        return new(icon.X, icon.Y, 0);
    }

    /// <summary>The target for which an item of this kind and colour counts. Null if it counts for none.</summary>
    public LevelTarget? TargetOf(ItemType type, MatchType color) => FindExact(type, color) ?? FindExact(type, MatchType.None);

    LevelTarget? FindExact(ItemType type, MatchType color)
    {
        foreach (var target in targets)
            if (target.Type == type && target.Color == color) return target;
        return null;
    }
}
