namespace Wemble.Passes;

/// <summary>Where the player stands on the track of a pass.</summary>
/// <param name="MedalsInBar">Medals in the progress bar towards the next step.</param>
/// <param name="NewMedals">Medals that the player has won and that aren't in the progress bar yet.</param>
/// <param name="WaitingPrizes">How many big prizes the player has reached and not taken.</param>
public readonly record struct PassPlace(int Step, int MedalsInBar, int NewMedals, int WaitingPrizes);

/// <summary>How many medals each step of a pass costs, and how collected medals move the player along.</summary>
/// <param name="Costs">How many medals lead to each ordinary step. The player begins on the first one, step 0.</param>
/// <param name="BigPrizeCost">
/// After the last step, the player can reach the big prize again and again, each time for this many medals. 0 if the pass has no big prize:
/// the bar of the last step then fills again and again without a gift.
/// </param>
/// <param name="HighestStep">The player's step number never rises above this. Big prizes raise the number too.</param>
public sealed record PassTrack(IReadOnlyList<int> Costs, int BigPrizeCost, int HighestStep)
{
    public bool IsBigPrizeNext(int step) => BigPrizeCost > 0 && step + 1 >= Costs.Count;

    /// <summary>How many medals a player on this step needs to fill the progress bar, which leads to the next step or big prize.</summary>
    public int NeededMedals(int step)
    {
        int cost = IsBigPrizeNext(step) ? BigPrizeCost : Costs[Math.Clamp(step + 1, 0, Costs.Count - 1)];
        return Math.Max(1, cost);
    }

    /// <summary>Whether the collected medals are enough to fill the progress bar.</summary>
    public bool CanFillBar(PassPlace place) => place.NewMedals > 0 && place.MedalsInBar + place.NewMedals >= NeededMedals(place.Step);

    /// <summary>
    /// Moves all collected medals into the progress bar, over as many steps as they fill. Store the result before you animate it, so that
    /// closing the game during the animation loses nothing.
    /// </summary>
    public PassPlace MoveAllMedalsToBars(PassPlace place)
    {
        while (place.NewMedals > 0) place = MoveMedalsToOneBar(place);
        return place;
    }

    /// <summary>Moves as many collected medals as the progress bar of the current step still takes.</summary>
    public PassPlace MoveMedalsToOneBar(PassPlace place)
    {
        if (!CanFillBar(place)) return place with { MedalsInBar = place.MedalsInBar + place.NewMedals, NewMedals = 0 };
        int moved = Math.Max(0, NeededMedals(place.Step) - place.MedalsInBar);
        int waitingPrizes = IsBigPrizeNext(place.Step) ? place.WaitingPrizes + 1 : place.WaitingPrizes;
        return new(Math.Min(place.Step + 1, HighestStep), MedalsInBar: 0, NewMedals: place.NewMedals - moved, waitingPrizes);
    }
}
