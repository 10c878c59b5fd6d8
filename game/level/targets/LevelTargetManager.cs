using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>What is still to be collected. The board asks it about every cleared item, the panel listens to it.</summary>
public sealed class LevelTargetManager
{
    readonly List<LevelTarget> targets = [];
    bool areSet;

    /// <summary>A count changed; None and None when all did.</summary>
    public event Action<ItemType, MatchType> TargetUpdated = (_, _) => { };

    /// <summary>One item was counted.</summary>
    public event Action<ItemType, MatchType> TargetDecreased = (_, _) => { };

    /// <summary>The last target was reached. Comes once.</summary>
    public event Action WinGame = () => { };

    /// <summary>Where the panel shows a target's icon, in the board's world. The panel sets it.</summary>
    public Func<ItemType, MatchType, Vector3> IconPlace { get; set; } = (_, _) => Vector3.Zero;

    /// <summary>In the order of the level's list; a pair that is listed twice is one target with both counts.</summary>
    public IReadOnlyList<LevelTarget> GetTargets() => targets;

    public void SetTargets(IEnumerable<LevelTargetModel> wanted)
    {
        targets.Clear();
        areSet = true;
        foreach (var (type, color, count) in wanted)
        {
            var target = Listed(type, color);
            if (target == null) targets.Add(target = new(type, color));
            target.Left += Math.Max(0, count);
        }
        TargetUpdated(ItemType.None, MatchType.None);
    }

    public bool CanAcceptAsTarget(ItemType type, MatchType color) => TargetOf(type, color) is { IsReached: false };

    public void Decrease(ItemType type, MatchType color)
    {
        if (TargetOf(type, color) is not { IsReached: false } target) return;
        target.Left--;
        if (target.IsReached && IsWinGame()) WinGame();
        TargetDecreased(type, color);
        TargetUpdated(type, color);
    }

    /// <summary>One more is wanted. What is reached stays reached.</summary>
    public void Increase(ItemType type, MatchType color)
    {
        if (TargetOf(type, color) is not { IsReached: false } target) return;
        target.Left++;
        TargetUpdated(type, color);
    }

    /// <summary>Exactly this pair is listed.</summary>
    public bool HasTargetType(ItemType type, MatchType color) => Listed(type, color) != null;

    public int GetRemainingTargetCount(ItemType type)
    {
        int left = 0;
        foreach (var target in targets)
            if (target.Type == type) left += target.Left;
        return left;
    }

    /// <summary>Of exactly this pair; 0 when it isn't listed.</summary>
    public int GetRemainingTargetCount(ItemType type, MatchType color) => Listed(type, color)?.Left ?? 0;

    public bool IsWinGame() => TotalRemindTarget() <= 0;

    /// <summary>How many targets are not reached yet.</summary>
    public int TotalRemindTarget() => areSet ? targets.Count(static t => !t.IsReached) : 1;

    public int GetTargetCount() => areSet ? targets.Count : 1;

    public Vector3 GetTargetPos(ItemType type, MatchType color)
    {
        var icon = IconPlace(type, color);
        return new(icon.X, icon.Y, 0);
    }

    /// <summary>What an item of this kind and colour counts for.</summary>
    public LevelTarget? TargetOf(ItemType type, MatchType color) => Listed(type, color) ?? Listed(type, MatchType.None);

    LevelTarget? Listed(ItemType type, MatchType color)
    {
        foreach (var target in targets)
            if (target.Type == type && target.Color == color) return target;
        return null;
    }
}
