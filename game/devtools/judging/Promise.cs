using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>The tap that a level is made for, as the table of levels promises it.</summary>
/// <param name="Special">The special or combo that must be played; None: any.</param>
/// <param name="Of">None: tiles of any colour.</param>
/// <param name="Times">How many such taps a game must have.</param>
public sealed record Promise(string Words, PlayedBy By, ItemType Special, Deed Deed, int Count, ItemType Of, int Times)
{
    public bool IsKeptBy(TapWatch tap) => IsPlayedBy(tap) && Done(tap) >= Count;

    bool IsPlayedBy(TapWatch tap) => By switch
    {
        PlayedBy.Group => tap.Fired == ItemType.None && tap.Tool == BoosterType.None,
        PlayedBy.Special => Special == ItemType.None ? tap.Fired != ItemType.None : tap.Fired == Special,
        PlayedBy.Combo => tap.IsCombo,
        PlayedBy.Trowel => tap.Tool == BoosterType.Trowel,
        PlayedBy.Rake => tap.Tool == BoosterType.Rake,
        PlayedBy.Pipe => tap.Tool == BoosterType.WaterPipe,
        _ => true,
    };

    int Done(TapWatch tap) => Deed switch
    {
        Deed.Takes => tap.Taken(Of),
        Deed.Hits => tap.Hit(Of),
        Deed.Serves => tap.TargetsServed,
        Deed.Brings => tap.Brought(Of),
        Deed.Ferries => tap.Ferried(Of),
        Deed.Empties => tap.Gone(Of),
        _ => Count,
    };
}

public enum PlayedBy { Tap, Group, Special, Combo, Trowel, Rake, Pipe }

public enum Deed { Plays, Takes, Hits, Serves, Brings, Ferries, Empties }
