namespace Wemble.Passes;

/// <summary>Where a player stands on a track.</summary>
/// <param name="Point">Medals in the bar towards the next step.</param>
/// <param name="Collected">Medals won and not yet moved into the bar.</param>
/// <param name="Stack">So many big prizes wait.</param>
public readonly record struct PassPlace(int Step, int Point, int Collected, int Stack);

/// <summary>What the steps of a pass cost, and how medals climb them.</summary>
/// <param name="Costs">Of the ordinary steps, by their numbers from 0.</param>
/// <param name="BigPrizeCost">It follows the last step, again and again; 0: there is none, and the last bar only starts anew.</param>
/// <param name="HighestStep">The step's number stops rising here.</param>
public sealed record PassTrack(IReadOnlyList<int> Costs, int BigPrizeCost, int HighestStep)
{
    public bool IsBigPrizeNext(int step) => BigPrizeCost > 0 && step + 1 >= Costs.Count;

    /// <summary>The length of the bar of who stands on that step.</summary>
    public int Needed(int step) => Math.Max(1, IsBigPrizeNext(step) ? BigPrizeCost : Costs[Math.Clamp(step + 1, 0, Costs.Count - 1)]);

    public bool FillsBar(PassPlace place) => place.Collected > 0 && place.Point + place.Collected >= Needed(place.Step);

    /// <summary>All collected medals moved. Store this first and show the way there afterwards: nothing then depends on the show.</summary>
    public PassPlace Transfer(PassPlace place)
    {
        while (place.Collected > 0) place = FillOnce(place);
        return place;
    }

    /// <summary>As many medals as this bar still takes.</summary>
    public PassPlace FillOnce(PassPlace place)
    {
        if (!FillsBar(place)) return place with { Point = place.Point + place.Collected, Collected = 0 };
        int moved = Math.Max(0, Needed(place.Step) - place.Point);
        return new(Math.Min(place.Step + 1, HighestStep), 0, place.Collected - moved, place.Stack + (IsBigPrizeNext(place.Step) ? 1 : 0));
    }
}
