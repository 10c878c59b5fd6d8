using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>
/// The tap that makes a level fun, for example "a rocket that collects four crates". The level's author promises that it happens in most
/// games. It is read from data/level-plan.json, which uses these names.
/// </summary>
/// <param name="Words">The promise as the author wrote it.</param>
/// <param name="By">What the player must tap.</param>
/// <param name="Special">The special or combo that must be tapped. None if any of them will do.</param>
/// <param name="Count">How many items the tap must affect.</param>
/// <param name="Of">The kind of these items. None stands for tiles of any colour.</param>
/// <param name="Times">How many such taps there must be in a game.</param>
public sealed record Promise(string Words, PlayedBy By, ItemType Special, Deed Deed, int Count, ItemType Of, int Times)
{
    public bool IsKeptBy(TapWatch tap) => IsRightKindOfTap(tap) && AffectedCount(tap) >= Count;

    bool IsRightKindOfTap(TapWatch tap) => By switch
    {
        PlayedBy.Group => tap.FiredSpecial == ItemType.None && tap.Tool == BoosterType.None,
        PlayedBy.Special => Special == ItemType.None ? tap.FiredSpecial != ItemType.None : tap.FiredSpecial == Special,
        PlayedBy.Combo => tap.IsCombo,
        PlayedBy.Trowel => tap.Tool == BoosterType.Trowel,
        PlayedBy.Rake => tap.Tool == BoosterType.Rake,
        PlayedBy.Pipe => tap.Tool == BoosterType.WaterPipe,
        _ => true,
    };

    int AffectedCount(TapWatch tap) => Deed switch
    {
        Deed.Takes => tap.CountCollected(Of),
        Deed.Hits => tap.CountHit(Of),
        Deed.Serves => tap.CountTargetsHelped(),
        Deed.Brings => tap.CountAdded(Of),
        Deed.Ferries => tap.CountMovedByPortal(Of),
        Deed.Empties => tap.CountRemoved(Of),
        _ => Count,  // Deed.Plays: the tap itself is enough
    };
}

/// <summary>What the player must tap, or the tool that they must use. Tap stands for anything.</summary>
public enum PlayedBy { Tap, Group, Special, Combo, Trowel, Rake, Pipe }

/// <summary>What the tap must do.</summary>
public enum Deed
{
    /// <summary>Nothing special: it is enough that the tap is played.</summary>
    Plays,

    /// <summary>Collect items for a target.</summary>
    Takes,

    /// <summary>Damage or remove items.</summary>
    Hits,

    /// <summary>Help several targets at once.</summary>
    Serves,

    /// <summary>Bring new items to the board.</summary>
    Brings,

    /// <summary>Move items through a portal.</summary>
    Ferries,

    /// <summary>Remove items from the board.</summary>
    Empties,
}
