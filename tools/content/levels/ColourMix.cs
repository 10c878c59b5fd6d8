namespace Wemble.ContentBuilder;

enum Bend { None, Easier, Easiest, Harder }

/// <summary>
/// How often each colour falls in when a level is bent to its player. Two things make a level easy: its targets' colours, and any
/// one colour that outweighs the rest, since that makes large groups.
/// </summary>
/// <param name="designed">The weight of each colour in play.</param>
/// <param name="wanted">The colours that are targets.</param>
sealed class ColourMix(double[] designed, int[] wanted)
{
    const double FewerWanted = .85, Flatter = .75, Stray = .2;

    bool HasWanted => wanted.Length > 0 && wanted.Length < designed.Length;

    public double[] Bent(Bend bend) => bend switch
    {
        Bend.Easier => Favouring(targets: 1.4, lead: 2),
        Bend.Easiest => Favouring(targets: 1.9, lead: 3.4),
        Bend.Harder => Harder(),
        _ => designed,
    };

    /// <param name="lead">For the one colour that outweighs the rest: a target's, if there is one.</param>
    double[] Favouring(double targets, double lead)
    {
        int first = (wanted.Length > 0 ? wanted : Enumerable.Range(0, designed.Length)).MaxBy(colour => designed[colour]);
        return [.. designed.Select((weight, colour) => weight * (colour == first ? lead : HasWanted && wanted.Contains(colour) ? targets : 1))];
    }

    /// <summary>Less of one colour in an even mix would leave larger groups of the others: there a few tiles of one more get in the way.</summary>
    double[] Harder() =>
        designed.Max() >= 1.5 * designed.Min() ? [.. designed.Select(weight => Math.Pow(weight, Flatter))]
        : designed.Length < Target.Colours.Length ? [.. designed, Stray * designed.Average()]
        : Favouring(FewerWanted, FewerWanted);
}
