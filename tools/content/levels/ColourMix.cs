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
    const double FewerWanted = .85, Flatter = .7, Stray = .1;

    bool HasWanted => wanted.Length > 0 && wanted.Length < designed.Length;

    public double[] Bent(Bend bend) => bend switch
    {
        Bend.Easier => Favouring(1.5),
        Bend.Easiest => Favouring(2.2),
        Bend.Harder => Harder(),
        _ => designed,
    };

    double[] Favouring(double factor)
    {
        int[] favoured = HasWanted ? wanted : [Array.IndexOf(designed, designed.Max())];
        return [.. designed.Select((weight, colour) => favoured.Contains(colour) ? weight * factor : weight)];
    }

    /// <summary>Less of one colour in an even mix would leave larger groups of the others: there a few tiles of one more get in the way.</summary>
    double[] Harder() =>
        HasWanted ? Favouring(FewerWanted)
        : designed.Max() >= 1.5 * designed.Min() ? [.. designed.Select(weight => Math.Pow(weight, Flatter))]
        : designed.Length < Target.Colours.Length ? [.. designed, Stray * designed.Average()]
        : designed;
}
